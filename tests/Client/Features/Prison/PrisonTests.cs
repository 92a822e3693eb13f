/*
 * Plays both sides of captivity: the player's prison with its captives, and the player's lord held
 * by somebody else. The tests change the server's state by console commands or inside
 * Server.InTurn, let time run, and then compare the windows with Truth, the server's view. The
 * veteran account starts with three captives of twelve, and the expected counts build on that.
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
        Assert.True(Player.GetFloat("update_buff.29_atk_a") > 0);
        // An army brings one more while he looks on.
        Server.Console.Run("capture");
        Settle();
        Assert.Equal("4/12", Text("capture_limit"));

        Tap("rows/0");
        Tap("RansomBtn");
        Type("Inpute", "5");
        // Typing 5 only draws the message that names 100; 700 is then accepted and shown as the
        // ransom.
        Assert.Contains(Localization.Get("prison_35", 100), Messages);
        Type("Inpute", "700");
        Tap(Localization.Get("s_ok"));
        Assert.Equal("700", Text("Num"));
        Tap("ReleaseBtn");
        Assert.Equal("3/12", Text("capture_limit"));

        Tap("rows/0");
        // Counted before the execution, which uses up one FLASH_KILL through the UseItem button
        // and brings the prison from 3 captives to 2.
        var axes = TheLord.Count("FLASH_KILL");
        Tap("ExecuteBtn");
        Tap("UseItem");
        Assert.Equal(("2/12", axes - 1), (Text("capture_limit"), TheLord.Count("FLASH_KILL")));
        Tap("rows/0");
        Tap("PlayerViewBtn");
        Assert.True(Screens.IsUIActive("ViewLordInfoUI"));
    }

    /// <summary>The player looks at him meanwhile.</summary>
    [Theory]
    [InlineData(0, "prison_state_4", 3)]
    [InlineData(700, "", 2)]
    public void When_a_captives_time_ends_he_is_condemned_or_ransomed(int ransom, string state, int left)
    {
        const int Rest = 5;
        Server.InTurn(() =>
        {
            var captives = Server.Players.Take(TheLord).Notes.GetSubJsonTreeList("jail");
            // Only the first captive gets the new end and ransom, and he is the one whose row is
            // opened below.
            captives[0].Merge(JsonTree.Create("eTime", Now + Rest, "ransom", ransom));
        });
        GoHome();
        UIPrison.Show(City.GetBuildIduById("B25"));
        Settle();
        Tap("rows/0");
        // Seven seconds pass, two more than he has left, so that his time is surely over.
        Step(Rest + 2);
        Settle();
        // Without a ransom he stays, the window remains open and 3 are left. With 700 he goes
        // free, the window closes by itself and 2 are left.
        Assert.Equal((state != "", left), (Screens.IsUIActive("JailDetailInfoUI"), Truth.GetInt("jail_num")));
        if (state == "")
            return;
        // Now his head costs no axe.
        Assert.Equal(Localization.Get(state), Text("LordState"));
        // No UseItem tap is needed this time, and the count still falls from 3 to 2.
        Tap("ExecuteBtn");
        Assert.Equal(left - 1, Truth.GetInt("jail_num"));
    }

    [Fact]
    public void Whoever_takes_the_city_takes_its_lord_along_and_somebody_earns_the_reward_for_him()
    {
        // Values of lord.lordState. The cases below show that castle 14 keeps its lord at home,
        // that a lord in refuge isn't taken, and that at castle 15 he is captured only if his
        // soldiers are at home.
        const int AtHome = 1, InRefuge = 3, Captured = 5;
        // Whoever comes while most soldiers are out only takes the goods.
        foreach (var (castle, away, before, after) in new[]
        {
            (14, 0L, AtHome, AtHome), (15, 0, InRefuge, InRefuge), (15, 100, AtHome, AtHome), (15, 0, AtHome, Captured),
        })
        {
            Change(lord =>
            {
                lord.SetInt("maincity.building_list.1.build_lv", castle);
                lord.SetInt("lord.lordState", before);
                // Without traps, and with no soldiers at home, nothing is left to defend the city,
                // so that the outcome hangs on the case alone.
                lord.SetSubJsonTree("wall_data.traps_list", new JsonTree());
                foreach (var soldiers in lord.GetSubJsonTreeList("soldier_list"))
                    (soldiers["curnum"], soldiers["march"]) = (0L, away);
            });
            Server.Console.Run("attack 1");
            Wait(2);
            // Castle and away stand on both sides only so that a failure names the case it belongs
            // to.
            Assert.Equal((castle, away, after), (castle, away, Truth.GetInt("lord.lordState")));
        }
        LogIn();
        GoHome();
        Tap("LordIcon");
        Tap("PrisonInfo");
        Tap("SetRansomBtn");
        Type("Inpute", "2,500");
        // Read after the reward of 2,500 was set, so it has already been paid out of this sum.
        var gold = TheLord.Count("G");
        // He is still held after three hours and free after four hours and a minute.
        Wait(3 * Span.Hour);
        Assert.Equal(Captured, Truth.GetInt("lord.lordState"));
        Wait(Span.Hour + 60);
        Assert.Equal((AtHome, 0), (Truth.GetInt("lord.lordState"), Truth.GetSubJsonTree("lord.jail")!.Count));
        Assert.False(Screens.IsUIActive("PrisonInfoUI"));
        // The margin up to 2,400 leaves room for other income but not for the reward of 2,500
        // coming back, since somebody has earned it.
        Assert.InRange(TheLord.Count("G"), gold, gold + 2400);
    }

    [Fact]
    public void A_reward_for_the_players_lord_comes_back_when_he_is_ransomed()
    {
        Server.Console.Run("seize");
        LogIn();
        GoHome();
        Tap("LordIcon");
        Tap("PrisonInfo");
        var gold = TheLord.Count("G");
        foreach (var reward in (int[])[500, 300])
        {
            Tap("SetRansomBtn");
            Type("Inpute", $"{reward}");
            // A new reward replaces the old one, whose gold returns: after 500 and then 300 the
            // player has gold - 300, not gold - 800.
            Assert.Equal(($"{reward}", gold - reward), (Text("RansomNum"), TheLord.Count("G")));
            AssertInStep();
        }
        // The captor's city moves.
        Server.InTurn(() => Server.Players.Take(TheLord).State.GetTree("lord.jail")["x"] = 123);
        // The line above changes only the server's state; the client learns of the new place by
        // this message.
        Server.InTurn(() => Server.Players.Take(TheLord).Tell("lord", JsonTree.Create("jail", Truth.GetTree("lord.jail"))));
        Step(1);
        Assert.Contains("X:123 ", Text("LordPos"));
        Tap("Close");
        Tap("RansomBtn");
        // The ransom costs 5000 and the reward of 300 comes back, so the sum is gold - 5000 and
        // not gold - 5300.
        Assert.Equal((1, "lord_free", gold - 5000), (Truth.GetInt("lord.lordState"), Messages[^1], TheLord.Count("G")));
    }
}
