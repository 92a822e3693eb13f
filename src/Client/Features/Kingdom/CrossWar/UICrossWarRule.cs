/*
 * Shows either a text or the list of tasks, as the chosen tab demands; OnShow picks the war's
 * rules, and Refresh does the switching.
 */
namespace Crownmere;

/// <summary>The rules of the war between kingdoms, and what earns points in it.</summary>
public sealed class UICrossWarRule : XUI
{
    const string War = "CrossWarRule", Score = "Score";

    public UICrossWarRule() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    UIToggleEx Tabs => xWidget<UIToggleEx>("Tabs");

    public static void Show() => UIMgr.instance.ShowUI("CrossWarRuleUI");

    public override void OnStart() => Tabs.SetListener(Refresh);

    public override void OnShow(XEvent e) => Tabs.SetTab(War, true);

    protected override void Refresh()
    {
        var tab = Tabs.currentTab?.gameObject.Name;
        xSubObject("MessageView").SetActive(tab != Score);
        xSubObject("ScoreView").SetActive(tab == Score);
        // Only "Score" has a list. The other tabs share one label, and a tab that is neither gets
        // the text on personal points.
        if (tab == Score)
            ScoreTask.Fill(xWidget<XList>("ScoreList"), ConfigManager.GetConfig("cross_war_task")?.GetKeys() ?? []);
        else
            xLabel("Message").SetTextKey(tab == War ? "crossbattle_rule" : "personal_activity_21");
    }
}
