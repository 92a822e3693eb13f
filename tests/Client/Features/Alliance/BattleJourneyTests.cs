using static Crownmere.Game;

namespace Crownmere.Tests.Client;

/// <summary>A lord in the battle of his alliance, from the main screen on.</summary>
public sealed class BattleJourneyTests : GameTest
{
    const int Day = 24 * 60 * 60;

    [Fact]
    public void Work_in_the_city_opens_boxes_for_the_player()
    {
        Given(static state => state.SetInt("maincity.building_list.1.build_lv", 8));
        Do(cb => Alliance.JoinUnion("101", cb));
        Server.Console.Run("battle 3");
        GoHome();
        Server.InTurn(() => Server.Actions.Group<Crownmere.Server.BattleActions>().Count(Server.Players.Take(Lord),
            Crownmere.Server.Deed.ResearchLevel, "", 2));
        Settle();
        Assert.Equal(400, Player.GetInt("UnionBattle.score"));
        Tap("ProcessBarClickArea");
        Assert.True(Reads("400"));
        Tap("Box_2/Box");
        Assert.Equal((1, 1, 0), (Player.GetInt("UnionBattle.get_box.1"), Player.GetInt("UnionBattle.get_box.2"),
            Player.GetInt("UnionBattle.get_box.3")));
        Assert.False(Guide.IsNeedHandle("union_battle"));

        // The next day comes by itself, with new tasks and without points.
        Wait(Day);
        Wait(2);
        Assert.Equal((4, 0), (Player.GetInt("UnionBattle.times.weekNumber"), Player.GetInt("UnionBattle.score")));
        Assert.Equal(Localization.Get("union_battle_4D"), Text("TodayThemeTitle"));
        AssertInStep();
    }

    [Fact]
    public void A_city_raids_another_kingdom_and_comes_home()
    {
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 8);
            state.SetInt64("user_info.money", 100_000);
        });
        Do(cb => Ask("GroupAction.create", JsonTree.Create("name", "Young Ones", "shortName", "YNG", "img", "BAN1", "lang", "en"), cb));
        Server.Console.Run("applicant");
        Server.Console.Run("applicant");
        Wait(Day);
        LogIn();
        var home = (Lord.State.GetInt("k"), Lord.State.GetInt("x"), Lord.State.GetInt("y"));
        GoHome();
        Server.Console.Run("battle 6");
        Tap("UNION_BATTLE");
        Tap("UnionRaid");
        Tap("Attack");
        StepUntil(static () => UIWorldMap.isCastleShow && !Screens.IsUIActive("CloudLoadingUI"), "The world doesn't show.");
        Settle();
        var abroad = Player.GetInt("k");
        Assert.NotEqual(home.Item1, abroad);
        UIMapBlockInfo.Show(abroad, 70, 150);
        Settle();
        Tap("TransferBtn");
        Assert.Equal((abroad, true), (Lord.State.GetInt("k"), Alliance.IsMyCastleMoveInUnionBattleOtherCountry()));
        AssertInStep();

        Do(cb => Alliance.GetUnionBattleView(cb));
        GoHome();
        Tap("UNION_BATTLE");
        Tap("UnionRaid");
        Tap(Localization.Get("word_return"));
        Assert.Equal(home, (Lord.State.GetInt("k"), Lord.State.GetInt("x"), Lord.State.GetInt("y")));
        Assert.False(Alliance.IsMyCastleMoveInUnionBattleOtherCountry());
        AssertInStep();
    }
}
