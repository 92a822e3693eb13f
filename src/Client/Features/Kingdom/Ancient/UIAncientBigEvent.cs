/*
 * Lists the rows of "ancient_task" as events with progress, state, countdown, reward and ranking.
 * OnShow draws at once from the player's data, then Load asks the server and its reply draws
 * again. Each Refresh rebuilds m_ready, which ShowEvent fills cell by cell and the button
 * "BtnGetAll" sends as a whole.
 */
namespace Crownmere;

/// <summary>The great events of a season in the ancient realm, one after the other.</summary>
public sealed class UIAncientBigEvent : XUI
{
    readonly List<string> m_ready = [];

    public UIAncientBigEvent() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>The events as the player has them; none between two seasons.</summary>
    static JsonTree View => WorldMap.IsOpenAncient() ? Player.GetTree("ancientView.eventsView") : JsonTree.Empty;

    public static void ShowUI() => UIMgr.instance.ShowUI("AncientBigEvent");

    public override void OnStart()
    {
        // The spread copies the ids, so a Refresh that clears m_ready can't change a request
        // already made.
        xButton("BtnGetAll").SetListener(_ => WorldMap.RequestAllRewardBigEvent([.. m_ready], _ => Refresh()));
        RenewOn(Load, FarDeeds, OthersDeeds);
    }

    public override void OnShow(XEvent e)
    {
        Refresh();
        Load();
    }

    protected override void Refresh()
    {
        // Cleared before Fill, whose callback adds the ids again; otherwise they would pile up
        // with each Refresh. The button's state is read last for the same reason.
        m_ready.Clear();
        var list = xWidget<XList>("list");
        list.Fill(ConfigManager.GetTable("ancient_task").GetKeys(), (cell, id) => ShowEvent(cell, id));
        list.Layout(false);
        xButton("BtnGetAll").IsEnabled = m_ready.Count > 0;
    }

    void Load()
    {
        if (WorldMap.IsOpenAncient())
            WorldMap.RequestAncientBigEventData(WhileOpen(_ => Refresh()));
    }

    void ShowEvent(GameObject cell, string id)
    {
        var (row, news) = (ConfigManager.GetConfig("ancient_task", id)!, View.GetTree(id));
        var (state, end) = (news.GetInt("fn"), news.GetInt("endTime"));
        // An empty View is normal between two seasons, so a missing end time is logged only when
        // there is data.
        if (!View.IsEmpty() && end == 0)
            GlobalManager.LogError("error Big Event endTime " + id);
        cell.GetWidget<Label>("label_event_title").SetTextKey(row.GetString("key"));
        cell.GetWidget<Label>("label_event_des").SetTextKey(row.GetString("desc"));
        cell.GetWidget<Label>("label_event_num").SetText(XUtil.OutOf(ValueOf(row, news, state), row.GetInt("target_num_show", 1)));
        cell.GetElement("gou").SetActive(state == GreatEvents.Taken);
        cell.GetElement("ContainerTime").SetActive(state == GreatEvents.Running);
        cell.GetElement("label_state").SetActive(state is GreatEvents.Missed or GreatEvents.Closed);
        cell.GetWidget<Label>("label_state")
            .SetText(state == GreatEvents.Missed
                ? $"{Tints.Worse}{Localization.Get("word_notReached")}[-]" : Localization.Get("close_ancient"));

        var clock = cell.GetWidget<XCountdown>("countdown");
        // A cell that is filled again may still run its clock from the Refresh before, so it is
        // stopped even if none starts now.
        clock.StopCountDown();
        if (state == GreatEvents.Running && end > Now)
            clock.StartCountdown(end - Now, XCountdown.MODE.D_H_M_S, () => CallLater(1, Load));

        var button = cell.GetWidget<Button>("btn_reward");
        // Waiting alone isn't enough, the goal must be reached too. While the event is running the
        // button shows, but is disabled.
        var canTake = state == GreatEvents.Waiting && WorldController.IsEventReached(id, news);
        button.gameObject.SetActive(state is GreatEvents.Running or GreatEvents.Waiting);
        button.IsEnabled = canTake;
        button.SetListener(_ => Take(id));
        if (canTake)
            m_ready.Add(id);
        var rank = row.GetInt("rank_type");
        cell.GetElement("btn_rank").SetActive(rank > 0 && state is (GreatEvents.Taken or GreatEvents.Missed or GreatEvents.Waiting));
        cell.GetWidget<Button>("btn_rank").SetListener(_ => ShowRanking(id, rank));
        RewardRow.Wrap(cell, "listItem", row.GetSubJsonTree("reward"));
    }

    void ShowRanking(string id, int rank)
    {
        // Types 1 and 4 both rank lords. A type of 0 or less doesn't get here, since its button is
        // hidden.
        var side = rank switch { 1 or 4 => Ranking.OfLords, 2 => Ranking.OfAlliances, 3 => Ranking.OfKingdoms, _ => "" };
        WorldController.RequestAncientBigEventRank(id, WhileOpen(reply => UIRank.ShowAncientBigEventRank(id, side, reply)));
    }

    void Take(string id) => WorldMap.RequestRewardBigEvent(id, WhileOpen(_ => Refresh()));

    /// <summary>
    /// An event that asks for a place counts 1 when reached and 0 if not, which reads as 0 or 1 of
    /// the default target 1. Others show their count, and a closed event shows 0 whatever was
    /// counted.
    /// </summary>
    static int ValueOf(JsonTree row, JsonTree news, int state)
    {
        if (state == GreatEvents.Closed)
            return 0;
        var count = WorldController.CountOf(row, news);
        return !GreatEvents.AsksForPlace(row) ? count : GreatEvents.IsReached(row, count) ? 1 : 0;
    }
}
