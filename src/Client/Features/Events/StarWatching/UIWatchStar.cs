namespace Crownmere;

/// <summary>The hub of star watching: the lamp, the trial, the blessing, the hoard and its store.</summary>
public sealed partial class UIWatchStar : XUI
{
    const string FirstTab = "WatchStarFestival", Family = "pick_star";
    const string LampData = "star_gazing_data", TrialData = "star_task_data", BlessData = "star_bless_data", HoardData = "star_secret_data";
    const string ITEM_ID_STAR_C = ItemIds.LampCoin, ITEM_ID_SECRET = ItemIds.HoardCoin,
        ITEM_ID_SUN = ItemIds.SunCoin, ITEM_ID_STAR_V = ItemIds.StarPoint;
    const int Bought = 2;

    /// <summary>The tabs, in their order: those with a red dot stand before the others.</summary>
    static readonly Tab[] s_tabs =
    [
        new(FirstTab, "button_guanxingjie", "starGaFes", "watchStarFestival", LampData,
            static (hub, data) => hub.UpdateWatchStarFestival(data)),
        new("NewStarTrial", "btn_xinxingshilian", "starGaNovaTest", "newStarTrial", TrialData,
            static (hub, data) => hub.UpdateNewStarTrial(data)),
        new("FixedStarBless", "btn_hengxingzhufu", "starGaBlessing", "fixedStarBless", BlessData,
            static (hub, data) => hub.UpdateFixedStarBless(data)),
        new("StarHoard", "btn_tiantimizang", "starGaSeRe", "starHoard", HoardData, static (hub, data) => hub.UpdateStarHoard(data)),
        new("StarStore", "btn_tiantishangdian", "starGaHpShop", "starStore", HoardData, static (hub, data) => hub.UpdateStarStore(data)),
    ];

    /// <summary>Where the view has what the player owns of each coin.</summary>
    static readonly Dictionary<string, string> s_purses = new()
    {
        [ITEM_ID_STAR_C] = LampData + ".star_money", [ITEM_ID_SECRET] = HoardData + ".secret_num",
        [ITEM_ID_SUN] = HoardData + ".sun_num", [ITEM_ID_STAR_V] = BlessData + ".asterisk_num",
    };

    string m_selectCelebrationName = "";

    public UIWatchStar() => (m_modal, m_event) = (MODAL_TYPE.MODAL_WITH_DARK, ZemActivityController.StarGazing);

    static JsonTree m_data => ZemActivityController.StarGazing.View;

    /// <param name="Section">The part of the view that it shows. Without that there is no such tab.</param>
    sealed record Tab(string Name, string Icon, string Text, string Dot, string Section, Action<UIWatchStar, JsonTree> Draw)
    {
        public HubTab Hub { get; } = new(Name, Icon, Text, $"{ZemActivityController.Stars}.{Dot}");
    }

    HubTabs Tabs => xWidget<HubTabs>("ToggleInfo");

    bool HasDouble => m_data.GetInt(TrialData + ".double_status") == Bought;

    /// <param name="tabName">The name of the first tab begins with whatever stands first.</param>
    public static void Show(string tabName) => Activities.StarGazingView(_ =>
        UIMgr.instance.ShowUI("WatchStarUI", JsonTree.Create("tabName", tabName)));

