namespace Crownmere;

/// <summary>What the player has of a skin, for filters.</summary>
public enum SkinTimeFx { permanent = 1, limitTime, notHave }

/// <remarks>What the tables say about skins.</remarks>
public sealed partial class MarchSkinController
{
    /// <summary>The items that bring skins of a kind.</summary>
    public static JsonTree? GetSkinCfg(enItemType type) => Table(type, static kind => kind.Table);

    /// <summary>What skins of a kind give, by their numbers.</summary>
    public static JsonTree? GetSkinFxCfg(enItemType type) => Table(type, static kind => kind.Effects);

    public static JsonTree? GetSkinLvCfg(enItemType type) => Table(type, static kind => kind.Levels);

    /// <summary>The items that bring one skin, and their rows.</summary>
    public static List<(string Item, JsonTree Row)> GetSkinCfg(enItemType type, string cate_id) =>
        [.. (GetSkinCfg(type) ?? JsonTree.Empty).Rows.Where(skin => skin.Row.GetString("cate_id") == cate_id)];

    public static string GetMarchSkinName(enItemType type, string cate_id) =>
        cate_id is "" or SkinKind.Default ? Localization.Get("skin_usual")
        : GetSkinCfg(type, cate_id).Select(static skin => ZemItemController.GetItemName(skin.Item))
        .FirstOrDefault(static name => name != "") ?? "";

    /// <summary>The picture of what everybody has; castles grow.</summary>
    public static string GetDefaultSkinIcon(enItemType type) => type switch
    {
        enItemType.CastleSkin => "CSKIN_default_" + WorldController.GetCastleTileID(City.castleLevel),
        enItemType.MarchSkin => "MS_default",
        enItemType.SignSkin => "SIGN_default",
        _ => "",
    };

    /// <summary>The picture of a skin.</summary>
    public static string GetSkinIcon(enItemType type, int cate_id)
    {
        if (cate_id == defaultCateId)
            return GetDefaultSkinIcon(type);
        var icon = $"{SkinKind.Find((int)type)?.Icon}{cate_id}";
        return XStyleMgr.CheckSpriteName(icon) ? icon : "MS_common";
    }

    /// <summary>The door of a kind.</summary>
    public static string GetUnlockKey(enItemType type) => SkinKind.Find((int)type)?.Feature ?? "SKIN";

    /// <summary>Fills a list with all that skins of a kind give while they are worn.</summary>
    public static void SetBoostsFxList(enItemType type, List<string> buffFxList)
    {
        buffFxList.Clear();
        buffFxList.AddRange((GetSkinFxCfg(type) ?? JsonTree.Empty).Values.OfType<JsonTree>()
            .SelectMany(static skin => skin.Values.OfType<JsonTree>())
            .Where(static row => row.GetInt("type_num") == SkinKind.WhileWorn).SelectMany(Boosts).Distinct());
    }

    /// <summary>The names of what a row gives, such as "10_spd_build".</summary>
    public static IEnumerable<string> Boosts(JsonTree row) =>
        row.GetTree("effect").GetKeysArray().Select(key => $"{row.GetInt("target_f")}_{key}");

    public static void SetTimeFxList(List<SkinTimeFx> timeFxList)
    {
        timeFxList.Clear();
        timeFxList.AddRange(Enum.GetValues<SkinTimeFx>());
    }

    static JsonTree? Table(enItemType type, Func<SkinKind, string> name) =>
        SkinKind.Find((int)type) is { } kind ? ConfigManager.GetConfig(name(kind)) : null;
}
