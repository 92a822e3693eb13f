namespace Crownmere;

/// <summary>The base of controllers that join the player's object when they are first asked for.</summary>
public abstract class ActorSingleton<T> : XActorBehaviour where T : ActorSingleton<T>, new()
{
    static T? _instance;

    public static T Instance => _instance.Alive() ?? (_instance = GlobalManager.main_actor.GetOrAdd<T>());
}
