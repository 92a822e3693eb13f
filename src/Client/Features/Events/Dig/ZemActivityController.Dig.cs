namespace Crownmere;

/// <remarks>Digging for treasure, and the store for what lies in the golden ground.</remarks>
public sealed partial class ZemActivityController
{
    internal const string Treasure = "TreasureAction";

    const string GoldenHoe = "HOE1";

    public void requestTreasureData(UIEventCallback? cb) => ActivityController.AskFor(Treasure, "TreasureAction.info", null, cb);

    /// <summary>Digs so many times. The answer also tells of the hoes, so that none are lost when it is refused.</summary>
    public void requestDigTreasure(string itemId, int num, UIEventCallback? cb) =>
        Ask("TreasureAction.digTreasure", JsonTree.Create("id", itemId, "num", num), info =>
        {
            Player.SetSubJsonTree($"{Treasure}.{(itemId == GoldenHoe ? "advanced" : "default")}", info, true);
            Tasks.Count(Deed.Dig, num);
            cb?.Invoke(info);
            if (info.GetSubJsonTree("week") is { Count: > 0 } week)
                Player.UpdatePropertySet(new() { ["limit_treasure.score"] = week["score"], ["limit_treasure.id"] = week["id"] });
        });

    public void requesttTreasureStoreView(UIEventCallback? cb) => Ask("TreasureAction.treasureStoreView", null, cb); // sic

    /// <param name="index">A row of the table "mineral_height_store".</param>
    public void getTreasureStoreReward(string index, int num, UIEventCallback? cb) =>
        Ask("TreasureAction.getTreasureStoreReward", JsonTree.Create("index", index, "num", num), cb);
}
