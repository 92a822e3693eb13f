using Crownmere.Server;
using Xunit.Abstractions;

namespace Crownmere.Tests;

/// <summary>
/// Taps, drags and types at random through the whole game while the clock jumps and the world acts. Nothing may throw or be missing,
/// every screen can be left, and game and server stay in step. In every other chapter all that he meets is real, and what the game
/// offers there the server grants.
/// For as long as you like, and elsewhere each time: <c>TAPS=100000 SEED=random ./test --filter RandomPlay</c>. It tells
/// which screens were never open, with <c>--logger "console;verbosity=detailed"</c>.
/// </summary>
public abstract partial class RandomPlay(bool asVeteran, ITestOutputHelper output) : TapTest(asVeteran)
{
    const int Taps = 450, LastSteps = 25, Enough = 2, MostFaults = 10, CompareEvery = 10;

    /// <summary>One step in so many is a jump of the clock, and one the back key.</summary>
    const int JumpEvery = 25, BackEvery = 12, DragEvery = 15, HomeEvery = 100, FateEvery = 20, ChapterEvery = 250, HurryEvery = 4;

    /// <summary>So many steps he stays wherever he has gone, and of so many steps at home one doesn't lead into a feature.</summary>
    const int Stay = 7, HomeSteps = 4;

    /// <summary>So many things he taps in a hurry, without waiting for an answer, and so many frames that takes on a slow line.</summary>
    const int Hurry = 3, SlowLine = 15;

    /// <summary>So many times he presses the back key before he gives up, and so wide a drag may be.</summary>
    const int MostReturns = 30, Swipe = 400;

    /// <summary>What the game notes as an error while it does what the player wants.</summary>
    const string OnlyNoted = "not in the same kingdom";

    /// <summary>What people write where they shouldn't.</summary>
    static readonly string[] s_words = ["7", "-1", "99999999999999999999", "Ann's \"<b>\" & {0} %s", "[url=x]ß漢字🐉[-]", "  ", "a.b=c&d\n"];

    /// <summary>So long things fly into the bag.</summary>
    const float Flight = 3;

    /// <summary>So many seconds after midnight the game has asked for all that begins anew.</summary>
    const float Morning = 15;

    /// <summary>Seconds that pass at a jump: a moment, a nap, a night, a holiday.</summary>
    static readonly int[] s_jumps = [5, 300, 8 * Span.Hour, 3 * Span.Day];

    /// <summary>Screens that start the game anew, in another language.</summary>
    static readonly string[] s_languages = ["SelectLanguageUI", "SelectLangUI"];

    /// <summary>They lie one over the other and are one to the player.</summary>
    static readonly string[] s_home = ["UIMainUI", "MainCityUI"];

    readonly bool m_isVeteran = asVeteran;

    readonly List<string> m_steps = [];

    readonly Dictionary<string, int> m_tapped = [], m_seen = [];

    /// <summary>The steps since he was at home, and the frame in which game and server had spoken when they were last compared.</summary>
    int m_away, m_compared;

    /// <summary>No sample pretends anything, no answer is late, and no window has slept through a jump of the clock.</summary>
    bool m_isReal;

    /// <summary>Nothing lies over the city or the map.</summary>
    static bool IsAtHome => s_home.Contains(FrontToBack.FirstOrDefault(static screen => Tappable(screen).Any())?.Name);

    static bool IsAskedForLanguage => s_languages.Any(Screens.IsUIActive);

    [Fact]
    public void Anything_may_be_tapped_at_any_time()
    {
        var taps = Setting("TAPS") ?? Taps;
        var chance = GlobalManager.random;
        WakeNeighbours();
        var found = new Dictionary<string, List<string>>();
        for (var i = 0; i < taps; i++)
        {
            if (i % ChapterEvery == 0)
                BeginChapter(i / ChapterEvery);
            m_away = IsAtHome ? 0 : m_away + 1;
            if (chance.Next(FateEvery) == 0)
                Befall(chance);
            else if (m_away == 0 && chance.Next(HomeSteps) > 0)
                Visit(chance);
            else if (m_away > Stay && !IsAskedForLanguage)
                LeaveAll();
            else if (chance.Next(JumpEvery) == 0)
                Jump(chance.Pick(s_jumps));
            else if (chance.Next(BackEvery) == 0 || IsAskedForLanguage)
                Leave();
            else if (chance.Next(HomeEvery) == 0)
                LeaveAll();
            else if (chance.Next(DragEvery) == 0)
                Drag(chance);
            else
                TapSome(chance);
            Settle();
            if (m_isReal)
                Errors.AddRange(Log.Where(static line => line.Contains($": {Refusal.BadRequest} ")).Select(static line =>
                    $"The game offers what the server refuses: {line.Split(':')[0]}"));
            Log.Clear();
            foreach (var screen in FrontToBack)
            {
                m_seen[screen.Name] = m_seen.GetValueOrDefault(screen.Name) + 1;
                Errors.AddRange(ScreenFaults.Slips(screen));
            }
            if (HasLeftTheGame)
                GoBack();
            // What differs goes on to differ, so nothing is missed while nobody speaks.
            if (GlobalManager.currentState?.name == GlobalManager.SN_CITY && (LastWord != m_compared || i % CompareEvery == 0))
            {
                m_compared = LastWord;
                // Some things reach the bag only when they have flown there, and some work ends only before the player's eyes.
                if (Differences().Count > 0)
                    Step(Flight);
                if (Differences().Count > 0)
                {
                    LeaveAll();
                    Step(Morning);
                }
                Errors.AddRange(Differences());
            }
            Errors.RemoveAll(static error => error.Contains(OnlyNoted));
            if (Errors.Count == 0)
                continue;
            // One fault doesn't hide the next ones.
            var open = string.Join(' ', FrontToBack.Select(static screen => screen.Name));
            if (found.TryAdd(Errors[0],
                    [.. Errors.Distinct(), $"TAPS={taps}, tap {i}, in {open}, after", .. m_steps.TakeLast(LastSteps), ""])
                && found.Count == MostFaults)
                break;
            Errors.Clear();
            Begin();
        }
        output.WriteLine($"{m_steps.Count(static step => step.StartsWith("tap"))} taps on {m_tapped.Count} things; never open: "
            + string.Join(' ', Layouts.Screens.Except(m_seen.Keys).Order()));
        output.WriteLine($"Asked for {AllAsked.Count} things: {string.Join(' ', AllAsked.Order())}");
        Errors.AddRange(found.Values.SelectMany(static fault => fault));
    }

