using System.Collections;

namespace Crownmere;

public delegate IEnumerator CoRoutineDelegate();

/// <summary>Something that a machine can be in: the whole game, a unit's behaviour, a camera.</summary>
public abstract class IState(string name) : XPauseable
{
    public enum STATE { STOP, START, PAUSE }

    protected JsonTree? m_statePs;

    public STATE state { get; private set; }

    public string name { get; } = name;

    public virtual string desc => name;

    /// <summary>What the state was started with.</summary>
    public JsonTree? state_ps => m_statePs;

    /// <summary>Begins the state.</summary>
    public void Enter(JsonTree cfg)
    {
        Init();
        (m_statePs, state) = (cfg, STATE.START);
        Start(cfg);
    }

    public void Exit()
    {
        var ps = m_statePs;
        state = STATE.STOP;
        End();
        // What comes of its end may have begun the state anew.
        if (m_statePs != ps || ps?.GetBool("auto_free") != true) return;
        JsonTree.FreeJsonTree(ps);
        m_statePs = null;
    }

    public void Restart(JsonTree cfg)
    {
        Exit();
        Enter(cfg);
    }

    /// <summary>What the state does when it begins.</summary>
    public virtual void Start(JsonTree cfg) { }

    public virtual void End() { }

    public override void Pause()
    {
        if (IsPause()) return;
        base.Pause();
        state = STATE.PAUSE;
    }

    public override void Resume()
    {
        if (!IsPause()) return;
        base.Resume();
        state = STATE.START;
    }

    public override bool IsPause() => state == STATE.PAUSE;

    public virtual void OnLogicFrameUpdate() { }

    public virtual void OnRenderFrameUpdate() { }

    public virtual void OnLateLogicFrameUpdate() { }

    public virtual void OnLateRenderFrameUpdate() { }

    public virtual void OnSmartUpdate() { }

    public virtual void OnSmartUpdateIngorePause() { } // sic

    public virtual void OnEvent(XEvent e) { }

    /// <summary>Whether what another state would begin goes on already.</summary>
    public virtual bool IsDoing(string new_state) => new_state == name;

    /// <summary>Whether the machine may leave this state for another.</summary>
    public virtual bool CanTransferTo(string new_state, JsonTree ps) => true;

    /// <summary>Whether the other state can be taken in here instead of replacing this one.</summary>
    public virtual bool CanComposite(string new_state, JsonTree ps) => false;

    public virtual void AddCompatibleState(JsonTree cfg) { }

    public virtual void RemoveCompatibleState(string name) { }
}

/// <summary>A state whose routines run on a component.</summary>
public abstract class IStateWithCoroutine(string name, XSmartBehaviour owner) : IState(name)
{
    protected XSmartBehaviour m_owner { get; } = owner;

    public Routine StartCoroutine(CoRoutineDelegate cb) => m_owner.StartRoutine(cb());
}
