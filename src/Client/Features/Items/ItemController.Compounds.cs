namespace Crownmere;

/// <remarks>Items that are made of others. "need_item" lists materials and their numbers in turn.</remarks>
public sealed partial class ItemController
{
    public static bool IsCanCompoundByOthers(JsonTree? item) => item?.GetStringList("need_item").Count > 1;

    /// <summary>Whether the bag holds all that an item is made of, or what that is made of.</summary>
    /// <param name="reserved">What other parts have already taken.</param>
    public bool IsCanCompound(string itemID, JsonTree? reserved = null)
    {
        reserved ??= new();
        if (!IsCanCompoundByOthers(GetItemCfg(itemID)))
            return false;
        foreach (var (id, needed) in Materials(itemID))
        {
            if (GetItemCount(id) - reserved.GetInt(id) >= needed)
                reserved[id] = reserved.GetInt(id) + needed;
            else if (!IsCanCompound(id, reserved))
                return false;
        }
        return true;
    }

    /// <summary>The "money" and the pieces ("item") that go into an item.</summary>
    public JsonTree GetCompoundNeedInfo(string itemID, JsonTree? tree = null)
    {
        tree ??= new();
        if (!IsCanCompoundByOthers(GetItemCfg(itemID)))
        {
            tree.AddInt("item." + itemID, 1);
            return tree;
        }
        tree.AddInt("money", GetItemCfg(itemID)!.GetInt("need_money"));
        foreach (var (id, needed) in Materials(itemID))
        {
            var isMade = IsCanCompoundByOthers(GetItemCfg(id));
            var taken = isMade ? Math.Clamp(GetItemCount(id) - tree.GetInt("item." + id), 0, needed) : needed;
            if (taken > 0)
                tree.AddInt("item." + id, taken);
            for (var i = taken; i < needed; i++)
                GetCompoundNeedInfo(id, tree);
        }
        return tree;
    }

    static IEnumerable<(string Id, int Count)> Materials(string itemID) => GetItemCfg(itemID)!.GetStringList("need_item").Chunk(2)
        .Where(static pair => pair.Length == 2).Select(static pair => (pair[0], int.Parse(pair[1])));
}
