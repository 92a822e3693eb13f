namespace Crownmere;

/// <summary>The hub of the season's theme: a tab for each of its parts.</summary>
public sealed class UIThemeActivities : XUI
{
    const string Fair = "27", Pairs = "29";

    /// <summary>The parts that there can be, by their numbers: icon, name, and what shows them.</summary>
    static readonly Dictionary<string, (string Icon, string Text, Action<UIThemeActivities> Open)> s_parts = new()
    {
        ["25"] = ("btn_quweipintu", "theme_label_25", static hub => hub.Cover("InterestingPuzzleUI", UIInterestingPuzzle.Show)),
        [Fair] = ("btn_DICE", "word_DICE", static hub =>
            hub.Cover("CelebrationParkUI", () => UICelebrationPark.Show(hub.xLabel("title").Text))),
        ["28"] = ("btn_mingyuntouzi", "theme_label_28", static hub => hub.Cover("FateDiceUI", UIFateDice.Show)),
        [Pairs] = ("btn_peiduitiaozhan", "theme_label_29", static hub => hub.ShowPairs()),
    };

    static readonly string[] s_pages = ["InterestingPuzzleUI", "CelebrationParkUI", "FateDiceUI"];

    string m_selectName = "";

    public UIThemeActivities() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    HubTabs Tabs => xWidget<HubTabs>("ToggleInfo");

    public static void Show() => UIMgr.instance.ShowUI("ThemeActivitiesUI");

    public override void OnStart()
    {
        base.OnStart();
        Guide.SetEventListener("themeActivities", this, _ => Tabs.ShowDots());
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        xSubObject("BumpArea").SetActive(false);
        Activities.UpdateThemeActivitiesView(WhileOpen(UpdateView));
    }

    public override void OnClose(XEvent e)
    {
        CloseOthers("");
        base.OnClose(e);
    }

    /// <summary>Shows a part, by its number.</summary>
    public void ToggleOnClick(string btnName)
    {
        m_selectName = btnName;
        Tabs.Mark(btnName);
        if (s_parts.TryGetValue(btnName, out var part))
            part.Open(this);
    }

    public void RefreshView() => ToggleOnClick(m_selectName);

    void UpdateView(JsonTree data)
    {
        xLabel("title").SetTextKey("word_" + data.GetString("theme_id"));
        Tabs.Fill((data.GetSubJsonTree("theme_data") ?? JsonTree.Empty).Values.OfType<JsonTree>()
            .OrderBy(static part => part.GetInt("sort"))
            .Select(static part => part.GetString("type")).Where(static type => s_parts.ContainsKey(type) && IsOpen(type))
            .Select(static type => new HubTab(type, s_parts[type].Icon, s_parts[type].Text, "themeActivities." + type)), ToggleOnClick);
        ToggleOnClick(Tabs.First);
    }

    static bool IsOpen(string type) => type != Fair || GlobalManager.IS_NEW_MAP && Features.CheckFeatureIsUnlock("DICE");

    /// <summary>Lays a game over the hub.</summary>
    void Cover(string page, Action show)
    {
        xSubObject("BumpArea").SetActive(false);
        CloseOthers(page);
        show();
    }

    void ShowPairs()
    {
        CloseOthers("");
        PlayerPrefsManager.SetInt("themeActivities." + Pairs, 1, ZemShopController.DIAMOND_NOT_TIP_TIME);
        Calendar.CheckActCalendarRed();
        xSubObject("BumpArea").SetActive(true);
        xWidget<UIBumpActivity>("BumpArea").UpdateView();
    }

    static void CloseOthers(string page)
    {
        foreach (var other in s_pages.Where(other => other != page))
            UIMgr.instance.CloseUI(other);
    }
}
