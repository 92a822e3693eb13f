/*
 * Builds the menu of alliance functions from the table s_entries. Refresh copies the table, puts
 * the log in its place, and drops entries that the player's post doesn't allow or whose Way gives
 * nothing at the moment. A click asks Way once more and runs the action it returns. The number of
 * waiting requests is kept apart in ShowCount, so that new mail doesn't rebuild the list.
 */
namespace Crownmere;

/// <summary>All that the player's post lets him do for the alliance.</summary>
public sealed class UIStrongestUnionFunction : XUI
{
    const string Name = "StrongestUnionFunctionUI";

    /// <summary>A right by its number in "tolvar_clan_power_show", and where it leads; what isn't there is left out.</summary>
    sealed record Entry(string Id, string Key, string Icon, string Text, Func<Action?> Way);

    /// <summary>
    /// Stands outside the table because its place depends on the player's post.
    /// </summary>
    static readonly Entry s_log = new(Rights.Log, "UnionLogBtn", "icon_ScriptText@Paper", "alliance_log",
        static () => UIStrongestUnionLog.Show);

    /// <summary>
    /// The outer function of each Way is asked when the list is drawn and again on a click; only
    /// the action it returns opens something. Null hides the entry, as for impeachment while
    /// Alliance.IsShowImpeachBtn says no. The order here is the order on screen. Keys become the
    /// names of rows, and Refresh and ShowCount look for some of them by that name.
    /// </summary>
    static readonly Entry[] s_entries =
    [
        new(Rights.Donors, "UnionTechRankBtn", "icon_FlaskRoundBottom@Jade", "clanTech_donation_rank",
            static () => Player.GetInt("actAuthority.group_tech") == 0 ? null : UIStrongestUnionTechRank.Show),
        new(Rights.Notice, "EditorUnionNoticeBtn", "icon_Bugle@Gold", "clan_power_2_5",
            static () => static () => UIStrongestUnionEditorNotice.Show("inner")),
        new(Rights.Declaration, "EditorUnionDeclarationBtn", "icon_Feather@Wood", "clan_power_2_6",
            static () => static () => UIStrongestUnionEditorNotice.Show("outer")),
        new(Rights.Admit, "UnionRequestBtn", "icon_AccountPlus@Jade", "clan_function_7", static () => ShowRequests),
        new(Rights.Block, "UnionBlackBtn", "icon_AccountCancel@Blood", "allianceBlackList",
            static () => static () => UIStrongestUnionBlock.Show(Alliance.gid)),
        new(Rights.Language, "SelectLanguageBtn", "icon_Translate@Water", "clan_power_2_7", static () => AllianceCard.ChooseLanguage),
        new(Rights.Flag, "ChangeNationalFlag", "icon_Flag@Water", "lord_function_flag",
            static () => static () => UIStrongestUnionNationalFlag.Show(1)),
        new(Rights.Name, "ChangeUnionNameBtn", "CU1", "clan_power_2_8",
            static () => static () => UIResetLordGenius.Show("CU1", "2", null, 1)),
        new(Rights.ShortName, "ChangeUnionEasyNameBtn", "CU2", "clan_power_2_9",
            static () => static () => UIResetLordGenius.Show("CU2", "1", null, 1)),
        new(Rights.Badge, "ChangeUnionBadgeBtn", "BAN1", "clan_power_2_10", static () => UIChangeStrongestUnionIcon.Show),
        new(Rights.Merge, "SetUnionMergeBtn", "icon_Handshake@Gold", "mail_title_combine_03",
            static () => Alliance.IsLeader ? OpenMerging : null),
        new(Rights.HandOver, "ChangeUnionLeaderBtn", "icon_Crown@Gold", "clan_power_3_12",
            static () => static () => UIStrongestUnionMember.Show("transfer", Alliance.gid)),
        new(Rights.Dissolve, "DissolveUnionBtn", "icon_Fire@Blood", "clan_power_3_13",
            static () => static () => UIStrongestUnionDissolve.Show("dissolve", "", null)),
        new("", "UnionImpeachBtn", "icon_Vote@Wood", "accuse_leader", static () => Alliance.IsShowImpeachBtn() ? UIImpeach.ShowUI : null),
        new(Rights.Leave, "QuitUnionBtn", "icon_ExitRun@Leather", "word_RefundWill", static () => Quit),
    ];

    public UIStrongestUnionFunction() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI(Name);

