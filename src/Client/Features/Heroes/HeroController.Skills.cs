namespace Crownmere;

/// <remarks>Which skills a hero's stars, quality and rank have opened, and how he moves when he uses them.</remarks>
public sealed partial class HeroController
{
    const string Cheer = "Win";

    static readonly string[] s_skillPlaces = ["sk1", "sk2", "sk3", "sk4"];

    static readonly Dictionary<int, string> s_talentIconMap = new()
    {
        [1] = "talent_tank", [2] = "talent_mage", [3] = "talent_warrior", [4] = "talent_archer", [5] = "talent_assassin",
        [6] = "talent_priest",
    };

    static int s_last_action_index = -1;

    /// <summary>Whether a hero who has come so far may use the skill in a place, such as "sk2".</summary>
    public static bool isSkillUnlock(string heroIdu, string skillPos, int heroStar, int heroMilitary, int heroQuality) // sic
    {
        var needs = ConfigManager.GetRow("skill_hero_unlock", skillPos);
        return heroQuality >= needs.GetInt("need_quality") && heroStar >= needs.GetInt("need_star")
            && heroMilitary >= needs.GetInt("need_rank");
    }

    /// <summary>Whether a hero has learned the skill in a place.</summary>
    public bool IsHeroSkillActivate(string heroIdu, string skillPos) =>
        GetHeroServerDataByID(heroIdu)?.GetSubJsonTree("skills")?.GetInt(HeroRow(heroIdu).GetString(skillPos)) > 0;

    /// <summary>The first skill that a hero could use by now and hasn't learned; "" without one.</summary>
    public string GetUnlockSkill(string heroIdu, int heroStar, int militaryLv, int quality) =>
        s_skillPlaces.FirstOrDefault(place =>
            isSkillUnlock(heroIdu, place, heroStar, militaryLv, quality) && !IsHeroSkillActivate(heroIdu, place))
            is { } open ? HeroRow(heroIdu).GetString(open) : "";

    /// <summary>The animation of a skill.</summary>
    public static string? GetSkillActionName(string skillId) => ConfigManager.GetConfig("skill", skillId)?.GetString("execute_action_id");

    /// <summary>The animations with which a hero shows himself.</summary>
    public static List<string>? GetHeroSkillActionName(string heroId) => ConfigManager.GetConfig("hero", heroId) is not { } row ? null
        : [.. row.GetTree("action").Values.OfType<string>().Select(GetSkillActionName).OfType<string>()
            .Where(static name => name != "").Distinct()];

    /// <summary>One of them or a cheer, never the same twice in a row.</summary>
    public static string? GetHeroRandSkillActionName(string heroId)
    {
        if (GetHeroSkillActionName(heroId) is not { } actions)
            return null;
        actions.Add(Cheer);
        var index = GlobalManager.random.Next(actions.Count);
        if (index == s_last_action_index)
            index = index < actions.Count - 1 ? index + 1 : Math.Max(0, index - 1);
        s_last_action_index = index;
        return actions[index];
    }

    public static string GetHeroTalentIcon(int talent) => s_talentIconMap.GetValueOrDefault(talent, "");
}
