/*
 * Plays the meetings that a lord has on the world map: people in need, monsters, and things that
 * have gone since they were drawn. The cells come from WorldMap.mapGridList, a page is opened on
 * one of them, and a tap sends out the army or the help. Arrival then carries a march to its next
 * end, so a hunt takes two of them, one to reach the prey and one to come home. Results are read
 * from Messages, the mails, Lord and the open pages.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>Whom a lord late in the game meets around his city.</summary>
public sealed class AroundCityTests : GameTest
{
    public AroundCityTests() : base(asVeteran: true) { }

    /// <summary>
    /// Searched anew at each use, so it turns null once the person is helped and finds the next one
    /// a day later. Two at the same time would make it throw.
    /// </summary>
    static JsonTree? InNeed => WorldMap.mapGridList.Values.SingleOrDefault(static cell =>
        cell.GetInt("tp") == (int)MAP_TP.MONSTER_NEW && cell.GetString("info.type") == "2");

    /// <summary>
    /// No city may lie within two steps of the person, counted along both axes: one across and one
    /// up is too near, two across and one up is far enough. One rescue takes the person off the map
    /// and brings a mail with a reward, and somebody new waits a day later.
    /// </summary>
    [Fact]
    public void Somebody_in_need_is_helped_once_a_day_and_without_an_army()
    {
        GoIntoTheWorld();
        var (energy, first) = (Lord.energy, InNeed!);
        // Whoever needs help waits on free land, also while new lords come.
        Assert.DoesNotContain(WorldMap.mapGridList.Values, cell => cell.GetInt("tp") == (int)MAP_TP.CITY
            && Math.Abs(cell.GetInt("x") - first.GetInt("x")) + Math.Abs(cell.GetInt("y") - first.GetInt("y")) <= 2);
        UIWorldMap.OpenCell(first);
        Settle();
        // The label shows the cost as a loss, so -5 becomes 5.
        var cost = -int.Parse(Text("HuntingBtn/action/ConsumeNum"));
        Assert.InRange(cost, 1, 5);
        Tap("HuntingBtn");
        // The energy is paid on setting out, before the arrival, and the player's number must
        // agree with the server's.
        Assert.Equal((energy - cost, energy - cost), (Lord.energy, Truth.GetInt("a_power")));
        Arrival();
        Assert.Null(InNeed);
        Assert.Contains(Mails().Values.OfType<JsonTree>(),
            static mail => mail.GetString("preview1.key").StartsWith("rescued_") && mail.GetInt("reward_fn") == 1);
        Wait(Span.Day);
        var next = InNeed!;
        // Makes the cell somebody else's, which the game must refuse with a message.
        next["uid"] = "GU_2_511";
        UIWorldMap.OpenCell(next);
        Settle();
        Assert.Equal("in_need_other", Messages[^1]);

        // What has gone meanwhile shows no empty screen.
        UIWorldMonster.Show(first);
        Settle();
        Assert.Equal(("msg_target_disappeared", false), (Messages[^1], Screens.IsUIActive("WorldMonsterUI")));
    }

    /// <summary>
    /// The person in need changes with the day, so a march that crosses midnight could find the
    /// place empty. Setting out five seconds before midnight must still end in a rescue.
    /// </summary>
    [Fact]
    public void Help_that_sets_out_before_midnight_still_finds_who_needs_it()
    {
        GoIntoTheWorld();
        var midnight = TimeMgr.instance.GetNextDayStartTimeStamp();
        Wait(midnight - Now - 5);
        UIWorldMap.OpenCell(InNeed!);
        Settle();
        Tap("HuntingBtn");
        // Makes sure that the march really crosses midnight, without which the rescue would prove
        // nothing.
        Assert.True(WorldMap.marchQueueList[0].GetInt("eTime") > midnight);
        Arrival();
        Assert.Contains(Mails().Values.OfType<JsonTree>(), static mail => mail.GetString("preview1.key").StartsWith("rescued_"));
    }

    /// <summary>
    /// Level 2 needs two things: level 1 must be beaten, and the hunters must be home. The first
    /// Arrival raises monster_lock_lv to 2 but leaves the button off, and the second turns it on
    /// while the page stays open.
    /// </summary>
    [Fact]
    public void A_monster_can_be_hunted_as_soon_as_the_hunters_are_home_and_have_beaten_the_one_before()
    {
        Given(static state => state.SetInt("monster_lock_lv", 1));
        GoIntoTheWorld();
        UIWorldMonster.Show(Prey(1));
        Settle();
        Tap("Hunting");
        Tap("BattleBtn");
        UIWorldMonster.Show(Prey(2));
        Settle();
        var button = Screens.GetUI("WorldMonsterUI")!.GetElement("Hunting");
        Assert.False(button.Active);
        Arrival();
        Assert.Equal((2, false), (Player.GetInt("monster_lock_lv"), button.Active));
        Arrival();
        Step();
        Assert.True(button.Active);

        // What others have wounded shows it on the page that is still open, and the player's choice stays.
        var prey = Prey(1);
        UIWorldMonster.Show(prey);
        Settle();
        // Turns to page 2 of 10, a choice that must outlast the change of health that follows.
        Tap("pageBtn/right");
        Server.Console.Run($"wild {prey.GetInt("x")} {prey.GetInt("y")} 40");
        Step();
        Settle();
        Assert.Equal(("40%", "2/10"), (Text("MonsterHPProgress/Label"), Text("pageBtn/page")));

        // What they have beaten is gone.
        Tap("Hunting");
        Tap("BattleBtn");
        // Opened again while the hunters are on their way, so that the page is there when its
        // monster falls and has to close by itself.
        UIWorldMonster.Show(prey);
        Settle();
        Assert.True(Screens.IsUIActive("WorldMonsterUI"));
        Arrival();
        Step(0.3f);
        Assert.False(Screens.IsUIActive("WorldMonsterUI"));

        // Nor do hunters set out against whatever comes in its place.
        Arrival();
        UIWorldMonster.Show(Prey(1));
        Settle();
        Tap("Hunting");
        Assert.True(Screens.IsUIActive("SelectArmyToMarchUI"));
        // During this day the monster leaves the map. The choice of an army must close together
        // with the monster's page, or it would send hunters to an empty place.
        Time.Rest(Span.Day);
        Wait(Span.Day);
        Assert.Equal((false, false), (Screens.IsUIActive("SelectArmyToMarchUI"), Screens.IsUIActive("WorldMonsterUI")));

        static JsonTree Prey(int level) => WorldMap.mapGridList.Values.First(cell => cell.GetInt("tp") == (int)MAP_TP.NPC
            && cell.GetInt("lv") == level && cell.GetString("info.id") != "11");
    }

    [Fact]
    public void Whatever_has_gone_since_the_map_was_drawn_leaves_it_with_a_tap()
    {
        GoIntoTheWorld();
        var k = Player.GetInt("k");
        // ToList fixes the cells as they are now. A query left open would read the later map, in
        // which none of them could be missing.
        var drawn = WorldMap.mapGridList.Values.Where(static cell => cell.GetInt("tp") == (int)MAP_TP.NPC).ToList();
        Wait(7 * Span.Hour);
        var old = drawn.First(cell => WorldMap.GetMapGridData(k, cell.GetInt("x"), cell.GetInt("y")) is null);
        // Moves the view there first, so that the surroundings are loaded before the old cell is
        // put back by hand.
        var (x, y) = (old.GetInt("x"), old.GetInt("y"));
        UIWorldMap.ShowAndMove(x, y);
        Settle();
        // The word of it is still on its way.
        WorldMap.mapGridList[WorldController.GetMapGridKey(k, x, y)] = old;
        UIWorldMap.OpenCell(old);
        Settle();
        Assert.Equal("msg_target_disappeared", Messages[^1]);
        // The tap must also remove the outdated cell, not merely report it.
        Step(1);
        Settle();
        Assert.Null(WorldMap.GetMapGridData(k, x, y));
    }

    /// <summary>
    /// Three kinds of targets are tried, each through its own page, and each must answer with the
    /// same refusal and leave the energy untouched.
    /// </summary>
    [Fact]
    public void Nobody_hunts_in_a_kingdom_that_he_only_visits()
    {
        const int Other = 3;
        GoIntoTheWorld();
        Player.UpdatePropertySet(new() { ["k"] = Other });
        var energy = Lord.energy;
        Screens.ShowUI("WorldMonsterUI", Cell("mapNpcDetail", JsonTree.Create("id", 1, "lv", 1, "hp", 100, "endTime", Now + 99)));
        Settle();
        Tap("Hunting");
        Screens.ShowUI("WorldNewMonsterUI",
            Cell("mapMonsterNewDetail", JsonTree.Create("npcId", 101, "type", 1, "lv", 1, "endTime", Now + 99)));
        Settle();
        Tap("HuntingBtn");
        Screens.ShowUI("WorldDungeonUI", Cell("mapBossDetail", JsonTree.Create("id", "lair1_1", "lv", 1, "endTime", Now + 99)));
        Settle();
        Tap("Rally");
        Assert.Equal(["Maincity_305", "Maincity_305", "Maincity_305"], Messages[^3..]);
        Assert.Equal(energy, Lord.energy);

        // Builds a cell by hand in the kingdom that the player is visiting, so the pages need
        // nothing from the map. Their endTime lies 99 seconds ahead, which keeps the targets from
        // having run out.
        static JsonTree Cell(string name, JsonTree detail) =>
            JsonTree.Create("k", Other, "x", 80, "y", 170, "detail", JsonTree.Create(name, detail));
    }

    /// <summary>
    /// The event must add exactly one reward to those that the same kind of monster has without it.
    /// It is ended first, so that the usual number does not depend on what was running before.
    /// </summary>
    [Fact]
    public void While_the_alchemist_is_in_town_monsters_have_cakes()
    {
        Server.Console.Run("events BAKING end");
        var usual = Drops();
        Server.Console.Run("events BAKING start");
        Assert.Equal(usual + 1, Drops());

        // Logs in again so that the change of events is known, and picks a monster with id 1 both
        // times to keep the numbers comparable. Inactive boxes in the list are left out of the
        // count.
        int Drops()
        {
            LogIn();
            GoIntoTheWorld();
            UIWorldMonster.Show(WorldMap.mapGridList.Values.First(static cell =>
                cell.GetInt("tp") == (int)MAP_TP.NPC && cell.GetString("info.id") == "1"));
            Settle();
            return Screens.FindUI("WorldMonsterUI")!.GetWidget<XList>("Rewards").gameObject.Children.Count(static box => box.Active);
        }
    }
}
