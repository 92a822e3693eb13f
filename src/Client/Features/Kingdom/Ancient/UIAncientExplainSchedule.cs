/*
 * Shows how the kingdoms were ranked in each round of "history_time_list", with one round to a
 * tab. OnShow reads the times and selects the round nearest to now; OnToggle draws the tab without
 * rows, asks for its ranking and draws again with the reply. m_tab holds the round on show.
 */
namespace Crownmere;

/// <summary>How the kingdoms stood after the latest seasons of the ancient realm.</summary>
public sealed class UIAncientExplainSchedule : XUI
{
    JsonTree history_time_list = JsonTree.Empty;
    string m_tab = "";

    public UIAncientExplainSchedule() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("AncientExplainScheduleUI");

    public override void OnStart() => xWidget<UIToggleEx>("Toggle").SetListener(OnToggle);

    public override void OnShow(XEvent e)
    {
        (history_time_list, m_tab) = (Player.GetTree("ancientView.history_time_list"), "");
        // m_tab was emptied just before, so OnToggle loads the round even if the same one was open
        // last time.
        xWidget<UIToggleEx>("Toggle").SetTab(GetRecentTab(), true);
    }

    /// <summary>The season that goes on, or the nearest one.</summary>
    string GetRecentTab() => history_time_list.GetKeys().Where(round => history_time_list.GetSubJsonTree(round) is { Count: > 0 })
        .MinBy(Distance) ?? "1";

    /// <summary>The seconds until a season or since it; 0 while it goes on.</summary>
    int Distance(string round)
    {
        var (start, end) = Times(round);
        // A season from 100 to 200 gives 50 when Now is 50, 0 at 150 and 30 at 230. GetRecentTab
        // takes the least.
        return Now < start ? start - Now : Math.Max(0, Now - end);
    }

    (int Start, int End) Times(string round) =>
        (history_time_list.GetInt(round + ".start_time"), history_time_list.GetInt(round + ".end_time"));

    void OnToggle()
    {
        if (xWidget<UIToggleEx>("Toggle").currentTab?.gameObject.Name is not { } tab || tab == m_tab)
            return;
        m_tab = tab;
        Show(null);
        if (Times(tab).Start >= 1)
            RankController.GetPointRankData(Times(tab).Start, WhileOpen(reply =>
            {
                // The player may have changed the tab before the answer came, and the old ranking
                // would then stand under the wrong round.
                if (tab == m_tab)
                    Show(reply);
            }));
    }

    /// <param name="reply">Null as long as the server hasn't answered.</param>
    void Show(JsonTree? reply)
    {
        var ((start, end), rows) = (Times(m_tab), reply?.GetSubJsonTreeList("list") ?? []);
        xWidget<XList>("list").Fill(rows, static (row, kingdom) => row.GetComponent<XRankItemSchedule>()!.SetItem(kingdom));
        xLabel("LblDates").SetText(start < 1 ? "" : AncientTimes.Dates(start, end));
        // A finished round reads as ended while the reply is still awaited; "keineDate" shows only
        // when the server has answered without rows.
        xLabel("LblState").SetTextKey(start < 1 || Now < start ? "ancient_battleground_Schedule2"
            : Now < end ? "ancient_battleground_Schedule3"
            : reply is null || rows.Count > 0 ? "This_round_ended" : "keineDate");
        xWidget<EmptyState>("Nobody").Show(start < 1 || Now < start);
    }
}
