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
    public void A_number_moves_the_notes_but_is_no_part_of_another()
    {
        Assert.NotEqual(Synth.Make("sound/Compose_1")!.Samples, Synth.Make("sound/Compose_2")!.Samples);
        Assert.NotEqual(Synth.Make("sound/click_B1")!.Samples, Synth.Make("sound/click_B13")!.Samples);
        Assert.Equal(Synth.Make("sound/click_B14")!.Samples, Synth.Make("sound/click_B18")!.Samples);
        Assert.Null(Synth.Make("sound/en/greeting_1"));
    }

    static IEnumerable<string> FaultsOf(Recording sound)
    {
        var samples = sound.Samples.Where((_, i) => i % sound.Channels == 0).Select(static sample => (float)sample).ToArray();
        var peak = samples.Max(MathF.Abs);
        var isMusic = sound.Channels == 2;
        if (peak < 1500) yield return "is silent";
        if (peak > 25000) yield return "is softer than its line says: it can't be as loud without cracking";
        if (Array.FindIndex(samples, sample => MathF.Abs(sample) > peak / 10) > Recording.Rate / 15) yield return "comes late";
        if (!isMusic && sound.Seconds > 5) yield return "doesn't end";
        if (isMusic && sound.Seconds < 50) yield return "comes round too often";
        if (isMusic && Math.Abs(samples[0] - samples[^1]) > samples.Zip(samples.Skip(1), static (a, b) => Math.Abs(a - b)).Max())
            yield return "has a seam";
        var rumble = samples.Chunk(Wave).Average(static part => MathF.Pow(part.Average(), 2))
            / samples.Average(static sample => sample * sample);
        if (rumble > .2f) yield return $"is for {rumble:p0} a rumble that nobody hears";
    }
}
