using System.Globalization;

namespace Crownmere;

/// <remarks>What the player reads about items, and their pictures.</remarks>
public sealed partial class ZemItemController
{
    /// <summary>Items have fewer qualities than equipment.</summary>
    static readonly int[] s_equipmentQualities = [1, 2, 3, 3, 4, 4, 5, 5, 6, 6];

    /// <param name="day">Whole days for which the skin is worn; 0 for one that stays.</param>
    public static bool IsSkinItem(enItemType type, string itemId, out int day)
    {
        var skin = SkinRow(type, itemId);
        day = (skin?.GetInt("time_limit") ?? 0) / Span.Day;
        return skin is { Count: > 0 };
    }

    public static string GetItemIcon(string itemID) =>
        GetItemCfg(itemID)?.GetString("iconName") is { Length: > 0 } icon ? icon : "COMMONITEM";

    public static string GetItemName(string itemId) => GetItemName(GetItemCfg(itemId));

    /// <param name="needName2">With the addition that some items have, such as "Map of {0}".</param>
    public static string GetItemName(JsonTree? item, bool needName2 = false)
    {
        var name = Text(item, "name");
        return needName2 ? Wrap(item, "name2", name) : name;
    }

    public static string GetItemDes(JsonTree? item) => Wrap(item, "describe2", Text(item, "describe"));

    /// <summary>The description with those of the item's values that it asks for.</summary>
    public static string GetItemDesc(string itemId)
    {
        var item = GetItemCfg(itemId) ?? JsonTree.Empty;
        var effects = item.GetTree("desc_replace");
        return Localization.Get(item.GetString("describe"),
            [.. effects.GetKeys().Select(place => item.GetString($"effect.{effects.GetString(place)}"))]);
    }

    /// <summary>The description for lists, where the item's main value stands in it. What the player lacks to use it comes first.</summary>
    public static string GetItemNote(JsonTree item)
    {
        var note = item.GetSubJsonTree("effect") is { Count: > 0 } effects
            ? Localization.Get(item.GetString("describe"), effects.GetString(effects.GetKeys()[0])) : GetItemDes(item);
        return Needs(item.GetString("id")) is { Length: > 0 } needs ? $"{Tints.Worse}{needs}[-] {note}" : note;
    }

    /// <summary>What the player must reach before he can use an item, in words; empty when he can.</summary>
    public static string Needs(string item) => DoorRules.IsOfUse(Tables, Player.__GetJsonTree(), item) ? ""
        : Features.GetUnlockTip(ConfigManager.GetRow("item", item).GetString("door"));

    /// <summary>A time as the number of its largest unit.</summary>
    public static string GetTimeLimitString(int time_limit)
    {
        var unit = time_limit >= Span.Day ? Span.Day : time_limit >= Span.Hour ? Span.Hour : 1;
        return ((decimal)time_limit / unit).ToString(time_limit % unit == 0 ? "0" : "0.0", CultureInfo.CurrentCulture);
    }

    /// <summary>What a reward is worth in gold.</summary>
    public static long GetRewardSellPrice(JsonTree? reward) =>
        (reward ?? JsonTree.Empty).GetKeys().Sum(id => reward!.GetInt64(id) * (GetItemCfg(id)?.GetInt64("sell_price") ?? 0));

    public static bool isMMItem(string itemId) => TypeOf(itemId) == enItemType.MM;

    public static int EquipQualityToItemQuality(int quality) =>
        s_equipmentQualities[Math.Clamp(quality, 1, s_equipmentQualities.Length) - 1];

    static enItemType TypeOf(string itemId) => (enItemType)(GetItemCfg(itemId)?.GetInt("type") ?? 0);

    static JsonTree? SkinRow(enItemType type, string itemId) =>
        SkinKind.Find((int)type) is { } kind ? ConfigManager.GetConfig(kind.Table, itemId) : null;

    /// <summary>A text of an item, with the time for which it lasts.</summary>
    static string Text(JsonTree? item, string column)
    {
        if (item?.GetString(column) is not { Length: > 0 } key)
            return "";
        if (IsSkinItem((enItemType)item.GetInt("type"), item.GetString("id"), out var days))
            return days > 0 ? Localization.Get(key, days) : Localization.Get(key);
        return item.GetInt("time_limit") is > 0 and var limit ? Localization.Get(key, GetTimeLimitString(limit)) : Localization.Get(key);
    }

    static string Wrap(JsonTree? item, string column, string text) =>
        item?.GetString(column) is { Length: > 0 } longer ? Localization.Get(longer, text) : text;
}
