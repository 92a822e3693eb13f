namespace Crownmere;

/// <summary>
/// Hints for players whom the guide leads no more. Whatever happens in the game may bring one: an arrow, a few words, a question. The
/// table "guide_weak3D" says when.
/// </summary>
public static partial class WeakGuideManager
{
    /// <summary>The hint's "type": the hero should rise in level.</summary>
    public const string Upgrade = nameof(Upgrade);

    /// <summary>The hero ("heroId") who would have helped in a lost battle, until the player has found him.</summary>
    public static JsonTree guideHero { get; } = [];

    public static bool IsLed => guideHero.GetString("heroId") != "";

    /// <summary>What the player has drawn last in the tavern, as a row of the table "f_hero_call"; -1 before he has drawn.</summary>
    public static int lastLotteryType { get; set; } = -1;

    /// <summary>1 when the player has let a hero begin anew.</summary>
    public static int lastResetHero { get; set; }

    static IEnumerable<WeakGuide> All => ConfigManager.GetTable("guide_weak3D")
        .Where(static entry => entry.Value is JsonTree).Select(static entry => new WeakGuide(entry.Key, (JsonTree)entry.Value!));

    /// <summary>Something has happened, such as "EnterView", and to what. At most one hint is given.</summary>
    public static void OnTimer(string type, string info)
    {
        if (!GuideManager.IsOff && getConfigByEvent(type, info) is { } hint)
            excuteGuide(hint);
    }

    public static WeakGuide? GetGuideByID(string gid) =>
        ConfigManager.GetConfig("guide_weak3D", gid) is { } row ? new(gid, row) : null;

    /// <summary>Gives a hint, unless another one must be done before.</summary>
    public static void excuteGuide(WeakGuide hint) // sic
    {
        if (hint.row.GetString("pre_id") is { Length: > 0 } before && GetGuideByID(before) is not { IsDone: true })
            GlobalManager.Log($"The hint {hint.id} waits for {before}");
        else
            s_deeds.GetValueOrDefault(hint.action)?.Invoke(hint);
    }

    /// <summary>A hint is done, and with it those that depend on it. Others may follow.</summary>
    public static void FinishWeakGuide(WeakGuide hint)
    {
        if (hint.IsDone)
            return;
        hint.IsDone = true;
        foreach (var other in All.Where(other => other.depend_id == hint.id))
            other.IsDone = true;
        GuideManager.Tell("WeakGuideStepComplete", hint.id);
    }

    /// <summary>The first hint, in the order of the table, that waits for an event and that the player has a use for.</summary>
    static WeakGuide? getConfigByEvent(string type, string info)
    {
        var level = Lord.level;
        foreach (var hint in All.Where(hint => hint.Param(0, "triggerEvent") == type && !hint.IsDone))
        {
            // Whoever has come so far knows it.
            if (level > hint.row.GetInt("close_lv"))
                hint.IsDone = true;
            else if (level >= hint.row.GetInt("open_lv") && IsAbout(hint, info) && IsUseful(hint))
                return hint;
        }
        return null;
    }

    /// <summary>Some hints wait for one thing only, such as a certain screen.</summary>
    static bool IsAbout(WeakGuide hint, string info)
    {
        var wanted = hint.Param(0, "triggerParam");
        return wanted == "" || wanted == info;
    }
}
