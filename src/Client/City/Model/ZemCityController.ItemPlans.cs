namespace Crownmere;

/// <remarks>
/// Which speed-up items of the bag would together cover a time. A plan is a list of {"id", "num"}: spent items count below zero; what
/// they save too much comes back as small ones.
/// </remarks>
public sealed partial class ZemCityController
{
    public const string USE_TRAIN_ITEM_TIP_FLAG = "UseTrainItemTipFlag";

    /// <summary>The plan for a training.</summary>
    public List<JsonTree> CheckTrainItems(int sec) => Plan(sec, enItemType.TRAIN_SPEED_UP, "SPDT1", "SPDT6");

    /// <summary>The plan for a build or a research; its change comes in items of one kind.</summary>
    public List<JsonTree> CheckBuildingItems(int sec, enItemType itemType, string returnItemId) =>
        CombineSpeedItems(Plan(sec, itemType, returnItemId));

    /// <summary>Adds up what stands for the same item.</summary>
    public static List<JsonTree> CombineSpeedItems(List<JsonTree> list) =>
        [.. list.GroupBy(static entry => entry.GetString("id"), static entry => entry.GetInt("num"))
            .Where(static item => item.Sum() != 0)
            .Select(static item => JsonTree.Create("id", item.Key, "num", item.Sum()))];

    /// <summary>Lets the player confirm the plan for a training, unless he asked not to be asked again today.</summary>
    public void CheckShowUseTrainSpeedUpItemTip(int realSecond, XUIEventCallback cb) =>
        UIUseTrainSpeedUpItem.Confirm($"{USE_TRAIN_ITEM_TIP_FLAG}_{Lord.uidk}", () => CheckTrainItems(realSecond), "", cb);

    /// <summary>Takes items made for the work first, then those for any work, the most valued of each first.</summary>
    List<JsonTree> Plan(int seconds, enItemType kind, params ReadOnlySpan<string> change)
    {
        List<JsonTree> plan = [];
        foreach (var item in ByValue(kind).Concat(ByValue(enItemType.ALL_SPEED_UP)).TakeWhile(_ => seconds > 0))
        {
            var id = item.GetString("id");
            var each = Math.Max(1, ItemController.getEffectByType(item));
            var count = Math.Min(Bag.GetItemCount(id), (seconds + each - 1) / each);
            plan.Add(JsonTree.Create("id", id, "num", -count));
            seconds -= count * each;
        }
        foreach (var id in change)
        {
            var each = ZemItemController.GetItemCfg(id) is { } item ? ItemController.getEffectByType(item) : 0;
            if (each <= 0 || -seconds < each)
                continue;
            plan.Add(JsonTree.Create("id", id, "num", -seconds / each));
            seconds += -seconds / each * each;
        }
        return plan;

        IEnumerable<JsonTree> ByValue(enItemType type) =>
            Bag.GetBagItemsByType(type).OrderByDescending(static item => item.GetInt("sort"));
    }
}
