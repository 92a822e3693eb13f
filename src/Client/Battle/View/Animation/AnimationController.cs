namespace Crownmere;

/// <summary>
/// Plays a unit's animations by name, tells how long they last and calls back at their moments. Battles time their blows on it, so it
/// works alike with a figure and without.
/// </summary>
public sealed partial class AnimationController : XBattleSmartBehaviour
{
    const string Idle = "Idle", Death = "Death", BackToLife = "Reborn";

    readonly FSM<XAnimationState> m_fsm = new();
    readonly Queue<string> playQueueAnimationNames = new();

    public override void OnStart()
    {
        gameObject.CheckAddComponent<PropController>();
        gameObject.CheckAddComponent<EventController>();
        try
        {
            AddStates();
            m_fsm.SetDefaultState(Idle);
            Play(Idle);
            CombatFreezeManager.instance.SetListener(this, CheckFreeze);
            InitAttachPoints();
        }
        catch (Exception ex)
        {
            GlobalManager.LogError(ex.Message + gameObject.GetPropController().GetString("id"));
        }
    }

    public override void OnRenderFrameUpdate() => m_fsm.OnRenderFrameUpdate();

    public override void OnLogicFrameUpdate() => m_fsm.OnLogicFrameUpdate();

    public override void OnLateLogicFrameUpdate()
    {
        if (m_fsm.current?.IsPlayOver() == true && playQueueAnimationNames.TryDequeue(out var next))
            Play(next);
    }

    protected override void OnDestroy()
    {
        if (GlobalManager.isQuitting)
            return;
        CombatFreezeManager.instance.Alive()?.RemoveListener(this, CheckFreeze);
        foreach (var (_, state) in m_fsm.States)
            state.Dispose();
    }

    public bool IsPlaying(string name) => m_fsm.IsCurrentState(name);

    public bool HaveState(string name) => m_fsm.HaveState(name);

    public bool IsLoopAnimation(string name) => m_fsm.GetState(name)?.IsLoop() ?? false;

    /// <summary>Seconds of one pass; 0 for a state that the unit lacks.</summary>
    public float GetAnimationLength(string name) => m_fsm.GetState(name)?.animationClipLength ?? 0;

    public bool IsCurrentStateEnable() => m_fsm.current?.IsEnable() ?? false;

    public void Play(string name) => Play(name, false, null);

    public void Play(string name, JsonTree? cfg) => Play(name, false, cfg);

    /// <summary>Plays a state; one that the unit lacks changes nothing.</summary>
    public void Play(string name, bool restart, JsonTree? cfg)
    {
        if (!HaveState(name))
            return;
        GlobalManager.playbackRecorder.RecordAnimation(gameObject, name, restart, cfg);
        // A frozen unit shows the first frame of what it is told to do.
        if (m_fsm.GotoState(name, restart, false, cfg) && IsPaused())
            PauseCurrentAnimation();
    }

    public void Reborn() => Play(BackToLife);

    /// <summary>Plays a state when the current one has run once.</summary>
    public void PlayQueue(string name) => playQueueAnimationNames.Enqueue(name);

    /// <summary>Calls back at a part (0 to 1) of the current animation.</summary>
    public bool AddAnimationEvent(float time, CsCallbackFunc? callback)
    {
        m_fsm.current?.AddAnimationEvent(time, callback);
        return true;
    }

    public void ClearAnimationEvent() => m_fsm.current?.ClearAnimationEvent();

    public void PauseCurrentAnimation()
    {
        Pause();
        m_fsm.PauseCurrentState();
    }

    public void ResumeCurrentAnimation()
    {
        Resume();
        m_fsm.ResumeCurrentState();
    }

    public void CheckFreeze(XEvent e)
    {
        if (gameObject.GetBehaviorController()?.IsCanPauseAnimation() != true)
            return;
        if (CombatFreezeManager.IsShouldBeFreeze(gameObject, ""))
            PauseCurrentAnimation();
        else
            ResumeCurrentAnimation();
    }

    public string GetDebugInfo() => m_fsm.current?.GetDebugInfo() ?? "";

    public void ShowDebugInfo() => m_fsm.current?.ShowDebugInfo();

    /// <summary>Adds nothing: animations come with the models.</summary>
    public static void GetPreLoadResources(Dictionary<string, WaitForLoadLevel.enProloadTypes> preloads) { }

    public void GetPreLoadResource(Dictionary<string, WaitForLoadLevel.enProloadTypes> preloads) { }

    void AddStates()
    {
        if (BattleMgr.isNoGraphics)
        {
            if (GetComponent<AnimationEvaluate>()?.GetTransformNodes() is { } rows)
                foreach (var (_, row) in rows)
                    m_fsm.AddState(new(this, row));
            return;
        }
        var figure = gameObject.GetComponentInChildren<FigureModel>()!;
        var audio = gameObject.GetOrAdd<AudioSource>();
        foreach (var clip in gameObject.GetComponentInChildren<AnimationClips>()!.animationClips)
        {
            m_fsm.AddState(new(this, figure, audio, clip, clip.name));
            if (clip.name == Death)
                m_fsm.AddState(new(this, figure, audio, clip, BackToLife));
        }
    }
}
