/*
 * Runs a window with two tabs, one for achievements and one for titles. Show asks the server first
 * and opens the window with its answer, which OnShow keeps in achData. ShowTab then fills the
 * achievement page from that, while the title page asks for its own data each time before
 * UpdateTitle draws it. The title looked at is kept in m_title, so that redrawing doesn't lose the
 * choice.
 */
namespace Crownmere;

/// <summary>What the lord has achieved, with the next aim of each kind, and the titles that he can wear for it.</summary>
public sealed class UIAchievement : XUI
{
    const string Achievements = "Achievement";

    /// <summary>For how long titles belong to their lord, by their "kind". Those of the later kinds can be won again.</summary>
    static readonly string[] s_lasts = ["", "title_forever", "Maincity_240", "arena_tips25"];

    /// <summary>What each achievement has reached: "lv" and "cur".</summary>
    JsonTree achData = JsonTree.Empty;

    /// <summary>The titles that the lord has; none before they were asked for.</summary>
    JsonTree? titleData;

    /// <summary>The title that he looks at.</summary>
    string m_title = "";

    public UIAchievement() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    UIToggleEx toggle => xWidget<UIToggleEx>("Toggle");

    static JsonTree Kinds => ConfigManager.GetTable("lord_title");

    public static void Show() => Fetch(static info => UIMgr.instance.ShowUI("AchievementUI", info));

    public override void OnStart()
    {
        toggle.SetListener(ShowTab);
        // Redraws through ShowTab, so the player stays on his tab; on the title tab this asks for
        // the titles anew as well.
        RenewOn(() => Fetch(WhileOpen(info =>
        {
            achData = info;
            ShowTab();
        })), FarDeeds, OthersDeeds);
    }

    public override void OnShow(XEvent e)
    {
        (achData, titleData, m_title) = (e.ps, null, Titles.GetLordTitle());
        toggle.SetTab(Achievements, true);
    }

    static void Fetch(UIEventCallback? cb) => Ask("LordAction.lordAchievementView", null, cb);

    void ShowTab()
    {
        // Without a current tab the comparison is false, and the title page shows.
        var isAchievements = toggle.currentTab?.gameObject.Name == Achievements;
        xSubObject("AchPage").SetActive(isAchievements);
        xSubObject("TitlePage").SetActive(!isAchievements);
        if (isAchievements)
            UpdateAchievement();
        else
            LordTitleController.GetLordTitleView(WhileOpen(info =>
            {
                // Must be set before UpdateTitle, which reads it through IsOwn.
                titleData = info;
                UpdateTitle(m_title);
            }));
    }

    void UpdateAchievement()
    {
        // Ids that the table has no first level for are left out; the icon lookup below relies on
        // that row being there.
        var known = achData.GetKeys().FindAll(static id => ConfigManager.GetConfig("lord_achievement", id + ".1") is not null);
        xWidget<XList>("Panel/list").Fill(known, (row, id) =>
        {
            var (level, done) = (achData.GetInt(id + ".lv"), achData.GetInt64(id + ".cur"));
            var next = ConfigManager.GetConfig("lord_achievement", $"{id}.{level + 1}");
            // Texts speak of the level being worked for: at level 2 those of level 3, but at the
            // last level, which has no next row, those of the level itself.
            var shown = next is null ? level : level + 1;
            row.GetWidget<Sprite>("icon").SetSpriteName(ConfigManager.GetConfig("lord_achievement", id + ".1")!.GetString("icon"));
            // Stars are numbered from 0, so level 2 lights stars 0 and 1.
            foreach (var (number, star) in row.GetElement("star").Children.Index())
                star.GetComponent<XStar>()!.ShowStar(number < level);
            row.GetWidget<Label>("name").SetTextKey($"achievement_name_{id}_{shown}");
            row.GetWidget<Label>("desc").SetTextKey($"achievement_desc_{id}_{shown}");
            row.GetElement("progress").SetActive(next is not null);
            row.GetElement("compTip").SetActive(next is null);
            if (next is null)
                return;
            var need = next.GetInt64("params.num");
            // The cast keeps the fraction, so 47 of 100 gives 0.47 and not 0; the lower bound of 1
            // avoids dividing by zero.
            row.GetWidget<Slider>("slider").Value = (float)done / Math.Max(1, need);
            row.GetWidget<Label>("slider").SetText(XUtil.OutOf(done, need));
            row.GetWidget<Label>("diamond").SetInt(next.GetInt("reward.D"));
        });
    }

    /// <param name="selected">The title to look at; the first one when it is empty.</param>
    void UpdateTitle(string selected)
    {
        // If the table has no titles, the choice stays empty and the right side is hidden below.
        var titles = Kinds.GetKeys().OrderBy(static id => Kinds.GetInt(id + ".sort")).ToList();
        if (selected == "")
            selected = titles.FirstOrDefault("");
        m_title = selected;
        xWidget<XList>("TitlePanel/list").Fill(titles, (cell, id) =>
        {
            cell.Name = "title_" + id;
            var icon = cell.GetWidget<Sprite>("icon");
            icon.SetLangSprite(Kinds.GetString(id + ".icon"));
            icon.SetGrey(!IsOwn(id));
            cell.GetElement("select").SetActive(id == selected);
            cell.GetElement("worn").SetActive(id == Titles.GetLordTitle());
            // A tap draws everything again, which moves the selection mark and sets up the button
            // for the new title.
            cell.SetListener(_ => UpdateTitle(id));
        });
        var isOwn = IsOwn(selected);
        // The first check keeps an empty choice from counting as worn when no title is worn
        // either.
        var isWorn = selected != "" && selected == Titles.GetLordTitle();
        xSubObject("right").SetActive(selected != "");
        xWidget<Sprite>("right/icon").SetLangSprite(Kinds.GetString(selected + ".icon"));
        xLabel("right/get").SetTextKey(Kinds.GetString(selected + ".desc"));
        // The title's kind is the index into s_lasts: 1 gives "title_forever", and a kind beyond
        // the list, such as 4, gives an empty key instead of an exception.
        xLabel("right/desc").SetTextKey(isOwn
            ? s_lasts.ElementAtOrDefault(Kinds.GetInt(selected + ".kind")) ?? "" : "title_not_won");
        var button = xButton("right/btn");
        button.SetTextKey(isWorn ? "title_uninstall" : "word_wear");
        button.SetBack(isWorn);
        button.IsEnabled = isOwn;
        // The listener keeps isWorn as it was when drawn, so UpdateTitle must run after the answer
        // to turn wearing into taking off. An empty title takes the worn one off.
        button.SetListener(_ => Titles.SetLordTitle(isWorn ? "" : selected, WhileOpen(_ => UpdateTitle(selected))));
    }

    /// <summary>
    /// Before the titles have arrived this is false for every title, so icons are grey and the
    /// button is disabled.
    /// </summary>
    bool IsOwn(string title) => titleData?.ContainsKey(title) == true;
}
