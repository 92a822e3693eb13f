using static Crownmere.BuildingStars;
using static Crownmere.LevelRules;

namespace Crownmere;

/// <summary>
/// Lists what every level of a building gives, and every star above them. The columns are the values that the building's rows show,
/// so a new kind of building needs no code; what doesn't fit beside each other goes to a further page.
/// </summary>
public abstract class UIBuildingDetail : BuildingScreen
{
    const string Levels = "level", Stars = "star", Gain = "extra_effect", SELECT_LINE_SP = "bg_hengdi";
    const int ValuesOnPage = 4, Width = 528, LevelWidth = 62, Gap = 4;

    string build_id = "";
    int build_lv, m_page;
    bool m_show_star;
    List<string[]> m_pages = [];

    /// <summary>Cleared for the few kinds that list all their steps as levels.</summary>
    protected virtual bool m_have_star_page => true;

    List<int> Keys => KeysOf(m_show_star);

    UIToggleEx Tabs => xWidget<UIToggleEx>("Toggle");

    JsonTree Rows => ConfigManager.GetRow("building", build_id);

    /// <summary>Where the building stands among its levels. From its first star on it stands among the stars.</summary>
    int PresentLevel => Math.Max(1, m_have_star_page && build_lv is > LastLevel and < LastLevel + StarSteps ? LastLevel : build_lv);

    public override void OnStart()
    {
        Tabs.SetListener(() => ShowTab(Tabs.currentTab?.gameObject.Name == Stars));
        xButton("toggle_next").SetListener(_ =>
        {
            m_page = (m_page + 1) % m_pages.Count;
            UpdateList();
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        (build_id, build_lv) = (e.ps.GetString("build_id"), e.ps.GetInt("build_lv"));
        xLabel("title").SetTextKey("build_name_" + build_id);
        xLabel("desc").SetTextKey("castle_explain_" + build_id);
        xWidget<Sprite>("building").SetSpriteName(CityBuildings.ViewOf(build_id, build_lv));
        var hasLevels = KeysOf(false).Count > 0;
        var hasStars = m_have_star_page && KeysOf(true).Count > 0;
        Tabs.gameObject.SetActive(hasLevels && hasStars);
        xSubObject("page").ShowHead(hasLevels && hasStars);
        var showsStars = hasStars && (!hasLevels || build_lv >= LastLevel + StarSteps);
        Tabs.SetTab(showsStars ? Stars : Levels, false);
        ShowTab(showsStars);
    }

    /// <summary>What the pages show: the names of values, of which the first ones are columns of the present page.</summary>
    protected virtual List<string[]> Pages(IEnumerable<JsonTree> rows)
    {
        var values = rows.SelectMany(static row => row.GetSubJsonTree("effect_show")?.GetKeysArray() ?? []).Distinct();
        List<string[]> pages = [.. values.Chunk(ValuesOnPage)];
        if (rows.Any(static row => row.GetString(Gain) != ""))
        {
            // A sentence needs the room of three values.
            if (pages.Count > 0 && pages[^1].Length < ValuesOnPage - 1)
                pages[^1] = [.. pages[^1], Gain];
            else
                pages.Add([Gain]);
        }
        return pages;
    }

    /// <summary>What the first column of a page counts.</summary>
    protected virtual string Caption(int page) => m_show_star ? "Maincity_349" : "word_grade";

    /// <summary>The rows of a page; the first text of each is its level.</summary>
    protected virtual IEnumerable<(string Level, bool IsPresent, JsonTree Row)> Lines(int page) =>
        Keys.Where(key => !m_show_star || LevelRules.Stars(key).Stars <= Math.Max(0, LevelRules.Stars(build_lv).Stars) + 1)
            .Select(key => (
                m_show_star ? $"{LevelRules.Stars(key).Stars}" : BuildingStars.Steps(key),
                m_show_star ? key == build_lv / StarSteps * StarSteps : key == PresentLevel,
                Rows.GetSubJsonTree($"{key}")!));

    void ShowTab(bool stars)
    {
        (m_show_star, m_page) = (stars, 0);
        m_pages = Pages(Lines(0).Select(static line => line.Row));
        gameObject.GetElement("toggle_next").SetActive(m_pages.Count > 1);
        xWidget<UIGridEx>("buttons").Reposition();
        xSubObject("lines").ShowFoot(m_pages.Count > 1);
        UpdateList();
    }

    void UpdateList()
    {
        var columns = m_pages[m_page];
        xLabel("caption").SetTextKey(Caption(m_page));
        var head = xSubObject("tittle"); // sic
        Fill(head, columns, static column => Localization.Get(column == Gain ? "building_gain" : column));
        for (var i = 0; i < columns.Length; i++)
            head.GetElement($"c{i + 1}").GetWidget<Sprite>("icon").SetSpriteName(columns[i] == Gain
                ? "icon_LockOpenVariant@Wood"
                : "build_fx_" + columns[i]);
        var (list, view) = (xWidget<XList>("list"), xWidget<ScrollView>("Panel"));
        var lines = Lines(m_page).ToList();
        var next = lines.FindIndex(static line => line.IsPresent) + 1;
        list.Fill(lines.Index(), (line, place) =>
        {
            var entry = place.Item;
            line.GetComponent<Sprite>().SetSpriteName(entry.IsPresent ? SELECT_LINE_SP : "row");
            var tint = next > 0 && place.Index == next ? Tints.Better : "";
            line.GetElement("number").GetComponent<Label>().SetText(tint + entry.Level);
            Fill(line, columns, column =>
                tint + (column == Gain ? Text(entry.Row, Gain) : Text(entry.Row.GetSubJsonTree("effect_show"), column)));
        });
        xSubObject("frame").FitTo(view, xWidget<Widget>("list").Height);
        if (next < 2)
            return;
        // The shortest way back from the end puts the present level near the top, so that many further ones show.
        view.SetGameObjectOnView(list[lines.Count - 1].gameObject, true);
        view.SetGameObjectOnView(list[next - 2].gameObject, true);
    }

    /// <summary>Writes a line's columns side by side; a sentence takes the room of three values.</summary>
    static void Fill(GameObject line, string[] columns, Func<string, string> text)
    {
        var unit = (Width - LevelWidth) / columns.Sum(Share);
        var left = LevelWidth;
        for (var i = 0; i < ValuesOnPage; i++)
        {
            var cell = line.GetElement($"c{i + 1}");
            cell.SetActive(i < columns.Length);
            if (i >= columns.Length)
                continue;
            var width = unit * Share(columns[i]) - Gap;
            var label = cell.GetComponent<Label>()!;
            label.Width = width;
            cell.LocalPosition = new(left + width / 2 - Width / 2, cell.LocalPosition.Y, 0);
            label.SetText(text(columns[i]));
            left += width + Gap;
        }

        static int Share(string column) => column == Gain ? 3 : 1;
    }

    static string Text(JsonTree? row, string column) => row?.GetString(column) switch
    {
        null or "" => "",
        var text when text.ToInt64() is { } number => XUtil.ToFormatString(number, 1),
        var text => text.Contains('%') ? text : Localization.Get(text),
    };

    List<int> KeysOf(bool stars) => [.. Rows.GetKeysArray().Select(static key => int.Parse(key))
        .Where(key => stars ? key > LastLevel && key % StarSteps == 0 : key <= LastLevel || !m_have_star_page)];
}
