/*
 * Shows one of three rankings: the holders of the city, or the exploits of all or of the player's
 * own kingdom. A change of tab runs OnTab or OnExploitTab, which ask the server through Ask.
 * UpdateRankContent keeps the answer in m_data and sizes the list, and ShowRow then draws single
 * rows from it. The fields m_tab and m_exploitTab say which ranking is meant and keep a tab that
 * is already shown from asking twice.
 */
namespace Crownmere;

/// <summary>Who has held the holy city longest, and who has shown most courage in the ancient realm.</summary>
public sealed class UIHolyRank : XUI
{
    const string Occupy = "Occupy", Exploit = "Exploit", Battlefield = "Battlefield";

    const int RowHeight = 79;

    string m_tab = "", m_exploitTab = "", wonderId = "";
    JsonTree? m_data;

    public UIHolyRank() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string wonderId) => UIMgr.instance.ShowUI("HolyRankUI", JsonTree.Create("wonder_id", wonderId));

    public override void OnStart()
    {
        xWidget<UIToggleEx>("Toggle").SetListener(OnTab);
        xWidget<UIToggleEx>("ExploitToggle").SetListener(OnExploitTab);
        xWidget<XScrollList>("rankList").SetUpdateItemCallback(ShowRow);
    }

    public override void OnShow(XEvent e)
    {
        (wonderId, m_tab) = (e.ps.GetString("wonder_id"), "");
        // The old tab was emptied just before. Otherwise a window last left on Occupy would count
        // as up to date in OnTab, and nothing would be asked.
        xWidget<UIToggleEx>("Toggle").SetTab(Occupy, true);
    }

    void OnTab()
    {
        if (xWidget<UIToggleEx>("Toggle").currentTab?.gameObject.Name is not { } tab || tab == m_tab)
            return;
        m_tab = tab;
        xSubObject("ExploitToggleInfo").SetActive(tab == Exploit);
        xSubObject("ranks").ShowHead(tab == Exploit);
        xLabel("LabTitle3").SetTextKey(tab == Occupy ? "holycity_47" : "HolyWarExploit");
        if (tab == Occupy)
            Ask(show => WorldController.HolyRankView(wonderId, show));
        else
        {
            // Emptied so that OnExploitTab takes Battlefield for a new choice. By now m_tab must
            // be Exploit, or that method returns at once.
            m_exploitTab = "";
            xWidget<UIToggleEx>("ExploitToggle").SetTab(Battlefield, true);
        }
    }

    void OnExploitTab()
    {
        if (m_tab != Exploit || xWidget<UIToggleEx>("ExploitToggle").currentTab?.gameObject.Name is not { } tab || tab == m_exploitTab)
            return;
        m_exploitTab = tab;
        Ask(show => WorldController.AncientExploitRank(tab == Battlefield ? WonderRules.OfAll : WonderRules.OfOwnKingdom, show));
    }

    void Ask(Action<UIEventCallback> ask)
    {
        // Both tabs must be set before this is called, since they choose the page of prizes. The
        // ranking of the own kingdom has none and passes null.
        xButton("DetailBtn").LeadTo(m_tab == Occupy ? ShowPrizes : m_exploitTab == Battlefield ? UIExploitRankReward.Show : null);
        AskAnew(ask, UpdateRankContent);

        static void ShowPrizes() => UIRankingReward.Show(
            ConfigManager.GetConfig("ancient_occupy_holy_rank_3"), "", UIRankingReward.Type.min_max, "ancient_battleground_rank1");
    }

    /// <param name="data">The server's answer; null until there is one.</param>
    public void UpdateRankContent(JsonTree? data)
    {
        // Set before the list is resized, because ShowRow reads its rows from here.
        m_data = data;
        xLabel("MyRank").SetText(Ranking.OwnPlace(data?.GetInt("my_rank")));
        var (list, rows) = (xWidget<XScrollList>("rankList"), data?.GetSubJsonTreeList("rank_list") ?? []);
        list.Resize(rows.Count);
        list.UpdateAllShowElement();
        // Without an answer the frame keeps its size. Ten rows ask for 10 * 79 = 790.
        if (data is not null)
            topFrame!.FitTo(xWidget<ScrollView>("rankList"), rows.Count * RowHeight, EmptyState.Room);
        // Three states: null without an answer, true for an empty ranking, false when there are
        // rows.
        xWidget<EmptyState>("nobody").Show(data is null ? null : rows.Count == 0);
    }

    void ShowRow(int i, GameObject row, bool isPlaceholder)
    {
        if (isPlaceholder || m_data is null)
            return;
        var info = m_data.GetSubJsonTreeList("rank_list")[i];
        row.GetComponent<XRankItem>()!.SetItem(info, XRankItemProgress.IconType.Head, GetScoreString(info), m_data.GetInt("my_rank"), true);
    }

    /// <summary>
    /// Exploits are numbers, holders have a time. Only the first place can read "alwaysOwn": a
    /// second place with the same "hold_type" still shows its time.
    /// </summary>
    string GetScoreString(JsonTree info) => m_tab != Occupy ? XUtil.ToFormatString(info.GetInt64("num"), 1)
        : info.GetInt("rank") == 1 && info.GetInt("hold_type") == WonderRules.HeldForGood ? Localization.Get("alwaysOwn")
        : XCountdown.GetTimeString(XCountdown.MODE.H_M_S, info.GetInt("time"));
}
