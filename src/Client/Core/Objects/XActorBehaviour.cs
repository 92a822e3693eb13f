namespace Crownmere;

/// <summary>The base of the feature controllers on the player's object, which is made anew at every log-in.</summary>
public abstract class XActorBehaviour : XSmartBehaviour
{
    protected override void Start() => ZemBridge.Quietly(base.Start);

    /// <summary>Runs when all controllers of the player have started.</summary>
    public virtual void OnLateStart() { }
}
