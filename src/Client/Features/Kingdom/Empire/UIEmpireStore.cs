namespace Crownmere;

/// <summary>What exploit and medals buy that were won in the war for the empire.</summary>
public sealed class UIEmpireStore() : CoinStore("EMPIRE_EXPLOIT")
{
    const string Exploits = "MilitaryExploit";

    /// <summary>So long before all begins anew the store warns of it.</summary>
    const int Warning = 3 * Span.Day;

    /// <summary>What each store takes, its table, and the column with its prices.</summary>
    static readonly Dictionary<string, (string Coin, string Table, string Price)> s_stores = new()
    {
        [Exploits] = ("EMPIRE_EXPLOIT", "empire_store", "need_integral"), ["Medal"] = ("EMPIRE_MEDAL", "empire_medal_store", "need_medal"),
    };

    /// <summary>The store that was asked for last.</summary>
    string m_tab = "";

    /// <summary>What the server says of it: the player's coins, and how often he has bought what.</summary>
    JsonTree m_data = new();

    UIToggleEx m_toggle = null!;

    protected override long Owned => m_data.GetInt64("score");

    protected override string Rules => "emperorGloryRule6";

    /// <summary>Nothing before the server has answered, so that nobody buys by what was known of the other store.</summary>
    protected override IEnumerable<CoinGood> Goods
    {
        get
        {
            var (_, table, price) = s_stores.GetValueOrDefault(m_tab);
            var goods = m_data.IsEmpty() ? JsonTree.Empty : ConfigManager.GetTable(table);
            return goods.Rows.Select(good => new CoinGood(good.Id, good.Row.GetString("item"), good.Row.GetInt64("num"),
                good.Row.GetInt(price), good.Row.GetInt("num_max"), m_data.GetInt("list." + good.Id),
                IsRare: good.Row.GetInt("empire") == 1));
        }
    }

    public static void Show() => UIMgr.instance.ShowUI("EmpireStoreUI");

    public override void OnStart()
    {
        base.OnStart();
        m_toggle = xWidget<UIToggleEx>("Toggle").SetListener(OnToggle);
        xButton("DetailBtn").SetListener(_ => UIRule.Show(-1,
            $"{Localization.Get(Rules)}\n{UIEmpireWar.PointsText("emperorGloryRule7")}", "emperorGloryRule3"));
    }

    public override void OnShow(XEvent e)
    {
        (m_tab, m_data) = ("", new());
        base.OnShow(e);
        m_toggle.SetTab(Exploits, true);
    }

    protected override void ShowTime(GameObject line)
    {
        var pre = WorldMap.GetEmpirePreTime();
        var start = WorldMap.GetEmpireStartTime();
        var end = WorldMap.GetEmpireEndTime();
        var (text, until) = pre - Warning <= Now && Now < pre ? ("emperorGloryResetTime", pre)
            : start <= Now && Now < end ? ("empire_store_war", end) : ("", 0);
        line.SetActive(until > 0);
        // The server may need that second too.
        Phase.Tell(line, "", Renew, new Stage(text, until, IsEndPart: true));
    }

    /// <summary>When all begins anew, the server knows other coins and goods.</summary>
    void Renew()
    {
        m_tab = "";
        OnToggle();
    }

    protected override IEnumerable<string?> Obstacles(CoinGood good) => [Missing(good)];

    protected override void Buy(CoinGood good, int count, UIEventCallback then)
    {
        var tab = m_tab;
        UIEventCallback show = info =>
        {
            if (tab != m_tab)
                return;
            (m_data["score"], m_data["list"]) = (info["score"], info["list"]);
            then(info);
        };
        if (tab == Exploits)
            Activities.MilitaryExploitStoreBuy(good.Id, count, show);
        else
            Activities.MedalStoreBuy(good.Id, count, show);
    }

    void OnToggle()
    {
        if (m_toggle.currentTab?.gameObject.Name is not { } tab || tab == m_tab)
            return;
        (m_tab, m_data, Currency) = (tab, new(), s_stores[tab].Coin);
        Refresh();
        var show = WhileOpen(info =>
        {
            if (tab != m_tab)
                return;
            m_data = info;
            Refresh();
        });
        if (tab == Exploits)
            ZemActivityController.MilitaryExploitStoreView(show);
        else
            ZemActivityController.MedalStoreView(show);
    }
}
