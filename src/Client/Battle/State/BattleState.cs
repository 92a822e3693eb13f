using System.Collections;

namespace Crownmere;

public enum BATTLE_STATE
{
    /// <summary>Loading; nobody moves yet.</summary>
    IDLE,
    START,

    /// <summary>Decided, or given up.</summary>
    END,
}

/// <summary>
/// The game while a battle runs. Two sides fight in ticks of fixed length until one is wiped out or the time is up. With
/// the same seed and the same inputs the same battle comes out.
/// </summary>
public partial class BattleState(string name, XSmartBehaviour owner) : GameState(name, owner), ILoadLevelCallback
{
    protected const string MP_SPAWN_POINT = "HeroSpawnPoint";
    protected const string MP_SPAWN_POINT2 = "HeroSpawnPoint_2";
    protected const string OPP_SPAWN_POINT = "OpponentSpawnPoint";
    protected const string OPP_SPAWN_POINT_2 = "OpponentSpawnPoint_2";

    protected XEventHandler? m_onOverCb;
    protected float m_progress;

    /// <summary>The shares of the two sides in the progress of loading.</summary>
    protected float m_perA = 0.5f, m_perB = 0.5f;

    public BATTLE_STATE battleState { get; protected set; }

    public BattleContext? context { get; private set; }

    /// <summary>Seconds; 0 or less is no limit.</summary>
    public int maxBattleTime { get; protected set; }

    /// <summary>The side objects: the attacker's or the player's, and his opponent's.</summary>
    public GameObject m_aPlayer { get; protected set; } = null!;

    public GameObject m_bPlayer { get; protected set; } = null!;

    public FormationController aPlayerFormation { get; protected set; } = null!;

    public FormationController? bPlayerFormation { get; protected set; }

    /// <summary>Both null while the battle runs, and after one that was given up.</summary>
    public GameObject? m_winner { get; private set; }

    public GameObject? m_loser { get; private set; }

    public GameObject? winner => m_winner;

    /// <summary>Scratch values of this battle, such as the experience that the heroes had before it.</summary>
    public JsonTree battleTempData { get; } = [];

    /// <summary>Ticks since the battle began.</summary>
    public int tickCount { get; private set; }

    public virtual bool isNeedRecord => true;

    public GameObject GetAPlayer() => m_aPlayer;

    public GameObject GetBPlayer() => m_bPlayer;

    /// <summary>Shows a battle on record, without deciding anything.</summary>
    public virtual bool IsPlayBackState() => false;

    /// <summary>Both sides are in place.</summary>
    public virtual void LateStart() => throw new NotImplementedException();

    public void StartBattle() => throw new NotImplementedException();

    public void MarkGameOver(GameObject? winner, GameObject? loser) =>
        (m_winner, m_loser, battleState) = (winner, loser, BATTLE_STATE.END);

    /// <summary>Ends the battle without a result.</summary>
    public virtual void ForceLeaveBattlefield() => battleState = BATTLE_STATE.END;

    public virtual void OnBattleOver(GameObject? winner, GameObject? loser) => throw new NotImplementedException();

    /// <summary>Hears of the death of every unit; "gameObject" is the unit.</summary>
    public virtual void OnDie(XEvent e) { }

    /// <summary>Creates both sides when the scene is there.</summary>
    public virtual IEnumerator StartLoad(string name, JsonTree ps)
    {
        yield break;
    }

    public virtual float GetLoadProgress() => m_progress;
}
