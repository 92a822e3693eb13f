namespace Crownmere.App;

/// <summary>What the window runs. All calls come on the window's thread, between two frames.</summary>
interface IGame
{
    /// <summary>Builds the first scene; the window steps the world from then on.</summary>
    void Start(CommandLine options);

    /// <summary>The window was minimised or came back. No frames run in between.</summary>
    void Pause(bool paused);

    void Focus(bool focused);
}
