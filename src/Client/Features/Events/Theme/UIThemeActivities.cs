/*
 * Runs the hub from opening to closing. OnShow empties the page and asks for the theme, UpdateView
 * stores the answer and builds the tabs, and ToggleOnClick looks the chosen number up in s_parts
 * and runs its opener. Each opener shows one of the contents or lays a game over the hub. All of
 * them read m_data, so it must be set before a tab is opened.
 */
namespace Crownmere;

/// <summary>The hub of the season's theme: a tab for each of its parts.</summary>
public sealed partial class UIThemeActivities : XUI
{
    internal const string Screen = "ThemeActivitiesUI";

    const string FairStore = "26", Welfare = "30", Bonus = "11", Gifts = "19";

    /// <summary>The contents of the hub, of which one shows.</summary>
    const string Lists = "Lists", Banner = "SpecialEvents", WelfareView = "ResWelfare", Table = "BumpArea", Days = "SignInArea";

    /// <summary>The parts that there can be, by their numbers: icon, name, and what shows them.</summary>
    static readonly Dictionary<string, (string Icon, string Text, Action<UIThemeActivities> Open)> s_parts = new()
    {
        ["1"] = Task("1", "btn_tiaozhanfuben"), ["2"] = Task("2", "btn_emodixue"), ["3"] = Task("3", "btn_lveduoziyuan"),
        ["4"] = Task("4", "btn_jianmiediren"), ["5"] = Task("5", "btn_zhaomushibing"),
        [ThemePart.Visits] = Task(ThemePart.Visits, "btn_meiridenglu"),
        ["7"] = Task("7", "btn_caijiziyuan"), ["8"] = Task("8", "btn_lianmengbangzhu"), [Gifts] = Task(Gifts, "btn_jierileijichuzhi"),
        ["22"] = Task("22", "button_langmanmeigui"), ["23"] = Task("23", "button_jiangyuliangcai"),
        ["24"] = Task("24", "button_jiangyuliangcai"),
        ["31"] = Task("31", "btn_meiguihuashu"),
        ["9"] = ("btn_zhutishangdian", "theme_label_9", static hub => hub.UpdateThemeStore("9")),
        [FairStore] = ("", "theme_label_26", static hub => hub.UpdateThemeStore(FairStore)),
        ["10"] = ("btn_tehuishangdian", "theme_label_10", static hub => hub.UpdateFestivalSpecials("10")),
        [Bonus] = ("btn_shuangbeihuodong", "theme_label_11", static hub => hub.ShowBonus()),
        ["25"] = ("btn_quweipintu", "theme_label_25", static hub => hub.Cover("InterestingPuzzleUI", UIInterestingPuzzle.Show)),
        [ThemePart.Fair] = ("btn_DICE", "word_DICE", static hub =>
            hub.Cover("CelebrationParkUI", () => UICelebrationPark.Show(hub.xLabel("title").Text))),
        [ThemePart.Fate] = ("btn_mingyuntouzi", "theme_label_28", static hub => hub.Cover("FateDiceUI", UIFateDice.Show)),
        [ThemePart.Pairs] = ("btn_peiduitiaozhan", "theme_label_29", static hub => hub.ShowPairs()),
        [ThemePart.Days] = ("btn_SIGNIN_DAILY", "theme_label_32", static hub => hub.ShowDays()),
        [Welfare] = ("btn_dafangsong", "blast_warehouse_01", static hub => hub.ShowWelfare()),
    };

    /// <summary>
    /// The number of the open part, and empty until a tab is chosen. Refresh and RefreshView use it
    /// to redraw the same part.
    /// </summary>
    string m_selectName = "";

    /// <summary>The player's own record of the theme, which changes with all that he does.</summary>
    JsonTree m_data = JsonTree.Empty;

    public UIThemeActivities() => (m_modal, m_event) = (MODAL_TYPE.MODAL_WITH_DARK, new("THEME_ACTIVITY"));

    HubTabs Tabs => xWidget<HubTabs>("ToggleInfo");

    public static void Show() => UIMgr.instance.ShowUI(Screen);

    public override void OnStart()
    {
        Guide.SetEventListener("themeActivities", this, _ => Tabs.ShowDots());
        // The bag is watched as well as the theme, because the stores count their coins there.
        RefreshOn(ZemActivityController.Theme, "bagView.item_list");
        // Some parts have new tasks then, and games a free turn.
        RenewOn(() => Activities.UpdateThemeActivitiesView(WhileOpen(data =>
        {
            // The renewal keeps the open tab, whereas UpdateView would rebuild the tabs and go
            // back to the first one.
            m_data = data;
            RefreshView();
        })), NewDay);
        xButton("DetailBtn").SetListener(static _ => UIRule.Show(-1, Localization.Get("MAY_rule"), "word_ruleDescription"));
    }

