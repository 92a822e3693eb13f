namespace Crownmere;

/// <summary>What shows over the units of a battle. Each row is named after its setting.</summary>
public sealed class UIBattleSet : XUI
{
    public UIBattleSet() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static OtherManager Settings => OtherManager.getInstance();

    IEnumerable<(string Key, UIToggleEx Switch)> Rows =>
        xSubObject("panel/list").Children.Select(static row => (row.Name, row.GetWidget<UIToggleEx>("SwitchOnTime")));

    public static void Show() => UIMgr.instance.ShowUI("BattleSet");

    public override void OnStart()
    {
        base.OnStart();
        foreach (var (key, tabs) in Rows)
            tabs.SetListener(() => Settings.SetBattleOnOff(key, tabs.currentTab!.gameObject.Name));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        foreach (var (key, tabs) in Rows)
            tabs.SetTab(Settings.GetBattleOnOff(key), true);
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        Settings.SaveBattleSet();
    }
}
