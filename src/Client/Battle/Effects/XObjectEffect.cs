namespace Crownmere;

/// <summary>An effect that sits on a unit. By itself it only shows, lasts and hands over to the effects that follow it.</summary>
public partial class XObjectEffect(JsonTree prop) : XEffect(prop)
{
    readonly List<(EventController Events, string Name, CsCallbackFunc Call)> m_listeners = [];

    /// <summary>The unit that has the effect. Effects without one are not made, but it may be gone meanwhile.</summary>
    public GameObject master { get; } = prop.GetGameObject("master")!;

    /// <summary>The record of the skill that caused the effect.</summary>
    protected JsonTree skillProp { get; } = prop.GetTree("skill_prop");

    /// <summary>The sender's side.</summary>
    protected string camp { get; } = prop.GetString("camp");

    /// <summary>The amount that the effect's row gives at its level.</summary>
    protected float LevelValue => GetAddValue(prop, effectLevel);

    public sealed override bool Start()
    {
        if (!master.IsNullOrDead())
            return base.Start();
        Stop();
        return false;
    }

    private protected override void Appear()
    {
        AddFx();
        FlowTip();
    }

    private protected override void Vanish()
    {
        foreach (var (events, name, call) in m_listeners)
            events.RemoveEventListener(name, events, call);
        RemoveFx();
        AddEffects(master, "end_effect");
        AddEffects(sender, "end_effect_sender");
    }

    /// <summary>Hears an event of a unit until the effect ends. Of all effects that listen, the newest is told first.</summary>
    protected void Listen(GameObject unit, string name, CsCallbackFunc call) => Listen(unit.GetEventController(), name, call);

    protected void Listen(EventController events, string name, CsCallbackFunc call)
    {
        events.SetEventListener(name, events, call);
        m_listeners.Add((events, name, call));
    }
}
