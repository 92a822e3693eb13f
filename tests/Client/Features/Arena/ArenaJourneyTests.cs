/*
 * Drives whole arena fights on the running client, from the list of opponents through the choice
 * of a team to the result screen. RunUntil and RunUntilOpen carry the game forward until a
 * condition holds, so the steps must stand in the order in which the screens appear. Attack does
 * the part that the fights share and needs an arena screen whose opponents have arrived. What the
 * client shows is then held against the server's record of the lord.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>A newcomer fights his way up in the arena, without pictures.</summary>
public sealed class ArenaJourneyTests : RoadTest
{
    const string View = "ArenaNewUI";

    [Fact]
    public void A_defeat_leads_to_another_fight_with_the_same_lord()
    {
        GoToCity();
        UIMgr.instance.ShowUI(View, JsonTree.Create("anera_type", 1));
        // The screen is active before its opponents have come, and without them there is nobody to
        // attack.
        RunUntil(static () => UIMgr.instance.IsUIActive(View) && UIMgr.instance.GetUI(View).GetWidget<XList>("xlist_opponent").count > 0);
        Attack();
        RunUntilOpen("CombatUI");
        Run(60);
        GlobalManager.currentBattleState!.Pause();
        // Taken while the fight is still undecided, so that the comparison after the defeat shows
        // whether the same lords are still offered.
        var offered = TheLord.Notes.GetStringList("arena.offer");
        // The battle is paused and then left with a result made by hand, so the defeat doesn't
        // depend on how strong anybody is.
        Arena.RequestLeaveLevel(new() { ps = JsonTree.Create("result", "fail") });
        RunUntilOpen("LevelCombatFailUI");
        Assert.Equal(offered, TheLord.Notes.GetStringList("arena.offer"));
        // An attack has to wait three seconds for the next.
        Run(300);
        Press("LevelCombatFailUI", Localization.Get("battle_retry"));
        RunUntilOpen("LevelCombatSuccessUI");
        // The lost fight and its repetition cost one attack each: 5 - 2 = 3.
        Assert.Equal(3, TheLord.State.GetInt("arena_attack_num"));
        Assert.Empty(Errors);
        Assert.False(Player.ContainsKey("lord.2"), "The foe stands in the player's own record.");
    }

    [Fact]
    public void Whoever_wins_takes_the_place_and_can_see_the_fight_again()
    {
        GoToCity();
        UIMgr.instance.ShowUI(View, JsonTree.Create("anera_type", 1));
        RunUntilOpen(View);
        // The label stays empty until the rank has arrived, and int.Parse would fail on it.
        RunUntil(static () => Label("label_my_rank") != "");
        var place = int.Parse(Label("label_my_rank"));
        Assert.Equal("5", Label("label_fight_times"));

        Attack();
        RunUntil(static () => GlobalManager.isBattleStart);
        RunUntil(static () => GlobalManager.isBattleEnd);
        // The server hears of it while the winners cheer, so that nobody loses a victory who closes the game now.
        RunUntil(Knows);
        // Proves the order: the server has served attack1 while the result screen is still closed.
        Assert.False(UIMgr.instance.IsUIActive("LevelCombatSuccessUI"));
        RunUntil(static () => UIMgr.instance.IsUIActive("LevelCombatSuccessUI") || UIMgr.instance.IsUIActive("LevelCombatFailUI"));
        Assert.True(UIMgr.instance.IsUIActive("LevelCombatSuccessUI"));
        GlobalManager.currentState!.ReturnToLastUI();
        RunUntil(IsHome);
        UIMgr.instance.ShowUI(View, JsonTree.Create("anera_type", 1));
        RunUntilOpen("ArenaHighestRankUI");
        // A smaller number is a better place.
        Assert.True(int.Parse(Label("label_my_rank")) < place);
        Assert.Equal("4", Label("label_fight_times"));

        UIArenaReport.Show(1);
        RunUntilOpen("ArenaReportUI");
        RunUntil(static () => UIMgr.instance.GetUI("ArenaReportUI").GetWidget<XList>("list").count > 0);
        var again = UIMgr.instance.GetUI("ArenaReportUI").GetElement("playback");
        Listener.Get(again).Click!(again);
        RunUntilOpen("LevelCombatSuccessUI");
        Assert.Empty(Errors);

        bool Knows()
        {
            // The server may add to this list while the test looks through it, so both have to
            // take the lock.
            lock (Served)
                return Served.Exists(static line => line.Contains("attack1"));
        }

        static string Label(string name) => UIMgr.instance.GetUI(View).GetWidget<Label>(name).Text;
    }

    [Fact]
    public void A_fight_goes_on_although_his_city_comes_home_from_a_realm_meanwhile()
    {
        GoToCity();
        Given(static state => state.SetInt("maincity.building_list.1.build_lv", 20));
        Server.Console.Run("realm 90");
        Server.Console.Run("join 90");
        RunUntilOpen("WorldMapUI");
        UIMainCity.Show();
        UIMgr.instance.ShowUI(View, JsonTree.Create("anera_type", 1));
        RunUntil(static () => UIMgr.instance.IsUIActive(View) && UIMgr.instance.GetUI(View).GetWidget<XList>("xlist_opponent").count > 0);
        Attack();
        // Both conditions are needed: the client has to have left the city, and the battle has to
        // run, before the realm is changed underneath it.
        RunUntil(static () => State != "City" && GlobalManager.isBattleStart);
        Server.Console.Run("realm 90");
        RunUntil(static () => UIMgr.instance.IsUIActive("LevelCombatSuccessUI") || UIMgr.instance.IsUIActive("LevelCombatFailUI"));
        GlobalManager.currentState!.ReturnToLastUI();
        // He entered the arena from his city, but after the second realm command the way back from
        // the fight ends on the world map.
        RunUntilOpen("WorldMapUI");
        // The client's k has to agree with the server's after the move that happened during the
        // fight.
        Assert.Equal(TheLord.State.GetInt("lord.k"), Lord.k);
        Assert.Empty(Errors);
    }

    /// <summary>
    /// Begins a fight from an open arena screen whose list is filled; it returns when the start is
    /// pressed, so callers wait for the battle themselves.
    /// </summary>
    void Attack()
    {
        Press(View, Localization.Get("arena_attack"));
        RunUntilOpen("DupTeamUI");
        Run(30);
        Press("DupTeamUI", Localization.Get("s_start_combat"));
    }
}
