namespace Crownmere;

/// <remarks>The red dots: a skin can be made of its pieces, or rise.</remarks>
public sealed partial class MarchSkinController
{
    /// <summary>The pieces that suffice for each skin of a kind, by the item that needs the fewest.</summary>
    readonly Dictionary<SkinKind, Dictionary<string, JsonTree>> permanent_cate_dic = [];

    void CheckSkinPoint(XEvent e)
    {
        foreach (var kind in SkinKind.All)
            if ((e.ps["type_list"] as List<int>)?.Contains(kind.Type) == true)
                CheckSkinPoint(kind);
    }

    void CheckSkinPoint(SkinKind kind) => Guide.SetHandleState($"skin_red_point.{kind.Name}",
        Features.CheckFeatureIsUnlock(kind.Feature) && CheckSkinPoint(kind, Data(kind)?.GetSubJsonTree(kind.Owned) ?? JsonTree.Empty));

    bool CheckSkinPoint(SkinKind kind, JsonTree skin_list)
    {
        if (!permanent_cate_dic.TryGetValue(kind, out var skins))
            permanent_cate_dic[kind] = skins = Cheapest(kind);
        var levels = ConfigManager.GetConfig(kind.Levels);
        return skins.Any(skin => !skin_list.ContainsKey(skin.Key) ? HasFirst(skin.Value)
            : skin_list.GetInt(skin.Key + ".e_t") == SkinKind.ForEver
                && HasFirst(levels?.GetSubJsonTree($"{skin.Key}.1.{skin_list.GetInt(skin.Key + ".lv") + 1}.exchange")));
    }

    static Dictionary<string, JsonTree> Cheapest(SkinKind kind)
    {
        var all = new Dictionary<string, JsonTree>();
        foreach (var row in ConfigManager.GetTable(kind.Table).Values.OfType<JsonTree>())
        {
            var (skin, pieces) = (row.GetString("cate_id"), row.GetTree("exchange"));
            if (!all.TryGetValue(skin, out var known) || known.IsEmpty()
                || JsonTreeEx.GetId(pieces) is { } id && id == JsonTreeEx.GetId(known) && pieces.GetInt(id) < known.GetInt(id))
                all[skin] = pieces;
        }
        return all;
    }

    /// <summary>Whether there is enough of the first item of a price; without a price there isn't.</summary>
    static bool HasFirst(JsonTree? price) => JsonTreeEx.GetId(price) is { } id && Bag.GetItemCount(id) >= price!.GetInt(id);
}