    public override void OnStart()
    {
        Guide.SetEventListener(ZemActivityController.Stars, this, _ => Tabs.ShowDots());
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Fire1116Notification, this, OnPayNotice);
        foreach (var coin in s_purses.Keys)
            Player.SetPropertyChangeEventListener("bagView.item_list." + coin, this, OnCoins);
        WireFestival();
        WireHoard();
        foreach (var name in (string[])["NewStarTrial", "FixedStarBless"])
            Content(name).GetWidget<Button>("BuyBtn").SetListener(_ => OfferDouble());
        foreach (var name in (string[])[FirstTab, "FixedStarBless", "StarHoard"])
            Content(name).GetWidget<Button>("AddBtn").SetListener(static _ => UIStoredValueNew.Show(Family, "boss_tips11"));
    }

    public override void OnShow(XEvent e)
    {
        ZemActivityController.StarGazingViewRedPoint(m_data);
        xLabel("TitleBG/title").SetText("");
        Tabs.Fill(s_tabs.Where(tab => m_data.GetSubJsonTree(tab.Section) is not null).Select(static tab => tab.Hub)
            .OrderBy(static tab => !tab.HasDot), CelebrationOnClick);
        var tab = e.ps.GetString("tabName");
        CelebrationOnClick(tab == FirstTab ? Tabs.First : tab);
    }

    /// <summary>Shows a tab as it is now.</summary>
    public void CelebrationOnClick(string celebrationName)
    {
        m_selectCelebrationName = celebrationName;
        Tabs.Mark(celebrationName);
        foreach (var tab in s_tabs)
            Content(tab.Name).SetActive(tab.Name == celebrationName);
        if (Array.Find(s_tabs, tab => tab.Name == celebrationName) is { } chosen && m_data.GetSubJsonTree(chosen.Section) is { } data)
        {
            xLabel("TitleBG/title").SetTextKey(chosen.Text);
            chosen.Draw(this, data);
        }
    }

    /// <summary>Shows the same tab with news. Its rows stay where the player's finger may be.</summary>
    protected override void Refresh()
    {
        m_isSameTrial = true;
        CelebrationOnClick(m_selectCelebrationName);
        m_isSameTrial = false;
        ZemActivityController.StarGazingViewRedPoint(m_data);
    }

    /// <summary>Shows what an action has brought, and counts the coins among it.</summary>
    public void ShowGetRewards(List<JsonTree> syncItem)
    {
        foreach (var change in syncItem)
            if (s_purses.TryGetValue(change.GetString("itemId"), out var purse))
                m_data.SetInt(purse, change.GetInt("num"));
        UITaskReward.ShowGetRewardsFlowToTopLeft(syncItem);
    }

    static JsonTree Table(string name) => ConfigManager.GetTable(name);

    GameObject Content(string tab) => xSubObject("Info/" + tab);

    /// <summary>For the answer of an action: takes over what it says of a section of the view, then shows it.</summary>
    /// <param name="show">Shows the chosen tab anew unless something else is said.</param>
    UIEventCallback Take(string section, Action? show, params string[] parts) => WhileOpen(reply =>
    {
        foreach (var part in parts)
            m_data.GetSubJsonTree(section)![part] = reply[part];
        (show ?? (() => CelebrationOnClick(m_selectCelebrationName)))();
        ZemActivityController.StarGazingViewRedPoint(m_data);
    });

    /// <summary>For the answer of an action that brings something: takes over what it says of a section, and shows it.</summary>
    UIEventCallback Gain(string section, Action? show, params string[] parts)
    {
        var take = Take(section, show, parts);
        return WhileOpen(reply =>
        {
            ShowGetRewards(reply.GetSubJsonTreeList("syncItem"));
            take(reply);
        });
    }

    /// <summary>Counts to the end of the event.</summary>
    void ShowTime(GameObject view) => Phase.Count(view.GetWidget<XCountdown>("TimeLbl"), null, ("", m_data.GetInt("end_time")));

    void ShowRule(string text, params object[] values) =>
        xButton("DetailBtn").SetListener(_ => UIRule.Show(0, Localization.Get(text, values), "word_ruleDescription"));

    void ShowPack(GameObject view)
    {
        var button = view.GetWidget<Button>("BuyBtn");
        button.SetTextKey(HasDouble ? "word_alreadyBuy" : "stars_double");
        button.gameObject.SetPossible(!HasDouble);
    }

    void OfferDouble()
    {
        if (HasDouble)
            UIMgr.instance.ShowMessage("word_alreadyBuy");
        else
            UIWatchStarBuyGiftMessageBox.Show(PackIds.DoubleStars, true, m_data.GetInt(LampData + ".lamp_lv"),
                static _ => Shop.BuyPassCard(PackIds.DoubleStars));
    }

    /// <summary>Coins that an action here has brought are counted when its answer is there; others come from elsewhere.</summary>
    void OnCoins(XEvent e) => NextFrameOnce(nameof(OnCoins), _ =>
    {
        var news = s_purses.Where(purse => m_data.GetInt64(purse.Value) != Bag.GetItemCount(purse.Key)).ToList();
        if (!IsActive() || news.Count == 0)
            return;
        foreach (var (coin, purse) in news)
            m_data.SetInt(purse, Bag.GetItemCount(coin));
        Refresh();
    });

    void OnPayNotice(XEvent e)
    {
        var pack = e.ps.GetString("data.info.id");
        if (pack == PackIds.DoubleStars || Table("payment_pc_h5").GetString(pack + ".type") == Family)
            Activities.StarGazingView(null);
    }
}