    /// <summary>Taps one thing, or several in a hurry.</summary>
    void TapSome(Random chance)
    {
        var left = chance.Next(HurryEvery) == 0 ? Hurry : 1;
        do
            TapAny(chance);
        while (--left > 0 && !IsAskedForLanguage);
    }

    /// <summary>
    /// Taps what was tapped least so far; mostly in front, where a player looks, and first of all what does or buys something there.
    /// Whoever has seen all of a screen leaves.
    /// </summary>
    void TapAny(Random chance)
    {
        var front = FrontToBack.FirstOrDefault(screen => Tappable(screen).Any() && chance.Next(8) > 0);
        var isHome = s_home.Contains(front?.Name);
        var thing = FrontToBack.Where(screen => screen == front || isHome && s_home.Contains(screen.Name)).SelectMany(Tappable)
            .OrderBy(thing => (m_tapped.GetValueOrDefault(NameOf(thing)) / (IsDeed(thing) ? Enough : 1), !IsDeed(thing), chance.Next()))
            .FirstOrDefault(static thing => Cover(thing) is null);
        if (thing is null)
        {
            Step(0.5f);
            return;
        }
        var name = NameOf(thing);
        var times = m_tapped[name] = m_tapped.GetValueOrDefault(name) + 1;
        if (times > Enough && !isHome && chance.Next(2) == 0)
        {
            Leave();
            return;
        }
        m_steps.Add("tap " + name);
        var (at, _) = Reach(thing);
        Touches.Down(0, at.X, at.Y);
        Touches.Up(0, at.X, at.Y);
        Step(0.3f);
        if (Touches.Selected is { } field && field.GetComponent<TextInput>() is not null)
            Write(chance.Pick(s_words));
    }

    /// <summary>
    /// Its place and what is written on it, since the menus of all buildings stand in the same place. The rows of a list are one; the
    /// buildings of the city have numbers too.
    /// </summary>
    static string NameOf(GameObject thing)
    {
        var (path, text) = (UIMgr.GetGameObjectPath(thing), thing.GetComponentInChildren<Label>()?.Text ?? "");
        return (s_home.Any(home => path.Contains($"/{home}/")) ? path : string.Concat(path.Where(static letter => !char.IsDigit(letter))))
            + ' ' + string.Concat(text.Where(static letter => char.IsLetter(letter) || letter == ' '));
    }

    void Write(string words)
    {
        m_steps.Add("type " + words);
        Keys.Press(Key.SelectAll);
        Keys.Type(words);
        Keys.Press(Key.Enter);
        Step(0.3f);
    }

    void Drag(Random chance)
    {
        Vector2 from = new(chance.Next((int)Desktop.Size.X), chance.Next((int)Desktop.Size.Y)),
            way = new(chance.Next(-Swipe, Swipe), chance.Next(-Swipe, Swipe));
        m_steps.Add($"drag {from} by {way}");
        Touches.Down(0, from.X, from.Y);
        for (var part = 0.25f; part <= 1; part += 0.25f)
        {
            Step();
            Touches.Move(0, from.X + way.X * part, from.Y + way.Y * part);
        }
        Touches.Up(0, from.X + way.X, from.Y + way.Y);
        Step(0.3f);
    }

    /// <summary>Goes back until only the city is left.</summary>
    void LeaveAll()
    {
        m_steps.Add("go home");
        for (var i = 0; !HasLeftTheGame && Screens.alreadyShowPanel(); i++)
        {
            if (i == MostReturns)
            {
                Errors.Add($"There is no way out of {Screens.GetLastCurShowUI()?.Name}.");
                return;
            }
            // There the back key only lets the battle go on. Whoever leaves the arena is asked whether he gives up.
            if (Screens.GetUI("BattlePauseUI") is { } pause)
            {
                if (Screens.IsUIActive("MessageBox"))
                    Keys.Press(Key.Enter);
                else
                    Touches.Click(pause.GetElement("ExitBtn"));
            }
            // Who is asked in the street must answer.
            else if (Screens.GetUI("SearchLoverPlotUI")?.GetElement("leftBtn") is { Active: true } answer)
                Touches.Click(answer);
            else
                PressBack();
            Step(0.5f);
            Settle();
        }
    }

    void Jump(int seconds)
    {
        if (m_isReal)
            LeaveAll();
        m_steps.Add($"wait {seconds}");
        Wait(seconds);
    }

    void Leave()
    {
        m_steps.Add("back");
        PressBack();
    }

    static int? Setting(string name) =>
        int.TryParse(Environment.GetEnvironmentVariable(name), out var value) ? value : null;
}

public sealed class RandomPlayOfNewcomerTests(ITestOutputHelper output) : RandomPlay(asVeteran: false, output);

public sealed class RandomPlayOfVeteranTests(ITestOutputHelper output) : RandomPlay(asVeteran: true, output);
