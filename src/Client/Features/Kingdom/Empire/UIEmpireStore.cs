namespace Crownmere;

/// <summary>What exploit and medals buy that were won in the war for the empire.</summary>
public sealed class UIEmpireStore : XUI
{
    const string Exploits = "MilitaryExploit";

    /// <summary>So long before all begins anew the store warns of it.</summary>
    const int Warning = 3 * 24 * 60 * 60;

    /// <summary>What each store takes, its table, the column with its prices, and what stands beside the player's own coins.</summary>
    static readonly Dictionary<string, (string Coin, string Table, string Price, string Text)> s_stores = new()
    {
        [Exploits] = ("EMPIRE_EXPLOIT", "empire_store", "need_integral", "emperorGlorySu"),
        ["Medal"] = ("EMPIRE_MEDAL", "empire_medal_store", "need_medal", "emperorGloryMedalDesc"),
    };

    string m_tab = "";
    JsonTree m_data = new();
    UIToggleEx m_toggle = null!;

    public UIEmpireStore() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string itemId => s_stores[m_tab].Coin;

    public static void Show() => UIMgr.instance.ShowUI("EmpireStoreUI");

    public override void OnStart()
    {
        base.OnStart();
        m_toggle = xWidget<UIToggleEx>("Toggle").SetListener(OnToggle);
        xButton("DetailBtn").SetListener(static _ => UIRule.Show(-1,
            $"{Localization.Get("emperorGloryRule6")}\n{UIEmpireWar.PointsText("emperorGloryRule7")}", "emperorGloryRule3"));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_tab = "";
        m_toggle.SetTab(Exploits, true);
    }

    void OnToggle()
    {
        if (m_toggle.currentTab?.gameObject.Name is not { } tab || tab == m_tab)
            return;
        (m_tab, m_data) = (tab, new());
        // Nobody shall buy here by what was known of the other store.
        xWidget<XList>("list").Resize(0);
        UpdateTopInfo();
        var show = WhileOpen(info =>
        {
            if (tab != m_tab)
                return;
            m_data = info;
            UpdateTopInfo();
            UpdateList();
        });
        if (tab == Exploits)
            ZemActivityController.MilitaryExploitStoreView(show);
        else
            ZemActivityController.MedalStoreView(show);
    }

    void UpdateTopInfo()
    {
        xLabel("TopDes").SetTextKey(s_stores[m_tab].Text);
        xWidget<Sprite>("ScoreIcon").SetSpriteName(ZemItemController.GetItemIcon(itemId));
        xLabel("label_cur_num").SetText(XUtil.ToFormatString(m_data.GetInt64("score"), 1));
        UpdateTime();
    }

    void UpdateTime()
    {
        var (pre, start, end) = (WorldMap.GetEmpirePreTime(), WorldMap.GetEmpireStartTime(), WorldMap.GetEmpireEndTime());
        var (text, until) = pre - Warning <= Now && Now < pre ? ("emperorGloryResetTime", pre)
            : start <= Now && Now < end ? ("empire_store_war", end) : ("", 0);
        xSubObject("ContainerRemain").SetActive(until > Now);
        new EmpirePhase(text, Math.Max(0, until - Now)).Show(xSubObject("ContainerRemain"), UpdateTime);
    }

    void UpdateList()
    {
        var goods = ConfigManager.GetConfig(s_stores[m_tab].Table) ?? JsonTree.Empty;
        xWidget<XList>("list").Fill(goods.GetKeys(), (good, id) => ShowGood(good, id, goods.GetSubJsonTree(id)!));
        xWidget<ScrollView>("list").ResetPosition();
    }

    void ShowGood(GameObject good, string id, JsonTree row)
    {
        var (price, bought, most) = (row.GetInt(s_stores[m_tab].Price), m_data.GetInt("list." + id), row.GetInt("num_max"));
        var shelf = good.GetComponent<StoreGood>()!;
        shelf.Show(row.GetString("item"), row.GetInt("num"), Localization.Get("empire_bought", bought, most));
        good.GetElement("titleIcon").SetActive(row.GetInt("empire") == 1);
        shelf.Sell(ZemItemController.GetItemIcon(itemId), price, m_data.GetInt64("score") >= price && bought < most,
            () => Buy(good, id, row));
    }

    void Buy(GameObject good, string id, JsonTree row)
    {
        var (score, price) = (m_data.GetInt("score"), row.GetInt(s_stores[m_tab].Price));
        var left = row.GetInt("num_max") - m_data.GetInt("list." + id);
        if (score < price)
            UIMgr.instance.ShowMessage(Localization.Get("ship_function_6",
                ZemItemController.GetItemName(ZemItemController.GetItemCfg(itemId) ?? JsonTree.Empty)));
        else if (left < 1)
            UIMgr.instance.ShowMessage("empire_sold_out");
        else
            UIBuyItemsExtend.ShowUI(row.GetString("item"), itemId, price, 1, Math.Min(price == 0 ? 0 : score / price, left),
                WhileOpen(answer => Order(good, id, row, answer.GetInt("s_count"))));
    }

    void Order(GameObject good, string id, JsonTree row, int count)
    {
        if (count < 1)
        {
            UIMgr.instance.ShowMessage("Maincity_136");
            return;
        }
        var tab = m_tab;
        var show = WhileOpen(info =>
        {
            if (tab != m_tab)
                return;
            (m_data["score"], m_data["list"]) = (info["score"], info["list"]);
            UpdateTopInfo();
            ShowGood(good, id, row);
        });
        if (tab == Exploits)
            Activities.MilitaryExploitStoreBuy(id, count, show);
        else
            Activities.MedalStoreBuy(id, count, show);
    }
}
