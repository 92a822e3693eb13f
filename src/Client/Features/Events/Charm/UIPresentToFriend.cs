/*
 * Shows two views behind a toggle: friends, with a button each to give the feast's item, and the
 * log of what was given and got. Show first asks for the friends and opens the screen in the
 * callback, so UpdataFriendList can read them straight from Friends. OnShow then picks the item
 * and the Friend tab, and OnToggle fills the view that is chosen. The field charmId links the
 * parts: the buy button, the counter and the rows read it.
 */
namespace Crownmere;

/// <summary>The player's friends, whom he can give roses, and all that he has given and got.</summary>
public sealed class UIPresentToFriend : XUI
{
    string charmId = "", m_curTab = "";
    UIToggleEx m_toggle = null!;

    public UIPresentToFriend() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => Friends.GetFriendList(static _ => UIMgr.instance.ShowUI("PresentToFriendUI"));

    public override void OnStart()
    {
        m_toggle = xWidget<UIToggleEx>("Toggle").SetListener(OnToggle);
        xButton("AddBtn").SetListener(_ => UIBuyItems.ShowUI(charmId));
        RefreshOn("bagView.item_list");
    }

    public override void OnShow(XEvent e)
    {
        (m_curTab, charmId) = ("", Player.GetString("charmerView.glamor_item"));
        // The check passes charmId by reference and writes it only once the feast's dates have
        // been checked. Before that point a refusal leaves the id read above in place.
        xSubObject("AddBtn").SetActive(ZemActivityController.CheckPresentItem(ref charmId));
        m_toggle.SetTab("Friend", true);
        ZemActivityController.WhenFeastEnds(this, CloseAsOver);
    }

    public void UpdataFriendList() // sic
    {
        xLabel("firendCount").SetText($"{Localization.Get("word_FriendNum")} {Friends.FriendCount}/{Friends.MaxFriendCount}"); // sic
        xWidget<Sprite>("ItemIcon").SetSpriteName(charmId, "COMMONITEM");
        Refresh();
        xWidget<XList>("xList").Fill(Friends.FriendList, ShowFriend);
        xWidget<EmptyState>("no_friends").Show(Friends.FriendCount == 0);
    }

    void OnToggle()
    {
        // A click on the tab that already shows ends here, so the log isn't asked for twice.
        // OnShow empties m_curTab for this reason: otherwise a reopened screen would take Friend
        // for the tab already shown and keep its old rows.
        if (m_toggle.currentTab?.gameObject.Name is not { } tab || tab == m_curTab)
            return;
        m_curTab = tab;
        xSubObject("FriendView").SetActive(tab == "Friend");
        xSubObject("RecordView").SetActive(tab == "Record");
        if (tab == "Friend")
            UpdataFriendList();
        else
            Friends.GetCharmerLog(WhileOpen(log =>
            {
                UICharmRecord.Fill(xWidget<XList>("recordList"), log);
                xWidget<EmptyState>("no_record_tip").Show(log.GetSubJsonTreeList("log").Count == 0);
            }));
    }

    protected override void Refresh() => xLabel("ItemNum").SetText(XUtil.ToFormatString(Bag.GetItemCount(charmId), 1));

    void ShowFriend(GameObject row, JsonTree friend)
    {
        UIFriendList.ShowLord(row, friend);
        row.GetWidget<Label>("online").SetText(XUtil.GetOnlineDesc(friend.GetInt("online") == 1, friend.GetInt("last_login_time"), true));
        row.GetWidget<Sprite>("sendBtn/Icon").SetSpriteName(charmId, "COMMONITEM");
        row.GetElement("sendBtn").SetActive(ZemActivityController.CheckPresentItem(ref charmId));
        row.GetElement("sendBtn").SetListener(_ =>
            UIPresentItems.Show(friend.GetString("uidk"), charmId, Bag.GetItemCount(charmId)));
    }
}
