/*
 * Checks made sounds by measuring their samples. Synth.Make turns a name into a Recording, or
 * gives null for a name without notes. FaultsOf lists what is wrong with one recording, and the
 * first test gathers the faults of all names before it fails, so one run shows them all.
 */
namespace Crownmere.Tests.Engine;

public sealed class SynthTests
{
    /// <summary>Samples of a length in which a tone that can be heard comes to nothing.</summary>
    const int Wave = Recording.Rate / 40;

    [Fact]
    public void Every_sound_is_heard_at_once_ends_soon_and_every_piece_closes()
    {
        var faults = Synth.Names.SelectMany(static name => FaultsOf(Synth.Make(name)!).Select(fault => $"{name} {fault}")).ToList();

        Assert.True(faults.Count == 0, string.Join('\n', faults));
        Assert.Equal(Synth.Make("sound/harvest_B3")!.Samples, Synth.Make("sound/harvest_B3")!.Samples);
    }

    [Fact]
    public void A_name_finds_its_own_notes()
    {
        string[] apart =
        [
            "warning_1", "warning_2", "ui_battle_win", "Battle_Win", "ui_battle_lose", "Battle_Lose", "Lord_levelup", "building_UP_public",
            "click_B1", "click_B3", "click_B4", "click_B5", "click_B13", "click_B15", "Compose_1", "Compose_2", "harvest_B3",
        ];
        // Distinct would compare byte arrays by reference, so they are turned into text first.
        Assert.Equal(apart.Length, apart.Select(static name => Convert.ToHexString(Synth.Make("sound/" + name)!.ToWave()))
            .Distinct().Count());

        // A building's number is no step of a scale.
        Assert.Equal(Synth.Make("sound/click_B14")!.Samples, Synth.Make("sound/click_B18")!.Samples);
        Assert.Null(Synth.Make("sound/en/greeting_1"));
    }

    static IEnumerable<string> FaultsOf(Recording sound)
    {
        // Takes the first channel alone, so times can be reckoned from Rate without regard to
        // stereo.
        var samples = sound.Samples.Where((_, i) => i % sound.Channels == 0).Select(static sample => (float)sample).ToArray();
        var peak = samples.Max(MathF.Abs);
        var isMusic = sound.Channels == 2;
        if (peak < 1500) yield return "is silent";
        if (peak > 31000) yield return "is softer than its line says: it can't be as loud without cracking";
        if (Array.FindIndex(samples, sample => MathF.Abs(sample) > peak / 10) > Recording.Rate / 15) yield return "comes late";
        if (!isMusic && sound.Seconds > 5) yield return "doesn't end";
        if (isMusic && sound.Seconds < 50) yield return "comes round too often";
        // For a piece to come round unheard, the step from its last sample to its first must not
        // exceed the largest step between neighbours.
        if (isMusic && Math.Abs(samples[0] - samples[^1]) > samples.Zip(samples.Skip(1), static (a, b) => Math.Abs(a - b)).Max())
            yield return "has a seam";
        // An audible tone swings up and down within 1/40 second and averages to nearly nothing
        // there. What the averages still hold, against the power of the whole, is rumble.
        var rumble = samples.Chunk(Wave).Average(static part => MathF.Pow(part.Average(), 2))
            / samples.Average(static sample => sample * sample);
        if (rumble > .2f) yield return $"is for {rumble:p0} a rumble that nobody hears";
    }
}
