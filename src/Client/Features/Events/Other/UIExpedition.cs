/*
 * Shows the expedition on three tabs: score, reward and rank. Show fetches the event's view and
 * passes the start flag and start time on as viewData. OnShow chooses the ancient or the ordinary
 * variant and selects the score tab, and Refresh draws the page of the current tab. Aims and
 * prizes come from config tables, the player's score from the view, and the ranking is asked from
 * the server whenever its page is drawn.
 */
namespace Crownmere;

/// <summary>
/// The far expedition: points for deeds on the map, gifts for aims, and prizes for places. The ancient realm has one of its own.
/// </summary>
public sealed class UIExpedition : XUI
{
    const int Heroes = 1, Ancient = 2, Lords = 50;
    const string Score = "score", Honour = "HONOR_P";

    /// <summary>
    /// Set by OnShow alone, so pictures, texts and tables keep to one variant for as long as the
    /// screen is shown, even if the player's realm changes meanwhile.
    /// </summary>
    int is_ancient_type = Heroes;

    public UIExpedition() => (m_modal, m_event) = (MODAL_TYPE.MODAL_WITH_DARK, ActivityController.FarExpedition);

    static JsonTree m_info => ActivityController.FarExpedition.View;

    UIToggleEx Tabs => xWidget<UIToggleEx>("Toggle");

    bool IsAncient => is_ancient_type == Ancient;

    /// <summary>
    /// Comes from the arguments of Show and not from the clock, so it changes only when the screen
    /// is shown with new ones.
    /// </summary>
    bool HasStarted => viewData!.GetBool("activity_start");

    /// <param name="activity_start">Whether it has begun.</param>
    /// <param name="activity_start_time">When it begins otherwise.</param>
    public static void Show(bool activity_start, int activity_start_time) => Calendar.GetExpeditionData(_ =>
        UIMgr.instance.ShowUI("ExpeditionUI",
            JsonTree.Create("activity_start", activity_start, "activity_start_time", activity_start_time)));

    public override void OnStart()
    {
        // IsAncient is read at the click, so the rules fit the variant that the latest OnShow
        // chose.
        xButton("score_tip").SetListener(_ => UIRule.Show(
            0, Localization.Get(IsAncient ? "battlefield_expedition_desc2" : "HeroExpedition_Rules1"), "word_ruleDescription"));
        Tabs.SetListener(Refresh);
    }

    public override void OnShow(XEvent e)
    {
        is_ancient_type = GlobalManager.SELF_IN_ANCIENT ? Ancient : Heroes;
        xWidget<Sprite>("scene").SetSpriteName(IsAncient ? "event_old_roads" : "act_expedition_bg");
        xLabel("title").SetTextKey(IsAncient ? "battlefield_expedition" : "word_EXPEDITION");
        xLabel("label_condition").SetText(!IsAncient ? Localization.Get("expedition_tips_2")
            : $"{Localization.Get("battlefield_expedition_desc1")}\n{Tints.Worse}{Localization.Get("kill_ek_soldier")}[-]");
        // Follows the choice of variant, because Refresh, the listener of the tabs, picks its
        // tables by it.
        Tabs.SetTab(Score, true);
    }

    /// <summary>The gap to the next aim; 0 when all are reached.</summary>
    static int GapOf(List<JsonTree> aims, int score) =>
        aims.Select(aim => aim.GetInt("target") - score).Where(static gap => gap > 0).DefaultIfEmpty().Min();

    protected override void Refresh()
    {
        // With no tab selected the score page is drawn. The page objects bear the same names as
        // the tabs, so one name serves for both.
        var tab = Tabs.currentTab?.gameObject.Name ?? Score;
        foreach (var name in (ReadOnlySpan<string>)["score", "reward", "rank"])
            xSubObject("ui/" + name).SetActive(name == tab);
        if (tab == Score)
            UpdateScore();
        else if (tab == "reward")
            UpdatePrizes();
        else
            Calendar.GetExpeditionRankList(1, Lords, WhileOpen(UpdateRanking));
    }

