namespace Crownmere;

/// <summary>Something that the whole game has once.</summary>
public abstract class Manager<T> : XSmartBehaviour where T : Manager<T>
{
    public static T instance { get; private set; } = null!;

    protected override void Awake() => instance = (T)this;
}
