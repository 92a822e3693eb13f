/*
 * Explains the alliance battle on three tabs and fills in the day's boxes on the first. OnStart
 * ties UpdateUI to the toggle, and OnShow chooses the Theme tab.
 */
namespace Crownmere;

/// <summary>The alliance battle in a few pictures: the day's boxes, the raid, and how a week is won.</summary>
public sealed class UIUnionBattleDetail : XUI
{
    const string Theme = nameof(Theme);

    const int BoxesShown = 3;

    static readonly string[] s_tabs = [Theme, "UnionRaid", "WinRule"];

    public UIUnionBattleDetail() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("UnionBattleDetailUI");

    public override void OnStart() => xWidget<UIToggleEx>("Toggle").SetListener(UpdateUI);

    public override void OnShow(XEvent e) => xWidget<UIToggleEx>("Toggle").SetTab(Theme, true);

    void UpdateUI()
    {
        var chosen = xWidget<UIToggleEx>("Toggle").currentTab?.gameObject.Name;
        // A tab's name plus "Panel" is the name of its page, so the two must be renamed together.
        foreach (var tab in s_tabs)
            xSubObject(tab + "Panel").SetActive(tab == chosen);
        // The "not" covers only RestDay, so today holds the other days; the rest day, which is
        // excluded, shows the boxes of day 1.
        var day = Player.GetInt("UnionBattle.times.weekNumber") is not BattleRules.RestDay and var today ? today : 1;
        if (chosen != Theme || ConfigManager.GetConfig("union_battle_reward", day) is not { } boxes)
            return;
        for (var box = 1; box <= BoxesShown; box++)
        {
            xLabel($"Diamond_{box}").SetText(boxes.GetString($"{box}.value"));
            xLabel($"TargetRewardScore_{box}").SetText(boxes.GetString($"{box}.point"));
        }
    }
}
