namespace Crownmere;

/// <summary>Opens the dialogs that bring the player what he is short of: goods, items and time.</summary>
static class Supplies
{
    /// <summary>The items that bring each resource.</summary>
    static readonly Dictionary<string, enItemType> s_items = new()
    {
        ["G"] = enItemType.GOLD_RES, ["W"] = enItemType.WOOD_RES, ["S"] = enItemType.STONE_RES, ["I"] = enItemType.IRON_RES, ["R"] = enItemType.RICE_RES,
    };

    /// <summary>Offers the goods that a price asks for and the player lacks, the tapped one first. False when he has it all.</summary>
    public static bool AddGoods(IEnumerable<(string Id, long Amount)> price, string tapped)
    {
        var lord = GlobalManager.main_actor.GetMainActorController();
        var missing = price.Where(good => lord.GetRes(good.Id) < good.Amount).OrderByDescending(good => good.Id == tapped)
            .Select(static good => JsonTree.Create("itemId", good.Id, "need_num", good.Amount)).ToList();
        if (missing.Count > 0)
            BoxLinks.Open("UseResourceItemsUI", JsonTree.Create("list_need_res", missing));
        return missing.Count > 0;
    }

    /// <summary>Offers all that brings a resource.</summary>
    public static void Open(string id) =>
        BoxLinks.Open("UseResourceItemsUI", JsonTree.Create("item_type", (int)s_items[id], "need_num", 0L, "showStorageLimit", true));

    public static void BuyItems(string id, int count) =>
        BoxLinks.Open("BuyItemsUI", JsonTree.Create("item_id", id, "s_count", count, "use_items_buy", true));

    /// <summary>Offers speed-up items for a build, and the free end when it is near.</summary>
    public static void SpeedUpBuild(Component screen, string idu, UIEventCallback then)
    {
        var city = GlobalManager.main_actor.GetZemCityController();
        if (city.GetBuildQueueData(idu) is not { } queue)
            return;
        const int kind = (int)enItemType.BUILD_SPEED_UP;
        Open(kind, queue.GetInt("time"), queue.GetInt("time") - queue.GetInt("start_time"), idu,
            choice => city.AccelBuildingUpgrade(choice.GetString("itemId"), choice.GetInt("use_num"), idu, kind, new(screen, then)),
            () => city.FreeBuildBuilding(idu, then));
    }

    /// <summary>Offers speed-up items for any work; the caller uses what the player chooses.</summary>
    /// <param name="free">What ends the work within the free time; none for work that has no such time.</param>
    /// <param name="effect">"soldierTraining" or "soldierUpgrade" for the barracks.</param>
    public static void Open(int kind, int end, int seconds, string idu, UIEventCallback use, Action? free = null, string effect = "") =>
        BoxLinks.Open("UseSpeedItemUI", JsonTree.Create("type", kind, "end_time", end, "totalSec", seconds, "obj", idu, "cb", use,
            "free_cb", free, "can_use_free_time", free is not null, "can_use_all_speed_item", true, "effect", effect));
}
