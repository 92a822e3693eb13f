/*
 * Shows the card of the player's alliance and keeps it, its list of ways and their counts up to
 * date. The static Show asks the server first and opens the screen just for members. OnShow passes
 * the record to UpdataMessageInfo, which fetches another if it is empty and otherwise calls
 * Refresh. What is drawn comes from Alliance.group, so the record that is passed around mainly
 * tells whether there is something to draw.
 */
namespace Crownmere;

/// <summary>The player's alliance, from which everything leads on that its members do together.</summary>
public sealed partial class UIStrongestUnion : XUI
{
    public const string Name = "StrongestUnionUI";

    /// <summary>The hint that shows the player where his allies live.</summary>
    const string GOTO_CAMP_GUIDEID = "MG54";

    /// <summary>
    /// The lowest post that may write to the whole alliance; WireButtons compares the player's
    /// status with it.
    /// </summary>
    const int LeastPostToWriteAll = (int)UNION_MEMBER_POST.MANAGER;

    /// <summary>
    /// Whether the player may take the leader's place. Set by OnShow alone, like leader_offline, so
    /// a refresh doesn't change either.
    /// </summary>
    bool canReplace;
    int leader_offline;

    public UIStrongestUnion() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    SkinStrongestUnionUI Skin => (SkinStrongestUnionUI)mSkin!;

    /// <summary>Asked for each time: other screens fetch the record anew too.</summary>
    static JsonTree data => Alliance.group;

    static string gid => Alliance.gid;

    /// <summary>Opens the alliance, or helps a player without one to find it.</summary>
    public static void Show(string tab) => Alliance.GetMyUnionInfo(reply =>
    {
        if (reply.GetInt("isMember") == 0)
        {
            UIStrongestUnionJoin.Show(false);
            return;
        }
        // Done before the screen opens, because ShowCounts reads these numbers from Mails.
        Mails.UpdateUnionRed(reply.GetSubJsonTree("tipNum"));
        UIMgr.instance.ShowUI(Name, JsonTree.Create("tab", tab, "data", reply.GetSubJsonTree("group"), "status", reply.GetString("status"),
            "leader_manager", reply.GetInt("leader_manager"), "leader_offline", reply.GetInt("leader_offline")));
    });

    /// <summary>Leads a player to the alliance that has just let him in.</summary>
    /// <param name="reply">The server's, to his wish to join.</param>
    public static void Welcome(JsonTree reply)
    {
        if (reply.GetInt("pass") == 1)
            Show("UnionTab");
    }

    public override void OnStart()
    {
        // These change which ways are shown or what they count. Refresh may run often, as
        // ShowEntries leaves an unchanged list and its scrolling alone.
        RefreshOn("impeachView", "groupTech.donate_num", "groupGrowthTaskView");
        PlayerEvents.SetEventListener("update_union_mail_num", this, OnNewCounts);
        PlayerEvents.SetEventListener("update_rally_num", this, OnNewCounts);
        // One handler for all three, so the arrows follow a drag, its momentum and the stop.
        var view = xWidget<ScrollView>("SubPanel");
        (view.MoveCallBack, view.OnMomentumMove, view.OnStoppedMoving) = (UpdateArrows, UpdateArrows, UpdateArrows);
        Skin.btn_member.SetListener(_ => UIStrongestUnionMember.Show("manager", gid));
        xButton("SearchBtn").SetListener(static _ => UIStrongestUnionEditorLocationInfo.Show());
        xButton("NoticeBtn").SetListener(static _ => UIStrongestUnionEditorNotice.Show("inner"));
        xButton("RefreshBtn").SetListener(_ => AllianceCard.Translate(xLabel("Declaration"), data.GetString("inner_message"),
            TranslateMgr.Instance.AutoTranslate));
        xButton("BtnCampPos").SetListener(_ => GoToCamp());
        xButton("ReplaceBtn").SetListener(_ => ReplaceLeader());
        xButton("flag").SetListener(_ => UITip.ShowTextTip(Localization.Get("flag_" + data.GetString("country_code"))));
        WireButtons();
    }

