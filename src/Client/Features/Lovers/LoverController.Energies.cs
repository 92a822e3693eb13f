/*
 * Works out how much luck, searching and calling energy the player has now, and the time to the
 * next recovery. Nothing ticks here: each call computes afresh from the number and start time in
 * ladyInfo, Now, and the "lord_power" rows. UpdateInfo replaces those stored values when a reply
 * carries them.
 */
namespace Crownmere;

/// <remarks>What visits and calls take, and what comes back with time.</remarks>
public sealed partial class LoverController
{
    const int DefaultCalls = 3;

    /// <summary>
    /// Keeps the first configured count of at least 1, so later config changes go unnoticed; while
    /// it is below 1, each read asks the config again.
    /// </summary>
    int _recoverCallCount;

    public int MaxAutoLuck => Energy("LUCK").GetInt("power_restore");

    public int MaxLuck => Energy("LUCK").GetInt("power_max");

    public int RecoveryLuckTime => Energy("LUCK").GetInt("time");

    public int MaxAutoFind => Energy("SEARCH").GetInt("power_restore");

    public int MaxFind => Energy("SEARCH").GetInt("power_max");

    public int RecoveryFindTime => Energy("SEARCH").GetInt("time");

    public int MaxCall => Energy("CALL").GetInt("power_max");

    public int RecoveryCallTime => Energy("CALL").GetInt("time");

    /// <summary>So many calls come back by themselves.</summary>
    public int recoverCallCount => _recoverCallCount >= 1 ? _recoverCallCount
        : _recoverCallCount = Energy("CALL").GetInt("power_restore", DefaultCalls);

    /// <summary>
    /// Recovery gets power_restore here; power_max plays no part in this count.
    /// </summary>
    public int GetCurLuck() => Recovery.Count(ladyInfo.GetInt("LuckyNum"), ladyInfo.GetInt64("LuckyCDStartTime"), Now,
        MaxAutoLuck, RecoveryLuckTime);

    public int GetCurFind() => Recovery.Count(ladyInfo.GetInt("FindNum"), ladyInfo.GetInt64("FindCDStartTime"), Now,
        MaxAutoFind, RecoveryFindTime);

    /// <summary>
    /// The cap is the larger of MaxCall and the stored number: with MaxCall 5, a stored 8 gives a
    /// cap of 8, a stored 2 a cap of 5.
    /// </summary>
    public int GetCurCall() => Math.Min(Math.Max(MaxCall, ladyInfo.GetInt("CallNum")),
        Recovery.CountOnceBegun(ladyInfo.GetInt("CallNum"), ladyInfo.GetInt64("CallCDStartTime"), Now, recoverCallCount, RecoveryCallTime));

    public int FindRecoverRemainning() => Recovery.ToNext(ladyInfo.GetInt64("FindCDStartTime"), Now, RecoveryFindTime); // sic

    public int SecondsToLuck() => Recovery.ToNext(ladyInfo.GetInt64("LuckyCDStartTime"), Now, RecoveryLuckTime);

    public int CallRecoverRemainning() => Recovery.ToNext(ladyInfo.GetInt64("CallCDStartTime"), Now, RecoveryCallTime); // sic

    static JsonTree Energy(string kind) => ConfigManager.GetRow("lord_power", kind);
}
