namespace Crownmere.Tests;

/// <summary>Taps whatever there is, and comes home from wherever that leads.</summary>
public abstract class TapTest(bool asVeteran) : GameTest(asVeteran)
{
    const float Closing = 0.3f;

    /// <summary>So many frames may pass until a screen opens; battles are loaded first.</summary>
    protected const int MostFrames = 200;

    /// <summary>Screens that show while the game loads or before the player is in it, and others that only the game leaves.</summary>
    protected static readonly string[] s_gates = ["ActorCreateUI", "LoginUI", "PlatformLoginUI", "CloudLoadingUI", "SceneLoadingUI",
        "NetworkLoadingUI", "ScreenMaskUI", "UpdateUI", "LogoUI", "LogoUI2", "SelectLoginPlatformUI", "RegionSelectUI",
        "MarloBindLoginUI", "MarloBindActorUI", "MarloBindActor2UI", "RegisterUI", "GameAdviceUI", "HangUpRewardUI",
        "EmailLoginErrorUI", "NoticeUI", "DeleteAccountPromptUI", "DeleteAccountTipUI"];

    /// <summary>The faces of buttons that do something.</summary>
    static readonly string[] s_deeds = ["button_teal", "button_amber", "button_violet", "button_leaf", "button_crimson"];

    /// <summary>Samples pretend what they like.</summary>
    protected override bool EndsInStep => false;

    protected static bool HasLeftTheGame => GlobalManager.isQuitting || !Actor.IsAlive()
        || GlobalManager.currentState?.name is GlobalManager.SN_UPDATE or GlobalManager.SN_PLATFORM_LOGIN;

    /// <summary>What answers to a tap on a screen, be it in sight or not.</summary>
    protected static IEnumerable<GameObject> Tappable(GameObject screen) =>
        screen.GetComponentsInChildren<Listener>().Select(static one => one.gameObject).Where(IsTappable);

    /// <summary>What says by its colour that it does something, and doesn't only show more.</summary>
    protected static bool IsDeed(GameObject thing) => thing.GetComponent<Button>() is { NormalSprite: var face } && s_deeds.Contains(face);

    /// <summary>
    /// What takes the taps that are meant for a thing. Buttons may stand on others, but a choice of an open list must be hit itself.
    /// </summary>
    protected static string? Cover(GameObject thing)
    {
        var under = Reach(thing).Under;
        if (under is null)
            return "nothing";
        return under.IsInside(thing) || thing.GetComponentInParent<XDropList>() is null && IsTappable(under) ? null : under.Name;
    }

    protected static string PathOf(GameObject thing) =>
        thing.GetComponent<XUI>() is null && thing.Parent is { } parent ? PathOf(parent) + "/" + thing.Name : "";

    /// <summary>Opens a sample and waits until its screen is there.</summary>
    protected void Show(string sample)
    {
        Samples.Open(sample);
        for (var i = 0; i < MostFrames && (!Screens.IsUIActive(Samples.ScreenOf(sample)) || Screens.IsUIActive("CloudLoadingUI")); i++)
            Step();
        Settle();
        Step(0.3f);
        Settle();
    }

    /// <summary>Closes all screens but one. A player who went to a battle, or left the game, comes to his city again.</summary>
    protected void GoBack(string screen = "")
    {
        var hasLeft = HasLeftTheGame;
        if (hasLeft || GlobalManager.currentState?.name != GlobalManager.SN_CITY)
        {
            GlobalManager.m_isQuiting = false;
            if (hasLeft)
                LogIn();
            Screens.ResetAllUI();
            GoHome();
        }
        var others = GlobalManager.uiRoot.Children
            .Where(other => other.ActiveSelf && other.GetComponent<XUI>() is not null && other.Name != screen).ToList();
        others.ForEach(static other => Screens.CloseUI(other.Name));
        if (others.Count > 0)
            Step(Closing);
    }

    // What is folded away has no size.
    protected static bool IsTappable(GameObject thing) => thing.GetComponent<Listener>()?.Click is not null
        && thing.GetComponent<Collider>() is { IsActive: true } && thing.Matrix.GetDeterminant() != 0;
}
