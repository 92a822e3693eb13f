/*
 * Shows one member and the buttons for what the player may do with him. Show hands over the
 * member's record, OnShow keeps it in playerCfg, and Refresh works out from it and from the
 * player's own rank which buttons have a way to lead. It then fits the frame to the buttons. News
 * of a changed post is written into the record by OnNews and drawn by the same Refresh.
 */
namespace Crownmere;

/// <summary>What can be done with one member of the alliance.</summary>
public sealed class UIStrongestUnionManager : XUI
{
    const int RowHeight = 66, Columns = 2, King = 1;

    JsonTree playerCfg = new();

    public UIStrongestUnionManager() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>
    /// Read at the moment of the click, so listeners set once in OnStart act on the member shown
    /// now.
    /// </summary>
    string uidk => playerCfg.GetString("uid");

    string playerName => playerCfg.GetString("name");

    /// <param name="cfg">The member's record; it stays up to date.</param>
    public static void Show(JsonTree cfg) => UIMgr.instance.ShowUI("StrongestUnionManagerUI", JsonTree.Create("cfg", cfg));

    public override void OnStart()
    {
        xButton("AdjustPostBtn").SetListener(_ =>
        {
            // Only somebody of a lower post can be moved: a player with status 4 may adjust a 3
            // but not another 4.
            if (playerCfg.GetInt("status") >= Alliance.status)
                UIMgr.instance.ShowMessage("msg_code_208");
            else
                UIUnionMemberAdjust.Show(playerCfg);
        });
        xButton("OfficialTitles").SetListener(_ =>
        {
            UIStrongestUnionOfficalTitles.Show(uidk, playerName);
            CloseUI();
        });
        xButton("OtherInfoBtn").SetListener(_ => UIViewLordInfo.Show(uidk));
        xButton("KickOutUnionBtn").SetListener(_ => Alliance.DoKick(
            uidk, playerCfg.GetInt("status"), playerCfg.GetInt("remain_position"), playerCfg.GetInt("group_title_id"), CloseUI));
        // Registered once and not per opening; OnNews therefore checks for itself whether the
        // window is open and whom the news concerns.
        GlobalManager.main_actor.GetComponent<ZemMsgDispatch>()?.RegisterHandler(ZemMsgNo.ACK_GROUP_MEMBERS_SYNC, this, OnNews);
    }

    public override void OnShow(XEvent e)
    {
        playerCfg = e.ps.GetSubJsonTree("cfg") ?? new();
        Refresh();
    }

    protected override void Refresh()
    {
        var head = xWidget<XLordHeadIcon>("LordHeadNew");
        head.SetHead2(playerCfg.GetString("head"), uidk, playerCfg.GetInt("p_head"), playerCfg.GetString("headBox"),
            playerCfg.GetString("lordShow"));
        xLabel("PlayerName").SetText(Markup.Escape(playerName));
        xSubObject("AdjustPostBtn").SetActive(playerCfg.GetInt("remain_position") == 0);
        // Titles are given by the leader alone, and only to a deputy who hasn't left his post for
        // a time.
        var canHaveTitle = Alliance.IsLeader && playerCfg.GetInt("remain_position") == 0
            && playerCfg.GetInt("status") == (int)UNION_MEMBER_POST.DEPUTY_LEADER;
        xSubObject("OfficialTitles").SetActive(canHaveTitle);
        xSubObject("SendLetterBtn").SetListener(_ => UIStrongestUnionWriteEmail.Show("private", playerName, uidk, ""));
        ShowPost();
        // A king has this power only outside the ancient realm; otherwise both buttons below get
        // no way.
        var isKing = Lord.titleID == King && !GlobalManager.SELF_IN_ANCIENT;
        xButton("ConferringBtn").LeadTo(isKing ? () => Honour(UIKingdomTitle.Show) : null);
        xButton("RewardBtn").LeadTo(isKing ? () => Honour(UIKingdomReward.Show) : null);
        // Dubbing needs an alliance led by the player that has a big wonder with status 0.
        var hasKnights = Alliance.IsLeader && Player.GetSubJsonTreeList("group.wonder")
            .Exists(static wonder => wonder.GetEnum<WonderType>("type") == WonderType.Big && wonder.GetInt("status") == 0);
        xButton("TarotKnights").LeadTo(hasKnights ? () => UIWonderDetail.IfGrown(Dub) : null);
        var buttons = xWidget<UIGridEx>("DownInfo");
        // Counted after every button has been set, rounded up to full rows: 5 buttons in 2 columns
        // give 3 rows, 198 high. Switching a button below this line would leave the frame with the
        // wrong height.
        topFrame!.FitTo(buttons.GetComponent<Widget>()!, (UIGridEx.ShownChildren(buttons.gameObject).Count + 1) / Columns * RowHeight);
        buttons.Reposition();
    }

    /// <summary>A king honours the lords of his own kingdom only.</summary>
    void Honour(Action<int, bool, string> open)
    {
        // Read once, so the kingdom that was checked is also the one handed to the next window.
        var home = Servers.GetCurKid();
        if (Favours.HomeOf(playerCfg) != home)
        {
            UIMgr.instance.ShowMessage("notice_player_absent");
            return;
        }
        CloseUI();
        open(home, true, uidk);
    }

    /// <summary>A knight needs a castle that befits him.</summary>
    void Dub()
    {
        // Checked before closing, so that a refusal leaves the player where he was.
        if (playerCfg.GetInt("b1_lv") < ConfigManager.rules.GetInt("empire_title_castle_limit"))
        {
            UIMgr.instance.ShowMessage("tarotKnightsAch1");
            return;
        }
        CloseUI();
        // When the title is given, the member list is told by the names of its window and method.
        // The empty tree makes UpdateRequest ask the server, which brings the new title into the
        // rows. Renaming either would break this silently.
        UITarotKnightsTitleConfer.Show(uidk, playerName,
            static _ => UIMgr.instance.OnEvent("StrongestUnionMemberUI", "UpdateRequest", new JsonTree()));
    }

    void ShowPost()
    {
        xWidget<Sprite>("GradeIcon").SetSpriteName(ZemUnionController.GetUnionDutyIcon(playerCfg.GetInt("status")));
        xLabel("GradeName").SetText(ZemUnionController.GetUnionGradeTitleName(playerCfg.GetInt("status")));
    }

    /// <summary>Somebody got another post; perhaps the member who is shown.</summary>
    void OnNews(XEvent e)
    {
        // The news may be about anyone in the alliance; only that about the shown member counts.
        if (!IsActive() || e.ps.GetSubJsonTree("memberData") is not { } member || member.GetString("uid") != uidk)
            return;
        // Just the post is taken over, the rest of the record stays. A full Refresh follows
        // because the post also decides about the titles button.
        playerCfg.SetInt("status", member.GetInt("status"));
        Refresh();
    }
}