    void UpdateScore()
    {
        var sets = Set("hero_expedition_reward", "ancient_expedition_reward") ?? JsonTree.Empty;
        // The view's cfg_key says which set of aims applies. Before the start set "1" is shown as
        // a preview, with a score of 0.
        var aims = sets.GetTree(HasStarted ? m_info.GetString("cfg_key") : "1");
        var rows = aims.Values.OfType<JsonTree>().ToList();
        var score = HasStarted ? m_info.GetInt(Score) : 0;
        var bar = xWidget<XBoxProgressBar2>("scoreArea");
        bar.NeedInit = true;
        // A box is known by its place from 1, not by its key in the table, and that number ends up
        // in its title.
        var places = rows.Select(static (aim, i) => new BoxItem { id = $"{i + 1}", score = aim.GetInt("target"), reward = new() });
        bar.InitBox([.. places], (at, aim) =>
        {
            at.GetWidget<Label>("title").SetText(Localization.Get("expedition_title_3") + aim.id);
            at.GetWidget<Label>("targetScore").SetText(HasStarted ? XUtil.ToFormatString(aim.score, 1) : "");
        });
        bar.UpdateProgress(score, null);
        xLabel("curScores").SetText(HasStarted ? Localization.Get("personal_activity_7") + XUtil.ToFormatString(score, 1) : "");
        // With aims of 500, 1000 and 2000 and a score of 680, the gaps are -180, 320 and 1320.
        // GapOf drops those that aren't above 0, and 320 is shown.
        xLabel("next_scores").SetText(HasStarted
            ? Localization.Get("personal_activity_8") + XUtil.ToFormatString(GapOf(rows, score), 1) : "");
        // Counts to the end of a running expedition, or to the beginning of one that is still to
        // come.
        var left = (HasStarted ? m_info.GetInt("act_end_time") : viewData!.GetInt("activity_start_time")) - Now;
        var state = HasStarted ? "personal_activity_3" : "word_StartSoon";
        // When the time is up, a running expedition draws this page again. One that was to start
        // is shown anew as started, which also fetches its view; the 0 for the start time is then
        // not read.
        Phase.Show(xLabel("countdownDes"), xWidget<XCountdown>("countdown"), Localization.Get(state), left,
            HasStarted ? UpdateScore : static () => Show(true, 0));
        var list = xWidget<XList>("reward_list");
        list.Fill(rows.Index(), (cell, entry) =>
        {
            var aim = entry.Item;
            // A copy, because the honour is added to it below and the row of the config table must
            // stay as it is. An aim without a reward starts from an empty tree.
            var reward = aim.GetSubJsonTree("reward")?.Clone() ?? new JsonTree();
            // Honour is listed as one more item of the reward, and only when the aim brings more
            // than 0 of it.
            if (aim.GetInt("personal_score") is > 0 and var honour)
                reward[Honour] = honour;
            cell.GetComponent<EventTask>()!.Show(Localization.Get("personal_activity_10") + (entry.Index + 1),
                EventTask.Progress(Math.Min(score, aim.GetInt("target")), aim.GetInt("target")), reward);
            // Nothing is collected by hand here: an aim that the score has reached is closed as
            // taken, and any other waits.
            if (score >= aim.GetInt("target"))
                cell.GetComponent<EventTask>()!.Close(isTaken: true);
            else
                cell.GetComponent<EventTask>()!.Wait();
        });
        list.Layout(false);
    }

    void UpdatePrizes()
    {
        var list = xWidget<XList>("prizes");
        // A missing table gives an empty list of prizes.
        list.Fill((Set("hero_expedition_rank", "ancient_expedition_rank") ?? JsonTree.Empty).Values.OfType<JsonTree>(),
            static (cell, row) => RewardRow.ShowPrize(cell, row.GetInt("rank_max"), row.GetInt("rank_min"), row.GetSubJsonTree("reward")));
        list.Layout(false);
    }

    void UpdateRanking(JsonTree reply)
    {
        var lords = reply.GetSubJsonTreeList("rank_list");
        xWidget<EmptyState>("rank_none").Show(lords.Count == 0);
        xWidget<XList>("lords").Fill(lords, static (cell, lord) =>
            cell.GetComponent<XRankBoxLord>()!.SetRank(lord, lord.GetInt64("score")));
    }

    /// <summary>A table, or for the ancient realm the part of one that is for the player.</summary>
    JsonTree? Set(string heroes, string ancient) =>
        IsAncient ? ConfigManager.GetConfig(ancient, m_info.GetString("a_p_cfg_key", "1")) : ConfigManager.GetConfig(heroes);
}
