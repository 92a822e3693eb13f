/*
 * Follows captives through the prison building and the player's own lord through captivity. The
 * first test starts from a veteran's city with three captives and takes one away after another,
 * reading the counter on the page each time. The second has the lord seized by a server command
 * and logs in again, so that the client sees him as a prisoner, then offers a reward and pays the
 * ransom.
 */
namespace Crownmere.Tests;

/// <summary>Captured lords in the player's prison, and the player's own in somebody else's.</summary>
public sealed class PrisonTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void Captives_are_ransomed_released_and_executed()
    {
        GoHome();
        var prison = City.GetBuildIduById("B25");
        UIMainCity.MoveToBuildIdu(prison, null);
        Step(1);
        Tap($"scenePanel/{prison}/buildIcon");
        Step(1);
        Tap(Localization.Get("build_name_B25"));
        Assert.Equal("3/12", Text("capture_limit"));
        // Captives strengthen the attack as long as they are held.
        Assert.True(Player.GetFloat("update_buff.29_atk_a") > 0);

        Tap("rows/0");
        Tap("RansomBtn");
        // A ransom of 5 is refused with a message that names 100, and the field stays open for
        // 700.
        Type("Inpute", "5");
        Assert.Contains(Localization.Get("prison_35", 100), Messages);
        Type("Inpute", "700");
        Tap(Localization.Get("s_ok"));
        Assert.Equal("700", Text("Num"));
        Tap("ReleaseBtn");
        Assert.Equal("2/12", Text("capture_limit"));

        Tap("rows/0");
        var axes = Lord.Count("FLASH_KILL");
        Tap("ExecuteBtn");
        Tap("UseItem");
        Assert.Equal(("1/12", axes - 1), (Text("capture_limit"), Lord.Count("FLASH_KILL")));
        Tap("rows/0");
        Tap("PlayerViewBtn");
        Assert.True(Screens.IsUIActive("ViewLordInfoUI"));
        AssertInStep();
    }

    [Fact]
    public void A_reward_is_offered_for_the_players_lord_and_his_ransom_paid()
    {
        Server.Console.Run("seize");
        LogIn();
        GoHome();
        Tap("LordIcon");
        Tap("PrisonInfo");
        Tap("SetRansomBtn");
        Type("Inpute", "500");
        Assert.Equal(("500", 500), (Text("RansomNum"), Truth.GetInt("lord.jail.reward")));
        AssertInStep();
        Tap("Close");
        Tap("RansomBtn");
        Assert.Equal((1, "lord_free"), (Truth.GetInt("lord.lordState"), Messages[^1]));
        AssertInStep();
    }
}
