/*
 * Explains wonders on two screens, one for each kind of world map, over a shared base. Show picks
 * the screen by IS_NEW_MAP and gives both the same arguments. Each OnShow writes the introduction,
 * then fills the list through ShowPowers, directly or by way of ShowRights or ShowTitles, and
 * calls Fit last, because that measures what was filled.
 */
namespace Crownmere;

/// <summary>Explains a wonder of the first world map: when lords fight for it, and what its lord gains.</summary>
public sealed class UIWonderRule : WonderRuleScreen
{
    /// <param name="id">The wonder.</param>
    /// <param name="wonderData">For temples: the numbers of their blessings, by the temple.</param>
    public static void Show(string id, JsonTree? wonderData = null)
    {
        var arguments = JsonTree.Create("id", id);
        if (wonderData is not null)
            arguments["wonderData"] = wonderData;
        UIMgr.instance.ShowUI(GlobalManager.IS_NEW_MAP ? "WonderRuleUI_new_map" : "WonderRuleUI", arguments);
    }

    public override void OnShow(XEvent e)
    {
        var isThrone = Id == WonderRules.Throne;
        // Serves both as the ending of the text keys and as the row in "tolvar_wonder". Every
        // wonder but the throne shares row 2.
        var row = isThrone ? "1" : "2";
        xLabel("KingdomTitle").SetTextKey(isThrone ? "Maincity_101" : "Maincity_102");
        var cfg = WorldController.GetWonderCfg(Id) ?? JsonTree.Empty;
        xLabel("Tip1").SetText(Localization.Get("wonder_desc_" + row, cfg.GetInt("hold_time") / 60, cfg.GetInt("occupy_time") / 60));
        xLabel("Tip2").SetTextKey("wonder_status_" + row);
        // OfType passes over plain values in the row, so only nested trees become lines.
        xWidget<XList>("KingdomInfoList").Fill(ConfigManager.GetRow("tolvar_wonder", row).Values.OfType<JsonTree>(),
            static (line, phase) =>
            {
                // A phase that starts at 0 gets its own wording; time_min itself isn't shown, only
                // time_max in whole hours.
                var text = phase.GetInt("time_min") != 0 ? "Maincity_166" : "Maincity_165";
                line.GetWidget<Label>("Lbl1").SetText(Localization.Get(text, phase.GetInt("time_max") / Span.Hour));
                line.GetWidget<Label>("Lbl2").SetText(Localization.Get("company_free_time", phase.GetInt("time") / 60));
            });
        // The range takes a start and a count: 101 and 6 give the titles 101 to 106.
        if (isThrone)
            ShowRights();
        else
            ShowPowers("Maincity_160", "Maincity_1_1", "Maincity_1_2",
                Enumerable.Range(101, 6).Select(static id => (Localization.Get($"wonder_{id}"), TitleText($"{id}"))));
        Fit();
    }
}

/// <summary>Explains a wonder: how it is won, and what it gives.</summary>
public sealed class UIWonderRule_new_map : WonderRuleScreen
{
    public override void OnShow(XEvent e)
    {
        var row = WorldController.GetWonderCfg(Id) ?? JsonTree.Empty;
        // A wonder whose row names no kind is explained as a main wonder, so the switch below
        // shows the king's rights.
        var type = row.GetEnum<WonderType>("type") is not WonderType.None and var known ? known : WonderType.Big;
        // A text of the wonder's own goes before the common one of its kind, whose key ends in the
        // number of the type.
        var key = row.GetString("desc_key") is { Length: > 0 } own ? own : $"wonder_desc_{(int)type}";
        var text = type == WonderType.CheckPoint ? Localization.Get(key)
            : Localization.Get(key, row.GetInt("hold_time") / 60, row.GetInt("occupy_time") / 60);
        // TrimStart takes away the line break that would lead the text if the first part were
        // empty.
        xLabel("Tip1").SetText(type == WonderType.EmpireCapital
            ? $"{text}\n{Localization.Get("emperorGloryRule8")}".TrimStart('\n')
            : text);
        switch (type)
        {
            case WonderType.Big:
                ShowRights();
                break;
            // Both ends count: 101 to 112 asks for 112 - 101 + 1 = 12 titles. Those without any
            // bonus are dropped, so fewer lines may appear.
            case WonderType.Small:
                ShowTitles(101, 112);
                break;
            case WonderType.Mid:
                ShowTitles(113, 116);
                break;
            case WonderType.CheckPoint:
                ShowTitles(121, 132);
                break;
            case WonderType.Temple or WonderType.TypeAncientTemple:
                ShowPowers("Maincity_160", "Maincity_1_1", "effect_strengthen_next",
                    e.ps.GetTree("wonderData").GetKeys()
                    .ConvertAll(id =>
                        (Localization.Get("wonder_" + id), Lines(EffectLine.OfBlessings(e.ps.GetIntList("wonderData." + id))))));
                break;
            // Kinds without a case, such as the empire's capital, still call ShowPowers: the empty
            // list hides the headings and clears the rows.
            default:
                ShowPowers("", "", "", []);
                break;
        }
        Fit();
    }

