namespace Crownmere;

/// <summary>
/// The bonds between heroes. When all who belong to one have come far enough, the player wakes it, and it helps him from then on.
/// </summary>
public sealed class FettersController : XActorBehaviour
{
    public const int Missing = 0, Ready = 1, Open = 2;

    const string Feature = "FETTERS", View = "fettersView", Opened = View + ".fettersInfo.", Dots = "hero.fetters.";

    public override void OnStart()
    {
        foreach (var path in (ReadOnlySpan<string>)[View, "heroView.had"])
            Player.SetPropertyChangeEventListenerNextFrameOnce(path, "FetterCheckRed", this, _ => CheckRed());
        NextFrame(_ => CheckRed());
    }

    public static bool CheckFunctionUnlock() => Features.CheckFeatureIsUnlock(Feature);

    /// <param name="tip">What is needed first; null when nothing is.</param>
    public static bool CheckFunctionUnlock(out string? tip)
    {
        tip = CheckFunctionUnlock() ? null : Features.GetUnlockTip(Feature);
        return tip is null;
    }

    public bool CheckFettersOpenState(string id, int lv) => Player.GetInt($"{Opened}{id}.{lv}") == 1;

    public int CheckFettersState(FettersConfig config) => CheckFettersState(config, out _, out _, true);

    public int CheckFettersState(FettersConfig config, out int unlock_count, out int count, bool only_check) =>
        CheckFettersState(config.m_confitionCfg ?? JsonTree.Empty, config.m_id, config.m_lv, out unlock_count, out count, only_check);

    /// <summary>Whether a level is open, can be opened, or still lacks heroes.</summary>
    /// <param name="unlock_count">How many of its heroes have come far enough.</param>
    /// <param name="count">How many belong to it.</param>
    /// <param name="only_check">Leaves the numbers out for an open level.</param>
    public int CheckFettersState(JsonTree fetters, string id, int lv, out int unlock_count, out int count, bool only_check)
    {
        (unlock_count, count) = (0, 0);
        var isOpen = CheckFettersOpenState(id, lv);
        if (isOpen && only_check)
            return Open;
        var heroes = FettersConfig.GetHeroIds(fetters);
        var needed = (fetters.GetInt("hero_quality"), fetters.GetInt("hero_star"));
        count = heroes.Count;
        unlock_count = isOpen ? count : heroes.Count(hero => Heroes.GetHeroServerDataByID(hero) is { } own
            && (own.GetInt("quality"), own.GetInt("star")).CompareTo(needed) >= 0);
        return isOpen ? Open : unlock_count == count ? Ready : Missing;
    }

    /// <summary>All bonds, each by its first level.</summary>
    public static List<FettersConfig> GetAllFettersConfig() =>
        FettersConfig.Conditions.GetKeys().ConvertAll(static id => new FettersConfig(id, 1));

    public static List<FettersConfig> GetFettersLvList(string id)
    {
        var levels = FettersConfig.Conditions.GetTree(id);
        return levels.GetKeys().ConvertAll(lv => new FettersConfig(levels.GetSubJsonTree(lv), id, int.Parse(lv)));
    }

    public void FettersActionOpen(string fettersID, int level, UIEventCallback? cb, bool show_message) =>
        Ask("FettersAction.open", JsonTree.Create("fettersID", fettersID, "level", level), reply =>
        {
            SetFettersOpen(fettersID, level);
            if (show_message)
                UIMgr.instance.ShowMessage("word_activateSu");
            cb?.Invoke(reply);
        });

    public void SetFettersOpen(string id, int lv) => Player.UpdatePropertySet(new() { [$"{Opened}{id}.{lv}"] = 1 });

    /// <summary>Lights the dots of the bonds that can be woken.</summary>
    public void CheckRed()
    {
        if (!CheckFunctionUnlock())
            return;
        foreach (var id in FettersConfig.Conditions.GetKeys())
            Guide.SetHandleState(Dots + id, GetFettersLvList(id).Exists(level => CheckFettersState(level) == Ready));
    }
}

public static partial class Game
{
    public static FettersController Fetters => GlobalManager.main_actor.GetComponent<FettersController>()!;
}
