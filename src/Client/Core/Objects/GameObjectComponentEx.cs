namespace Crownmere;

/// <summary>
/// Short ways to the components of an object: <c>hero.GetPropController()</c>. Each feature adds a getter for its own
/// controller in its own file. A getter answers null when the object lacks the component. See <see cref="Game"/> for the player's.
/// </summary>
public static partial class GameObjectComponentEx
{
    public static T CheckAddComponent<T>(this GameObject go) where T : Component, new() => go.GetOrAdd<T>();

    public static PropController GetPropController(this GameObject go) => go.GetComponent<PropController>()!;

    public static EventController GetEventController(this GameObject go) => go.GetComponent<EventController>()!;

    public static PlayerLocalStorageController GetPlayerLocalStorageController(this GameObject go) =>
        go.GetComponent<PlayerLocalStorageController>()!;

    public static GuideController GetGuideController(this GameObject go) => go.GetComponent<GuideController>()!;

    public static TickerController GetTickerController(this GameObject go) => go.GetComponent<TickerController>()!;
}
