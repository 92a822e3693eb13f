namespace Crownmere;

/// <remarks>Which soldiers the barracks knows, by its level and by research.</remarks>
public sealed partial class UITrainingSoldier
{
    /// <summary>The level at which the barracks begins to train a soldier; none when it never does.</summary>
    int? GetUnLockBuildLv(string soldier_id)
    {
        for (var level = 1; ZemCityController.GetBuildingCfg(m_build_id, level) is { } row; level++)
        {
            if (row.GetStringList("effect.soldier_id").Contains(soldier_id))
                return level;
        }
        return null;
    }

    /// <summary>The player has reached this soldier, even if the barracks now trains better ones instead.</summary>
    bool CheckSoldierActivity(string soldier_id) => IsResearched(soldier_id) && GetUnLockBuildLv(soldier_id) <= m_build_lv;

    /// <summary>The barracks trains this soldier now.</summary>
    bool UnLock(string id) => IsResearched(id) && Trained.Contains(id);

    List<string> Trained => ZemCityController.GetBuildingCfg(m_build_id, m_build_lv)?.GetStringList("effect.soldier_id") ?? [];

    static bool IsResearched(string id)
    {
        var soldier = ConfigManager.GetConfig("soldier", id)!;
        return soldier.GetString("need_tech") is not { Length: > 0 } research || City.TechLv(research) >= soldier.GetInt("tech_lv");
    }

    /// <summary>Only who knows all of a soldier's research can turn others into him.</summary>
    static bool CheckAdvancedSoldierUnlock(string id) =>
        ConfigManager.GetConfig("soldier", id)!.GetString("need_tech") is not { Length: > 0 } research
        || ZemCityController.FindInstituteTechData(research).GetSubJsonTree(research) is { } levels
        && City.TechLv(research) >= levels.Count - 1;

    /// <summary>What soldiers of a kind who stand in the city can be turned into; none when they are the best already.</summary>
    string? BetterSoldier(string id)
    {
        if (!GlobalManager.IS_NEW_MAP || City.GetUpgradeSoliderCount(id) == 0)
            return null;
        var type = TypeOf(id);
        var best = Trained.Where(other => TypeOf(other) == type && CheckAdvancedSoldierUnlock(other)).MaxBy(SoldierController.Grade);
        return best is not null && SoldierController.Grade(best) > SoldierController.Grade(id) ? best : null;
    }

    string Requirements()
    {
        var level = GetUnLockBuildLv(m_selectSoldier);
        var text = $"{Localization.Get("lord_talents_9")}: {BuildingStars.Goal(Localization.Get("build_name_" + m_build_id), level ?? 1)}";
        return Soldier.GetString("need_tech") == "" || Soldier.GetInt("tech_lv") < 1 ? text
            : $"{text}, {Localization.Get("technology_name_" + Soldier.GetString("need_tech"))} "
                + BuildingStars.Level(Soldier.GetInt("tech_lv"));
    }

    static int TypeOf(string soldier) => ConfigManager.GetRow("soldier", soldier).GetInt("type");
}
