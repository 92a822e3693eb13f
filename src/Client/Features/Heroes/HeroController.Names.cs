/*
 * Turns the numbers and codes in heroes' records and rows into what screens show. Names are looked
 * up through Localization, and those of qualities and grades can pass through Colored on the way;
 * icons come back as plain sprite names. Nothing here changes a record.
 */
namespace Crownmere;

/// <summary>What a hero is good at. Stored as its number.</summary>
public enum enHeroType
{
    /// <summary>
    /// Counting starts at 1, so a type of 0 matches no member and gets an empty icon name.
    /// </summary>
    Power = 1,
    Intelligence,
    Agile,
}

/// <remarks>The names and signs that screens show for what a hero is.</remarks>
public sealed partial class HeroController
{
    /// <summary>
    /// The soldier type is the index, so the order of entries must stay.
    /// </summary>
    static readonly string[] s_hero_soldier_type_icon =
        ["icon_quanbu", "bubing_biao", "gongbing_biao", "qibing_biao", "fashibing_biao", "qiangbing_biao"];

    public static string NameOf(string heroId) => Localization.Get(HeroRow(heroId).GetString("name"));

    /// <summary>
    /// Outside 1 to 6 the key loses its number: 7 looks up "hero_quality_", yet the colour is still
    /// asked for 7.
    /// </summary>
    public static string QualityToName(int q, bool with_color) =>
        Colored(Localization.Get("hero_quality_" + (q is >= 1 and <= 6 ? q : "")), q, with_color);

    public static string GetHeroGradeName(int grade, bool with_color) =>
        Colored(Localization.Get("hero_qualityH_" + grade), grade, with_color);

    public static string GetHeroTypeName(int type) => Localization.Get(type is >= 1 and <= 4 ? "hero_type_" + type : "");

    public static string GetHeroTypeIcon(int type) => (enHeroType)type switch
    {
        enHeroType.Power => "icon_liliang",
        enHeroType.Intelligence => "icon_zhili",
        enHeroType.Agile => "icon_minjie",
        _ => "",
    };

    public static string GetHeroSoliderTypeIcon(int soldier_type) // sic
    {
        // With six icons 5 is the last valid type; 6 is logged and gives "" instead of throwing.
        if (soldier_type >= 0 && soldier_type < s_hero_soldier_type_icon.Length)
            return s_hero_soldier_type_icon[soldier_type];
        GlobalManager.LogError("error get hero solider type icon " + soldier_type);
        return "";
    }

    public static string GetHeroAttackTypeName(string type) => Localization.Get(type switch
    {
        "MAG" => "hero_atk_m",
        "PHY" => "hero_atk_p",
        _ => "",
    });

    public static string GetHeroAttackTypeIcon(string type) => type switch
    {
        "MAG" => "icon_hero_fashugongji",
        "PHY" => "icon_hero_wuligongji",
        _ => "",
    };

    /// <summary>The picture of a hero's head, in the clothes that he wears.</summary>
    public static string GetHeroSkinHeadIcon(string icon, int skin_id) => skin_id < 1 ? icon : $"{icon}_skin_{skin_id}";

    /// <summary>
    /// Grades come through here too, so grade 3 takes the colour of quality 3. The closing "[-]"
    /// keeps the colour from running into text that follows.
    /// </summary>
    static string Colored(string name, int quality, bool with_color) =>
        with_color ? $"{XColorTable.HeroQualityToBBCode(quality)}{name}[-]" : name;
}
