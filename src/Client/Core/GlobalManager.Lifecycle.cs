using System.Collections;

namespace Crownmere;

/// <remarks>What happens when the player looks elsewhere, comes back, and leaves.</remarks>
public sealed partial class GlobalManager
{
    /// <summary>Seconds away after which the player logs in again, unless the configuration says otherwise.</summary>
    const int ReloginThreshold = 12;

    double m_lostForceTime = -1; // sic

    /// <summary>The player looks at another window.</summary>
    public bool isAway { get; private set; }

    /// <summary>The player fights, or the city isn't open yet.</summary>
    public static bool IsFighting => currentBattleState is { name: not SN_CITY } or { isStartOK: false };

    /// <summary>A purchase is on its way through a shop.</summary>
    public static bool paying { get; set; }

    /// <summary>Ends the program; the window sets it.</summary>
    public static Action CloseProgram { get; set; } = static () => { };

    /// <summary>The window was minimised or came back.</summary>
    public void OnApplicationPause(bool pause)
    {
        Log($"pause stat {pause}   {Time.RealNow:F2}  paying:{paying}");
        isApplicationPause = pause;
        // The way back opens the socket again.
        if (pause && !paying)
            main_actor?.GetComponent<ZemSocketController>()?.CloseSocketByUser(false);
    }

    /// <summary>The player turned to another window or came back.</summary>
    public void OnApplicationFocus(bool focusStat)
    {
        Log($"focusStat {focusStat}   {Time.RealNow:F2}    paying:{paying}");
        isAway = !focusStat;
        DesktopNotices.OnFocus(focusStat);
        if (!focusStat)
        {
            m_lostForceTime = Time.RealNow;
            currentState?.OnFocusLost();
            return;
        }
        var away = Time.RealNow - m_lostForceTime;
        if (m_lostForceTime > 0 && !isQuitting)
        {
            if (away <= ConfigManager.misc.GetInt("relogin_threshold", ReloginThreshold))
                main_actor?.GetEventController()?.FireEvent(CommonEventName.OnAppEnterForeground, JsonTree.Create("keepTime", away));
            else
                StartRoutine(LogInAgain());
        }
        paying = false;
    }

    /// <summary>Ends when no fight goes on, or the player is home from it: leaving it would lose it.</summary>
    public static IEnumerator FightOut()
    {
        while (IsFighting)
            yield return null;
    }

    /// <summary>A fight that waited for the player is fought out first.</summary>
    IEnumerator LogInAgain()
    {
        for (var fight = FightOut(); fight.MoveNext();)
            yield return fight.Current;
        if (currentState?.name is not (SN_UPDATE or SN_PLATFORM_LOGIN))
            GotoState(SN_UPDATE, new());
    }

    /// <summary>Asks whether to leave the game, unless it is busy with a scene or a guide.</summary>
    /// <param name="cb">Runs in place of leaving.</param>
    public void AskQuit(Action? cb = null)
    {
        if (LoadingMgr.instance.GetLoadProgress() < 1 || GuideManager.IsGuiding)
            return;
        UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("s_prompt_quit"), cb ?? (() =>
        {
            Log("player askQuit");
            Quit();
        }));
    }

    public void Quit()
    {
        Log("quit.");
        UIMgr.instance.ResetAllUI();
        m_isQuiting = true;
        eventService.FireEvent("on_exit");
        DelayCall(0.2f, static _ => CloseProgram());
    }

    /// <summary>The program ends without being asked by the game. Open pages close first, since some keep then what was set there.</summary>
    public static void AppQuit()
    {
        Guard(static () => UIMgr.instance.Alive()?.ResetAllUI());
        m_isQuiting = true;
    }
}
