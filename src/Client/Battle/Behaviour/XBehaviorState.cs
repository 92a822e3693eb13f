namespace Crownmere;

/// <summary>
/// Something that a battle unit can be doing, such as walking, striking or lying stunned. A state that takes several steps
/// plans each one as the step before it begins: <c>After(2, FadeAway)</c>. Steps come due in logic frames.
/// </summary>
public abstract partial class XBehaviorState(string name, BehaviorController ctrl) : IState(name)
{
    Action? m_nextStep;

    protected BehaviorController m_behaviorCtrl { get; } = ctrl;

    protected MoveController m_movCtrl { get; } = ctrl.gameObject.GetMoveController();

    protected AnimationController m_animCtrl { get; } = ctrl.gameObject.GetAnimationController();

    protected CombatController m_combatCtrl { get; } = ctrl.gameObject.GetCombatController();

    protected AvatarController m_avatarCtrl { get; } = ctrl.gameObject.GetAvatarController();

    protected EffectController m_effectCtrl { get; } = ctrl.gameObject.GetEffectController();

    protected PropController m_propCtrl { get; } = ctrl.gameObject.GetPropController();

    protected EventController m_eventCtrl { get; } = ctrl.gameObject.GetEventController();

    /// <summary>The unit itself.</summary>
    public GameObject gameObject { get; } = ctrl.gameObject;

    /// <summary>When the next step is due; during a step, when that one was.</summary>
    protected float StepTime { get; private set; }

    /// <summary>What the state was started with. Effects pass on all their values and the attacker's.</summary>
    protected JsonTree Param => m_statePs ?? JsonTree.Empty;

    /// <summary>Doesn't wait while the battle is frozen.</summary>
    protected virtual bool IgnoresPauses => false;

    protected float Now => IgnoresPauses ? GlobalManager.battleTimeMgr.m_currentTime : GetTime();

    public override void Init()
    {
        base.Init();
        m_nextStep = null;
    }

    public override void Pause()
    {
        base.Pause();
        if (!IgnoresPauses)
            PathMotion.Pause(gameObject);
    }

    public override void Resume()
    {
        base.Resume();
        if (!IgnoresPauses)
            PathMotion.Resume(gameObject);
    }

    public override void OnSmartUpdate()
    {
        if (m_nextStep is not { } step || Now <= StepTime)
            return;
        m_nextStep = null;
        step();
    }

    /// <summary>Whether enemies may aim at the unit.</summary>
    public virtual bool IsTrackable() => true;

    public virtual bool IsCanUseActivateSkill() => true;

    /// <summary>Whether the unit's animation stands still while the battle is frozen.</summary>
    public virtual bool IsCanPauseAnimation() => true;

    /// <summary>Plans the next step, in seconds from now; 0 means the next logic frame.</summary>
    protected void After(float seconds, Action step) => At(Now + seconds, step);

    protected void At(float time, Action step) => (StepTime, m_nextStep) = (time, step);

    /// <summary>Plans the next step for the end of the animation that begins now.</summary>
    protected void PlayThen(string animation, Action step)
    {
        m_animCtrl.Play(animation);
        After(m_animCtrl.GetAnimationLength(animation), step);
    }

    /// <summary>The unit is done with this and turns to what it did before. Late calls of a state that has ended do nothing.</summary>
    protected void Finish()
    {
        if (state != STATE.STOP && !gameObject.IsNullOrDead())
            m_behaviorCtrl.ResumeLastState();
    }
}
