/*
 * Follows soldiers into a refuge and home again, by way of the selection window or straight
 * through City.SoldierSetRefuge. Soldiers S1 in the city are held against City.shelterData, which
 * is null when nobody hides. Choose opens the window and Hide confirms it; they are separate so
 * that a lord can be seized or return in between.
 */
namespace Crownmere.Tests;

/// <summary>Soldiers and their lord, who hide from an attack.</summary>
public sealed class RefugeTests : GameTest
{
    [Fact]
    public void Soldiers_hide_and_come_home_by_themselves()
    {
        UISelectRefugeSoldier.Show("1", 15);
        Step(0.3f);
        Tap("SelectBtn");
        Assert.Equal("15/15", Text("SelectSoldierTotal"));
        Tap("BattleBtn");
        // Of 20 soldiers 15 hide and 5 stay.
        Assert.Equal((5, 15), (City.GetSoldierCurNum("S1"), City.shelterData!.GetInt("soldier.S1")));
        AssertInStep();
        // Waits for what is left until the end by the server's clock; then 5 + 15 are 20 again.
        Wait((int)(City.shelterData!.GetInt64("end_time") - Server.Clock.Now));
        Assert.Equal(20, City.GetSoldierCurNum("S1"));
    }

    [Fact]
    public void Whoever_hides_can_be_called_home()
    {
        Do(done => City.SoldierSetRefuge(1, JsonTree.Create("soldier", JsonTree.Create("S1", 15), "lord", 1), done));
        Assert.Equal(5, City.GetSoldierCurNum("S1"));
        UIRefugeBuildingInfo.Show("7");
        Step(0.3f);
        Tap("FuncBtn");
        Assert.Equal((20, null), (City.GetSoldierCurNum("S1"), City.shelterData));
    }

    [Fact]
    public void A_refuge_has_no_room_for_more_than_an_army()
    {
        var most = City.maxArmySize;
        // One soldier more than fits an army, so it is the limit that refuses and not a lack of
        // soldiers.
        Given(state => state.SetInt("soldier_list.S1.curnum", most + 1));
        Do(done => City.SoldierSetRefuge(1, JsonTree.Create("soldier", JsonTree.Create("S1", most + 1)), done));
        Assert.Null(City.shelterData);
        Do(done => City.SoldierSetRefuge(1, JsonTree.Create("soldier", JsonTree.Create("S1", most)), done));
        // An army of the greatest size is let in, which leaves the one extra soldier.
        Assert.Equal(1, City.GetSoldierCurNum("S1"));
    }

    [Fact]
    public void Soldiers_hide_without_a_lord_who_is_captured_meanwhile()
    {
        GoHome();
        // The window is opened while the lord is still free, so it holds a choice that the seizure
        // makes out of date.
        Choose();
        Server.Console.Run("seize");
        Settle();
        Hide();
        Assert.Equal("0", Truth.GetString("shelter_data.lord"));
    }

    [Fact]
    public void A_lord_who_comes_home_meanwhile_hides_with_his_soldiers()
    {
        GoHome();
        Server.Console.Run("seize");
        Settle();
        Choose();
        // The window stays open over these days, in which the lord returns; Hide must then reckon
        // with him.
        Wait(3 * Span.Day);
        Hide();
        Assert.Equal("3", Truth.GetString("shelter_data.lord"));
    }

    void Choose()
    {
        UISelectRefugeSoldier.Show("1", City.maxArmySize);
        Settle();
    }

    void Hide()
    {
        Tap("SelectBtn");
        Tap("BattleBtn");
    }
}
