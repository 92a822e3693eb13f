namespace Crownmere.Tests.Client;

public sealed class VeteranTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void A_veteran_has_done_it_all_and_plays_on()
    {
        GoHome();
        Assert.Equal((30, 60), (City.castleLevel, Truth.GetInt("lord.lv")));
        Assert.False(TaskController.isGuiding);

        Tap("HERO");
        Tap("Close");
        Tap("PACK");
        AssertInStep();
    }
}
