/*
 * Offers what one lord can do about another, in a window opened with the server's lord_data.
 * OnStart binds the listeners, which read Key and Other when tapped, so they act on the lord that
 * viewData holds at that moment. OnShow decides from both lords' alliances, ranks and kingdoms
 * which buttons are visible and which are merely disabled. LeaveLord serves the deeds after which
 * the lord's profile has to close along with this window.
 */
namespace Crownmere;

/// <summary>
/// All that the player may do about another lord wherever he reads of him: send him something, speak of alliances, honour him,
/// and choose whether to hear him at all.
/// </summary>
public sealed class UIWorldPlayerInteract : XUI
{
    const string Profile = "ViewLordInfoUI";

    /// <summary>
    /// Read twice: OnStart binds these buttons to their march and OnShow shows them for allies, so
    /// a march added here gets both.
    /// </summary>
    static readonly (string Button, MARCH_TP Kind)[] s_marches =
    [
        ("TransportResBtn", MARCH_TP.MARCH_TP_TRANSPORT), ("SupportAlly", MARCH_TP.MARCH_TP_HELP),
        ("GarrisonBtn", MARCH_TP.MARCH_TP_GARRISON),
    ];

    public UIWorldPlayerInteract() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    JsonTree Other => viewData!.GetTree("data.lord_data");

    string Key => Other.GetString("uidk");

    /// <param name="data">What the server says of the lord: "lord_data".</param>
    public static void Show(JsonTree data) => UIMgr.instance.ShowUI("WorldPlayerInteractUI", JsonTree.Create("data", data));

    public override void OnStart()
    {
        foreach (var (button, kind) in s_marches)
            xButton(button).SetListener(_ => Members.Visit(this, Key, Other, kind, LeaveLord));
        xButton("InviteJoinUnion").SetListener(_ => Alliance.InviteJoinUnion(Key, null));
        xButton("ReqJoinUnion").SetListener(_ => Alliance.JoinUnion(Other.GetString("gid"), WhileOpen(reply =>
        {
            CloseUI();
            UIStrongestUnion.Welcome(reply);
        })));
        xButton("RankAdjustmentBtn").SetListener(_ => Members.ChangeRank(Other.GetString("name"), Key, Other.GetInt("status")));
        xButton("KickOutUnionBtn").SetListener(_ =>
            Members.Dismiss(Key, Other.GetInt("status"), Other.GetInt("unionTitle"), LeaveLord));
        // The list is asked at the tap and decides between removing and adding. Both get CloseUI
        // as callback, and OnShow picks the label by the same test when the window opens again.
        xButton("ShieldingBth").SetListener(_ =>
        {
            if (BlackListMgr.Instance.IsUidInBlackList(Key))
                BlackListMgr.Instance.DelBlackList(Key, CloseUI, true);
            else
                BlackListMgr.Instance.AddBlackMem(Key, CloseUI, true);
        });
        xButton("UnionBlockBtn").SetListener(_ => UIMgr.instance.ShowOKCancelMessageBox("allianceBlackListAddPlayer", () =>
            BlackListMgr.Instance.SetGroupBlackList(Alliance.gid, Key, static reply =>
            {
                if (reply.GetInt("exits") == 1) // sic
                    UIStrongestUnionBlock.Show(Alliance.gid);
                else
                    UIMgr.instance.ShowMessage("success");
            })));
        xButton("ProposeBtn").SetListener(_ =>
        {
            // Propose tells by its result whether to close; on false the window stays.
            if (UIChildProposeAccept.Propose(Key))
                CloseUI();
        });
        xButton("CastleBtn").SetListener(_ =>
        {
            // Taken before the windows close, so that the coordinates don't depend on what closing
            // does to viewData.
            var lord = Other;
            LeaveLord();
            UIWorldMap.ShowAndMove(lord.GetInt("x"), lord.GetInt("y"), k: lord.GetInt("k"));
        });
        RefreshOn("friendList");
    }

    public override void OnShow(XEvent e)
    {
        var hasAlliance = Other.GetString("gshortname") != "";
        var isAlly = MapRelations.IsOwn(Other.GetString("gid"));
        var isMember = Alliance.isJoinUnion;
        xLabel("lordName").SetText(Markup.Escape(Other.GetString("name")));
        // An invitation needs a lord without an alliance and a request needs one who has it, so
        // the two never show together.
        foreach (var (button, isShown) in (ReadOnlySpan<(string, bool)>)[("InviteJoinUnion", !hasAlliance && Alliance.MayInvite),
            ("ReqJoinUnion", !isMember && hasAlliance && Features.CheckFeatureIsUnlock("UNION")), ("RankAdjustmentBtn", isAlly),
            ("KickOutUnionBtn", isAlly),
            ("UnionBlockBtn", !isAlly && Alliance.IsR4R5), .. s_marches.Select(march => (march.Button, isAlly))])
            xSubObject(button).SetActive(isShown);
        // For a lord of another kingdom the button may be visible, but disabled; the same goes
        // below for allies whose status Members.Obeys rejects.
        xSubObject("InviteJoinUnion").SetPossible(Other.GetInt("k") == Lord.k);
        foreach (var button in (string[])["RankAdjustmentBtn", "KickOutUnionBtn"])
            xSubObject(button).SetPossible(Members.Obeys(Other.GetInt("status")));
        Refresh();
        xButton("ShieldingBth").SetTextKey(BlackListMgr.Instance.IsUidInBlackList(Key) ? "Maincity_266" : "SetUp_tips28");

        Favours.OfKing(this, Favours.HomeOf(Other), Key, "ConferringBtn", "RewardBtn");
        Favours.OfRealm(this, true, Key, "HolyBtn", "HolyRewardBtn");
        var isSubject = Lord.IsKing && isAlly && !GlobalManager.SELF_IN_ANCIENT;
        xButton("TarotKnightsBtn").LeadTo(isSubject && UIWonderDetail.HasKnights
            ? () => UITarotKnightsTitle.Show(JsonTree.Create("uid", Key, "name", Other.GetString("name"))) : null);
        xSubObject("ProposeBtn").SetActive(Features.CheckFeatureIsUnlock("B33"));
        // Has to follow the switches above, since it fits the page to the choices that are left.
        this.FitToChoices("page", "Info");
    }

    public override void OnClickScreen() => CloseUI();

    /// <summary>He may answer the player's request meanwhile.</summary>
    protected override void Refresh() => Friends.SetFriendBtnListener(xButton("FriendBth"), Key, CloseUI);

    void LeaveLord()
    {
        CloseUI();
        UIMgr.instance.CloseUI(Profile);
    }
}
