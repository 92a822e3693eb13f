namespace Crownmere;

/// <summary>A level is lost: what would help, and another try.</summary>
public sealed class UILevelCombatFail : XUI
{
    public UILevelCombatFail() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="data">May hold "combatStat" in place of the counts of the battle just fought.</param>
    public static void Show(JsonTree data) => UIMgr.instance.ShowUI("LevelCombatFailUI", data);
}
