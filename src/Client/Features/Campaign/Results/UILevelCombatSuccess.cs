namespace Crownmere;

/// <summary>A level is won: stars and rewards, and on to the next.</summary>
public sealed class UILevelCombatSuccess : XUI
{
    public UILevelCombatSuccess() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="data">What the server said to the result; a replay has only "combatStat" or nothing.</param>
    public static void ShowUI(JsonTree data) => UIMgr.instance.ShowUI("LevelCombatSuccessUI", data);
}
