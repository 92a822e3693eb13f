namespace Crownmere;

/// <summary>
/// Notes in the log how newcomers get on, for publishers who want to know. Only where the server's settings say "funnel"; nothing
/// leaves the machine.
/// </summary>
public static class FunnelManager
{
    const int HoursOfDay = 24, FirstLevel = 4;

    /// <summary>The levels of the campaign at which many players stop.</summary>
    static readonly int[] s_milestones = [1, 5, 10, 20, 30, 50, 80];

    static bool IsOn => ResourceManager.serverConfig.GetBool("funnel");

    /// <summary>Hours since the player began.</summary>
    static int Age => (Now - Player.GetInt("reg_time")) / Span.Hour;

    public static void SvipLogin(int svipLv)
    {
        if (IsOn && svipLv > 0)
            Write("svip_login", svipLv);
    }

    public static void BuildUpLv(string build_id, int level)
    {
        if (level >= FirstLevel)
            WriteEarly(build_id, level);
    }

    public static void HangRewardTimes() => WriteEarly("hang_reward", 1);

    public static void PassBarrier(string barrierId)
    {
        var sort = MainlineController.GetSortByBarrierId(barrierId);
        if (s_milestones.Contains(sort))
            WriteEarly("level", sort);
    }

    /// <param name="paytimes">How often the player has paid by now.</param>
    public static void RechargeCount(int paytimes)
    {
        if (paytimes > 0)
            WriteEarly("payments", paytimes);
    }

    /// <param name="currency">Its three letters.</param>
    public static void LogAppPurchase(string itemId, float price, string currency)
    {
        if (!IsOn)
            return;
        if (currency.Length == 3 && currency.All(char.IsAsciiLetterUpper))
            Write("purchase", $"{itemId} {price} {currency}");
        else
            GlobalManager.LogException(new FormatException($"\"{currency}\" is no currency."));
    }

    /// <summary>Only the first day and the first three days count.</summary>
    static void WriteEarly(string name, int value)
    {
        if (IsOn && Age < 3 * HoursOfDay)
            Write(name, $"{value} within {(Age < HoursOfDay ? HoursOfDay : 3 * HoursOfDay)} hours");
    }

    static void Write(string name, object value) => GlobalManager.Log($"funnel {Player.GetString("lord.uid")} {name}: {value}");
}
