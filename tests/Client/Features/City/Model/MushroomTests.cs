/*
 * Follows a mushroom house from the choice of its reward to its end, and checks that a player who
 * stays past midnight gets the new day's mushrooms without logging in again.
 */
namespace Crownmere.Tests;

public sealed class MushroomTests : GameTest
{
    const string Plot = "88";

    [Fact]
    public void A_mushroom_gives_what_the_player_chose()
    {
        Given(static state => state.SetSubJsonTree("maincity.building_list." + Plot,
            JsonTree.Create("build_idu", Plot, "build_id", EnumBuildName.Mushroom_House, "build_lv", 1, "start_time", 0)));
        Do(static _ => UIMushroomBuildingInfo.Show(Plot));
        var screen = Screens.GetUI("MushroomBuildingInfoUI")!;
        // The choice is taken by its position in the list and tapped by name; confirming it uses
        // up the house.
        var reward = screen.FindDeep("XList")!.Children[2].Name;
        Tap(screen, reward);
        Do(_ => Tap(screen, "OkBtn"));
        Assert.Null(City.GetBuildByIdu(Plot));
        Assert.Equal(1, Game.Mushrooms.mushroom_num);
    }

    [Fact]
    public void A_new_day_brings_mushrooms_to_whoever_stays()
    {
        // Starts two hours before midnight, so the day changes while the player is in the city.
        Wait(Midnight() - 2 * Span.Hour);
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 6);
            state.SetInt("mushroom_num", MushroomController.mushroom_num_limit);
            state.GetSubJsonTree("maincity.building_list")!.Remove(Plot);
        });
        GoHome();
        Assert.True(IsLocked());

        // The game doesn't ask at once, so that not all players do it together.
        Wait(Midnight() + 15);
        Settle();
        Assert.False(IsLocked());
        AssertInStep();

        // Looks at the map as drawn, so a change only in the data wouldn't pass.
        static bool IsLocked() => XMainCityMap.Shown!.GetBuildByIdu(Plot)!.GetElement("block_lock").Active;

        // Counts the seconds from now, so it has to be asked afresh before each wait.
        static int Midnight() => TimeMgr.instance.GetNextDayStartTimeStamp() - Now;
    }
}
