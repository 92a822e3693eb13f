/*
 * Shows the rules under three tabs, with one container visible at a time. OnShow picks the first
 * tab, and the toggles report to OnTab, which shows the container that belongs to the current
 * toggle. The second tab alone is filled by code: its list is built from two config tables
 * whenever that tab is chosen.
 */
namespace Crownmere;

/// <summary>The rules of the mine war: how a round goes, what its mines and buildings yield, and what is won.</summary>
public sealed class UIMiningAreaRule : XUI
{
    /// <summary>
    /// The key in mine_war_resource under which the listed mines stand.
    /// </summary>
    const string Spar = "13";

    static readonly string[] s_tabs = ["1", "2", "3"];

    UIToggleEx m_toggleEx => xWidget<UIToggleEx>("Toggles");

    public static void Show() => UIMgr.instance.ShowUI("MiningAreaRuleUI");

    public override void OnStart() => m_toggleEx.SetListener(OnTab);

    public override void OnShow(XEvent e) => m_toggleEx.SetTab("1", true);

    void OnTab()
    {
        // The toggle's object name is the tab's number, so the objects must be called "1", "2" and
        // "3" to match Container1 to Container3.
        var current = m_toggleEx.currentTab!.gameObject.Name;
        foreach (var tab in s_tabs)
            xSubObject("Container" + tab).SetActive(tab == current);
        if (current == "2")
            UpdateContainer2();
    }

    /// <summary>The mines, the poorest first, and then the buildings.</summary>
    void UpdateContainer2()
    {
        var mines = ConfigManager.GetConfig("mine_war_resource")?.GetSubJsonTreeList(Spar) ?? [];
        var buildings = ConfigManager.GetConfig("mine_war_coordinate")?.Values.OfType<JsonTree>() ?? [];
        // Both tables feed one list, so each row carries a flag that tells ShowRow how to draw it.
        xWidget<XList>("Container2/list").Fill(
            [.. mines.Select(static row => (row, true)), .. buildings.Select(static row => (row, false))], ShowRow);
    }

    static void ShowRow(GameObject element, (JsonTree Row, bool IsMine) what)
    {
        var (row, isMine) = what;
        var icon = element.GetWidget<Sprite>("icon");
        icon.SetSpriteNameAndAdjust(row.GetString("pic_icon"));
        icon.gameObject.LocalScale = new(isMine ? .7f : .4f);
        element.GetWidget<Label>("buildTitle").SetTextKey(row.GetString("name_key"));
        element.GetWidget<Label>("label").SetTextKey(row.GetString("desc_key"));
        // A building leads on to its occupation rewards; a mine gets null and has its yield shown
        // in Detail instead.
        element.GetWidget<Button>("SignUpBtn").LeadTo(isMine ? null : UIMiningAreaOccupyRewardSimple.Show);
        element.GetElement("Detail").SetActive(isMine);
        element.GetWidget<Label>("Detail/1/Num").SetText(XUtil.ToFormatString(row.GetInt("res_total"), 1));
        element.GetWidget<Label>("Detail/2/Num").SetText(row.GetString("spd_collect") + "/s");
    }
}