    public override void OnShow(XEvent e)
    {
        // An empty name hides all the contents, so nothing from an earlier visit shows while the
        // answer is awaited.
        ShowActivitiesView("");
        Activities.UpdateThemeActivitiesView(WhileOpen(UpdateView));
    }

    public override void OnClose(XEvent e) => HubPage.CloseOver(Screen);

    /// <summary>Shows a part, by its number.</summary>
    public void ToggleOnClick(string btnName)
    {
        // This is set before the part opens, since what the opener starts may call Refresh or
        // RefreshView, and both read it.
        m_selectName = btnName;
        Tabs.Mark(btnName);
        try
        {
            if (s_parts.TryGetValue(btnName, out var part))
                part.Open(this);
        }
        catch (Exception error)
        {
            // A part that fails is logged with its data and the first error inside. The lines
            // after the catch still run, so the dots, slogan and sign match the chosen tab.
            var problem = $"Error Form UIThemeActivities.Task{btnName}; data:{Entry(btnName)};error:{error.Message}"; // sic
            GlobalManager.LogException(new InvalidOperationException(problem, error));
        }
        Tabs.ShowDots();
        ShowSlogan("theme_slogan_" + btnName);
        xWidget<Sprite>("PageSign").SetSpriteName(SignOf(btnName));
        xSubObject("DetailBtn").SetActive(btnName != FairStore);
    }

    public void RefreshView() => ToggleOnClick(m_selectName);

    /// <summary>The sign of a part, on its tab and in the garland.</summary>
    string SignOf(string type) => type == FairStore ? Entry(type).GetString("consume_item_id")
        : s_parts.TryGetValue(type, out var part) ? part.Icon : "";

    /// <summary>Some parts say what they are about; longer words begin at the left.</summary>
    void ShowSlogan(string key)
    {
        const int Line = 24;
        var label = xLabel("PromptDes");
        // A part without a slogan gets an empty text, which wipes the slogan of the tab before it.
        label.SetText(LocalizationMgr.Exists(key) ? Localization.Get(key) : "");
        // A block higher than 24 has more than one line and is set to the left (0); a single line
        // stays centred (0.5).
        label.Align = label.Block.Height > Line ? 0 : 0.5f;
    }

    internal void UpdateView(JsonTree data)
    {
        // This comes before the tabs are filled, because SignOf reads the fair store's coin from
        // m_data.
        m_data = data;
        var (theme, parts) = (data.GetString("theme_id"), data.GetTree("theme_data"));
        // Without a theme there is nothing to show, so the hub logs it and closes.
        if (theme == "")
        {
            GlobalManager.LogError("ThemeActivities id is null");
            CloseUI();
            return;
        }
        xLabel("title").SetTextKey("word_" + theme);
        xWidget<Sprite>("TextureBg").SetSpriteName("bg_" + theme, "bg_theme");
        Tabs.Color = ThemeArt.ColorOf(theme);
        // Parts are ordered by their "sort" number. A type that s_parts doesn't know is left out,
        // which also keeps the lookup of its text below from throwing.
        Tabs.Fill(parts.Values.OfType<JsonTree>().OrderBy(static part => part.GetInt("sort"))
            .Select(static part => part.GetString("type")).Where(static type => s_parts.ContainsKey(type) && IsOpen(type))
            .Select(type => new HubTab(type, SignOf(type), s_parts[type].Text, "themeActivities." + type)), ToggleOnClick);
        // If no part is left there is no first tab, and the page stays empty.
        if (Tabs.First != "")
            ToggleOnClick(Tabs.First);
    }

    /// <summary>
    /// Builds the entry of a task part: the label's key comes from the number, so "7" reads
    /// "theme_label_7", and the opener passes the same number to UpdateTask.
    /// </summary>
    static (string Icon, string Text, Action<UIThemeActivities> Open) Task(string type, string icon) =>
        (icon, "theme_label_" + type, hub => hub.UpdateTask(type));

