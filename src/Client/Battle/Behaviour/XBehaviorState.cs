namespace Crownmere;

/// <summary>Something that a battle unit can be doing, such as walking, striking or lying stunned.</summary>
public abstract class XBehaviorState(string name, BehaviorController ctrl) : IState(name)
{
    protected BehaviorController m_behaviorCtrl { get; } = ctrl;

    /// <summary>The unit itself.</summary>
    public GameObject gameObject { get; } = ctrl.gameObject;

    /// <summary>Whether enemies may aim at the unit.</summary>
    public virtual bool IsTrackable() => true;

    public virtual bool IsCanUseActivateSkill() => true;

    /// <summary>Whether the unit's animation stands still while the battle is frozen.</summary>
    public virtual bool IsCanPauseAnimation() => true;

    /// <summary>Puts an effect on a unit in the name of the attacker who caused this state. Returns the effect's uid.</summary>
    public string AddObjectEffecTo(GameObject? target, string effect_id, bool must_be_hit = false) => // sic
        throw new NotImplementedException();
}
