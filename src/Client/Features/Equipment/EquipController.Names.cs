namespace Crownmere;

/// <remarks>What the lord's equipment is called, and what it takes to open its sockets.</remarks>
public sealed partial class EquipController
{
    /// <summary>The sockets that strength opens, and not quality.</summary>
    const int FifthSocket = 5, SixthSocket = 6;

    /// <param name="with_color">In the colour of the quality.</param>
    /// <param name="with_zkh">In square brackets.</param>
    public static string GetEquipQualityName(int quality, bool with_color, bool with_zkh)
    {
        var name = Localization.Get("lordeq_quality_" + quality);
        if (with_zkh)
            name = $"[{name}]";
        return with_color ? $"{XColorTable.ItemQualityToBBCode(quality)}{name}[-]" : name;
    }

    /// <summary>The key of an item's name.</summary>
    public static string GetZemConfigItemName(string id) => ZemItemController.GetItemCfg(id)?.GetString("name") ?? "";

    public static JsonTree? GetItemSellPrice(string id) => ConfigManager.GetConfig("item_sell", id);

    /// <summary>The least strength that opens so many sockets more; 0 when none does.</summary>
    public static int GetEquipUnlockLvByPos(int condition) => ConfigManager.GetTable("lord_eq_str")
        .Where(row => row.Value is JsonTree level && level.GetInt("unlock_gem") >= condition)
        .Select(static row => int.Parse(row.Key)).DefaultIfEmpty().Min();

    /// <summary>What opens a socket, in a sentence: a quality or, for the last two, a strength of the piece.</summary>
    public static string GetEquipUnlockDes(int solt, bool with_color, bool with_zkh) // sic
    {
        if (solt is not (FifthSocket or SixthSocket))
            return Localization.Get("unlock_condition",
                GetEquipQualityName(GetEquipGemUnLockCondition(solt), with_color, with_zkh));
        var level = GetEquipUnlockLvByPos(solt - FifthSocket + 1);
        return level < 1 ? Localization.Get("Maincity_not_open") : Localization.Get("prisseven_task_3", level);
    }
}
