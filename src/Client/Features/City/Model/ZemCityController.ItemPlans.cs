namespace Crownmere;

/// <remarks>
/// Which speed-up items of the bag would together cover a time. A plan is a list of {"id", "num"}: spent items count below zero; what
/// they save too much comes back as small ones.
/// </remarks>
public sealed partial class ZemCityController
{
    public const string USE_TRAIN_ITEM_TIP_FLAG = "UseTrainItemTipFlag";

    /// <summary>The plan for a training.</summary>
    public List<JsonTree> CheckTrainItems(int sec) => CheckBuildingItems(sec, enItemType.TRAIN_SPEED_UP);

    /// <summary>The plan for a build or a research.</summary>
    /// <param name="itemType">The items that are made for the work.</param>
    public List<JsonTree> CheckBuildingItems(int sec, enItemType itemType) =>
        [.. ItemController.PlanSpeedUps(itemType, sec, out _).Select(static entry => JsonTree.Create("id", entry.Key, "num", entry.Value))];

    /// <summary>Adds up what stands for the same item.</summary>
    public static List<JsonTree> CombineSpeedItems(List<JsonTree> list) =>
        [.. list.GroupBy(static entry => entry.GetString("id"), static entry => entry.GetInt("num"))
            .Where(static item => item.Sum() != 0)
            .Select(static item => JsonTree.Create("id", item.Key, "num", item.Sum()))];

    /// <summary>Lets the player confirm the plan for a training, unless he asked not to be asked again today.</summary>
    public void CheckShowUseTrainSpeedUpItemTip(int realSecond, XUIEventCallback cb) =>
        UIUseTrainSpeedUpItem.Confirm($"{USE_TRAIN_ITEM_TIP_FLAG}_{Lord.uidk}", CheckTrainItems(realSecond), "", cb);
}