    public override void OnShow(XEvent e)
    {
        (canReplace, leader_offline) = (e.ps.GetInt("leader_manager") == 1, e.ps.GetInt("leader_offline"));
        // Makes ShowEntries see a difference, so that each opening fills the list anew and starts
        // at its top.
        m_shown = [];
        UpdataMessageInfo(e.ps.GetSubJsonTree("data") ?? new());
        // Comes after the list has had its chance to be filled, since the answers set counts on
        // its rows.
        AskForCounts();
        if (!Alliance.isMoveCastle)
            GuideManager.Tell("EnterView", "view_union");
        if (Player.GetBool("group.impeach_tip"))
        {
            // Cleared before the rule opens, so that the next opening doesn't show it again unless
            // the flag has been set anew.
            Player.SetBool("group.impeach_tip", false, false);
            UIRule.Show(0, Localization.Get("clan_notice_1"), "word_ruleDescription");
        }
    }

    /// <summary>Shows a record of the alliance; an empty one says that there is a new one to fetch.</summary>
    public void UpdataMessageInfo(JsonTree group) // sic
    {
        if (group.IsEmpty())
        {
            Alliance.GetMyUnionInfo(WhileOpen(reply =>
            {
                // Without a group in the reply there is nothing to show, for instance when the
                // player is no longer a member, so the screen closes.
                if (reply.GetSubJsonTree("group") is { } fresh)
                    UpdataMessageInfo(fresh);
                else
                    CloseUI();
            }));
            return;
        }
        WorldMap.SendMsgMassGroupReq();
        // Draws from Alliance.group; the parameter has done its work with the test above.
        Refresh();
    }

    /// <summary>
    /// Redraws the card alone; the ways and their counts stay as they are.
    /// </summary>
    public void UpdateUIInfo() => ShowCard();

    protected override void Refresh()
    {
        ShowCard();
        ShowEntries();
        ShowCounts();
    }

    void GoToCamp()
    {
        // The hint leads to the camp on the map, so it starts just when the alliance's cKid is the
        // player's own k. Otherwise a message tells him.
        if (data.GetInt("cKid") == Lord.k)
            WeakGuideManager.excuteGuide(WeakGuideManager.GetGuideByID(GOTO_CAMP_GUIDEID)!);
        else
            UIMgr.instance.ShowMessage("Maincity_288");
    }

    void ShowCard()
    {
        xSubObject("BtnCampPos").SetActive(WeakGuideManager.CheckFstJoinUnion());
        xWidget<Sprite>("UnionIcon").SetSpriteName(data.GetString("g_img"));
        AllianceCard.ShowFlag(this, data.GetString("country_code"));
        xLabel("UnionName").SetText(AllianceCard.Name(data, "#"));
        xLabel("LeaderName").SetText(Localization.Get("clan_function_2", AllianceCard.Leader(data, "#")));
        xLabel("Power").SetText(XUtil.ToFormatString(data.GetInt64("g_sword"), 1));
        xLabel("MemberNum").SetText(AllianceCard.Members(data));
        xLabel("langLbl").SetText(AllianceCard.Language(data.GetString("lang")));

        // The declaration and the offer to replace the leader share one place, so exactly one of
        // them is active.
        xSubObject("DeclarationInfo").SetActive(!canReplace);
        xSubObject("LeaderReplaceInfo").SetActive(canReplace);
        xSubObject("NoticeBtn").SetActive(Alliance.IsR4R5);
        xLabel("Declaration").SetText(Markup.Escape(data.GetString("inner_message")));
        xLabel("ReplaceDes").SetText(Localization.Get("remplace_chef", AllianceCard.Leader(data, "#"), leader_offline));
        xWidget<PriceTag>("ReplaceBtn").Show("D", ReplaceCost);
    }

    /// <summary>
    /// Read in one place, so that the price on the button and the one that is charged agree.
    /// </summary>
    static int ReplaceCost => ConfigManager.GetTable("tolvar_rule").GetInt("replace_cost");

    /// <summary>
    /// Diamonds come first, and the change of leader is asked for in the callback. Closing
    /// afterwards matters, as canReplace would stay true here until the next opening.
    /// </summary>
    void ReplaceLeader() => Shop.UseDiamond(ReplaceCost, () => Alliance.LeaderManager((_, _) => CloseUI()),
        ZemShopController.EUseDiamondTipFlag.UNION_REPLACE_COST, "union_replace_ask");

    void OnNewCounts(XEvent e)
    {
        // The events can arrive while the screen is hidden. Its numbers are set again at the next
        // opening anyway.
        if (IsActive())
            ShowCounts();
    }
}
