/*
 * Builds the list of ways that lead from the alliance to its other screens, with a count on each.
 * The table s_entries describes them; ShowEntries picks those that apply now and draws them, and
 * ShowCounts then sets the numbers by position in m_shown. So ShowEntries has to come first, as it
 * does in Refresh. AskForCounts fetches what some of the counts are made from, and UpdateArrows
 * follows the scrolling.
 */
namespace Crownmere;

/// <remarks>The ways that lead on from here, and what waits behind each.</remarks>
public sealed partial class UIStrongestUnion
{
    /// <summary>A way with its picture, its text key, and where it leads; one whose screen isn't there is left out.</summary>
    sealed record Entry(string Key, string Icon, string Text, Func<string, Action?> Way, Func<int> Count)
    {
        /// <summary>
        /// Asked at each ShowEntries, so a way can come or go while the screen is open.
        /// </summary>
        public Func<bool> IsShown { get; init; } = static () => true;
    }

    /// <summary>
    /// The order here is the order on the screen. Counts are worked out anew at each ShowCounts.
    /// For the growth tasks, goals of one type share one state: at 120, targets of 50 and 100 are
    /// reached and 200 isn't, which gives 2, less those whose reward is taken.
    /// </summary>
    static readonly Entry[] s_entries =
    [
        new("UnionWonder", "icon_qiguanjiacheng", "clan_function_wonder", static _ => UIStrongestUnionWonder.Show,
            static () => Player.GetSubJsonTreeList("group.wonder").Count(static wonder => wonder.GetInt("isOccupy") == 1)),
        new("UnionImpeach", "icon_zhanlipaiming", "accuse_leader", static _ => UIImpeach.ShowUI,
            static () => Alliance.IsShowImpeachVoteRedPoint() ? 1 : 0) { IsShown = static () => Alliance.IsShowImpeachVoteBtn() },
        new("UnionWarTab", "icon_lianmengzhanzheng", "rally_function_13", static gid => () => UIStrongestUnionWarInfo.Show(gid),
            static () => WorldMap.rallyList.Count + WorldMap.beRallyList.Count),
        new("UnionGrowthTask", "icon_lianmengchengzhangrenwu", "union_task_growth", static _ => UIUnionGrowthTask.Show,
            CountReachedGoals),
        new("UnionForeignMessageBtn", "icon_waijiaoliuyan", "clan_function_5",
            static gid => () => UIStrongestUnionDiplomaticMessage.Show(gid),
            static () => Mails.GetMailRedNumByType(MAIL_RED_TYPE.UNION_MESSAGE)),
        new("UnionStoreBtn", "GROUP_GOLD", "clan_function_9", static _ => UIStrongestUnionStore.Show, None),
        new("UnionRecruteBtn", "UN_HORN", "word_recrute", static _ => SendUnionRecruit, None),
        new("UnionTechBtn", "icon_FlaskRoundBottom@Jade", "clanTech_title", static _ => UIStrongestUnionTech.Show,
            static () => Player.GetInt("groupTech.donate_num")) { IsShown = static () => Player.GetInt("actAuthority.group_tech") != 0 },
        new("UnionBuildingBtn", "icon_lianmengjianzhu", "word_clanBuild", static _ => UIUnionBuilding.Show,
            static () => Alliance.GetUnionBuildTips() + Alliance.GetUnionBuildingNum() + (Alliance.FortressOneCanBuild() ? 1 : 0))
            { IsShown = static () => GlobalManager.IS_NEW_MAP },
        new("UnionWarehouseBtn", "icon_Barn@Wood", "word_warehouse_clan", static _ => UIUnionWarehouse.Show,
            None) { IsShown = static () => GlobalManager.IS_NEW_MAP },
        new("UnionPowerRankBtn", "icon_zhanlipaiming", "guild_SK3_rankZH",
            static gid => () => UIStrongestUnionRankMain.Show($"[{Player.GetString("group.g_s_name")}]", gid), None),
    ];

    /// <summary>
    /// The ways that are drawn now, row for row. OnShow empties it to force a new list.
    /// </summary>
    List<Entry> m_shown = [];
    /// <summary>
    /// Where the view stands at its beginning; UpdateArrows measures from here.
    /// </summary>
    float m_start;

