using System.Collections;

namespace Crownmere;

/// <remarks>Which part of the game runs. A switch is done when the call returns, or it was refused.</remarks>
public sealed partial class GlobalManager
{
    public const string SN_UPDATE = "Update";
    public const string SN_CITY = "City";
    public const string SN_AR = "AR";
    public const string SN_REGION_SELECT = "Region_Select";
    public const string SN_EDITOR = "editor";
    public const string SN_ARENA = "arena";
    public const string SN_MAINLINE = "mainline";
    public const string SN_SERVER_MODE = "battle_server";
    public const string SN_PLAYBACK = "playback";
    public const string SN_PLAYBACK_GENERAL = "playback_general";
    public const string SN_AUTO_COMBAT = "auto_combat";
    public const string SN_ROLE_CREATE = "newbieGuide";
    public const string SN_PLATFORM_LOGIN = "UserPlatformLogin";
    public const string SN_TEST_COMBAT = "test_combat";
    public const string SN_SKILL = "Skill";

    readonly FSM<GameState> m_fsm = new();

    public static GameState? currentState => instance.Alive()?.m_fsm.current;

    public static GameState? preState => instance.m_fsm.preState;

    public static GameState? nextState => instance.m_fsm.nextState;

    public static bool GotoState(string name, JsonTree? cfg = null, bool restartSame = false)
    {
        Log("game goto state:" + name);
        return instance.m_fsm.GotoState(name, restartSame, false, cfg);
    }

    /// <summary>Switches, and ends with the new state when that has come up.</summary>
    public static IEnumerator GotoStateAsync(string name, JsonTree? cfg = null, bool restartSame = false)
    {
        GotoState(name, cfg, restartSame);
        return WaitForState();
    }

    /// <summary>Goes to a battle; one of the same kind that is running begins anew.</summary>
    public static bool StartBattle(string type, JsonTree? ps) => instance.m_fsm.GotoState(type, true, false, ps);

    public static IEnumerator StartBattleAsync(string type, JsonTree? ps)
    {
        StartBattle(type, ps);
        return WaitForState();
    }

    static IEnumerator WaitForState()
    {
        while (currentState is not { isStartOK: true })
            yield return null;
        yield return currentState;
    }
}