    /// <summary>The wonders of a kind that give something. Not every number has a wonder.</summary>
    void ShowTitles(int first, int last) =>
        ShowPowers("Maincity_160", "Maincity_1_1", "Maincity_1_2", Enumerable.Range(first, last - first + 1)
            .Select(static id => (Id: id, Text: TitleText($"{id}"))).Where(static title => title.Text != "")
            .Select(static title => (Localization.Get($"wonder_{title.Id}"), title.Text)));
}

/// <summary>The two screens that explain wonders share the list of what these give.</summary>
public abstract class WonderRuleScreen : XUI
{
    /// <summary>
    /// Rights is how many pairs of king_right texts are read, numbered from 1; a higher number
    /// needs texts to match. The other two set the height of a row.
    /// </summary>
    const int Rights = 5, LeastHeight = 52, Padding = 18;

    protected WonderRuleScreen() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    protected string Id => viewData!.GetString("id");

    /// <summary>What a king may do.</summary>
    protected void ShowRights() => ShowPowers("Maincity_163", "Maincity_164", "word_explain", Enumerable.Range(1, Rights)
        .Select(static n => (Localization.Get($"king_right_name_{n}"), Localization.Get($"king_right_desc_{n}"))));

    protected void ShowPowers(string header, string left, string right, IEnumerable<(string Name, string Text)> powers)
    {
        // The callers pass lazy queries. The list runs them once, though the rows are both counted
        // and shown.
        var rows = powers.ToList();
        foreach (var part in (ReadOnlySpan<string>)["KingdomPower", "KingdomSubPowerBg"])
            xSubObject(part).SetActive(rows.Count > 0);
        xLabel("KingdomPower").SetTextKey(header);
        xLabel("KingdomSubPowerBg/Lbl1").SetTextKey(left);
        xLabel("KingdomSubPowerBg/Lbl2").SetTextKey(right);
        xWidget<XList>("KingdomPowerList").Fill(rows, static (row, power) =>
        {
            row.GetWidget<Label>("Lbl1").SetText(power.Name);
            row.GetWidget<Label>("Lbl2").SetText(power.Text);
            // The label's height follows from its text, so this comes after SetText. A label of 30
            // gives 48 and the row stays at 52; one of 60 gives 78.
            row.GetComponent<Widget>()!.Height = Math.Max(LeastHeight, row.GetWidget<Label>("Lbl2").Height + Padding);
        });
        // The rows have changed height since they were filled, so they are placed anew.
        xWidget<XList>("KingdomPowerList").Layout(false);
    }

    /// <summary>
    /// Call it after the list is filled. The inner grid is laid out before "Panel", whose height
    /// then sets that of the window.
    /// </summary>
    protected void Fit()
    {
        foreach (var part in (ReadOnlySpan<string>)["powers", "Panel"])
            xWidget<UIGridEx>(part).ResetPositionAndAdjustParentSize();
        topFrame!.FitTo(xWidget<ScrollView>("view"), xWidget<Widget>("Panel").Height);
    }

    /// <summary>What a title gives, a line for each bonus.</summary>
    protected static string TitleText(string id) =>
        Lines(ConfigManager.GetRow("tolvar_kingdom_title", id).Values.OfType<JsonTree>().SelectMany(EffectLine.Of));

    /// <summary>
    /// No effects give "", which is how ShowTitles recognizes a title to leave out. There is no
    /// line break after the last line.
    /// </summary>
    protected static string Lines(IEnumerable<EffectLine> effects) =>
        string.Join('\n', effects.Select(static line => $"{line.Name} +{line.Amount}"));
}
