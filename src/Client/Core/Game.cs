namespace Crownmere;

/// <summary>
/// What every part of the client reaches by a plain name: the player's data and controllers, the time, the server.
/// Each controller adds its own name in its own file. The player's object is made anew at every log-in, so don't keep these.
/// </summary>
public static partial class Game
{
    public static PropController Player => GlobalManager.main_actor.GetPropController();

    /// <summary>What happens to the player, such as the changes of his data.</summary>
    public static EventController PlayerEvents => GlobalManager.main_actor.GetEventController();

    public static GuideController Guide => GlobalManager.main_actor.GetGuideController();

    /// <summary>The server's time in Unix seconds, by which every rule of the game goes.</summary>
    public static int Now => TimeMgr.instance.GetTimeStamp();

    /// <summary>Asks the server for an action. What is refused the player is told, and open pages show how things are.</summary>
    /// <param name="then">Hears of success.</param>
    /// <param name="refused">Runs when the player has been told, for what waits for the answer.</param>
    public static void Ask(string action, JsonTree? request = null, UIEventCallback? then = null, Action? refused = null) =>
        Ask(action, request, (error, info) =>
        {
            if (error == HttpController.Ok)
                then?.Invoke(info);
            else
                refused?.Invoke();
        });

    /// <summary>Asks the server for whoever has to know why something was refused.</summary>
    /// <param name="then">Gets "ok" and the reply's "info", or the code of the refusal and the whole reply.</param>
    public static void Ask(string action, JsonTree? request, Action<string, JsonTree> then) =>
        ZemBridge.instance.Request(new ActionRequest(action, request, (_, _, error, info) => then(error, info)) { Refused = then });
}
