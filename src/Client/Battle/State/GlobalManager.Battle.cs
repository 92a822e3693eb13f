namespace Crownmere;

/// <remarks>Short ways to the running battle.</remarks>
public sealed partial class GlobalManager
{
    /// <summary>The battle that runs, also the one behind the city's screens.</summary>
    public static BattleState? currentBattleState => currentState as BattleState;

    /// <summary>Side A of the running battle; without one the player.</summary>
    public static GameObject main_combat_actor => currentBattleState?.m_aPlayer.Alive() ?? main_actor;

    public static bool isBattleStart => currentBattleState?.battleState == BATTLE_STATE.START;

    public static bool isBattleEnd => currentBattleState?.battleState == BATTLE_STATE.END;

    public static bool isPlayback => currentBattleState?.name == SN_PLAYBACK;

    public static bool isPlaybackBattle => currentBattleState?.name == SN_PLAYBACK_GENERAL;

    public static bool StartBattle(string type, BattleContext context) =>
        StartBattle(type, JsonTree.Create(BattleConst.BattleContextKey, context));

    /// <summary>The formation in which a unit of the running battle stands.</summary>
    public static FormationController? GetCurrentFormationController(GameObject hero) => currentBattleState?.GetFormationController(hero);

    /// <summary>The enemy nearest to a unit, as far as it looks.</summary>
    public static GameObject? FindRefGameObject(GameObject hero) =>
        currentBattleState?.FindEnemy(hero, hero.GetBehaviorController().behaviorCfg?.GetInt("alert_radius") ?? 0);

    public static void ShowBattleDebugInfo() => Log(currentBattleState?.GetBattleDebugInfo() ?? "");
}
