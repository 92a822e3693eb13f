/*
 * Feeds server messages into ZemMsgDispatch and checks what the city makes of them: an ally's help
 * moves the end of a build, and other news sets tips or a gift.
 */
namespace Crownmere.Tests;

/// <summary>What the city hears from outside.</summary>
public sealed class CityLifeTests : GameTest
{
    [Fact]
    public void An_ally_shortens_a_build()
    {
        SetsByHand("group");
        Do(cb => City.UpgradeBuilding("B1", "1", cb));
        Player.SetSubJsonTree("group", JsonTree.Create("gid", "7"), true);
        Player.SetSubJsonTreeList($"group.help_list.{City.lord!.GetString("uidk")}", [JsonTree.Create("type", 1, "idu", "1")], true);
        // The ally's help takes five seconds off, so the message carries an earlier end than the
        // client knows.
        var end = City.GetBuildQueueData("1")!.GetInt("time") - 5;
        // A name made of six letters must not become a colour.
        var news = JsonTree.Create("info", JsonTree.Create("type", 1, "idu", "1", "end_time", end, "name", "FACADE", "b_id", "B1",
            "b_lv", 2));

        Actor.GetComponent<ZemMsgDispatch>()!.Dispatch(1118, JsonTree.Create("msg", news.ToString()));
        Step();

        Assert.Equal(end, City.GetBuildQueueData("1")!.GetInt("time"));
        // Strip removes colour codes in brackets, so a name that looks like one has to come
        // through it whole.
        Assert.Contains("[FACADE]", Markup.Strip(Messages.Single()));
        Wait(end - Now);
        Assert.Equal(2, City.castleLevel);
        // Once the build is done, the request for help has to leave the group's list.
        Assert.Empty(Player.GetSubJsonTreeList($"group.help_list.{City.lord!.GetString("uidk")}"));
    }

    [Theory]
    [InlineData(1, 1, 1, 0, false)]
    [InlineData(2, 0, 0, 0, true)]
    [InlineData(3, 0, 0, 1, false)] // told when the player is back in the city
    public void News_from_outside(int message, int fire, int fireTip, int moved, bool hasGift)
    {
        Actor.GetComponent<ZemMsgDispatch>()!.Dispatch(1126, JsonTree.Create("msg", message));
        Do(_ => { });

        // Message 1 sets both fire marks, 2 only the gift, and 3 only the tip about the move.
        Assert.Equal((fire, fireTip, moved, hasGift), (Player.GetInt("wall_fire_tips"), Player.GetInt("wall_data.fire_tips"),
            Player.GetInt("wall_data.rand_city_tips"), Game.Compensation.isHaveCompensation));
    }
}
