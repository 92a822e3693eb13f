namespace Crownmere.Tests;

/// <summary>The mine war: its rounds, its rewards and what is left of it.</summary>
public sealed class MineWarTests : GameTest
{
    const int Mines = 92;

    public MineWarTests()
    {
        Change(static state => state.SetInt("maincity.building_list.1.build_lv", 8));
        Assert.Equal("", Server.Console.Run("events MINE_WAR start") is { Length: > 0 } ? "" : "The war doesn't come.");
        LogIn();
    }

    static JsonTree War => Player.GetSubJsonTree("MineWarAction")!;

    static ActivityController Calendar => Actor.GetActivityController();

    [Fact]
    public void Crystals_bring_rewards_a_place_and_a_line_in_the_records()
    {
        Do(cb => Calendar.MineWarActionSign("99", cb));
        Assert.Equal(0, War.GetInt("sign_times_no"));
        Server.Console.Run("mines start");
        Settle();
        Do(cb => Actor.GetWorldController().MoveToMineWar(War.GetInt("matching_kid"), cb));
        Assert.Equal((Mines, War.GetInt("sign_times_no")), (Truth.GetInt("lord.k"), War.GetInt("join_times_no")));

        // Nobody is paid for what he hasn't dug, or twice.
        Do(cb => Calendar.MineWarActionGetCollectReward("1", cb));
        Assert.Equal(2, Refused.Count);
        Earn(1600);
        Do(Calendar.MineWarActionGetInfo);
        foreach (var (id, refusals) in new[] { ("1", 2), ("1", 3), ("2", 3), ("3", 4) })
        {
            Do(cb => Calendar.MineWarActionGetCollectReward(id, cb));
            Assert.Equal((id, refusals), (id, Refused.Count));
        }

        Earn(20000);
        var own = Do(cb => Calendar.MineWarActionGetRankList("collect", War.GetString("war_no"), cb))!.GetSubJsonTree("myRankInfo")!;
        Assert.Equal((1, 21600), (own.GetInt("rank"), own.GetInt("num")));
        Server.Console.Run("mines end");
        Settle();
        var past = Assert.Single(Do(Calendar.MineWarActionHistoryWarList)!.GetSubJsonTreeList("list"));
        Assert.Equal((War.GetInt("war_no"), 1, 21600), (past.GetInt("war_no"), past.GetInt("rank"), past.GetInt("collect_num")));
        Assert.Equal(1, Do(cb => Calendar.MineWarActionHistoryRankList(past.GetString("war_no"), cb))!.GetInt("myRank"));
        AssertInStep();
    }

    void Earn(int crystals) => Server.InTurn(() => Server.Players.Take(Lord).Notes.AddInt64("events.MINE_WAR.war.mineral_crystal", crystals));
}
