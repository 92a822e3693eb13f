/*
 * Maps names of samples to actions that open the shop's screens, some directly and some once their
 * data has been fetched.
 */
namespace Crownmere;

/// <summary>The shop, what is in a pack, and what heroes want.</summary>
sealed class ShopSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["StoredValueNewUI"] = static () => UIStoredValueNew.Show(),
        ["StoredValueNewUI diamonds"] = static () =>
            ZemShopController.GetStoredValueInfo(static info =>
            {
                // The tab goes into the answer before the screen is opened by its name, since the
                // Show() used by the sample above takes no tab.
                info["tab"] = "btn_diamond";
                UIMgr.instance.ShowUI("StoredValueNewUI", info);
            }),
        ["StoredValueUI"] = static () => ZemShopController.GetStoredValueInfo(static info => UIMgr.instance.ShowUI("StoredValueUI", info)),
        ["ShowStoredValueItemsUI"] = static () => UIShowStoredValueItems.Show("102", ConfigManager.GetConfig("payment_pc_h5", "102")!, 0),
        ["StoredValueFeedbackUI"] = static () => Activities.GetMonthAccumulatedView(static info =>
        {
            // Overwrites the answer, so that the bar stands at 1800 and gift 1 shows as taken.
            info.SetInt("act_money", 1800);
            info.SetInt("task.1.status", 1);
            UIMgr.instance.ShowUI("StoredValueFeedbackUI", JsonTree.Create("data", info));
        }),
        ["HeroRaiseUI"] = static () => UIHeroRaise.Show(UIHeroRaise.Const.SelectedPack),
    };
}
