/*
 * Lets the player switch the battle settings, using the name of each row as the key of its
 * setting. A flip goes to OtherManager at once, OnShow reads the states back into the switches,
 * and OnClose calls SaveBattleSet once for all of them.
 */
namespace Crownmere;

/// <summary>What shows over the units of a battle. Each row is named after its setting.</summary>
public sealed class UIBattleSet : XUI
{
    public UIBattleSet() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static OtherManager Settings => OtherManager.getInstance();

    /// <summary>
    /// Select is lazy, so each loop over this walks the list's children afresh.
    /// </summary>
    IEnumerable<(string Key, Switch Switch)> Rows =>
        xSubObject("panel/list").Children.Select(static row => (row.Name, row.GetWidget<Switch>("SwitchOnTime")));

    public static void Show() => UIMgr.instance.ShowUI("BattleSet");

    public override void OnStart()
    {
        foreach (var (key, control) in Rows)
            control.SetListener(on => Settings.SetBattleOnOff(key, on ? OtherManager.State_On : OtherManager.State_Off));
    }

    public override void OnShow(XEvent e)
    {
        foreach (var (key, control) in Rows)
            control.IsOn = Settings.GetBattleOnOff(key) == OtherManager.State_On;
    }

    public override void OnClose(XEvent e) => Settings.SaveBattleSet();
}
