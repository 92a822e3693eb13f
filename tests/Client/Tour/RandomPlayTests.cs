using System.Globalization;

namespace Crownmere.Tests;

/// <summary>
/// Taps at random through the whole game while the clock jumps. Nothing may throw or be missing, and game and server stay in step.
/// For as long as you like, and elsewhere each time: <c>TAPS=100000 ./test --filter RandomPlay</c>; <c>SEED=7</c> repeats a walk.
/// </summary>
public abstract class RandomPlay(bool asVeteran) : TapTest(asVeteran)
{
    const int Taps = 400, LastSteps = 25;

    /// <summary>One step in so many is a jump of the clock, and one the back key.</summary>
    const int JumpEvery = 25, BackEvery = 12;

    /// <summary>Seconds that pass at a jump: a moment, a nap, a night, a holiday.</summary>
    static readonly int[] s_jumps = [5, 300, 8 * 3600, 3 * 24 * 3600];

    /// <summary>Screens that start the game anew, in another language.</summary>
    static readonly string[] s_ways = ["SelectLanguageUI", "SelectLangUI"];

    readonly List<string> m_steps = [];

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
            else if (chance.Next(BackEvery) == 0 || s_ways.Any(Screens.IsUIActive))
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

    void TapAny(Random chance)
    {
        // Mostly on what lies in front, where a player looks.
        var things = FrontToBack.Select(static screen => Tappable(screen).ToList())
            .FirstOrDefault(things => things.Count > 0 && chance.Next(5) > 0) ?? [];
        if (things.Count == 0)
        {
            Step(0.5f);
            return;
        }
        var thing = things[chance.Next(things.Count)];
        var (at, under) = Reach(thing);
        m_steps.Add($"tap {UIMgr.GetGameObjectPath(thing)}{(under?.IsInside(thing) == true ? "" : $", but {under?.Name} lies there")}");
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
