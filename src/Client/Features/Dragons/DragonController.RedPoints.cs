namespace Crownmere;

/// <remarks>Red dots: what the bag could do for the dragon.</remarks>
public sealed partial class DragonController
{
    const string Notice = "dragonNotice", OfImprints = Notice + ".imprint.pos.", OfSkills = Notice + ".dragon.skill.";

    public void CheckDragonRed()
    {
        if (Player.GetSubJsonTree(Dragon) is not { Count: > 0 })
            return;
        CheckDragonLvRed();
        CheckDragonStarRed();
        CheckDragonSkillLvRed();
        CheckDragonSkillStarRed();
    }

    public void CheckDragonLvRed()
    {
        if (HasBody())
            Guide.SetHandleState(Notice + ".dragon.up_lv",
                CurLv() != CurMaxLv() && Exp(enItemType.DragonExp) is > 0 and var food && food >= LvMaxExp(CurLv()) - CurExp());
    }

    public void CheckDragonStarRed()
    {
        if (!HasBody())
            return;
        // A form that the kingdom is too young for has no button yet.
        var next = GetQualityInfo(CurQuality(), CurStar() + 1)
            ?? (CurQuality() < MaxQuality ? GetQualityInfo(CurQuality() + 1, 1) : null);
        Guide.SetHandleState(Notice + ".dragon.up_star", HasFirst(next?.GetSubJsonTree("need")));
    }

    public void CheckDragonSkillLvRed()
    {
        foreach (var (id, skill) in OwnSkills())
        {
            var next = ConfigManager.GetConfig(SkillLevels, $"{id}.{skill.GetInt("lv") + 1}.1");
            // Unlike the dragon's food, what is exactly enough doesn't light the dot.
            Guide.SetHandleState($"{OfSkills}{id}.upLv", next is not null && CurLv() >= next.GetInt("need_lair_lv")
                && Exp(enItemType.DragonSkillExp) is > 0 and var exp && exp > next.GetInt("exp") - skill.GetInt("exp"));
        }
    }

    public void CheckDragonSkillStarRed()
    {
        foreach (var (id, skill) in OwnSkills())
            Guide.SetHandleState($"{OfSkills}{id}.upStar",
                HasFirst(ConfigManager.GetConfig(SkillStars, $"{id}.{skill.GetInt("star") + 1}")?.GetSubJsonTree("need")));
    }

    /// <summary>At log-in only the server knows whether there is something to do; it is told for the first position.</summary>
    public void CheckDragonImprintLoginRed() =>
        Guide.SetHandleState(OfImprints + "1.myIpt", Features.CheckFeatureIsUnlock(Seals) && Player.GetBool(Dragon + ".imp_red"));

    public void CheckDragonImprintRed()
    {
        if (!HasBody() || !Features.CheckFeatureIsUnlock(Seals))
            return;
        for (var pos = 1; pos <= ImprintName.Places; pos++)
        {
            var (mine, casting) = Player.GetString($"{Worn}.{pos}") is { Length: > 0 } worn ? WornNews(pos, worn) : FreeNews(pos);
            Guide.SetHandleState($"{OfImprints}{pos}.myIpt", mine);
            Guide.SetHandleState($"{OfImprints}{pos}.casting", casting);
        }
    }

    (bool Mine, bool Casting) WornNews(int pos, string worn)
    {
        if (ImprintName.Split(worn) is not { } imprint)
            return default;
        var better = CanUpgradeImprint(imprint.Id, imprint.Level) || HasAdvancedImprintInBag(imprint.Id, imprint.Level, pos, Store);
        return (better, CanCastingAdvancedImprint(pos, GetImprintUnlockGrade(pos) + 1));
    }

    (bool Mine, bool Casting) FreeNews(int pos) => HasImprintInBag(pos, Store) ? (true, false)
        : (false, CanCastingImprint(pos, ConfigManager.GetConfig(Castings, GetImprintId(pos, 1) ?? "")));

    bool HasBody() => Player.GetSubJsonTree(Body) is { Count: > 0 };

    IEnumerable<(string Id, JsonTree Skill)> OwnSkills() => Player.GetTree(Skills).Rows;

    /// <summary>All experience in the items of a kind that the player has.</summary>
    static long Exp(enItemType kind) =>
        Bag.GetItemsByType(kind).Sum(static item => Bag.GetItemCount64(item.GetString("id")) * item.GetInt64("effect.LS_EXP"));

    /// <summary>Of a cost only the first item counts here.</summary>
    static bool HasFirst(JsonTree? need) => need?.GetKeys() is [var id, ..] && Bag.GetItemCount64(id) >= need!.GetInt64(id);
}
