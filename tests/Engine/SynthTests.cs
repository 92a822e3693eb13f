namespace Crownmere.Tests.Engine;

public sealed class SynthTests
{
    [Theory]
    [InlineData("sound/click_button_public", .5f)]
    [InlineData("sound/harvest_B3", 2)]
    [InlineData("sound/building_UP_public", 6)]
    [InlineData("sound/Battle_Win", 6)]
    public void Sounds_are_heard_at_once_and_never_clip(string name, float longest)
    {
        var sound = Synth.Make(name)!;

        Assert.InRange(sound.Seconds, .05f, longest);
        Assert.Contains(sound.Samples.Take(Recording.Rate / 10), sample => Math.Abs((int)sample) > 3000);
        Assert.DoesNotContain(sound.Samples, sample => Math.Abs((int)sample) > 32500);
        Assert.Equal(sound.Samples, Synth.Make(name)!.Samples);
    }

    [Fact]
    public void Music_goes_round_without_a_seam()
    {
        var music = Synth.Make("music/city")!;
        var steps = Enumerable.Range(0, music.Samples.Length / 2 - 1).Max(i => Math.Abs(music.Samples[i * 2 + 2] - music.Samples[i * 2]));

        Assert.True(music.Seconds >= 60);
        Assert.True(Math.Abs(music.Samples[0] - music.Samples[^2]) <= steps);
        Assert.InRange(music.Samples.Take(Recording.Rate).Average(sample => Math.Abs((int)sample)), 300, 10000);
    }

    [Fact]
    public void Spoken_lines_stay_silent() => Assert.Null(Synth.Make("sound/en/greeting_1"));
}
