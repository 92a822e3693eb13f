namespace Crownmere;

/// <remarks>What children do for their lord, and what their partners add to it.</remarks>
public sealed partial class LoverController
{
    const int Realm = 10, Heroes = 9, Enhance = 2;

    /// <summary>For whom skills can be, as the player chooses it.</summary>
    public static readonly KeyValuePair<string, string>[] childSoldierType =
    [
        new("0", "ChildStatAll"), new("1", "soldier_type_1"), new("2", "soldier_type_2"), new("3", "soldier_type_3"),
        new("4", "soldier_type_4"), new("5", "soldier_type_5"), new("9", "child_for_heroes"), new("10", "word_other"),
    ];

    /// <summary>What skills can raise.</summary>
    public static readonly KeyValuePair<string, string>[] childSkillBuffType =
    [
        new("0", "ChildStatAll"), new("1", "word_attack"), new("2", "word_enhance"), new("3", "word_hp"), new("4", "word_def_p"),
        new("5", "word_def_m"),
    ];

    readonly Dictionary<(string Type, string Buff), string> m_soldierBuffIconNameDict = [];

    public static int SpouseLimit => ConfigManager.rules.GetInt("spouse_limit");

    static JsonTree SkillTable => ConfigManager.GetTable("child_skill_effect");

    static ChildSkills ChildSkills => new(SkillTable);

    public static JsonTree? GetChildSkill(string poolId, string skillId, string skillNum) => ChildSkills.Of(poolId, skillId, skillNum);

    public static JsonTree? GetChildSkill(JsonTree child) => ChildSkills.Of(child);

    /// <summary>In percent.</summary>
    public static float GetChildSKillValue(JsonTree coupleInfo, out string skill_name) // sic
    {
        skill_name = GetChildSkill(coupleInfo)?.GetString("skill_name") ?? "";
        return ChildSkills.ValueOf(coupleInfo) * 100;
    }

    /// <summary>"Attack of riders +3%".</summary>
    public static string GetChildBuffString(JsonTree childInfo)
    {
        var value = GetChildSKillValue(childInfo, out var name);
        return $"{Localization.Get(name)} +{Percent(value)}";
    }

    public static string GetChildSKillString(JsonTree childInfo) => // sic
        $"{Localization.Get("child_6")}: {GetChildBuffString(childInfo)}";

    public static string Percent(float value) => XUtil.ToPercent(value / 100);

    /// <summary>
    /// The power that a child's partner brings. Of the player's own only the best few who can do the same count, and one more may only
    /// take the place of another.
    /// </summary>
    public long GetCouplePower(JsonTree child)
    {
        var knights = GetKnightChilds(0, 0);
        return knights.Find(knight => knight.GetString("OffspringId") == child.GetString("OffspringId")) is { } own
            ? Power(knights) - Power(knights.FindAll(knight => knight != own))
            : ChildSkills.PartnerOf(child) is { } partner ? ChildSkills.PowerOf(partner) : 0;

        static long Power(List<JsonTree> all) => all.Where(knight => ChildSkills.DoesPartnerCount(all, knight, SpouseLimit))
            .Select(ChildSkills.PartnerOf).OfType<JsonTree>().Sum(ChildSkills.PowerOf);
    }

    /// <summary>What can be raised for whom: nobody enhances heroes, and the realm has only skills of its own.</summary>
    public static KeyValuePair<string, string>[] GetChildSkillBuffType(int type) => type switch
    {
        Realm => childSkillBuffType[..1],
        Heroes => [.. childSkillBuffType.Where(static buff => buff.Key != $"{Enhance}")],
        _ => [.. childSkillBuffType],
    };

    /// <summary>The picture of what is raised for whom; of several skills that do the same, the last one's.</summary>
    public string GetChildSkillIconName(int type, int buff)
    {
        if (m_soldierBuffIconNameDict.Count == 0)
            foreach (var skill in SkillTable.Values.OfType<JsonTree>().SelectMany(static pool => pool.Values.OfType<JsonTree>()))
                if (skill.Values.OfType<JsonTree>().FirstOrDefault(static row => row.GetString("skill_icon") != "") is { } row)
                    m_soldierBuffIconNameDict[(row.GetString("target_f"), row.GetString("effect_type"))] = row.GetString("skill_icon");
        return m_soldierBuffIconNameDict.TryGetValue(($"{type}", $"{buff}"), out var name) ? name
            : buff == Enhance ? $"CSK_dmg_up_{type}"
            : $"CSK_{type}_{buff switch { 1 => "atk", 3 => "hp", 4 => "def_p", 5 => "def_m", _ => "all" }}";
    }

    /// <summary>Whether somebody's partner can do already what another lord's child could.</summary>
    public bool IsSameAttrPartner(JsonTree info) =>
        GetKnightChilds(2, 0).Exists(child => child.GetString("CoupleInfo.o_s") == info.GetString("o_s"));

    /// <summary>Whether so many partners can do that already.</summary>
    public bool HasMoreSameAttrPartner(JsonTree info, int num) =>
        GetKnightChilds(2, 0).Select(ChildSkills.PartnerOf).OfType<JsonTree>()
            .Count(partner => GetBuffName(GetChildSkill(partner)) == GetBuffName(GetChildSkill(info))) >= Math.Max(1, num);

    /// <summary>Whether a child's partner counts among those of a list.</summary>
    public static bool CheckCoupleBuffActive(List<JsonTree>? childsList, JsonTree childInfo, int limitNum) =>
        ChildSkills.DoesPartnerCount(childsList, childInfo, limitNum);

    /// <summary>What blessings bring, the first goal first.</summary>
    public static List<JsonTree> blessingList() =>
        [.. ConfigManager.GetTable("blessing_reward").Values.OfType<JsonTree>()
        .OrderBy(static row => row.GetInt("score"))];

    /// <summary>Whether guests have brought something that the parents haven't taken.</summary>
    public static bool haveBlessGift(JsonTree childInfo) => blessingList().Index()
        .Any(tier => tier.Item.GetInt("score") <= childInfo.GetInt("blessingVal") && childInfo.GetInt($"w_g_t.{tier.Index + 1}") != 1);

    /// <param name="i">The goal, from 0.</param>
    public static List<ID_Count> GetBlessReward(int i) =>
        blessingList().ElementAtOrDefault(i)?.GetSubJsonTree("reward") is { } reward ? JsonTree.ToID_CountArray(reward) : [];
}
