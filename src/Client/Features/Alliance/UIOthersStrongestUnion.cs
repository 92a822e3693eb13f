/*
 * Presents the alliance with the id gid and offers what the player may do there: join, withdraw,
 * write to its people or ask for a merger. Show either fetches the record first or opens without
 * one, and then UpdataUnionInfo fetches it. OnShow empties the screen, and UpdataUnionInfo fills
 * it from a record and hands that to ShowJoin, ShowContacts and ShowMerge. The record stays in
 * mData for the buttons wired in OnStart.
 */
using System.Globalization;

namespace Crownmere;

/// <summary>Shows another alliance, and lets a player without one join it.</summary>
public sealed class UIOthersStrongestUnion : XUI
{
    public const string Name = "OthersStrongestUnionUI";

    string gid = "";
    /// <summary>
    /// The record on show; null from the opening until one arrives, and after closing. The buttons
    /// from OnStart read it at the tap, so they have to bear null.
    /// </summary>
    JsonTree? mData;

    public UIOthersStrongestUnion() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>Shows an alliance by its id; the player's own opens as he knows it.</summary>
    /// <param name="needGroupData">Open only when the server knows the alliance.</param>
    public static void Show(string gid, bool joinUnion, bool needGroupData)
    {
        var ps = JsonTree.Create("gid", gid, "joinUnion", joinUnion);
        if (gid == Alliance.gid && gid != "")
            UIStrongestUnion.Show("UnionTab");
        else if (needGroupData)
            Alliance.GetJoinUnionListSearchInfo(gid, reply =>
            {
                // If the reply has no group, OnShow finds null and UpdataUnionInfo asks once more.
                ps["group"] = reply.GetSubJsonTree("group");
                UIMgr.instance.ShowUI(Name, ps);
            });
        else
            UIMgr.instance.ShowUI(Name, ps);
    }

    public override void OnStart()
    {
        xButton("RefreshBtn").SetListener(_ => AllianceCard.Translate(xLabel("desc"), mData?.GetString("outer_message") ?? "",
            TranslateMgr.Instance.Translate));
        xButton("flag").SetListener(_ => UITip.ShowTextTip(Localization.Get("flag_" + mData?.GetString("country_code"))));
        foreach (var name in (ReadOnlySpan<string>)["ApplyBtn", "btnMerge"])
            xButton(name).SetListener(_ => Alliance.RequestMergeUnionViewInfo(gid, WhileOpen(UIUnionMergeApply.Show)));
    }

    public override void OnShow(XEvent e)
    {
        (gid, mData) = (e.ps.GetString("gid"), e.ps.GetSubJsonTree("group"));
        // It offers a lord without an alliance to join this one.
        m_audience = Alliance.isJoinUnion ? AUDIENCE.EVERYBODY : AUDIENCE.LONE_LORDS;
        // Clears what the last alliance left, so that it isn't seen under the new id while the
        // record is on its way.
        foreach (var name in (ReadOnlySpan<string>)["UnionName", "LeaderName", "Power", "MemberNum", "langLbl", "desc"])
            xLabel(name).SetText("");
        foreach (var name in (ReadOnlySpan<string>)["BtnInfo", "flag", "UnionIcon", "MidInfo"])
            xSubObject(name).SetActive(false);
        // Needs mData to be set already, as it reads the number of members from it. This state
        // remains where mergers are switched off, since UpdataUnionInfo then doesn't call
        // ShowMerge.
        ShowMerge(false, false);
        UpdataUnionInfo(mData);
    }

    public override void OnClose(XEvent e) => mData = null;

    /// <summary>It may be full by now, or no longer exist.</summary>
    protected internal override void OnRefused() => UpdataUnionInfo(null);

