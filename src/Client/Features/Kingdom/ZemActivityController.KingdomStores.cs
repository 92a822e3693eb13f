namespace Crownmere;

/// <remarks>The stores of the war between kingdoms and of the ancient realm.</remarks>
public sealed partial class ZemActivityController
{
    const string AncientBought = "ancientView.ancient_store", HonourStore = "ancientView.honorStoreView";

    public void CrossWarStoreView(UIEventCallback? cb) => Ask("CrossWarAction.storeView", then: cb);

    public void CrossWarStoreBuy(string id, int num, UIEventCallback? cb) => Buy("CrossWarAction.storeBuy", id, num, cb);

    /// <summary>How often the player has bought a thing of the ancient store this season.</summary>
    public static int AncientStoreBought(string id) => Player.GetInt($"{AncientBought}.{id}");

    public void BuyAncientStoreItem(string id, int num, UIEventCallback? cb) => Buy("AncientAction.storeBuy", id, num, info =>
    {
        Player.SetInt($"{AncientBought}.{id}", AncientStoreBought(id) + num, false);
        cb?.Invoke(info);
    });

    /// <summary>The honour store as the server has told it last.</summary>
    public static JsonTree GetAncientHonorStoreData() => Player.GetTree(HonourStore);

    public void AncientHonorStoreView(UIEventCallback? cb) => Ask("AncientAction.honorStoreView", then: view =>
    {
        Player.SetSubJsonTree(HonourStore, view, false);
        cb?.Invoke(view);
    });

    public void BuyAncientHonorStoreItem(string id, int num, UIEventCallback? cb) => Buy("AncientAction.honorStoreBuy", id, num, info =>
    {
        Player.UpdatePropertySet(new() { [HonourStore + ".honor_store"] = info["honor_store"] });
        cb?.Invoke(info);
    });

    static void Buy(string action, string id, int count, UIEventCallback? cb) => Gain(action, JsonTree.Create("id", id, "num", count), cb);
}
