namespace Crownmere;

/// <summary>What can be done with one member of the alliance.</summary>
public sealed class UIStrongestUnionManager : XUI
{
    const int RowHeight = 66;

    JsonTree playerCfg = new();

    public UIStrongestUnionManager() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string uidk => playerCfg.GetString("uid");

    string playerName => playerCfg.GetString("name");

    /// <param name="cfg">The member's record; it stays up to date.</param>
    public static void Show(JsonTree cfg) => UIMgr.instance.ShowUI("StrongestUnionManagerUI", JsonTree.Create("cfg", cfg));

    public override void OnStart()
    {
        base.OnStart();
        xButton("AdjustPostBtn").SetListener(_ =>
        {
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
        GlobalManager.main_actor.GetComponent<ZemMsgDispatch>()?.RegisterHandler(ZemMsgNo.ACK_GROUP_MEMBERS_SYNC, this, OnNews);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        playerCfg = e.ps.GetSubJsonTree("cfg") ?? new();
        var head = xWidget<XLordHeadIcon>("LordHeadNew");
        head.SetHead2(playerCfg.GetString("head"), uidk, playerCfg.GetInt("p_head"), playerCfg.GetString("headBox"),
            playerCfg.GetString("lordShow"));
        xLabel("PlayerName").SetText(Markup.Escape(playerName));
        xSubObject("AdjustPostBtn").SetActive(playerCfg.GetInt("remain_position") == 0);
        var canHaveTitle = Alliance.IsLeader && playerCfg.GetInt("remain_position") == 0
            && playerCfg.GetInt("status") == (int)UNION_MEMBER_POST.DEPUTY_LEADER;
        xSubObject("OfficialTitles").SetActive(canHaveTitle);
        xSubObject("SendLetterBtn").SetListener(_ => UIStrongestUnionWriteEmail.Show("private", playerName, uidk, ""));
        ShowPost();
        topFrame!.FitTo(xWidget<Box>("DownInfo"), canHaveTitle ? 3 * RowHeight : 2 * RowHeight);
    }

    void ShowPost()
    {
        xWidget<Sprite>("GradeIcon").SetSpriteName(ZemUnionController.GetUnionDutyIcon(playerCfg.GetInt("status")));
        xLabel("GradeName").SetText(ZemUnionController.GetUnionGradeTitleName(playerCfg.GetInt("status")));
    }

    /// <summary>Somebody got another post; perhaps the member who is shown.</summary>
    void OnNews(XEvent e)
    {
        if (!IsActive() || e.ps.GetSubJsonTree("memberData") is not { } member || member.GetString("uid") != uidk)
            return;
        playerCfg.SetInt("status", member.GetInt("status"));
        ShowPost();
    }
}
