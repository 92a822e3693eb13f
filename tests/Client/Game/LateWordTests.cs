namespace Crownmere.Tests;

/// <summary>News and answers go different ways. Whatever comes last, the newest word holds, as the end of each journey shows.</summary>
public sealed class LateWordTests : GameTest
{
    const int Slow = 60;

    const string Gid = "101";

    public LateWordTests() => Do(static cb => Game.Alliance.JoinUnion(Gid, cb));

    [Fact]
    public void Whoever_leaves_while_he_still_hears_of_his_alliance_is_in_none()
    {
        LateNews = Slow;
        Join().Do("GroupAction.join", "gid", Gid);
        Do(static cb => Game.Alliance.QuitUnion(cb, 0));
        Assert.Equal("", Player.GetJson("group"));
    }

    [Fact]
    public void Whoever_is_dismissed_while_his_page_loads_is_in_none()
    {
        LateNews = -Slow;
        Game.Alliance.GetMyUnionInfo(null);
        Step();
        Assert.Equal("", Server.Console.Run("expel"));
        Settle();
        Assert.Equal("", Player.GetJson("group"));
    }

    [Fact]
    public void A_new_hero_makes_his_lord_stronger_once()
    {
        Given(static state => state.SetInt("login_days", 7));
        LateNews = -Slow;
        Game.Bag.GetLoginInsReward(1, null);
        Settle();
        Assert.NotNull(Game.Heroes.GetHeroByID("H7"));
        AssertInStep();
    }
}
