namespace Crownmere;

/// <summary>Sends its unit into the behaviour state that its type names, such as lying stunned or flying back.</summary>
public sealed class BehavoirEffect(JsonTree prop) : XObjectEffect(prop) // sic
{
    /// <summary>An effect that the battle holds still ends only when that is over.</summary>
    public override void Stop()
    {
        if (state != STATE.PAUSE)
            base.Stop();
    }

    protected override void OnStart()
    {
        var behaviour = master.GetBehaviorController();
        if (!behaviour.fsm.HaveState(effectType))
            Stop();
        // Some states refuse others, and what doesn't happen isn't told.
        else if (behaviour.GotoState(effectType, prop))
            base.FlowTip();
    }

    protected override void FlowTip() { }

    // The state shows itself.
    protected override void AddFx() { }
}
