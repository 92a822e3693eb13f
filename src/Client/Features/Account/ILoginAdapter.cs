using System.Collections;

namespace Crownmere;

public enum LOGIN_ADAPTER_STATE { NOT_INITED, INITING, READY, LOGINING, LOGIN_OVER, INIT_ERROR }

/// <summary>A way to say who plays: the game's own accounts, or those of a shop or another firm.</summary>
public interface ILoginAdapter
{
    /// <summary>Prepares the way; the start of the game waits for its end.</summary>
    IEnumerator StartInitLogin(JsonTree ps);

    /// <summary>
    /// Ends with a tree that has an "error": "ok" with the account, "event_mode" when the account comes by the event
    /// "third_party_login_on_success", or what went wrong.
    /// </summary>
    IEnumerator StartLogin(JsonTree req);

    IEnumerator StartLogout();

    /// <summary>Leaves the game as the shop wants it.</summary>
    IEnumerator StartExitGame();

    string GetLoginPlatformName();
}
