using System.Collections;

namespace Crownmere;

/// <summary>Lies over the start screen and waits for the player's word, where the game doesn't log in by itself.</summary>
public sealed class UIPlatformLogin : XUI
{
    /// <summary>So many taps on the version within so many seconds lead testers to their server.</summary>
    const int SecretTaps = 8, SecretSeconds = 5;

    PuxUserPlatformLoginState? m_state;
    int clickTimer;
    float lastInterval;

    public static void Show(GameState state)
    {
        if (!UIMgr.instance.IsUIActive("UpdateUI"))
            UIUpdate.Show();
        UIMgr.instance.ShowUI("PlatformLoginUI", JsonTree.Create("state", state));
    }

    public override void OnStart()
    {
        base.OnStart();
        xButton("enter_game").SetListener(_ => m_state?.EnterGame(null));
        xSubObject("gotoTest").SetListener(_ => CountTap());
        GlobalManager.eventService.SetEventListener("third_platform_login", this, OnUnderWay);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        (m_state, clickTimer, lastInterval) = (e.ps["state"] as PuxUserPlatformLoginState, 0, Time.RealNow);
        foreach (var line in (ReadOnlySpan<string>)["publish_copyright", "copyright"])
            xLabel(line).SetTextKey(ResourceManager.serverConfig.GetString(line));
        xSubObject("choice").SetActive(true);
        GlobalManager.eventService.FireEvent(CommonEventName.ShowUpdateUIProgress, JsonTree.Create("isShow", false));
    }

    public override void OnEscape() => GlobalManager.instance.StartRoutine(UserPlatformMgr.instance.StartExitGame());

    /// <summary>The account is known. Whatever fails from here on offers another try itself.</summary>
    void OnUnderWay(XEvent e) => xSubObject("choice").SetActive(false);

    void CountTap()
    {
        if (Time.RealNow - lastInterval > SecretSeconds)
            (clickTimer, lastInterval) = (0, Time.RealNow);
        if (++clickTimer == SecretTaps)
            GlobalManager.instance.StartRoutine(GoToTestServer());
    }

    IEnumerator GoToTestServer()
    {
        var change = GlobalManager.instance.StartCoroutine<string>(ResourceManager.instance.GoToTestServer());
        yield return change.coroutine;
        if (change.Value != "ok")
            yield break;
        m_state?.EnterGame(null);
        UIMgr.instance.ShowMessage("goto test server success");
    }
}
