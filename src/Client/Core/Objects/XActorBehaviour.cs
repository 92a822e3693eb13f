namespace Crownmere;

/// <summary>The base of the feature controllers on the player's object, which is made anew at every log-in.</summary>
public abstract class XActorBehaviour : XSmartBehaviour
{
    PropController? m_player;
    EventController? m_events;

    /// <summary>The data of the player whom this controller serves, also while he is being made or taken away.</summary>
    protected PropController Player => m_player ??= gameObject.GetPropController();

    protected EventController PlayerEvents => m_events ??= gameObject.GetEventController();

    protected override void Start() => ZemBridge.Quietly(base.Start);

    /// <summary>Runs when all controllers of the player have started.</summary>
    public virtual void OnLateStart() { }
}
