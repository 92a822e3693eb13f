/*
 * Shows either the list of packs or the list of diamonds, depending on the current tab. Both are
 * drawn by ShowList from viewData, which UpdateUI renews after a payment or when a pack's time is
 * over. The static Show opens the newer screen, not this one.
 */
namespace Crownmere;

/// <summary>The shop in its older form, with all packs one below the other. The game opens the newer one.</summary>
public sealed class UIStoredValue : XUI
{
    const string Diamonds = "btn_diamond";

    public UIStoredValue() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    UIToggleEx Tabs => xWidget<UIToggleEx>("ContainerBtn");

    public static void Show() => UIStoredValueNew.Show();

    public override void OnStart()
    {
        Tabs.SetListener(ShowList);
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Fire1116Notification, this, _ => ZemBridge.Quietly(UpdateUI));
    }

    public override void OnShow(XEvent e)
    {
        Tabs.SetTab("btn_gift", true);
        xSubObject("online_reward").GetComponent<OnlineGift>()!.Show(static () => { });
    }

    void ShowList()
    {
        // Any tab but the diamonds, and also no tab at all, counts as packs.
        var isPacks = Tabs.currentTab?.gameObject.Name != Diamonds;
        var list = isPacks ? "ActivityList" : "NormalList";
        xSubObject("ActivityList").SetActive(isPacks);
        xSubObject("NormalList").SetActive(!isPacks);
        if (isPacks)
            xWidget<XList>(list).Fill(viewData!.GetSubJsonTreeList("activity"), ShowPack);
        else
            DiamondHeap.Fill(xWidget<XList>(list), viewData!.GetSubJsonTree("normal"));
    }

    void ShowPack(GameObject cell, JsonTree pack)
    {
        cell.FindComponent<PackPage>()!.Show(pack.GetString("id"), pack.GetInt("last_time"), UpdateUI);
        cell.GetElement("offer").GetComponent<PackOffer>()!.Show(pack.GetString("id"));
    }

    /// <summary>
    /// Only the two lists are replaced in viewData; its other entries stay as they were when the
    /// screen opened. ShowList must come after, because it reads them from there.
    /// </summary>
    void UpdateUI() => ZemShopController.GetStoredValueInfo(WhileOpen(info =>
    {
        (viewData!["activity"], viewData["normal"]) = (info["activity"], info["normal"]);
        ShowList();
    }));
}
