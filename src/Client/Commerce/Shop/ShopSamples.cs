namespace Crownmere;

/// <summary>Both pages of the shop.</summary>
sealed class ShopSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["StoredValueNewUI"] = static () => UIStoredValueNew.Show(),
        ["StoredValueNewUI diamonds"] = static () =>
            ZemShopController.GetStoredValueInfo(static info =>
            {
                info["tab"] = "btn_diamond";
                UIMgr.instance.ShowUI("StoredValueNewUI", info);
            }),
    };
}