    void WireButtons()
    {
        Skin.btn_help.SetListener(static _ => UIStrongestUnionHelpFunction.Show());
        Skin.btn_gift.SetListener(static _ => UIStrongestUnionGift.Show());
        Skin.btn_msg.SetListener(static _ =>
        {
            // The post is checked at the tap, so a promotion counts at once.
            if (Alliance.status < LeastPostToWriteAll)
                UIMgr.instance.ShowMessage("send_only_R2");
            else
                UIStrongestUnionWriteEmail.Show("public", "mail_function_171", "", "");
        });
        Skin.btn_setting.SetListener(static _ => UIStrongestUnionFunction.Show());
    }

    void ShowEntries()
    {
        List<Entry> shown = [.. s_entries.Where(static entry => entry.IsShown() && entry.Way(gid) is not null)];
        // News don't take the player back to the beginning of the list.
        if (shown.SequenceEqual(m_shown))
            return;
        m_shown = shown;
        xWidget<XList>("entry_list").Fill(m_shown, (row, entry) =>
        {
            row.Name = entry.Key;
            row.GetWidget<Sprite>("icon").SetSpriteName(entry.Icon);
            row.GetWidget<Label>("Label").SetTextKey(entry.Text);
            // The way is asked for again at the tap, so it gets the gid of that moment.
            row.SetListener(_ => entry.Way(gid)?.Invoke());
        });
        var view = xWidget<ScrollView>("SubPanel");
        view.Begin();
        view.ResetPosition();
        // Taken after the reset and before UpdateArrows, which would otherwise measure from the
        // place of an earlier list.
        m_start = view.gameObject.LocalPosition.Y;
        UpdateArrows();
    }

    /// <summary>Nobody tells the player what his allies build, study and reach before he asks.</summary>
    void AskForCounts()
    {
        // Needs no callback: the answer arrives as "groupGrowthTaskView", on which OnStart has set
        // a refresh. The two requests below have the same conditions as the ways whose counts they
        // serve.
        Alliance.UnionGrowthTaskView(null);
        if (GlobalManager.IS_NEW_MAP)
            Alliance.RequestUnionBuildingData(WhileOpen(_ => ShowCounts()));
        if (Player.GetInt("actAuthority.group_tech") != 0)
            Alliance.ReqTechView(WhileOpen(_ => ShowCounts()), true);
    }

    void ShowCounts()
    {
        // Row i belongs to entry i, which holds as long as m_shown changes together with the list.
        // Before the first fill it is empty and no row is touched.
        foreach (var (i, entry) in m_shown.Index())
            xWidget<XList>("entry_list")[i].gameObject.SetGuideCount(entry.Count());
        Skin.btn_help.SetGuideCount(Mails.GetMailRedNumByType(MAIL_RED_TYPE.UNION_HELP));
        Skin.btn_gift.SetGuideCount(Mails.GetMailRedNumByType(MAIL_RED_TYPE.UNION_GIFT));
        Skin.btn_setting.SetGuideCount(Mails.GetMailRedNumByType(MAIL_RED_TYPE.UNION_JOIN));
    }

    /// <summary>Shows in which directions there is more to see.</summary>
    void UpdateArrows()
    {
        var view = xWidget<ScrollView>("SubPanel");
        // A list of 900 in a panel of 600 hides 300. At 0 moved there is just the next arrow, at
        // 150 both, at 300 just the previous one.
        var (moved, hidden) = (view.gameObject.LocalPosition.Y - m_start, xWidget<Widget>("entry_list").Height - view.Panel.Height);
        // The margin of 1 keeps an arrow from showing for a rest of less than a unit; a list that
        // fits shows neither.
        xSubObject("preBtn").SetActive(hidden > 1 && moved > 1);
        xSubObject("nextBtn").SetActive(hidden > 1 && moved < hidden - 1);
    }

    /// <summary>Common goals that are reached and whose reward the player hasn't taken.</summary>
    static int CountReachedGoals() => Player.GetSubJsonTree("groupGrowthTaskView") is { Count: > 0 } view
        ? ConfigManager.GetTable("union_task_growth").Count(row => row.Value is JsonTree goal
            && view.GetInt("task_get." + row.Key) != 1
                && view.GetInt64("task_state." + goal.GetString("type")) >= goal.GetInt64("target_num"))
        : 0;

    /// <summary>
    /// For ways that have nothing to count, so that ShowCounts needn't test for null.
    /// </summary>
    static int None() => 0;

    static void SendUnionRecruit()
    {
        // The dialog sends nothing by itself; the recruiting call is handed to it as a callback.
        if (!Alliance.IsR4R5)
            UIMgr.instance.ShowMessage("Maincity_1_86");
        else
            UIResetLordGenius.Show("UN_HORN", "", static () => Alliance.SendUnionRecruit(null), 1);
    }
}
