/*
 * Plays a veteran's encounters on the world map through the client's screens: a person in need,
 * who costs energy and is back a day later, and monsters whose rewards grow by one during an
 * event. The tests open map cells and tap buttons, move the time on with Wait, and read the
 * outcome from WorldMap, Messages and the open screen.
 */
using static Crownmere.Game;

namespace Crownmere.Tests.Client;

/// <summary>Whom a lord late in the game meets around his city.</summary>
public sealed class EncounterTests : GameTest
{
    public EncounterTests() : base(asVeteran: true) { }

    /// <summary>
    /// SingleOrDefault throws when two such cells are on the map, so each read also checks that
    /// there is at most one.
    /// </summary>
    static JsonTree? InNeed => WorldMap.mapGridList.Values.SingleOrDefault(static cell =>
        cell.GetInt("tp") == (int)MAP_TP.MONSTER_NEW && cell.GetString("info.type") == "2");

    [Fact]
    public void Somebody_in_need_is_helped_once_a_day_and_without_an_army()
    {
        GoIntoTheWorld();
        var (energy, first) = (Game.Lord.energy, InNeed!);
        UIWorldMap.OpenCell(first);
        Settle();
        Assert.Equal("-5", Text("HuntingBtn/action/ConsumeNum"));
        Tap("HuntingBtn");
        Assert.Equal(energy - 5, Game.Lord.energy);
        // The help runs as an entry in the march queue; one second past its eTime it is over and
        // the cell must be gone.
        Wait(WorldMap.marchQueueList[0].GetInt("eTime") - Now + 1);
        Assert.Null(InNeed);
        Assert.Contains(Do(static cb => Mails.GetMailInfo(0, 1, cb))!.GetSubJsonTree("mail")!.Values.OfType<JsonTree>(),
            static mail => mail.GetString("preview1.key").StartsWith("rescued_") && mail.GetInt("reward_fn") == 1);
        Wait(24 * 60 * 60);
        var next = InNeed!;
        // With another uid the cell belongs to somebody else, and opening it brings only a
        // message.
        next["uid"] = "GU_2_511";
        UIWorldMap.OpenCell(next);
        Settle();
        Assert.Equal("in_need_other", Messages[^1]);

        // What has gone meanwhile shows no empty screen.
        UIWorldMonster.Show(first);
        Settle();
        Assert.Equal(("msg_target_disappeared", false), (Messages[^1], Screens.IsUIActive("WorldMonsterUI")));
        AssertInStep();
    }

    [Fact]
    public void While_the_alchemist_is_in_town_monsters_have_cakes()
    {
        // Ended first, so that the usual count holds whatever state the event was in.
        Server.Console.Run("events BAKING end");
        var usual = Drops();
        Server.Console.Run("events BAKING start");
        Assert.Equal(usual + 1, Drops());

        int Drops()
        {
            // Both counts start from a new login and use the same monster id, so only the event
            // differs between them.
            LogIn();
            GoIntoTheWorld();
            UIWorldMonster.Show(WorldMap.mapGridList.Values.First(static cell => cell.GetInt("tp") == (int)MAP_TP.NPC && cell.GetString("info.id") == "1"));
            Settle();
            return Screens.FindUI("WorldMonsterUI")!.GetWidget<XList>("Rewards").gameObject.Children.Count(static box => box.Active);
        }
    }
}
