using System.Collections;

namespace Crownmere;

/// <summary>Decides what a battle unit does: holds its behaviour states, of which one is current, and its target.</summary>
public sealed partial class BehaviorController : XBattleSmartBehaviour, IEnumerable<KeyValuePair<string, XBehaviorState>>
{
    PropController m_psCtrl = null!;
    string m_type = "";
    bool m_summonNonTrackable;

    /// <summary>The side that the unit fights for.</summary>
    GameObject? m_master;

    public FSM<XBehaviorState> fsm { get; } = new();

    public XBehaviorState? currentState => fsm.current;

    public string currentStateName => currentState?.name ?? "";

    /// <summary>Where the last switch went, or would have gone.</summary>
    public string nextStateName => fsm.nextState?.name ?? "";

    public override void OnStart()
    {
        m_psCtrl = gameObject.GetPropController();
        m_master = m_psCtrl.GetObject("actor") as GameObject;
        m_type = m_psCtrl.GetString("type");
        m_summonNonTrackable = m_psCtrl.GetBool("summon_non_trackable");
        SetBehaviorID(m_psCtrl.GetString("behavior_id"));

        RegisterStates();
        fsm.SetDefaultState("Alert");
        gameObject.GetEventController().SetEventListener("freeze", this, OnFreeze);
        CombatFreezeManager.instance.SetListener(this, CheckFreeze);
        Idle();
    }

    public override void OnLogicFrameUpdate() => fsm.OnLogicFrameUpdate();

    public override void OnRenderFrameUpdate() => fsm.OnRenderFrameUpdate();

    public override void Pause()
    {
        base.Pause();
        fsm.PauseCurrentState();
    }

    public override void Resume()
    {
        base.Resume();
        fsm.ResumeCurrentState();
    }

    /// <summary>Lets the current state decide. The unit's formation calls it once in a logic frame.</summary>
    public void Think()
    {
        if (!IsPaused())
            fsm.OnSmartUpdate();
    }

    /// <summary>Sends the unit into a state, which its present one may refuse; an unknown name means "Alert".</summary>
    public bool GotoState(string name, JsonTree? cfg = null) => GotoState(name, false, false, cfg);

    /// <param name="restartSame">Begins the state anew when it is the present one.</param>
    /// <param name="pauseCurrent">Keeps the present state, to go on with it afterwards.</param>
    public bool GotoState(string name, bool restartSame, bool pauseCurrent, JsonTree? cfg) =>
        fsm.GotoState(name, restartSame, pauseCurrent, cfg);

    /// <summary>Goes on with what was interrupted, or else looks for something to do.</summary>
    public void ResumeLastState() => fsm.ResumeLastState();

    public void Alert() => GotoState("Alert");

    public void Idle() => GotoState("Idle");

    public void LeanBack() => GotoState("LeanBack");

    public void MoveTo(Vector3 pos) => GotoState("Move", JsonTree.Create("target", pos));

    public void MoveToFrontLine(GameObject go, float distance) =>
        GotoState("Move", JsonTree.Create("target", go, "distance", distance));

    public void OnHitBack(float distance, float time) =>
        GotoState("HitBack", JsonTree.Create("distance", distance, "keep_time", time));

    public void OnDeath(GameObject? killer) => GotoState("Death", JsonTree.Create("killer", killer));

    /// <summary>Freezes the unit. What it was doing goes on afterwards.</summary>
    public void OnFrozen(JsonTree cfg) => GotoState("Frozen", false, true, cfg);

    /// <summary>Hears of every hit on the unit and tells its side.</summary>
    public void OnDamage(DamageObject dmg)
    {
        gameObject.GetAvatarController().ShowCombatBloodBar();
        if (m_master.IsAlive())
            m_master.FireEvent("be_damage", JsonTree.Create("skill_id", dmg.skillProp?.GetString("id")));
    }

    /// <summary>A state that can hold at the same time as others, by its own name, such as "_Dizzy".</summary>
    public XCompatibleState? GetCompatibleState(string name) => fsm.GetState(name) as XCompatibleState;

    /// <summary>Whether enemies may aim at the unit.</summary>
    public bool IsTrackable() => m_type != "artifact" && !m_summonNonTrackable && currentState?.IsTrackable() == true;

    public bool IsCanUseActivateSkill() => currentState?.IsCanUseActivateSkill() ?? false;

    public bool IsCanPauseAnimation() => currentState?.IsCanPauseAnimation() ?? false;

    public IEnumerator<KeyValuePair<string, XBehaviorState>> GetEnumerator() => fsm.States.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    void OnFreeze(XEvent e)
    {
        if (!gameObject.IsDead())
            Pause();
    }

    void CheckFreeze(XEvent e) => SetPaused(CombatFreezeManager.IsShouldBeFreeze(gameObject, null));
}

public static partial class GameObjectComponentEx
{
    public static BehaviorController GetBehaviorController(this GameObject go) => go.GetComponent<BehaviorController>()!;
}
