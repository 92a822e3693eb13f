namespace Crownmere;

/// <summary>What items are good for, by their tables.</summary>
public sealed partial class ItemController : XActorBehaviour
{
    const string Bag = "bagView.item_list";

    /// <summary>Where a kind of item says how much it brings: seconds of a speed-up, an amount of a resource.</summary>
    static readonly Dictionary<enItemType, string> s_effects = new()
    {
        [enItemType.TRAIN_SPEED_UP] = "spd_soldier",
        [enItemType.RESEARCHER_SPEED_UP] = "spd_research",
        [enItemType.BUILD_SPEED_UP] = "spd_build",
        [enItemType.ALL_SPEED_UP] = "spd_time",
        [enItemType.GOLD_RES] = "G",
        [enItemType.WOOD_RES] = "W",
        [enItemType.STONE_RES] = "S",
        [enItemType.IRON_RES] = "I",
        [enItemType.RICE_RES] = "R",
        [enItemType.HOSPITAL_SPEED_UP] = "spd_treat",
        [enItemType.WALL_REPAIR_UP] = "spd_wall_restore",
        [enItemType.TRAP_SPEED_UP] = "spd_trap",
        [enItemType.FORGE_SPEED] = "forging_time",
    };

    JsonTree? m_increases;

    /// <summary>What boons do, by the items that bring them.</summary>
    public JsonTree TolVarIncreaseCfg => m_increases ??= ReadIncreases();

    JsonTree BagItems => Player.GetTree(Bag);

    public JsonTree? GetTolVarIncreaseData(string itemID) => TolVarIncreaseCfg.GetSubJsonTree(itemID);

    public string? GetTolVarIncreaseType(string itemID) => GetTolVarIncreaseData(itemID)?.GetString("type_key");

    public static JsonTree? GetItemCfg(string itemId) => ZemItemController.GetItemCfg(itemId);

    /// <summary>How much one item brings; -1 when its kind has no such number.</summary>
    /// <param name="subType">Says which effect is meant for items that raise a yield.</param>
    public static int getEffectByType(JsonTree item, string? subType = null)
    {
        var type = (enItemType)item.GetInt("type");
        var effect = type == enItemType.RES_UP ? subType : s_effects.GetValueOrDefault(type);
        if (item.GetSubJsonTree("effect") is { } effects && !string.IsNullOrEmpty(effect))
            return effects.GetInt(effect);
        GlobalManager.LogError($"error ItemController getEffectByType {item}  {effect}");
        return -1;
    }

    public static float getEffectById(string id)
    {
        if (GetItemCfg(id) is { } item)
            return getEffectByType(item);
        GlobalManager.LogError("error getEffectById " + id);
        return 0;
    }

    /// <summary>Which speed-ups of the bag cover the time of a kind of work; see <see cref="Hourglasses.Plan"/>.</summary>
    /// <param name="kind">Those that are made for it.</param>
    public static JsonTree PlanSpeedUps(enItemType kind, long seconds, out long left) =>
        Hourglasses.Plan(Tables, Player.GetTree(Bag), s_effects[kind], seconds, out left);

    /// <summary>How many of an item fit into a value, at least one.</summary>
    public static int getNeedItemCount(JsonTree? item, int value, string? subType = null)
    {
        if (item is not null)
            return Math.Max(1, value / Math.Max(1, getEffectByType(item, subType)));
        GlobalManager.LogError("error ItemController getEffectByType is null ");
        return 0;
    }

    public int GetItemCount(string item_id) => BagItems.GetInt(item_id);

    public bool IsItemEnough(string itemID, int needCount) => GetItemCount(itemID) >= needCount;

    /// <summary>An owned item as {"count", "id"}; its row answers for all other values.</summary>
    public JsonTree? GetItem(string uid) => GetItemCount(uid) is not 0 and var count ? Record(uid, count, GetItemCfg(uid)) : null;

    public static bool IsEquip(JsonTree item) => item.GetInt("type") == 2;

    public List<JsonTree> GetJusticeCyrstalList() => GetCrystals(enItemType.JUSTICE_CRYSTAL); // sic

    public List<JsonTree> GetBraveCyrstalList() => GetCrystals(enItemType.BRAVE_CRYSTAL);

    public List<JsonTree> GetVeneryCystalList() => GetCrystals(enItemType.VENERY_CRYSTAL);

    /// <summary>The finds that belong to an entry of the hand book, the easiest first.</summary>
    public static List<JsonTree> GetAllFindingItems(string hand_book_id)
    {
        const int Finding = 6;
        return [.. ConfigManager.GetTable("item").Values.OfType<JsonTree>()
            .Where(item => item.GetInt("type") == Finding && item.GetString("hand_book_id") == hand_book_id)
            .OrderBy(static item => item.GetInt("limit_level"))];
    }

    List<JsonTree> GetCrystals(enItemType kind)
    {
        List<JsonTree> crystals = [];
        foreach (var id in BagItems.GetKeys())
        {
            if (GetItemCfg(id) is not { } item)
                GlobalManager.LogError("unknow item id:" + id); // sic
            else if (item.GetInt("type") == (int)kind && GetItemCount(id) is > 0 and var count)
                crystals.Add(Record(id, count, item));
        }
        return crystals;
    }

    static JsonTree Record(string id, int count, JsonTree? row)
    {
        var item = JsonTree.Create("count", count, "id", id);
        item.prototype = row;
        return item;
    }

    /// <summary>Rows stand in groups of groups. What others get to see they can't change.</summary>
    static JsonTree ReadIncreases()
    {
        var increases = new JsonTree();
        var rows =
            from page in ConfigManager.GetTable("tolvar_increase").Values.OfType<JsonTree>()
            from line in page.Values.OfType<JsonTree>()
            from row in line.Values.OfType<JsonTree>()
            select row;
        foreach (var row in rows)
            if (row.GetString("item") is { Length: > 0 } item)
                increases[item] = row;
        increases.frozen = true;
        return increases;
    }
}

public static partial class Game
{
    public static ItemController Items => GlobalManager.main_actor.GetItemController();
}

public static partial class GameObjectComponentEx
{
    public static ItemController GetItemController(this GameObject go) => go.GetComponent<ItemController>()!;
}
