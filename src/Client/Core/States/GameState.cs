using System.Collections;

namespace Crownmere;

/// <summary>One part of the game, such as the log-in, the city or a battle. Announces when it begins and ends.</summary>
public abstract class GameState(string name, XSmartBehaviour owner) : IStateWithCoroutine(name, owner)
{
    public enum LoginState { None, Logining }

    /// <summary>Everything that the state needs is loaded; a state that takes its time clears it at its start.</summary>
    protected bool m_startOK;

    public virtual bool isStartOK => m_startOK;

    public override void Start(JsonTree cfg)
    {
        GlobalManager.eventService.FireEvent($"enter_{name}_state");
        m_startOK = true;
    }

    public override void End() => GlobalManager.eventService.FireEvent($"leave_{name}_state");

    /// <summary>Tells the player that a request found no way to the server, and sends it again at his word.</summary>
    /// <param name="cfg">The request as "req"; without one the game can only end.</param>
    /// <param name="handleOverCb">Runs before the request is sent again.</param>
    public virtual void OnNetworkError(JsonTree cfg, Action? handleOverCb)
    {
        if (cfg.GetObject("req") is ActionRequest request)
            UIMgr.instance.ShowMessageBox(Localization.Get("s_network_exception_try_again"), MessageBoxMode.CUSTOM, ["s_retry"], _ =>
            {
                handleOverCb?.Invoke();
                GlobalManager.requestMgr.RetryRequest(request);
            });
        else
            UIMgr.instance.ShowOKMessageBox(Localization.Get("s_error_www_timeout"), () =>
            {
                GlobalManager.Log("s_error_www_timeout");
                GlobalManager.instance.Quit();
            });
    }

    /// <summary>Shows what the server refused. Its words may hold places for names and numbers.</summary>
    public virtual void OnServerReturnError(string errorCode, JsonTree resp)
    {
        var words = resp.GetSubJsonTree("info.replace");
        var args = Enumerable.Range(1, words?.Count ?? 0).Select(i => (object?)words!.ToJsonString($"{i}")).ToArray();
        if (GlobalManager.main_actor?.GetPropController() is { } player)
            errorCode = Rename(player, "resource", Rename(player, "diamond", errorCode));
        UIMgr.instance.ShowMessage(Localization.Get(errorCode, args));
    }

    /// <summary>The player turned to another window.</summary>
    public virtual void OnFocusLost() { }

    public virtual void ReturnToLastUI() => UIOpenRecordMgr.instance.BackToLastUI();

    public virtual IEnumerator OnLevelWasLoaded(int level)
    {
        yield break;
    }

    /// <summary>Some players hear one text in place of several others, as the server says in "res_err".</summary>
    static string Rename(PropController player, string kind, string code) =>
        !player.GetBool($"res_err.{kind}_exception") && player.GetStringList($"res_err.{kind}_old_key").Contains(code)
            ? player.GetString($"res_err.{kind}_new_key") : code;
}
