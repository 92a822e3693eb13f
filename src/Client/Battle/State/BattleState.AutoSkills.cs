namespace Crownmere;

/// <remarks>Whether the player's heroes use their active skills by themselves. He is asked once for each kind of battle.</remarks>
public partial class BattleState
{
    const int On = 1, Off = 2;

    static FormationController Own => GlobalManager.main_combat_actor.GetComponent<FormationController>()!;

    /// <summary>Takes up the player's last choice. Without one, who has won a level begins with automatic skills.</summary>
    public void ResumeAuotBattleSetting(string type) // sic
    {
        if (GlobalManager.main_actor is not { } player || name is GlobalManager.SN_ARENA or GlobalManager.SN_PLAYBACK_GENERAL)
            return;
        var choice = PlayerPrefs.GetInt(SettingKey(player, type));
        // Where nothing is shown, nobody can tap.
        if (BattleMgr.isNoGraphics || choice == 0 && player.GetPropController().GetString("dungeonView.dungeon") != "")
            choice = On;
        if (choice is On or Off)
            Own.SetTeamAutoUseActiveSkill(choice == On);
    }

    public bool IsTeamAutoUseActiveSkill() => Own.IsTeamAutoUseActiveSkill();

    /// <summary>Turns automatic skills on or off and remembers it; the answer is what holds now.</summary>
    public virtual bool SwitchTeamAutoUseActiveSkill()
    {
        var isAuto = Own.SetTeamAutoUseActiveSkill(!IsTeamAutoUseActiveSkill());
        SaveAutoBattleSetting(GlobalManager.currentState!.name, isAuto);
        return isAuto;
    }

    public void SaveAutoBattleSetting(string type, bool isAutoBattle)
    {
        if (GlobalManager.main_actor is { } player)
            PlayerPrefs.SetInt(SettingKey(player, type), isAutoBattle ? On : Off);
    }

    static string SettingKey(GameObject player, string type) => $"{player.GetPropController().GetString("lord.uidk")}auto_battle_{type}";
}
