/*
 * Opens the festival's hub and switches between its parts, each a FestivalPanel under
 * "Info/{part}View". OnShow fills the tabs with the parts that are open and shows the first;
 * clicks, SetToggle and OnSwitchTab all end in OnClick, which alone turns the panels on and off.
 * The tab in view is kept in m_tab, on which Refresh and the rules button rely.
 */
namespace Crownmere;

/// <summary>The hub of the festival, with a tab for each part that its theme has.</summary>
public sealed class UIFestivalActivity : XUI
{
    internal const string Screen = "FestivalActivityUI";

    /// <summary>In the order of their tabs.</summary>
    static readonly string[] s_parts = ["DailyTask", "FestivalCarnival", "LuckyDraw", "WorldCupGuess", "WorldCupGuessShoot",
        "WorldCupGuessRank", "FestivalTask", "Shop", "SpecialPass", "LimitedGift"];

    /// <summary>Parts that explain themselves.</summary>
    static readonly Dictionary<string, Action> s_rules = new()
    {
        ["SpecialPass"] = static () => Explain("HolidayToken_rule"), ["FestivalCarnival"] = static () => Explain("wold_Baby_Dragon13"),
        ["FestivalTask"] = static () => Explain("wold_Easter7"), ["LuckyDraw"] = UILuckyDrawRate.Show,
        ["WorldCupGuess"] = static () => Explain("World_Cup_predictions_desc", ConfigManager.rules.GetInt("guess_countdown") / 60),
    };

    /// <summary>
    /// The part in view, or "" as long as there is none.
    /// </summary>
    string m_tab = "";

    public UIFestivalActivity() => (m_modal, m_event) = (MODAL_TYPE.MODAL_WITH_DARK, new("FESTIVAL_ACTIVITY"));

    HubTabs Tabs => xWidget<HubTabs>("ToggleInfo");

    public static void Show() => FestivalActivityController.EasterActivityView(static _ => UIMgr.instance.ShowUI(Screen));

    public override void OnStart()
    {
        Guide.SetEventListener("festivalActivity", this, _ => Tabs.ShowDots());
        // The lookup fails for a part without rules, which is why OnClick hides the button for
        // those.
        xButton("DetailBtn").SetListener(_ => s_rules[m_tab]());
        RefreshOn("bagView.item_list");
    }

    public override void OnShow(XEvent e)
    {
        xLabel("title").SetTextKey("word_" + FestivalActivityController.Theme);
        Tabs.Fill(s_parts.Where(IsOpen).Select(static part =>
            new HubTab(part, IconOf(part), "festival_tab_" + part, "festivalActivity." + part)), OnClick);
        (m_tab, var first) = ("", Tabs.First);
        OnClick(first);
    }

    /// <summary>Armies find treats on their way, and packs and letters bring points and coins.</summary>
    protected override void Refresh()
    {
        // A change in the bag can come before a tab is chosen. Only the goods of the part in view
        // are drawn again, not its picture or its countdown.
        if (m_tab != "")
            xWidget<FestivalPanel>($"Info/{m_tab}View").ShowGoods();
    }

    /// <summary>Shows a part, or says that this festival has none of it.</summary>
    public void SetToggle(string tabName)
    {
        if (tabName == "")
            return;
        // Forgetting the tab makes OnClick draw the part afresh even if it is in view. For a
        // closed part the name stays, since that panel stays too.
        m_tab = IsOpen(tabName) ? "" : m_tab;
        if (IsOpen(tabName))
            OnClick(tabName);
        else
            UIMgr.instance.ShowMessage("msg_code_1366");
    }

    /// <summary>Shows a part without a word, and only if another one shows.</summary>
    public void OnSwitchTab(string tabName)
    {
        if (IsOpen(tabName))
            OnClick(tabName);
    }

    void OnClick(string tabName)
    {
        if (tabName == m_tab)
            return;
        m_tab = tabName;
        Tabs.Mark(tabName);
        // Goes through all the parts, not just the open ones, so exactly one panel is left active.
        // It is active before UpdateUI fills it.
        foreach (var part in s_parts)
            xSubObject($"Info/{part}View").SetActive(part == tabName);
        xSubObject("DetailBtn").SetActive(s_rules.ContainsKey(tabName));
        xWidget<FestivalPanel>($"Info/{tabName}View").UpdateUI(FestivalActivityController.Data("times"));
    }

    /// <summary>
    /// The list is asked first, so a name that is no tab of the hub never reaches GetSubtaskId.
    /// </summary>
    internal static bool IsOpen(string part) => s_parts.Contains(part)
        && FestivalActivityController.CheckIsUnlock(FestivalActivityController.GetSubtaskId(part));

    static string IconOf(string part) =>
        FestivalActivityController.Themed($"btn_festival_{part}_{FestivalActivityController.Theme}", "btn_festival_" + part);

    static void Explain(string text, params object[] values) => UIRule.Show(0, Localization.Get(text, values), "word_ruleDescription");
}
