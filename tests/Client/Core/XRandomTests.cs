namespace Crownmere.Tests;

public sealed class XRandomTests : CoreTest
{
    [Theory]
    [InlineData(0, new[] { 91, 41, 18, 89, 9 })]
    [InlineData(12345, new[] { 96, 32, 1, 78, 19 })]
    public void A_seed_always_gives_the_same_numbers(uint seed, int[] expected)
    {
        var random = new XRandom();
        random.SetSeed(seed);
        Assert.Equal(expected, expected.Select(_ => random.GetRangedInt(1, 100)));
        Assert.Equal(5, random.debugCount);
    }

    [Fact]
    public void A_drawn_seed_repeats_its_sequence()
    {
        var random = new XRandom();
        var seed = random.InitSeed();
        var first = random.value;
        random.SetSeed(seed);
        Assert.Equal(first, random.value);
    }

    [Fact]
    public void Identifiers_count_within_their_second()
    {
        LocalUIDGenerator.NextUID();
        // Later than any other test.
        Clock.UtcNow = new(2050, 1, 1, 0, 0, 0, DateTimeKind.Utc);
        var seconds = (long)(Clock.UtcNow - new DateTime(2014, 1, 1)).TotalSeconds;
        Assert.Equal([$"c-{seconds}-0", $"c-{seconds}-1"], [LocalUIDGenerator.NextUID(), LocalUIDGenerator.NextUID()]);
        Clock.UtcNow = Clock.UtcNow.AddHours(-1);
        Assert.Equal($"c-{seconds}-2", LocalUIDGenerator.NextUID());
    }
}
