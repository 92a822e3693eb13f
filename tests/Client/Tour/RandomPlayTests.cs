using System.Globalization;

namespace Crownmere.Tests;

/// <summary>
/// Taps at random through the whole game while the clock jumps. Nothing may throw or be missing, and game and server stay in step.
/// For as long as you like, and elsewhere each time: <c>TAPS=100000 ./test --filter RandomPlay</c>; <c>SEED=7</c> repeats a walk.
/// </summary>
public abstract class RandomPlay(bool asVeteran) : TapTest(asVeteran)
{
    const int Taps = 400, LastSteps = 25, Enough = 2;

    /// <summary>One step in so many is a jump of the clock, and one the back key.</summary>
    const int JumpEvery = 25, BackEvery = 12;

    /// <summary>Seconds that pass at a jump: a moment, a nap, a night, a holiday.</summary>
    static readonly int[] s_jumps = [5, 300, 8 * 3600, 3 * 24 * 3600];

    /// <summary>Screens that start the game anew, in another language.</summary>
    static readonly string[] s_languages = ["SelectLanguageUI", "SelectLangUI"];

    /// <summary>They lie one over the other and are one to the player.</summary>
    static readonly string[] s_home = ["UIMainUI", "MainCityUI"];

    readonly List<string> m_steps = [];

    readonly Dictionary<string, int> m_tapped = [];

    public override void Dispose()
    {
        base.Dispose();
        GlobalManager.random = new();
    }

    [Fact]
    public void Anything_may_be_tapped_at_any_time()
    {
        var taps = Setting("TAPS") ?? Taps;
        var seed = Setting("SEED") ?? (taps == Taps ? 1 : Environment.TickCount);
        var chance = GlobalManager.random = new Random(seed);
        GlobalManager.xRandom.SetSeed((uint)seed);
        GoHome();
        for (var i = 0; i < taps; i++)
        {
            if (chance.Next(JumpEvery) == 0)
                Jump(s_jumps[chance.Next(s_jumps.Length)]);
            else if (chance.Next(BackEvery) == 0 || s_languages.Any(Screens.IsUIActive))
                Leave();
            else
                TapAny(chance);
            Settle();
            if (HasLeftTheGame)
                GoBack();
            if (GlobalManager.currentState?.name == GlobalManager.SN_CITY)
                Errors.AddRange(InStep.Differences(Player, Server, Lord));
            if (Errors.Count == 0)
                continue;
            Errors.Add($"TAPS={taps} SEED={seed}, tap {i}, after");
            Errors.AddRange(m_steps.TakeLast(LastSteps));
            return;
        }
    }

    /// <summary>Taps what was tapped least so far; mostly in front, where a player looks. Whoever has seen all of a screen leaves.</summary>
    void TapAny(Random chance)
    {
        var front = FrontToBack.FirstOrDefault(screen => Tappable(screen).Any() && chance.Next(8) > 0);
        var isHome = s_home.Contains(front?.Name);
        var thing = FrontToBack.Where(screen => screen == front || isHome && s_home.Contains(screen.Name)).SelectMany(Tappable)
            .OrderBy(thing => (m_tapped.GetValueOrDefault(UIMgr.GetGameObjectPath(thing)), chance.Next()))
            .FirstOrDefault(static thing => Cover(thing) is null);
        if (thing is null)
        {
            Step(0.5f);
            return;
        }
        var path = UIMgr.GetGameObjectPath(thing);
        var times = m_tapped[path] = m_tapped.GetValueOrDefault(path) + 1;
        if (times > Enough && !isHome && chance.Next(2) == 0)
        {
            Leave();
            return;
        }
        m_steps.Add("tap " + path);
        var (at, _) = Reach(thing);
        Touches.Down(0, at.X, at.Y);
        Touches.Up(0, at.X, at.Y);
        Step(0.3f);
    }

    void Jump(int seconds)
    {
        m_steps.Add($"wait {seconds}");
        Wait(seconds);
    }

    void Leave()
    {
        m_steps.Add("back");
        PressBack();
    }

    static int? Setting(string name) => int.TryParse(Environment.GetEnvironmentVariable(name), CultureInfo.InvariantCulture, out var value) ? value : null;
}

public sealed class RandomPlayOfNewcomerTests() : RandomPlay(asVeteran: false);

public sealed class RandomPlayOfVeteranTests() : RandomPlay(asVeteran: true);
