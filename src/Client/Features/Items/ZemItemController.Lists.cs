namespace Crownmere;

/// <remarks>What the bag holds of a kind, and what else a list of that kind offers.</remarks>
public sealed partial class ZemItemController
{
    const int MostOffers = 3, OffersFromCastle = 8;

    /// <summary>The kinds of items that hold a resource, and the resource's letter.</summary>
    static readonly Dictionary<enItemType, string> s_resources = new()
    {
        [enItemType.GOLD_RES] = "G", [enItemType.WOOD_RES] = "W", [enItemType.STONE_RES] = "S", [enItemType.IRON_RES] = "I",
        [enItemType.RICE_RES] = "R", [enItemType.HEP_GJ_TIME] = "HEP", [enItemType.M_GJ_TIME] = "M", [enItemType.H_D_GJ_TIME] = "H_DUST",
        [enItemType.WALL_HP] = "wall_hp",
    };

    /// <summary>Items without a row in the table, each reported once.</summary>
    static readonly HashSet<string> lose_item_ids = [];

    ILookup<enItemType, JsonTree>? m_itemsByType;

    ILookup<enItemType, JsonTree> ItemsByType => m_itemsByType ??= ConfigManager.GetTable("item").Values
        .OfType<JsonTree>().ToLookup(static item => (enItemType)item.GetInt("type"));

    /// <summary>The letter of the resource that a kind of item holds; empty for other kinds.</summary>
    public static string ResType_Name(enItemType m_itemType) => s_resources.GetValueOrDefault(m_itemType, "");

    public static enItemType ResName_Type(string res_name) => s_resources.FirstOrDefault(pair => pair.Value == res_name).Key;

    /// <summary>All items of a kind, owned or not, in the order of the table.</summary>
    public List<JsonTree> GetItemsByType(enItemType itemType) => [.. ItemsByType[itemType]];

    public List<string> GetItemIDsByType(enItemType itemType) => [.. ItemsByType[itemType].Select(static item => item.GetString("id"))];

    /// <summary>Owned items of a kind with their counts.</summary>
    public Dictionary<string, long> GetItemCount(enItemType itemType, Predicate<string>? Select) =>
        GetBagItemIdsByType(itemType, Select).ToDictionary(static id => id, GetItemCount64);

    public List<string> GetBagItemIdsByType(enItemType itemType, Predicate<string>? Select = null) =>
        GetItemIDsByType(itemType).FindAll(id => GetItemCount64(id) > 0 && Select?.Invoke(id) != false);

    /// <summary>The rows of all items of a kind that the bag holds. What a hallow gives for nothing comes first.</summary>
    public List<JsonTree> GetBagItemsByType(enItemType itemType, Predicate<JsonTree>? Select = null)
    {
        var free = FreeItemOf(itemType);
        return [.. free,
            .. Owned().Where(item => item.GetInt("type") == (int)itemType && !free.Contains(item) && Select?.Invoke(item) != false)];
    }

    /// <summary>What a list of speed-ups shows: owned items, and those that may be bought in passing.</summary>
    public List<JsonTree> GetItemsByTypeForUse(enItemType itemType)
    {
        var free = FreeItemOf(itemType);
        return [.. free, .. ItemsByType[itemType].Where(item => !free.Contains(item)
            && (GetItemCount64(item.GetString("id")) > 0 || item.GetInt("quick_buy") != 0))];
    }

    /// <summary>
    /// What can bring so much of a resource: owned packs, and for diamonds the largest ones that don't cover the need by themselves, or
    /// else the smallest.
    /// </summary>
    public List<string> GetItemIDsByTypeInBagOrCanBuy(enItemType itemType, long need_num)
    {
        var ids = GetItemIDsByType(itemType);
        var offers = new List<string>();
        var needed = ConfigManager.rules.GetInt("res_buy_diamond_lv", OffersFromCastle);
        if (City.castleLevel >= needed && need_num is not (0 or long.MaxValue))
        {
            var letter = ResType_Name(itemType);
            var owned = Lord.GetRes(letter);
            var sold = ids.FindAll(static id => ConfigManager.GetConfig("item_sell", id) is not null);
            offers = [.. sold.AsEnumerable().Reverse()
                .Where(id => owned + GetItemCfg(id)!.GetInt64($"effect.{letter}") < need_num).Take(MostOffers)];
            if (offers.Count == 0 && sold.Count > 0)
                offers.Add(ids[0]);
        }
        return ids.FindAll(id => GetItemCount64(id) > 0 || offers.Contains(id));
    }

    /// <summary>All that the bag holds, by ids.</summary>
    public JsonTree GetItemsBagForUse()
    {
        var counts = new JsonTree();
        foreach (var id in Owned().Select(static item => item.GetString("id")))
            counts[id] = GetItemCount64(id);
        return counts;
    }

    /// <summary>Owned items that can be taken apart for another one.</summary>
    public List<JsonTree> GetBagItemsByCanResolve(string itemId) => [.. Owned().Where(item => item.GetInt($"resolve.{itemId}") > 0)];

    /// <summary>Whether a crystal can't be fused into a better one.</summary>
    public static bool CrystalIsMaxLv(string id) => ConfigManager.GetRow("tolvar_crystal", id).GetInt("1.lv") >= GemRules.HighestLevel;

    /// <summary>Materials for the lord's equipment, the best first.</summary>
    public List<JsonTree> GetLordEqMaterial() => [.. GetBagItemsByType(enItemType.LORD_EQ_MATERIAL)
        .OrderByDescending(static item => item.GetInt("quality")).ThenBy(static item => item.GetInt("sort"))];

    /// <summary>An owned item as {"id", "count"}.</summary>
    /// <param name="with_cfg">Its row answers for all other values.</param>
    public JsonTree? GetItemFormBag(string item_id, bool with_cfg) // sic
    {
        if (!BagItems.HaveOwnValue(item_id) || with_cfg && GetItemCfg(item_id) is null)
            return null;
        var item = JsonTree.Create("id", item_id, "count", BagItems.GetInt64(item_id));
        if (with_cfg)
            item.prototype = GetItemCfg(item_id);
        return item;
    }

    /// <summary>The hallow that the lord wears, if its gift is ready, and the item that costs nothing then.</summary>
    public (string Hallow, string Item)? FreeItem =>
        gameObject.GetHallowrController()?.CheckCanUseHallowFreeSpectialEffect() is { } hallow
        && HallowController.GetHallowSpecialEffectItemId(hallow) is { Length: > 0 } item ? (hallow, item) : null;

    List<JsonTree> FreeItemOf(enItemType kind) =>
        FreeItem is { } free && GetItemCfg(free.Item) is { } item && item.GetInt("type") == (int)kind ? [item] : [];

    /// <summary>The rows of all owned items, in the order of the bag.</summary>
    IEnumerable<JsonTree> Owned()
    {
        foreach (var id in BagItems.GetKeysArray())
        {
            if (GetItemCfg(id) is not { } item)
            {
                if (lose_item_ids.Add(id))
                    GlobalManager.LogException(new KeyNotFoundException("Can not find item id:" + id));
            }
            else if (BagItems.GetInt64(id) > 0)
                yield return item;
        }
    }
}
