/*
 * Opens for one line of the chat and offers what can be done with its sender. That line is the
 * data of the window, so every action finds the lord through its uid. OnStart wires the buttons
 * that need only the uid, while OnShow hides what doesn't fit the line or the player's own uid and
 * wires the rest from the line's content. Refresh also runs by itself when friendList changes,
 * because of RefreshOn.
 */
namespace Crownmere;

/// <summary>What the player can do with a lord whom he has met in the chat, and with the place that the lord has named.</summary>
public sealed class UIChatInfo : XUI
{
    public UIChatInfo() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>
    /// Read from the line at each use, so the listeners set in OnStart need no copy of it. It needs
    /// viewData to be there.
    /// </summary>
    string Uid => viewData!.GetString("uid");

    bool IsOwn => Uid == Lord.uidk;

    /// <param name="chat">The line of the chat.</param>
    public static void Show(JsonTree chat) => UIMgr.instance.ShowUI("ChatInfoUI", chat);

    public override void OnStart()
    {
        xButton("cancelBtn").SetListener(_ => CloseUI());
        xButton("infoBtn").SetListener(_ =>
        {
            if (IsOwn)
                UILordInfo.Show();
            else
                UIViewLordInfo.Show(Uid);
            CloseUI();
        });
        xButton("blackBtn").SetListener(_ => Block());
        // The window stays open if Propose returns false.
        xButton("proposeAcceptBtn").SetListener(_ =>
        {
            if (UIChildProposeAccept.Propose(Uid))
                CloseUI();
        });
        xButton("AdjustPostBtn").SetListener(_ => AdjustPost());
        RefreshOn("friendList");
    }

    public override void OnClickScreen() => CloseUI();

    public override void OnShow(XEvent e)
    {
        xLabel("lordName").SetText(XChatItemPlayer.SenderName(e.ps));
        xSubObject("blackBtn").SetActive(!IsOwn);
        Refresh();
        Favours.OfKing(this, Favours.HomeOf(e.ps), Uid, "conferringBtn", "rewardBtn");
        xSubObject("proposeAcceptBtn").SetActive(!IsOwn && Features.CheckFeatureIsUnlock(EnumBuildName.Manor));
        var gift = "";
        // CheckPresentItem writes the item's id into gift, and Present reads that same variable at
        // the click, so the check has to run first.
        xSubObject("presentBtn").LeadTo(!IsOwn && ZemActivityController.CheckPresentItem(ref gift) ? Present : null);
        xSubObject("AdjustPostBtn").SetActive(e.ps.GetInt("channel") == (int)ChatType.Union && !IsOwn);
        // The last place named in the text counts: of two, the button leads to the second. The
        // cast to a nullable makes LastOrDefault give null where none is named, instead of a
        // default place.
        var place = MapPlace.AllIn(e.ps.GetString("content")).Cast<MapPlace?>().LastOrDefault();
        xSubObject("posBtn").SetActive(place is not null);
        xLabel("posBtn/Label").SetText($"{Localization.Get("word_goTo")} {place}");
        // Set even when no place was found. The button is hidden then, so place!.Value relies on
        // SetActive above.
        xSubObject("posBtn").SetListener(_ =>
        {
            CloseUI();
            UIMgr.instance.CloseUI(UIChat.Name);
            UIWorldMap.ShowAndMove(place!.Value.X, place.Value.Y, k: place.Value.Kingdom);
        });
        this.FitToChoices("page", "btnG");

        void Present()
        {
            CloseUI();
            UIPresentItems.Show(Uid, gift, Bag.GetItemCount(gift));
        }
    }

    /// <summary>He may answer the player's request meanwhile.</summary>
    protected override void Refresh() => Friends.SetFriendBtnListener(xButton("friendBtn"), Uid, CloseUI);

    void Block() => BlackListMgr.Instance.AddBlackMem(Uid, CloseUI, true);

    /// <summary>What the lord has said may be old, and he may have another post by now, or none.</summary>
    void AdjustPost() => Alliance.GetUnionMemberPostInfo(Alliance.gid, WhileOpen(reply =>
    {
        // Name and status come from the fresh reply, not from the chat line. Whoever is missing
        // there, or has a remain_position other than 0, gets the message instead.
        if (reply.GetSubJsonTreeList("member").Find(member => member.GetString("uid") == Uid) is { } member
            && member.GetInt("remain_position") == 0)
            Members.ChangeRank(member.GetString("name"), Uid, member.GetInt("status"));
        else
            UIMgr.instance.ShowMessage("castle_dismissed");
    }));
}
