/*
 * Follows a lure from the hearts it is made of to the lair it calls on the world map. CallLair
 * spends one lure, goes to the place that the server names and returns it with the cell the map
 * shows there, so a caller needs a lure in the bag first. Both tests then look at that cell and
 * its neighbours.
 */
using Crownmere.Server;
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>Lures, and the lairs that they call.</summary>
public sealed class NightfallTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void Hearts_make_lures_and_a_lure_calls_a_lair_that_can_be_fought()
    {
        GoHome();
        var hearts = Bag.GetItemCount("HEART_M");
        Tell<NightfallActions>(Deed.MonsterKind, 2);
        Assert.Equal(hearts + 2, Bag.GetItemCount("HEART_M"));
        UIDarknessActivity.Show();
        Settle();
        Tap("btn_merge");
        Tap("Add");
        var lures = Bag.GetItemCount("LURE1");
        Tap("btn_merge");
        // Add raises the number to two, at 5 hearts each: the 2 just won and 8 of the old ones are
        // spent.
        Assert.Equal((lures + 2, hearts - 8), (Bag.GetItemCount("LURE1"), Bag.GetItemCount("HEART_M")));
        Tap("Close");
        var (place, cell) = CallLair();
        Assert.Equal("lair1_2", cell?.GetString("info.id"));
        // One of the two new lures was used up by the call.
        Assert.Equal(lures + 1, Bag.GetItemCount("LURE1"));
        UIWorldDungeon.Show(place);
        Settle();
        Assert.Contains(TheLord.Name, Text("SummonerName"));
    }

    /// <summary>It would hide whatever stood beside it or grew there meanwhile, or be hidden. Only armies camp where they like.</summary>
    [Fact]
    public void A_lair_that_was_called_stands_alone_until_somebody_settles_beside_it()
    {
        Give("LURE1", 1);
        var (place, _) = CallLair();
        var (k, x, y) = (place.GetInt("k"), place.GetInt("x"), place.GetInt("y"));
        AssertAlone();
        // Long enough for other things to grow on the map, none of which may come too close.
        Wait(5 * Span.Hour);
        AssertAlone();

        SettleBeside(x, y);
        Assert.Equal("lair1_2", WorldMap.GetMapGridData(k, x, y)?.GetString("info.id"));

        // Counts the cells within two steps, the lair included, so exactly one may be left. From
        // 10, 10 the cell 11, 11 is two steps away and counts, but 12, 11 doesn't. Cells of
        // marching armies are left out.
        void AssertAlone()
        {
            UIWorldMap.ShowAndMove(x, y, k: k);
            Settle();
            Assert.Single(WorldMap.mapGridList.Values, cell => cell.GetInt("k") == k && cell.GetString("marchId") == ""
                && Math.Abs(cell.GetInt("x") - x) + Math.Abs(cell.GetInt("y") - y) <= 2);
        }
    }

    /// <summary>Where a lair stands that a lure has called, and what the map shows there.</summary>
    (JsonTree Place, JsonTree? Cell) CallLair()
    {
        var lure = JsonTree.Create("item_id", "LURE1");
        var place = Do(cb => Ask("WorldwarAction.callActivityLair", lure, cb))!.GetSubJsonTree("pos")!;
        var (k, x, y) = (place.GetInt("k"), place.GetInt("x"), place.GetInt("y"));
        GoIntoTheWorld();
        // The map has to be moved there first, as it is then asked for the cell.
        UIWorldMap.ShowAndMove(x, y, k: k);
        Settle();
        return (place, WorldMap.GetMapGridData(k, x, y));
    }
}
