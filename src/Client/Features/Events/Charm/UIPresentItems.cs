/*
 * Lets the player choose a number of roses and sends them to a lord. Show and ShowEc differ in the
 * form of the key; both pass through the private Show, which turns away the player himself and a
 * feast that is over, and then through ShowUI, which checks the values and opens the page. OnShow
 * copies the parameters into the fields, and the button set up in OnStart sends from them.
 */
namespace Crownmere;

/// <summary>Gives a lord as many roses as the player likes.</summary>
public sealed class UIPresentItems : XUI
{
    string uidk = "", m_itemID = "";
    int m_count;
    UIEventCallback? cb;
    XNumSelectProcessBar m_numSelectBar = null!;

    public UIPresentItems() => m_modal = MODAL_TYPE.MODAL_WITH_BLUR;

    /// <param name="uidk">The lord's key.</param>
    /// <param name="count">How many the player has.</param>
    /// <param name="cb">Runs when they were given.</param>
    public static void Show(string uidk, string itemID, int count, UIEventCallback? cb = null) => Show(uidk, Lord.uidk, itemID, count, cb);

    /// <summary>Opens the page for a lord whose key is written as rankings have it.</summary>
    public static void ShowEc(string uidk_ec, string itemID, int count, UIEventCallback? cb = null) =>
        Show(uidk_ec, Lord.uidk_ec, itemID, count, cb);

    public static void ShowUI(string uidk, string itemID, int count, UIEventCallback? cb)
    {
        // An empty key is a caller's mistake and goes to the log; having no roses is told to the
        // player.
        if (itemID == "" || uidk == "")
            GlobalManager.LogError("UIPresentItems View itemID or uidk is null");
        else if (count < 1)
            UIMgr.instance.ShowMessage("Maincity_135");
        else
            UIMgr.instance.ShowUI("PresentItemsUI", JsonTree.Create("uidk", uidk, "item_id", itemID, "count", count, "cb", cb));
    }

    public override void OnStart()
    {
        m_numSelectBar = xWidget<XNumSelectProcessBar>("NumSelectBar");
        // Set once, but it reads the fields at the click, so it serves whichever lord OnShow was
        // last given.
        xButton("use").SetListener(_ =>
        {
            if (m_numSelectBar.curNum < 1)
                UIMgr.instance.ShowMessage("Maincity_136");
            else
                Activities.SendRose(uidk, m_numSelectBar.curNum, WhileOpen(reply =>
                {
                    // The caller hears of the gift before the page closes.
                    cb?.Invoke(reply);
                    CloseUI();
                }));
        });
    }

    public override void OnShow(XEvent e)
    {
        uidk = e.ps.GetString("uidk");
        m_itemID = e.ps.GetString("item_id");
        m_count = e.ps.GetInt("count");
        // Null when the caller gave no callback, which the button's listener allows for.
        cb = e.ps["cb"] as UIEventCallback;
        var box = xWidget<XZemViewBox>("vb");
        box.showCount = true;
        box.SetItem(m_itemID, m_count);
        xLabel("itemName").SetText(ZemItemController.GetItemName(ZemItemController.GetItemCfg(m_itemID), true));
        xLabel("num").SetText(Localization.Get("present_owned", XUtil.ToFormatString(m_count, 1)));
        // The order matters: the bar is given all that the player has, and then set to 1, so that
        // the choice starts with a single rose.
        m_numSelectBar.SetNum(m_count, XNumSelectProcessBar.NumDisplayFormat.Num);
        m_numSelectBar.SetNum(1);
        // The page must not outlast the feast, since the check in Show was made just once, at
        // opening.
        ZemActivityController.WhenFeastEnds(this, CloseAsOver);
    }

    /// <summary>
    /// The item goes by ref through the check, so ShowUI gets it as the check leaves it. The own
    /// key must come in the same form as the callers pass theirs: Show gives Lord.uidk, ShowEc
    /// Lord.uidk_ec.
    /// </summary>
    static void Show(string to, string own, string item, int count, UIEventCallback? cb)
    {
        // A ranking may have the player's key in either form.
        if (MainActorController.UidkDecryption(to) == MainActorController.UidkDecryption(own))
            UIMgr.instance.ShowMessage("item_desc_ROSE");
        else if (!ZemActivityController.CheckPresentItem(ref item))
            UIMgr.instance.ShowMessage("msg_event_end");
        else
            ShowUI(to, item, count, cb);
    }
}
