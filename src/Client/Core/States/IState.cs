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

    public virtual void Start(JsonTree cfg)
    {
        Init();
        m_statePs = cfg;
        state = STATE.START;
    }

    public virtual void Restart(JsonTree cfg)
    {
        End();
        Start(cfg);
    }

    public virtual void End()
    {
        state = STATE.STOP;
        if (m_statePs?.GetBool("auto_free") != true) return;
        JsonTree.FreeJsonTree(m_statePs);
        m_statePs = null;
    }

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
