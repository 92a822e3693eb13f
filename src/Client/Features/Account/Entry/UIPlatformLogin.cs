using System.Collections;

namespace Crownmere;

/// <summary>Lies over the start screen and waits for the player's word, where the game doesn't log in by itself.</summary>
public sealed class UIPlatformLogin : XUI
{
    /// <summary>So many taps on the version within so many seconds lead testers to their server.</summary>
    const int SecretTaps = 8, SecretSeconds = 5;

    PuxUserPlatformLoginState? m_state;
    int clickTimer;
    double lastInterval;

    public static void Show(GameState state)
    {
        if (!UIMgr.instance.IsUIActive("UpdateUI"))
            UIUpdate.Show();
        UIMgr.instance.ShowUI("PlatformLoginUI", JsonTree.Create("state", state));
    }

    public override void OnStart()
    {
        xButton("enter_game").SetListener(_ => m_state?.EnterGame(null));
        xButton("guest").SetListener(_ => EnterAs("1"));
        xButton("enter_game_2").SetListener(_ => EnterAs("2"));
        xButton("switch_account").SetListener(_ => GlobalManager.instance.StartRoutine(SwitchAccount()));
        xSubObject("gotoTest").SetListener(_ => CountTap());
        GlobalManager.eventService.SetEventListener("third_platform_login", this, OnUnderWay);
    }

    public override void OnShow(XEvent e)
    {
        (m_state, clickTimer, lastInterval) = (e.ps["state"] as PuxUserPlatformLoginState, 0, Time.RealNow);
        foreach (var line in (ReadOnlySpan<string>)["publish_copyright", "copyright"])
            xLabel(line).SetTextKey(ResourceManager.serverConfig.GetString(line));
        var hasGuests = ResourceManager.serverConfig.GetBool("show_guest_login");
        xSubObject("enter_game").SetActive(!hasGuests);
        xSubObject("guestArea").SetActive(hasGuests);
        // The game's own accounts are changed within the game.
        xSubObject("switch_account").SetActive(UserPlatformMgr.instance.m_loginAdapter is not (null or MobilePlatformAdapter)
            && (!hasGuests || ResourceManager.serverConfig.GetBool("show_switch_account_ui", true)));
        xSubObject("choice").SetActive(true);
        GlobalManager.eventService.FireEvent(CommonEventName.ShowUpdateUIProgress, JsonTree.Create("isShow", false));
    }

    public override void OnEscape() => GlobalManager.instance.StartRoutine(UserPlatformMgr.instance.StartExitGame());

    /// <summary>The shop doesn't let its players log out.</summary>
    public void HideSwitchAccount() => xSubObject("switch_account").SetActive(false);

    /// <param name="mode">"1" for a guest, "2" for an account.</param>
    void EnterAs(string mode)
    {
        PlayerPrefs.SetString("login_mode", mode);
        m_state?.EnterGame(null);
    }

    /// <summary>Logs out with the shop or firm, and asks anew who plays.</summary>
    IEnumerator SwitchAccount()
    {
        if (PublisherLoginMgr.IsGuest && UserPlatformMgr.instance.m_loginAdapter is PublisherPlatformAdapter)
        {
            var question = this.StartCoroutine<string>(
                UIMgr.instance.ShowOKCancelMessageBoxAsync("s_marlo_guest_login_cannot_switch_account"));
            yield return question.coroutine;
            if (question.Value != "ok")
                yield break;
        }
        yield return GlobalManager.instance.StartRoutine(UserPlatformMgr.instance.StartLogout());
        yield return new WaitSeconds(1);
        m_state?.EnterGame(null);
    }

    /// <summary>The account is known. Whatever fails from here on offers another try itself.</summary>
    void OnUnderWay(XEvent e) => xSubObject("choice").SetActive(false);

    void CountTap()
    {
        if (clickTimer == SecretTaps)
            return;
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
