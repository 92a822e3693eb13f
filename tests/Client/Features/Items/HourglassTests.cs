/*
 * Hurries a castle's build with hourglasses while an ally's help or the passing time shortens it
 * as well. Build raises the castle and asks the allies for help, and Hurry then opens the page
 * where the number of hourglasses is chosen. The tests change the end of the build between
 * choosing and using, or take an hourglass away, and check that neither hourglasses nor diamonds
 * are spent in vain.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>A build that is hurried while other things shorten it too.</summary>
public sealed class HourglassTests() : GameTest(asVeteran: true)
{
    const string Castle = "1", Glass = "SPDB1";

    [Fact]
    public void Whoever_hurries_a_build_spends_no_hourglass_that_an_ally_or_the_clock_has_saved_him()
    {
        Give(Glass, 500);
        Build();
        Hurry(Glass);
        // A whole day is asked for, more than this build can use, so the page has to keep to what
        // is needed.
        Elements.Find<XNumSelectProcessBar>(Screens.GetUI("UseSpeedItemsUI"), "NumSelectBar")!.SetNum(Span.Day);
        var (chosen, owned) = (Needed(), Bag.GetItemCount(Glass));
        Server.Console.Run("help Ally");
        Settle();
        Step();
        Assert.True(Needed() < chosen);
        // The number on the open page must shrink with the need.
        Assert.StartsWith($"{Needed()}/", Text("num"));

        // Others help while nobody looks, and the game hears of them after the hourglasses. The last minutes are free.
        Clock.Advance(3 * Span.Minute);
        var needed = Needed();
        Tap("use");
        // The game still counts on the older end, so fewer may be spent than it knows of, but
        // never more than are needed.
        Assert.InRange(owned - Bag.GetItemCount(Glass), 1, needed);
        Assert.False(City.BuildingIsInQueue(Castle));
        AssertInStep();

        // Rounded up, for each glass takes one minute: 60 seconds need one and 61 need two.
        static int Needed() => (Left() + Span.Minute - 1) / Span.Minute;
    }

    [Fact]
    public void With_the_help_of_an_ally_nothing_may_be_left_to_hurry()
    {
        Build();
        // One minute is left before the free time begins, little enough for a single help to
        // cover.
        Wait(Left() - Span.Minute);
        Hurry(Glass);
        var owned = Bag.GetItemCount(Glass);
        Server.Console.Run("help Ally");
        Settle();
        Step(1);
        Assert.False(Screens.IsUIActive("UseSpeedItemsUI"));
        // A request that comes too late costs nothing: the number owned stays as it was.
        Do(static then => City.AccelBuildingUpgrade(Glass, 1, Castle, (int)enItemType.BUILD_SPEED_UP, new(null, then)));
        Assert.Equal((owned, false), (Bag.GetItemCount(Glass), City.BuildingIsInQueue(Castle)));
    }

    /// <summary>The word that all are used up may still be on its way.</summary>
    [Fact]
    public void An_hourglass_that_was_used_up_is_not_bought_unasked()
    {
        const string sold = "SPDA2";
        Give("D", 1000);
        Give(sold, 1);
        var diamonds = TheLord.Count("D");
        Build();
        // Gone on the server while the game still shows one.
        Conceal(static state => state.Remove("bagView.item_list." + sold));
        Hurry(sold);
        Tap("use");
        Assert.Equal((diamonds, true), (TheLord.Count("D"), City.BuildingIsInQueue(Castle)));
        // The game offered an hourglass, but the server would have to take diamonds; it refuses
        // and the build goes on.
        Assert.Equal("price_has_risen", Refused[^1]);
    }

    /// <summary>Raises the castle, and asks all allies to help.</summary>
    void Build()
    {
        Given(static state => state.SetInt($"maincity.building_list.{Castle}.build_lv", 16));
        Do(static then => City.UpgradeBuilding(City.GetBuildByIdu(Castle)!.GetString("build_id"), Castle, then));
        // Must follow the upgrade, since help is asked for a build that is running.
        Do(static then => City.HelpBuildingRequest(Castle, "1", then));
    }

    /// <summary>Chooses how many hourglasses of a kind he turns.</summary>
    void Hurry(string glass)
    {
        const int kind = (int)enItemType.BUILD_SPEED_UP;
        UIUseSpeedItem.Show(kind, City.GetBuildQueueData(Castle)!.GetInt("time"), Span.Day, Castle,
            choice => City.AccelBuildingUpgrade(glass, choice.GetInt("use_num"), Castle, kind, null), static () => { }, true, true);
        Step(1);
        // Found by its name, as the order of the rows depends on what the player owns.
        Tap(Screens.GetUI("UseSpeedItemUI")!.FindDeep("rows")!.Children
            .First(row => Text(row, "Name") == ZemItemController.GetItemName(glass)), "UseBtn");
        Settle();
        Step(1);
    }

    /// <summary>
    /// Seconds until the rest is free. Negative once the free minutes have begun.
    /// </summary>
    static int Left() => City.GetBuildQueueData(Castle)!.GetInt("time") - Lord.vip_free_time - Now;
}
