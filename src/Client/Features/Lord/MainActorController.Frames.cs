namespace Crownmere;

/// <remarks>The frames round lords' faces. Records name them by their id or by the picture's name.</remarks>
public sealed partial class MainActorController
{
    static JsonTree HeadRows => ConfigManager.GetTable("lord_head");

    /// <summary>A frame's id; a name that belongs to none stays as it is.</summary>
    public static string GetHeadBoxIdByIconName(string boxName)
    {
        var id = boxName == "" || HeadRows.ContainsKey(boxName) ? boxName
            : FindHead(row => row.GetInt("type") is LookRules.Frame or LookRules.RareFrame && row.GetString("pic_name") == boxName);
        return id == "" ? boxName : id;
    }

    public static JsonTree? GetHeadBorderItem(string id) => id == "" ? null
        : HeadRows.GetSubJsonTree(id) ?? HeadRows.GetSubJsonTree(FindHead(row => row.GetString("pic_name") == id));

    /// <summary>The picture of a frame; empty for an unknown one.</summary>
    public static string GetHeadBorderPicNameById(string id) => GetHeadBorderItem(id)?.GetString("pic_name") ?? "";

    /// <summary>The frame that an item brings; empty for none.</summary>
    public static string GetLordHeadBoxIdByItemId(string itemId) => FindHead(row => row.GetString("item") == itemId
        || row.GetSubJsonTree("item_limit") is { } more && more.Keys.Any(key => more.GetString(key) == itemId));

    internal static string FindHead(Func<JsonTree, bool> fits) =>
        HeadRows.FirstOrDefault(pair => pair.Value is JsonTree row && fits(row)).Key ?? "";
}
