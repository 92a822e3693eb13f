namespace Crownmere;

/// <remarks>Sprites and texts that many screens show.</remarks>
public sealed partial class ZemCityController
{
    const int BadgedSoldiers = 30;

    /// <summary>Soldiers follow each other in this order, S1 to S5 and so on.</summary>
    static readonly string[] s_soldierBadges = ["bubing_biao", "gongbing_biao", "qibing_biao", "fashibing_biao", "qiangbing_biao"];

    static readonly string[] s_formations = ["queue_infantry", "technology_name_BTCM5", "technology_name_BTCM6"];

    static readonly string[] s_prisonSprites = ["image_cao_lv", "image_cao_lan", "image_cao_huang", "image_cao_hong"];

    static readonly string[] s_warnings =
        ["zhenchajiejin_icon", "dijunlaixi_icon", "canyujijie_icon", "mengyouzengyuan_icon", "mengyouyunshu_icon", "mengyouzhuzha_icon"];

    /// <summary>The badge of a soldier's kind; empty for one that has none.</summary>
    public static string GetSoldierTypeSpriteName(string soldierId) =>
        soldierId is ['S', .. var text] && text.ToInt() is >= 1 and <= BadgedSoldiers and var number
            ? s_soldierBadges[(number - 1) % s_soldierBadges.Length]
            : "";

    public static string GetFormationName(int formationId) => Localization.Get(s_formations.ElementAtOrDefault(formationId - 1) ?? "");

    /// <summary>The sprite and the text key for the state of a prisoner, 1 to 4.</summary>
    public static void UpdateJailState(int state, out string foreBgName, out string stateName)
    {
        foreBgName = s_prisonSprites.ElementAtOrDefault(state - 1) ?? "";
        stateName = foreBgName == "" ? "" : $"prison_state_{state}";
    }

    /// <summary>Icon, text and title of what the watchtower sees.</summary>
    public static void GetassaultTypeIcon(int type, out string iconName, out string typeInfo, out string typeName) // sic
    {
        iconName = s_warnings.ElementAtOrDefault(type - 1) ?? "";
        typeInfo = $"information_{type}";
        typeName = $"information_name_{type}";
    }

    /// <summary>The icon of a resource by its letter; empty for anything else.</summary>
    public static string ResNameToResIcon(string p_targer) => p_targer == "D" || PurseRules.Goods.Contains(p_targer) ? p_targer : ""; // sic

    /// <summary>The numeral on a soldier's card.</summary>
    public static string ToRomanNum(int grade) => Localization.Get($"TroopsUp_num_{grade}");

    /// <summary>Shows a row of star effects only up to the star that comes next.</summary>
    public static bool CheckStarEffectShow(string type, int star, int mStar, Component cell)
    {
        var isShown = type != "star" || star <= Math.Max(mStar, 0) + 1;
        cell.gameObject.SetActive(isShown);
        return isShown;
    }
}
