namespace Crownmere.Tests.Client;

public sealed class VeteranTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void A_veteran_has_done_it_all_and_plays_on()
    {
        GoHome();
        Assert.Equal((30, 60), (City.castleLevel, Truth.GetInt("lord.lv")));
        Assert.False(TaskController.isGuiding);
        Assert.True(Server.Realm.Born < Now - 365 * 24 * 60 * 60, "the kingdom is old");

        Tap("HERO");
        Tap("Close");
        Tap("PACK");
        AssertInStep();
    }
}
