namespace Crownmere;

/// <summary>The unit stands in a stance that strengthens it, until time is up or it can move on.</summary>
public sealed class XYueLiState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    /// <summary>The closing effect shows so many seconds before the last animation ends.</summary>
    const float FxBeforeEnd = 0.5f;

    bool m_isStanding;

    public override void Start(JsonTree cfg)
    {
        PlayWithSound("Idle_2");
        m_isStanding = false;
        var end = Now + cfg.GetFloat("keep_time");
        After(0, () =>
        {
            AddAttachedEffects(gameObject);
            m_isStanding = true;
            At(end, StepBack);
        });
    }

    public override void End()
    {
        if (!gameObject.IsNullOrDead())
            Param.GetStringList("attach_effect_id").ForEach(m_effectCtrl.RemoveEffects);
    }

    public override void OnSmartUpdate()
    {
        base.OnSmartUpdate();
        if (m_isStanding && CanMoveOn())
            StepBack();
    }

    bool CanMoveOn() => m_behaviorCtrl.refTarget is { } target && !target.IsNullOrDead() && !m_behaviorCtrl.isNoMove
        && m_movCtrl.CanMoveForward(target, m_propCtrl.GetInt("formation_row")) == FIND_GRID_RESULT.FOUND;

    void StepBack()
    {
        m_isStanding = false;
        PlayWithSound("Attack3_2");
        var end = Now + m_animCtrl.GetAnimationLength("Attack3_2");
        At(end - FxBeforeEnd, () =>
        {
            AddFx("complete_fx_id");
            At(end, Finish);
        });
    }
}
