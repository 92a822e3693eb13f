namespace Crownmere;

/// <summary>The unit sleeps, with all that makes it move switched off, until an enemy comes near.</summary>
public sealed class XSleepState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    GameObject? m_alerter;

    public override void Start(JsonTree cfg)
    {
        m_alerter = ObjectBuilder.CreateSleepAlerter(gameObject);
        SwitchComponents(false);
    }

    public override void End()
    {
        SwitchComponents(true);
        m_alerter.Alive()?.Destroy();
    }

    /// <summary>
    /// Keeps watch here and not in the scene's frames, so that a battle without a picture wakes the unit in the same tick.
    /// </summary>
    public override void OnSmartUpdate() => m_alerter.Alive()?.GetComponent<SleepAlerter>()?.Watch();

    public override bool CanTransferTo(string new_state, JsonTree ps) => new_state is "Alert" or "Happy" or "CombatOver";

    public override bool IsTrackable() => false;

    public override bool IsCanUseActivateSkill() => false;

    void SwitchComponents(bool on)
    {
        foreach (var component in gameObject.GetComponents<XBattleSmartBehaviour>())
            component.Enabled = on;
    }
}
