namespace Crownmere.Tests;

/// <summary>Twice a year the clocks on the wall are changed. Nothing in the game is done sooner or later for that.</summary>
public sealed class SummerTimeTests : GameTest
{
    const string Farm = "61";

    [Theory]
    [InlineData("2024-03-31 01:59")]
    [InlineData("2024-10-27 01:30")]
    [InlineData("2024-10-27 01:59")]
    public void Work_takes_as_long_as_on_any_other_night(string night)
    {
        Clock.UtcNow = DateTime.Parse(night);
        LogIn();
        GrowTo(10);
        Given(static state => state.SetInt($"maincity.building_list.{Farm}.build_lv", 6));
        foreach (var good in PurseRules.Goods)
            Give(good, 50_000);
        Do(static cb => City.UpgradeBuilding(Player.GetString($"maincity.building_list.{Farm}.build_id"), Farm, cb));
        var work = Truth.GetInt("maincity.queue.1.time") - (int)Server.Clock.Now;
        Assert.InRange(work, 60, Span.Hour / 2);
        Wait(work - 5);
        Assert.True(City.BuildingIsInQueue(Farm));
        Wait(10);
        Assert.False(City.BuildingIsInQueue(Farm));
    }
}
