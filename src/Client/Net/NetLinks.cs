namespace Crownmere;

/// <summary>
/// What the network asks of the rest of the game: to switch its state and to tell the player something. Tests of the network
/// listen here.
/// </summary>
public static class NetLinks
{
    /// <summary>The name of the current game state.</summary>
    public static Func<string> CurrentState { get; set; } = static () => GlobalManager.currentState?.name ?? "";

    /// <summary>Switches to a game state.</summary>
    public static Action<string> GotoState { get; set; } = static name => GlobalManager.GotoState(name);

    /// <summary>Brings a player back to the city who was in a battle when the network failed.</summary>
    public static Action LeaveBattle { get; set; } = static () =>
    {
        // Before the log-in there is no city to go to.
        if (GlobalManager.main_actor is not null)
            CityMgr.instance.EnterCity();
    };

    /// <summary>Lets the current game state tell the player what the server refused: the code and the whole reply.</summary>
    public static Action<string, JsonTree> ServerRefused { get; set; } = static (code, reply) =>
        GlobalManager.currentState?.OnServerReturnError(code, reply);

    /// <summary>Lets the open pages show how things are when the server has refused what the player asked for.</summary>
    public static Action RenewPages { get; set; } = static () => UIMgr.instance.OnRefused();

    /// <summary>Shows a notice by its text key and calls back when the player has closed it.</summary>
    public static Action<string, Action> ShowNotice { get; set; } = static (content, closed) =>
        UICommonTip.ShowUI("word_FriendlyNotice", content, _ => closed());

    /// <summary>Shows a box with one button and calls back when the player has closed it.</summary>
    public static Action<string, Action> ShowBox { get; set; } = static (text, closed) =>
        UIMgr.instance.ShowMessageBox(text, MessageBoxMode.OK, _ => closed());

    /// <summary>Shows a line that goes away by itself.</summary>
    public static Action<string> ShowMessage { get; set; } = static text => UIMgr.instance.ShowMessage(text);

    /// <summary>Shows or hides the sign that the game waits for the server.</summary>
    public static Action<bool> ShowLoading { get; set; } = static wanted =>
    {
        if (wanted)
            UINetworkLoading.Show("");
        else
            UINetworkLoading.Hide("");
    };
}
