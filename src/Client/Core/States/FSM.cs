/*
 * Holds states by name and keeps one of them current, passing updates and events on to it.
 * GotoState asks the old state whether it may be left or takes the new one in, then calls Exit and
 * Enter. Paused states wait on a stack until ResumeLastState takes the newest back, or enters the
 * default state when the stack is empty.
 */
namespace Crownmere;

/// <summary>A machine that is in one of its named states. A switch ends the old state before the new one starts.</summary>
public sealed class FSM<T> where T : IState
{
    /// <summary>
    /// Shared by resumes into the default state. It carries no auto_free, so IState.Exit doesn't
    /// free it.
    /// </summary>
    static readonly JsonTree s_nullCfg = [];

    readonly Dictionary<string, T> m_stateTable = [];
    readonly Stack<T> m_stateStack = [];
    T? m_defState;

    public T? current { get; private set; }

    /// <summary>Where the last switch went, and where it came from; also when the old state refused to end.</summary>
    public T? nextState { get; private set; }

    public T? preState { get; private set; }

    public IEnumerable<KeyValuePair<string, T>> States => m_stateTable;

    /// <summary>
    /// Throws if the name is already taken.
    /// </summary>
    public void AddState(T state) => m_stateTable.Add(state.name, state);

    public void SetDefaultState(string name) => m_defState = m_stateTable.GetValueOrDefault(name) ?? m_defState;

    public bool IsCurrentState(string name) => current?.name == name;

    public bool HaveState(string name) => m_stateTable.ContainsKey(name);

    public T? GetState(string name) => m_stateTable.GetValueOrDefault(name);

    public string GetLastState() => m_stateStack.TryPeek(out var top) ? top.name : m_defState?.name ?? "";

    /// <summary>Sets the state without ending or starting anything.</summary>
    public void __State_Transition(T? _new) => current = _new;

    /// <summary>Switches. True when a state was started, restarted or taken in by the present one.</summary>
    public bool GotoState(string name, bool restartSame = false, bool pauseCurrent = false, JsonTree? cfg = null)
    {
        if (GlobalManager.isQuitting) return false;
        // A tree made here is freed by IState.Exit; a caller's own is freed only if it sets
        // auto_free itself. The name is written into the caller's tree.
        cfg ??= JsonTree.Create("auto_free", true);
        cfg.SetString("name", name);
        if (current?.IsDoing(name) == true)
        {
            if (restartSame) current.Restart(cfg);
            return restartSame;
        }
        if (GetState(name) is not { } target)
        {
            // The default state is entered with a fresh configuration; cfg and both flags of this
            // call are dropped.
            if (m_defState is not null) return GotoState(m_defState.name);
            GlobalManager.LogException(new InvalidOperationException("fail to find state " + name));
            return false;
        }
        nextState = target;
        if (current is { } old)
        {
            preState = old;
            // A paused state isn't exited, nor asked whether it may be left.
            if (pauseCurrent && old != target) PushCurrentState();
            else
            {
                // With force a refusal is ignored, but the old state may still take the new one in
                // below.
                if (!old.CanTransferTo(name, cfg) && !cfg.GetBool("force")) return false;
                if (old.CanComposite(name, cfg))
                {
                    old.AddCompatibleState(cfg);
                    return true;
                }
                old.Exit();
            }
        }
        // Set before Enter, so code run by the state's Start already sees it as current.
        current = target;
        target.Enter(cfg);
        return true;
    }

    /// <summary>Pauses the current state and keeps it to come back to.</summary>
    public void PushCurrentState()
    {
        if (current is null) return;
        current.Pause();
        m_stateStack.Push(current);
    }

    public void ResumeLastState()
    {
        var pushed = m_stateStack.TryPop(out var last);
        last ??= m_defState;
        if (last is null) return;
        current?.Exit();
        current = last;
        // A pushed state goes on with the configuration it had, without a new Start.
        if (pushed) last.Resume();
        else last.Enter(s_nullCfg);
    }

    public void PauseCurrentState() => current?.Pause();

    public void ResumeCurrentState() => current?.Resume();

    public void OnSmartUpdate()
    {
        if (current?.IsPause() == false) current.OnSmartUpdate();
        // Runs during a pause too. If the update above switched states, the new one gets this
        // call.
        current?.OnSmartUpdateIngorePause();
    }

    public void OnLogicFrameUpdate()
    {
        if (current?.IsPause() == false) current.OnLogicFrameUpdate();
    }

    public void OnRenderFrameUpdate()
    {
        if (current?.IsPause() == false) current.OnRenderFrameUpdate();
    }

    public void OnLateLogicFrameUpdate()
    {
        if (current?.IsPause() == false) current.OnLateLogicFrameUpdate();
    }

    public void OnLateRenderFrameUpdate()
    {
        if (current?.IsPause() == false) current.OnLateRenderFrameUpdate();
    }

    public void OnEvent(XEvent e) => current?.OnEvent(e);
}