    /// <summary>
    /// Two conditions must both hold. The fair needs the new map and the unlocked dice, its store
    /// only the dice, fate and welfare only the map, and other parts pass both.
    /// </summary>
    static bool IsOpen(string type) => (type is not (ThemePart.Fair or ThemePart.Fate or Welfare) || GlobalManager.IS_NEW_MAP)
        && (type is not (ThemePart.Fair or FairStore) || Features.CheckFeatureIsUnlock("DICE"));

    /// <summary>What the theme says of a part.</summary>
    JsonTree Entry(string type) => m_data.GetTree("theme_data." + type);

    /// <summary>Shows one of the contents, or none, without the games that lay over them.</summary>
    void ShowActivitiesView(string viewName, string game = "")
    {
        HubPage.CloseOver(Screen, game);
        // Exactly the view whose name matches is switched on, so an empty name switches all five
        // off.
        foreach (var view in (ReadOnlySpan<string>)[Lists, Banner, WelfareView, Table, Days])
            xSubObject(view).SetActive(view == viewName);
    }

    /// <summary>Shows one of the lists below the theme's picture, and how long it goes on. When it is over the hub closes.</summary>
    void ShowList(string list, int end, int gone)
    {
        ShowActivitiesView(Lists);
        foreach (var other in (ReadOnlySpan<string>)["Activities", "Store", "FestivalSpecials"])
            xSubObject(other).SetActive(other == list);
        xWidget<XTimeInfo>("CountDown").StartCountdown(end, gone, played: Refresh);
    }

    /// <summary>Lays a game over the hub.</summary>
    void Cover(string page, Action show)
    {
        // The hub's own contents go first, and the page's name is passed along so that CloseOver
        // knows which game is about to lie there.
        ShowActivitiesView("", page);
        show();
    }

    void ShowPairs()
    {
        // The dot of this part shows only while the stored number is 0, so opening the tab puts it
        // out. It must be stored before the calendar checks its dots on the next line.
        PlayerPrefsManager.SetInt("themeActivities." + ThemePart.Pairs, 1, ZemShopController.DIAMOND_NOT_TIP_TIME);
        Calendar.CheckActCalendarRed();
        ShowActivitiesView(Table);
        xWidget<UIBumpActivity>(Table).UpdateView();
    }

    void ShowDays()
    {
        ShowActivitiesView(Days);
        // Two phases follow each other: the tasks run until six days after start_time, then the
        // clock counts to reward_time. RefreshView draws the tab again at the change.
        Phase.Count(xWidget<DayTasks>("signInDays").Clock, RefreshView,
            ("Sdaytask_tips1", m_data.GetInt("start_time") + XSevenDayTask.LastDay * Span.Day),
            ("POWERGIVING_tips2", m_data.GetInt("reward_time")));
        // The days are asked for each time the tab opens, and the answer is drawn by
        // XSevenDayTask.
        Activities.SignInView(WhileOpen(xWidget<XSevenDayTask>(Days).Show));
    }

    /// <summary>What is easier for all lords while the theme goes on.</summary>
    void ShowBonus()
    {
        ShowActivitiesView(Banner);
        var kind = Entry(Bonus).GetInt("tp");
        // Without a positive kind there is no picture or text to name, so the banner is left as it
        // stands.
        if (kind <= 0)
            return;
        xWidget<Sprite>("SpecialEventsBG").SetSpriteName($"SpecialEvents_{kind}");
        xLabel("SpecialEventsDes").SetTextKey(ZemActivityController.IsThemePlayed ? $"theme_special_{kind}" : "activity_alreadyEnd");
    }

    void ShowWelfare()
    {
        ShowActivitiesView(WelfareView);
        // Before the start the clock counts to start_time, then to end_time. An empty key means
        // that both have passed, and then the clock and its icon are hidden.
        var (key, until) = Phase.Next(("activity_tips3", Entry(Welfare).GetInt("start_time")),
            ("personal_activity_3", Entry(Welfare).GetInt("end_time")));
        xLabel("CountDownDes").SetTextKey(key == "" ? "activity_alreadyEnd" : key);
        var clock = xWidget<XCountdown>("CountDownText");
        clock.gameObject.SetActive(key != "");
        xSubObject("CountDownIcon").SetActive(key != "");
        // The old countdown is stopped first, since this method runs again on each redraw and at
        // the end of each phase.
        clock.StopCountDown();
        // When the time runs out ShowWelfare is called again and picks the next phase, until no
        // key is left.
        if (key != "")
            clock.StartCountdown(until - Now, XCountdown.MODE.D_H_M_S, ShowWelfare);
    }
}
