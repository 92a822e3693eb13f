namespace Crownmere.Server;

/// <summary>Ends an action that may not be done; the code tells the player why. Thrown before anything has changed.</summary>
public sealed class Refusal(string code, JsonTree? info = null) : Exception(code)
{
    /// <summary>The log-in has ended or never was: the client logs in anew.</summary>
    public const string NotLoggedIn = "err_login";

    /// <summary>Resources, items or room are missing.</summary>
    public const string NotEnough = "msg_code_1412";

    public const string NotEnoughDiamonds = "msg_code_2";

    /// <summary>What the player agreed to buy isn't there any more.</summary>
    public const string Gone = "goods_gone";

    /// <summary>It costs more by now than he was shown.</summary>
    public const string Dearer = "price_has_risen";

    /// <summary>The request makes no sense here; an honest client never sends it.</summary>
    public const string BadRequest = "msg_code_1";

    public string Code => Message;

    public JsonTree? Info { get; } = info;
}
