namespace Crownmere.App;

/// <summary>What the window runs.</summary>
interface IGame
{
    /// <summary>
    /// Builds the first scene, on a thread of its own while the window opens. From then on the window steps the world;
    /// all later calls come on its thread, between two frames.
    /// </summary>
    void Start(CommandLine options);

    /// <summary>The window was minimised or came back. No frames run in between.</summary>
    void Pause(bool paused);

    void Focus(bool focused);

    /// <summary>True while the game gets ready: its steps wait for frames, so these then follow each other quickly.</summary>
    bool IsLoading => false;

    /// <summary>Runs a line of the built-in server's console and gives the answer; null when there is no server that knows it.</summary>
    string? Command(string line) => null;

    /// <summary>The window has closed.</summary>
    void End();
}
