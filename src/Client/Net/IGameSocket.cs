namespace Crownmere;

/// <summary>An open line to a game server that carries whole messages.</summary>
public interface IGameSocket
{
    /// <summary>Sends a message after all earlier ones.</summary>
    void Send(byte[] message);

    /// <summary>Ends the line. Its listener hears nothing more, not even of what had already arrived.</summary>
    void Close();
}

/// <summary>Hears what happens on a line, on the game's thread between frames.</summary>
public interface ISocketListener
{
    void OnOpened();

    void OnMessage(byte[] bytes);

    void OnClosed(int code, string reason);

    /// <param name="answer">What a server said that refused the line; else empty.</param>
    void OnFailed(string answer, Exception error);
}