    /// <summary>Shows a record of the alliance, or fetches one.</summary>
    public void UpdataUnionInfo(JsonTree? unionData) // sic
    {
        if (unionData is null)
        {
            // A reply without a group becomes an empty record. Passing null on would lead back
            // into this branch and ask again without end.
            Alliance.GetJoinUnionListSearchInfo(gid, WhileOpen(reply => UpdataUnionInfo(reply.GetSubJsonTree("group") ?? new())),
                CloseUI);
            return;
        }
        // Kept before anything is drawn, because ShowMerge takes its text from mData and not from
        // the parameter.
        mData = unionData;
        xSubObject("UnionIcon").SetActive(true);
        xWidget<Sprite>("UnionIcon").SetSpriteName(unionData.GetString("g_img"));
        xLabel("langLbl").SetText(AllianceCard.Language(unionData.GetString("lang") is { Length: > 0 } code ? code : "en"));
        AllianceCard.ShowFlag(this, unionData.GetString("country_code"));
        xLabel("UnionName").SetText(AllianceCard.Name(unionData, "#"));
        xLabel("LeaderName").SetText(Localization.Get("clan_function_2", AllianceCard.Leader(unionData, "#")));
        xLabel("Power").SetText(Localization.Get("clan_function_3", XUtil.ToFormatString(unionData.GetInt64("g_sword"), 1)));
        xLabel("MemberNum").SetText(Localization.Get("clan_function_4", AllianceCard.Members(unionData)));
        xLabel("desc").SetText(Markup.Escape(unionData.GetString("outer_message")));
        ShowJoin(unionData);
        ShowContacts(unionData);
        // Just the value 1 means yes; a missing one counts as 2 and so as no.
        if (GlobalManager.IS_NEW_MAP && ZemUnionController.OPEN_UNION_MERGE)
            ShowMerge(unionData.GetInt("merge_open", 2) == 1, unionData.GetInt("merge_open_tips", 2) == 1);
    }

    void ShowJoin(JsonTree alliance)
    {
        // Joining needs an alliance whose s_id is the player's home. BtnInfo also shows to members
        // of other alliances, who don't get the join button; a player without one sees neither
        // when he is from elsewhere.
        var isAtHome = alliance.GetInt("s_id") == WorldMap.GetHomeKid();
        var button = xButton("JoinBtn");
        xSubObject("BtnInfo").SetActive(isAtHome || Alliance.isJoinUnion);
        xLabel("checkLbl").SetText(JoinState.NeedsApproval(alliance)
            ? $"{Tints.Worse}{Localization.Get("clan_function_65")}[-]" : Localization.Get("clan_function_64"));
        button.gameObject.SetActive(isAtHome && !Alliance.isJoinUnion);
        // Laid out after the join button is switched on or off, as that changes what stands in the
        // row.
        xSubObject("ContainerJoin").LayRow(gap: 16);
        JoinState.Show(button, alliance, () => Alliance.JoinUnion(gid, WhileOpen(OnJoin)),
            () => Alliance.CancelJoinUnion(gid, WhileOpen(_ => Leave())));
        // Follows JoinState.Show so that the last word is here: a player who is too weak gets a
        // disabled button with the power he needs, for example 1500000 as 1,500,000 in an English
        // culture.
        button.IsEnabled = JoinState.IsStrongEnough(alliance);
        if (!button.IsEnabled)
            button.SetText($"{Localization.Get("word_ff")}\n{alliance.GetInt64("power_limit").ToString("N0", CultureInfo.CurrentCulture)}");
    }

    /// <summary>Ways to its people, as far as they are there.</summary>
    void ShowContacts(JsonTree alliance)
    {
        xSubObject("MidInfo").SetActive(true);
        // The ways below are wired anew for each record, because the mail and the power ranking
        // take names from it.
        xSubObject("UnionForeignMessageBtn").SetListener(_ => UIStrongestUnionDiplomaticMessage.Show(gid));
        xSubObject("UnionMemberBtn").SetListener(_ => UIStrongestUnionMember.Show("send", gid));
        xSubObject("UnionRequestBtn").SetListener(_ => UIStrongestUnionPowerRank.Show(AllianceCard.Name(alliance, "#"), gid, "1"));
        xSubObject("SendBtn").SetListener(_ =>
            UIStrongestUnionWriteEmail.Show("private", alliance.GetString("cu_name"), alliance.GetString("cuid"), ""));
    }

    void ShowMerge(bool isOpen, bool hasTip)
    {
        // A tip takes the place of both the merge button and the join row, even when isOpen is
        // true. Without a tip the join row stays, and the merge button joins it if isOpen.
        xSubObject("btnMerge").SetActive(isOpen && !hasTip);
        xSubObject("btnMerge").SetPossible(Alliance.isJoinUnion);
        xSubObject("ContainerMerge").SetActive(hasTip);
        xSubObject("ContainerJoin").SetActive(!hasTip);
        xLabel("mergeDes").SetText(Localization.Get("combine_chef_quit", mData?.GetString("member")));
    }

    void OnJoin(JsonTree reply)
    {
        UIStrongestUnion.Welcome(reply);
        // Once he is let in, the list of alliances to join has no more use. With another answer it
        // stays open behind this screen.
        if (reply.GetInt("pass") == 1)
            UIMgr.instance.CloseUI(UIStrongestUnionList.Name);
        Leave();
    }

    /// <summary>
    /// Shared by joining and withdrawing: both change how the player stands to this alliance, so
    /// the list is told after the screen has closed.
    /// </summary>
    void Leave()
    {
        CloseUI();
        UIStrongestUnionList.Follow();
    }
}
