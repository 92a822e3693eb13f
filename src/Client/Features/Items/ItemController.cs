namespace Crownmere;

/// <summary>What items are good for, by the item table.</summary>
public sealed partial class ItemController : XActorBehaviour
{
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

    public int GetItemCount(string item_id) => gameObject.GetZemItemController().GetItemCount(item_id);

    public bool IsItemEnough(string itemID, int needCount) => GetItemCount(itemID) >= needCount;

    /// <summary>How much one item brings; 0 when its kind has no such number.</summary>
    /// <param name="item">The item's row.</param>
    public static int getEffectByType(JsonTree item) =>
        s_effects.TryGetValue((enItemType)item.GetInt("type"), out var effect) ? item.GetInt($"effect.{effect}") : 0;
}

public static partial class GameObjectComponentEx
{
    public static ItemController GetItemController(this GameObject go) => go.GetComponent<ItemController>()!;
}