    public override void OnStart()
    {
        xButton("DetailBtn").SetListener(static _ => UIMgr.instance.ShowUI("UnionRightsUI"));
        PlayerEvents.SetEventListener("update_union_mail_num", this, OnNewCounts);
    }

    protected override void Refresh()
    {
        // A copy for each drawing: the table is shared by the whole class, and the log must not be
        // added to it again and again.
        var entries = s_entries.ToList();
        // Officers have much to look up; for others the log is the last thing before the way out.
        var next = Alliance.IsR4R5 ? "UnionBlackBtn" : "QuitUnionBtn";
        // Inserted before the filter, so the place is found even if the neighbour itself will be
        // hidden. Both keys must stay in the table, since an index of -1 makes Insert throw.
        entries.Insert(entries.FindIndex(entry => entry.Key == next), s_log);
        xWidget<XList>("xlist").Fill(entries.FindAll(static entry => IsAllowed(entry.Id) && entry.Way() is not null),
            static (row, entry) =>
        {
            row.Name = entry.Key;
            row.GetWidget<Sprite>("icon").SetSpriteName(entry.Icon);
            row.GetWidget<Label>("Label").SetTextKey(entry.Text);
            // Asked again because things may have changed since the drawing; if the way is closed
            // by now, the click does nothing.
            row.SetListener(_ => entry.Way()?.Invoke());
        });
        // Filling makes or reuses rows, so the count has to be put on the requests row again.
        ShowCount();
    }

    /// <summary>
    /// A right without a row in the table is open to everybody. Otherwise the number of the
    /// player's post must occur in the text need_g_lv: "4,5" lets in a status of 4 but not of 3.
    /// </summary>
    static bool IsAllowed(string id) => ConfigManager.GetConfig("tolvar_clan_power_show", id) is not { } right
        || right.GetString("need_g_lv").Contains($"{Alliance.status}", StringComparison.Ordinal);

    void OnNewCounts(XEvent e)
    {
        // The listener stays registered while the window is closed, and then there is nothing to
        // draw.
        if (IsActive())
            ShowCount();
    }

    /// <summary>
    /// Players without the right have no such row; then nothing is marked.
    /// </summary>
    void ShowCount() => xWidget<XList>("xlist").FirstOrDefault(static row => row.gameObject.Name == "UnionRequestBtn")?.gameObject
        .SetGuideCount(Mails.GetMailRedNumByType(MAIL_RED_TYPE.UNION_JOIN));

    static void ShowRequests()
    {
        // The table decides who sees the entry, this check who gets in; others are told that they
        // may not.
        if (Alliance.IsR4R5)
            UIStrongestUnionRequest.Show();
        else
            UIMgr.instance.ShowMessage("msg_code_208");
    }

    /// <summary>Lets other alliances offer to become one with this, or no longer.</summary>
    static void OpenMerging()
    {
        // The box starts ticked if merging is open, and only a changed tick is sent. From open,
        // unticking sends 0; confirming without a change sends nothing.
        var isOpen = Alliance.unionMergeState == 1;
        UIPromptComfirm.Show("mail_content_combine_04", "combine_appli_11", "mail_title_combine_03", new(null, answer =>
        {
            if (answer.GetString("btnName") == "btnOK" && answer.GetBool("checkbox_value") != isOpen)
                Alliance.SetUnionMergeState(isOpen ? 0 : 1, null);
        }), false, isOpen);
    }

    /// <summary>A deputy with a title may leave his post free for his return.</summary>
    static void Quit()
    {
        // Three ways out: those who aren't deputies or have no title get the plain question. A
        // titled deputy is stopped if IsAway holds; otherwise he gets a box whose tick goes to
        // QuitUnion as 1 or 0.
        if (Alliance.status != (int)UNION_MEMBER_POST.DEPUTY_LEADER || Player.GetInt("group.group_title_id") < 1)
            UIStrongestUnionDissolve.Show("exit", "", null);
        else if (!AllianceCard.IsAway("msg_unable_exit_clan"))
            UIMessageNotice.Show("word_prompt", "guild_tips22", "garde_post_01", true, false, true, false, ["word_ok"], [0],
                static answer =>
                    Alliance.QuitUnion(static _ =>
                    {
                        // Both windows show an alliance to which the player no longer belongs, so
                        // they are closed, by name because the callback is static.
                        UIMgr.instance.ShowMessage("guild_tips16", true);
                        UIMgr.instance.CloseUI(Name);
                        UIMgr.instance.CloseUI(UIStrongestUnion.Name);
                    }, answer.GetBool("msgSelected") ? 1 : 0));
    }
}
