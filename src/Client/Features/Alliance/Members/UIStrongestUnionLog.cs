/*
 * Shows the alliance's log, sorted into three tabs. Show fetches the whole log before the window
 * opens, and changing tabs only filters m_data again without asking the server. The row of an
 * entry in "union_log" settles both its tab, by "type", and the form of its sentence, by "tp".
 */
namespace Crownmere;

/// <summary>What has happened in the alliance: who came and went, who was given a post, what was studied.</summary>
public sealed class UIStrongestUnionLog : XUI
{
    /// <summary>The tabs and the kinds of entries behind them.</summary>
    static readonly Dictionary<string, int> s_types =
        new() { ["btn_person"] = 1, ["btn_gradle"] = 2, ["btn_technology"] = 3 }; // sic

    List<JsonTree> m_data = [];

    public UIStrongestUnionLog() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    UIToggleEx Tabs => xWidget<UIToggleEx>("toogle"); // sic

    /// <summary>
    /// Values of the reply that aren't trees are left out, so only entries reach the window.
    /// </summary>
    public static void Show() => Alliance.UnionLog(static log =>
        UIMgr.instance.ShowUI("StrongestUnionLogUI", JsonTree.Create("log", log.Values.OfType<JsonTree>().ToList())));

    public override void OnStart() => Tabs.SetListener(Refresh);

    public override void OnShow(XEvent e)
    {
        m_data = e.ps.GetSubJsonTreeList("log");
        Tabs.SetTab("btn_person", true);
    }

    protected override void Refresh()
    {
        // Without a tab, or with an unknown one, the entries of type 1 are shown.
        var type = s_types.GetValueOrDefault(Tabs.currentTab?.gameObject.Name ?? "", 1);
        // An entry whose id has no row matches no type and is dropped here; Sentence relies on
        // that when it takes the row for granted.
        var entries = m_data.FindAll(entry => RowOf(entry)?.GetInt("type") == type);
        xWidget<XList>("xlist").Fill(entries, static (row, entry) =>
        {
            row.GetWidget<Label>("label_time").SetText(ZemUnionController.GetTimeStr(entry.GetInt("time")));
            row.GetWidget<Label>("label_des").SetText(Sentence(entry));
        });
    }

    static JsonTree? RowOf(JsonTree entry) => ConfigManager.GetConfig("union_log", entry.GetString("id"));

    static string Sentence(JsonTree entry)
    {
        var row = RowOf(entry)!;
        var who = entry.GetString("uidk_name");
        var whom = entry.GetString("fuidk_name");
        var more = entry.GetSubJsonTree("params") ?? new();
        // The order is that of the places in the text: for 3 the one concerned comes first, then
        // the one who acted. An unknown number gives an empty line.
        string[] words = row.GetInt("tp") switch
        {
            1 or 2 => [who],
            3 or 8 => [whom, who],
            4 or 5 => [whom, who, ZemUnionController.GetUnionGradeTitleName(more.GetInt("grade"))],
            6 => [whom, Alliance.GetUnionTitleName(more.GetString("title_id"))],
            7 => [Research(more.GetString("tech_id")), who],
            _ => [],
        };
        // Each word is escaped before it gets its colour, so names can't bring markup of their
        // own.
        return words.Length == 0 ? "" : Localization.Get(row.GetString("key"),
            [.. words.Select(static word => $"{Tints.Strong}{Markup.Escape(word)}[-]")]);
    }

    /// <summary>
    /// A study without an item or a name is shown by its bare id.
    /// </summary>
    static string Research(string id) => UnionTechUtil.GetTechItem(id, 0)?.GetString("name_key") is { Length: > 0 } name
        ? Localization.Get(name) : id;
}
