namespace Crownmere;

/// <summary>
/// The application around the game in the editions of shops and other firms, where their log-in and payment are built in. On a
/// desktop there is none.
/// </summary>
public interface IHost
{
    static IHost? Current { get; set; }

    /// <summary>Calls one of its functions. Only questions are answered at once; the rest comes by <see cref="Tell"/>.</summary>
    string Call(string function, params string[] arguments);

    /// <summary>Hands an answer to all adapters that have a method of this name.</summary>
    static void Tell(string method, string text) => GlobalManager.sdk_node.Send(method, text);
}
