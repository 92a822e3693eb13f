namespace Crownmere.Tests;

/// <summary>
/// A veteran's visit to the end: he goes wherever a red dot calls, collects what waits there, and comes home when nothing is left.
/// What calls then must want more of him than that. Any other dot can't be put out, and the test names it.
/// </summary>
public sealed class VisitTests() : TapTest(asVeteran: true)
{
    const string Chest = "btnReward";

    /// <summary>So often he goes the same way, and so often he collects in the same place.</summary>
    const int Ways = 2, Gifts = 25, MostTaps = 1000;

    /// <summary>Prizes fly by, and lie over a button for so long.</summary>
    const float Flight = 1;

    /// <summary>They lie one over the other and are one to the player.</summary>
    static readonly string[] s_home = ["UIMainUI", "MainCityUI"];

    /// <summary>Behind these he would spend, read and chat for hours.</summary>
    static readonly string[] s_later = ["HERO", "LordIcon", "PACK", "MAIL", "MORE", "UNION"];

    /// <summary>What stands on a button that gives something for nothing.</summary>
    static readonly string[] s_gifts = ["Collect", "Collect all", "Free", "Open", "Open all", "Throw for free", "Throw", "Load it"];

    /// <summary>
    /// Dots that may be left, on the main screen or on a page, by what they want of him. Events are named as on the main screen also where
    /// the calendar has them.
    /// </summary>
    static readonly Dictionary<string, string> s_wishes = new()
    {
        ["to link an address, or to play another game"] = "ACCOUNT_NUMBERS1 JOINT_OPS2",
        ["to fight"] = "H_CROSS_ARENA AdvancedArenaUI/btn_matching",
        ["to call heroes"] = "B15 MYTHIC_CALL PubLotteryUI/mythBtn",
        ["to give or to exchange what he has"] = "ANCIENT2 AncientExplainUI/3 BlastSaleUI/2 BlastSaleUI/Bg FestivalActivityUI/Shop",
        ["to bet, to play or to choose"] = "FESTIVAL_ACTIVITY FestivalActivityUI/FestivalCarnival "
            + "FestivalActivityUI/SpecialPass FestivalActivityUI/WorldCupGuess FestivalActivityUI/WorldCupGuessShoot "
            + "HeroExpeditionUI/free HeroExpeditionUI/wheel THEME_ACTIVITY CELEBRATION WatchStarUI/WatchStarFestival STARGAZING",
        ["to go on with his story"] = "task RENWU TaskUI/grow",
        ["what the others want"] = "ACTIVITY",
    };

    readonly Dictionary<string, int> m_taps = [];

    /// <summary>What still called on each page when he left it.</summary>
    readonly Dictionary<string, List<string>> m_left = [];

    [Fact]
    public void Whatever_calls_a_player_is_quiet_when_he_has_collected_it()
    {
        GoHome();
        Assert.True(HomeCalls.Count() > 10);
        for (var taps = 0; taps < MostTaps; taps++)
        {
            if (HasLeftTheGame || GlobalManager.currentState?.name != GlobalManager.SN_CITY)
                GoBack();
            var front = FrontToBack.First(static screen => Tappable(screen).Any());
            var isHome = s_home.Contains(front.Name);
            List<GameObject> calls = [.. isHome ? HomeCalls : Calls(front)], all = isHome ? calls : [.. Tappable(front)];
            var next = all.Where(IsGift).Concat(calls.OrderBy(TapsOn)).Concat(all.Where(static one => one.Name == Chest))
                .FirstOrDefault(button => TapsOn(button) < (IsGift(button) ? Gifts : Ways));
            if (next is not null)
                Follow(next);
            else if (isHome)
                break;
            else
                Leave(front);
        }
        Screens.ResetAllUI();
        GoHome();
        Assert.Empty(m_left.SelectMany(static page => page.Value.Select(name => $"{page.Key}/{name}")).Concat(HomeCalls.Select(NameOf))
            .Select(static name => name.Replace("ActivityDateUI/btn_", ""))
            .Except(s_wishes.Values.SelectMany(static names => names.Split(' '))));
    }

    static IEnumerable<GameObject> HomeCalls => FrontToBack.Where(static screen => s_home.Contains(screen.Name)).SelectMany(Calls)
        .Where(static button => !s_later.Contains(NameOf(button)));

    int TapsOn(GameObject button) => m_taps.GetValueOrDefault(KeyOf(button));

    void Follow(GameObject button)
    {
        var (key, isGift, before) = (KeyOf(button), IsGift(button), $"{Truth}{TheLord.Notes}");
        m_taps[key] = m_taps.GetValueOrDefault(key) + 1;
        if (Cover(button) is not null)
            Step(Flight);
        if (Cover(button) is not null)
            return;
        var (at, _) = Reach(button);
        Touches.Down(0, at.X, at.Y);
        Touches.Up(0, at.X, at.Y);
        Settle();
        Step(0.4f);
        Settle();
        // What gives nothing isn't tried for long.
        if (isGift && before == $"{Truth}{TheLord.Notes}")
            m_taps[key] += Gifts / 2;
    }

    void Leave(GameObject page)
    {
        m_left[page.Name] = [.. Calls(page).Select(NameOf)];
        PressBack();
        Step(0.4f);
        Settle();
        if (page.IsAlive() && page.Active)
            Screens.CloseUI(page.Name);
    }

    static bool IsGift(GameObject button) => button.Name == "BtnOk" || button.Parent?.Find("glow") is { Active: true }
        || button.Name == Chest && button.Parent!.GetComponentsInChildren<Sprite>().Exists(IsDot)
        || button.GetComponent<Button>() is not null && s_gifts.Contains(WordsOn(button))
            && button.GetComponentInParent<UIToggleEx>() is null;

    static bool IsDot(Sprite sprite) => sprite.gameObject.Active
        && (sprite.gameObject.Name is "point" or "Point" or "RedPoint" || sprite.SpriteName == "icon_AlertCircle@Blood");

    /// <summary>What answers to a tap and has a red dot.</summary>
    static IEnumerable<GameObject> Calls(GameObject page) => page.GetComponentsInChildren<Sprite>().Where(IsDot)
        .Select(static dot => OwnerOf(dot.gameObject)).OfType<GameObject>().Distinct();

    static GameObject? OwnerOf(GameObject? dot)
    {
        for (var at = dot; at is not null && at.GetComponent<XUI>() is null; at = at.Parent)
            if (at.GetComponentsInChildren<Listener>().Find(static one => IsTappable(one.gameObject)) is { } button)
                return IsTappable(at) ? at : button.gameObject;
        return null;
    }

    static string WordsOn(GameObject button) => Markup.Strip(button.GetComponentInChildren<Label>()?.Text ?? "");

    static string NameOf(GameObject button) => button.Name == "Icon" ? button.Parent!.Name : button.Name;

    static string KeyOf(GameObject button) => $"{button.GetComponentInParent<XUI>()!.gameObject.Name}{PathOf(button)} {WordsOn(button)}";
}
