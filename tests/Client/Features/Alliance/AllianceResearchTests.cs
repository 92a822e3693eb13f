/*
 * Plays through the studies an alliance shares, using a member's screens, an ally's requests and
 * the server's own state, and checks that these agree. A typical test founds an alliance, fills a
 * study with donations of ten points each, starts it and lets game time pass until its effect
 * shows. Do sends a request and hands back the answer, while raw touches and an ally's requests
 * are mostly followed by Settle or Step before a result is read. Server.Chance has to be set
 * before anyone donates, or the counts no longer add up. A second class begins as a veteran and
 * tries a skill that wears off.
 */
using Crownmere.Tests.Server;

namespace Crownmere.Tests;

/// <summary>What an alliance studies together.</summary>
public sealed class AllianceResearchTests : GameTest
{
    static ZemUnionController Alliance => Actor.GetUnionController();

    /// <summary>
    /// xUnit creates a new instance for each test, so all of them start from this state. The food
    /// has to cover the donations, the first of which costs 300.
    /// </summary>
    public AllianceResearchTests() => Given(static state =>
    {
        state.SetInt("maincity.building_list.1.build_lv", 5);
        state.SetInt64("user_info.score.D", 1000);
        state.SetInt64("user_info.score.R", 100_000);
    });

    /// <summary>
    /// The level takes 100 points: one donation through the button and nine by request, at 10
    /// points each. The one through the button costs 300 food, lowers the donations left from 20 to
    /// 19 and adds 400 to group_gold.
    /// </summary>
    [Fact]
    public void Donations_let_the_alliance_study_what_then_helps_its_members()
    {
        // Each donation counts once.
        Server.Chance = new LoadedDice(0);
        GoHome();
        Do(cb => Alliance.CreateUnion("Night Owls", "OWL", "1", "en", "BAN1", cb));
        Tap("UNION");
        Tap("UnionTechBtn");
        Tap("Tabs/1");
        Tap("AT_DRILL");
        var food = Truth.GetInt64("user_info.score.R");
        Tap("btn_give2");
        Assert.Equal((food - 300, 19), (Truth.GetInt64("user_info.score.R"), Player.GetInt("groupTech.donate_num")));
        Assert.Equal(10, Alliance.GetTechPointById("AT_DRILL"));
        Assert.Equal(400, Alliance.group.GetInt("group_gold"));

        // The third argument is the branch the study belongs to, as in the table path 1.AT_DRILL;
        // AT_MILL goes with "2". These nine lift 10 points to 100, and without them btn_upgrade
        // would have no full study to start.
        Do(cb => Alliance.ReqTechDoDonate(1, "AT_DRILL", "1", 9, cb));
        Tap("btn_recommend");
        Tap("btn_upgrade");
        Assert.Equal((0, "AT_DRILL"), (Alliance.GetTechLvById("AT_DRILL"), Player.GetString("groupTech.re_tech_id")));
        // Read when the study has begun but is not over, so the .02 gained later comes from the
        // finished level and not from starting it.
        var speed = Training();
        Wait(601);
        Assert.Equal((1, speed + .02f), (Alliance.GetTechLvById("AT_DRILL"), Training()));
        Do(cb => Alliance.ReqTechView(cb, true));
        Assert.Equal("1/10", Text("AT_DRILL/progressBar/Label"));
        AssertInStep();

        float Training() => Actor.GetComponent<ZemBuffController>()!.GetTotalBuffValue("10_spd_train");
    }

    [Fact]
    public void Who_holds_the_button_goes_on_donating_until_he_lets_go()
    {
        // Lucky donations would fill it before he lets go.
        Server.Chance = new LoadedDice(0);
        GoHome();
        Do(cb => Alliance.CreateUnion("Night Owls", "OWL", "1", "en", "BAN1", cb));
        Do(cb => Alliance.ReqTechView(cb, true));
        UIStrongestUnionTechOperation.Show("1", "AT_DRILL");
        Settle();
        // The spot is found once and used for all touches below. Unlike Tap, they let the test
        // choose when the finger comes down and when it goes up.
        var (at, _) = Reach(Screens.GetUI("StrongestUnionTechOperationUI")!.GetElement("btn_give2"));
        // With great luck all would be given before he lets go.
        Server.Chance = new(1);
        // Each donation waits for the answer to the one before.
        Lag = 0;
        Touches.Down(0, at.X, at.Y);
        // Holding this long gives three donations, hence 20 - 3 = 17 below. Another time or
        // another Lag may give another number, so change them together.
        Step(1.7f);
        // Goods that come meanwhile don't make him forget what he has given.
        var left = Text("res_buy_times");
        Server.Console.Run("gift W 1");
        Step();
        Assert.Equal(left, Text("res_buy_times"));
        Touches.Up(0, at.X, at.Y);
        Settle();
        Assert.Equal(17, Player.GetInt("groupTech.donate_num"));
        // Nor are his taps too quick.
        for (var taps = 0; taps < 2; taps++)
        {
            // Each tap is one donation: 17 - 2 = 15. Nothing settles between them, so a page that
            // dropped the second tap would end at 16.
            Touches.Down(0, at.X, at.Y);
            Touches.Up(0, at.X, at.Y);
            Step(0.1f);
        }
        Settle();
        Assert.Equal(15, Player.GetInt("groupTech.donate_num"));
        Assert.Equal(1, Do(cb => Alliance.ReqDonateRank("1", cb))!.GetInt("my_rank"));
    }

    [Fact]
    public void Who_still_donates_when_an_ally_has_filled_it_sees_what_comes_next()
    {
        var ally = BeginWithAlly();
        Do(cb => Alliance.ReqTechView(cb, true));
        UIStrongestUnionTechOperation.Show("1", "AT_DRILL");
        Settle();
        var (at, _) = Reach(Screens.GetUI("StrongestUnionTechOperationUI")!.GetElement("btn_give2"));
        Touches.Down(0, at.X, at.Y);
        Step(1.2f);
        // Ten donations of 10 points fill the level while the finger is still down, and the short
        // step after it keeps him holding on a study that is already full.
        ally.Do("GroupAction.doDonate", "tech_id", "AT_DRILL", "type", 1, "num", 10);
        Step(0.2f);
        Touches.Up(0, at.X, at.Y);
        Settle();
        // What was refused because both gave at once is dropped here. The 20 shows that none of
        // his own donations was used up, and the tap on btn_upgrade shows that the open page has
        // moved on from donating to starting.
        Refused.Clear();
        Assert.Equal(20, Player.GetInt("groupTech.donate_num"));
        Tap("btn_upgrade");
        Assert.Equal("AT_DRILL", Player.GetString("groupTech.up_tech_id"));
    }

    [Fact]
    public void What_is_known_to_the_end_still_takes_donations()
    {
        GoHome();
        Do(cb => Alliance.CreateUnion("Night Owls", "OWL", "1", "en", "BAN1", cb));
        Do(cb => Alliance.ReqTechView(cb, true));
        // With all levels but "0" taken from the table and the player's own level set to 10, no
        // further level is listed for this study when the page opens.
        var levels = Server.Tables["union_technology"].GetSubJsonTree("1.AT_DRILL")!;
        foreach (var level in levels.GetKeys().Where(static level => level != "0"))
            levels.Remove(level);
        Player.SetInt("groupTech.tech_list.AT_DRILL.lv", 10, false);
        Screens.ShowUI("StrongestUnionTechOperationUI", JsonTree.Create("type", "1", "techid", "AT_DRILL", "known", 1));
        Settle();
        Lag = 0;
        Tap("btn_give2");
        Hold("btn_give2", 1.7f);
        // One donation from the tap and three from holding make four: 4 * 400 gold, and 20 - 4 =
        // 16 left.
        Assert.Equal((4 * 400, 16), (Alliance.group.GetInt("group_gold"), Player.GetInt("groupTech.donate_num")));
        Assert.Empty(Refused);
    }

    [Fact]
    public void While_nothing_is_left_to_fill_donations_go_on()
    {
        var ally = BeginWithAlly();
        Do(cb => Alliance.ReqTechView(cb, true));
        UIStrongestUnionTechOperation.Show("1", "AT_DRILL");
        Settle();
        // The button must stay hidden until the last of the four studies is full, so it is checked
        // before each one is filled. Two fills of ten use up twenty donations of kind 1, as many
        // as a member starts with, so the other two are of kind 2.
        foreach (var (open, kind) in (ReadOnlySpan<(string, int)>)[("AT_MILL", 1), ("AT_FOREST", 1), ("AT_WALLS", 2), ("AT_DRILL", 2)])
        {
            Assert.False(Screens.GetUI("StrongestUnionTechOperationUI")!.GetElement("btn_spare").Active);
            ally.Do("GroupAction.doDonate", "tech_id", open, "type", kind, "num", 10);
            Settle();
        }
        Tap("btn_spare");
        // The 400 comes from this single donation; the ally's forty are not in it.
        Assert.Equal((400, 19), (Alliance.group.GetInt("group_gold"), Player.GetInt("groupTech.donate_num")));
        // Another study doesn't change that.
        Do(cb => Alliance.ReqTechUpgrade("AT_MILL", "2", cb));
        Tap("btn_spare");
        Assert.Equal(18, Player.GetInt("groupTech.donate_num"));
    }

    [Fact]
    public void An_open_page_sees_that_another_study_is_over_and_takes_donations_instead()
    {
        var ally = BeginWithAlly();
        UIStrongestUnionTechOperation.Show("1", "AT_DRILL");
        Settle();
        // The same four fills that bring up btn_spare. Starting AT_MILL afterwards must not hide
        // it while that study runs.
        foreach (var (open, kind) in (ReadOnlySpan<(string, int)>)[("AT_MILL", 1), ("AT_FOREST", 1), ("AT_WALLS", 2), ("AT_DRILL", 2)])
            ally.Do("GroupAction.doDonate", "tech_id", open, "type", kind, "num", 10);
        ally.Do("GroupAction.techUpgrade", "tech_id", "AT_MILL");
        Settle();
        Step(1);
        var spare = Screens.GetUI("StrongestUnionTechOperationUI")!.GetElement("btn_spare");
        Assert.True(spare.Active);
        // The element is kept from before and the page is not opened again, so the change has to
        // reach it by itself. Once AT_MILL is over there is something to fill again, and btn_spare
        // goes.
        Wait(700);
        Assert.False(spare.Active);
    }

    [Fact]
    public void Pages_that_are_open_show_what_an_ally_brings_and_spends()
    {
        var ally = BeginWithAlly();
        UIUnionWarehouse.Show();
        Settle();
        var food = Text("UnionResList/0/Capacity");
        UIStrongestUnionTechOperation.Show("1", "AT_DRILL");
        Settle();
        ally.Do("GroupAction.doDonate", "tech_id", "AT_DRILL", "type", 1, "num", 9);
        Settle();
        Assert.Equal((90, "90/100"), (Alliance.GetTechPointById("AT_DRILL"), Text("exp_progress/Label")));
        Assert.NotEqual(food, Text("UnionResList/0/Capacity"));
        UIStrongestUnionTechRank.Show();
        Settle();
        Assert.Equal("90", Text("Info3"));
        // Both bring what is still missing; only one pays for it.
        ally.Do("GroupAction.doDonate", "tech_id", "AT_DRILL", "type", 1, "num", 1);
        Settle();
        Assert.Equal("100", Text("Info3"));
        Screens.CloseUI("StrongestUnionTechRankUI");
        food = $"{TheLord.Count("R")}";
        Tap("btn_upgrade");
        Assert.Equal(("AT_DRILL", food), (Player.GetString("groupTech.up_tech_id"), $"{TheLord.Count("R")}"));
        // Of three donations one is still missing, and no task counts the others.
        ally.Do("GroupAction.doDonate", "tech_id", "AT_MILL", "type", 1, "num", 9);
        // AT_MILL stands at 90, so one donation of the three fits: 90 + 10 = 100. The request as a
        // whole is still accepted, which is why Refused stays empty.
        Do(cb => Alliance.ReqTechDoDonate(1, "AT_MILL", "2", 3, cb));
        Assert.Empty(Refused);

        // The place below the list is that in it, also when somebody has left it.
        UIStrongestUnionTechRank.Show();
        Settle();
        Tap("Tabs/3");
        // The ally has given nineteen times by now and the player once, so he comes second until
        // the ally leaves.
        Assert.Equal("Your place: 2", Text("MyRankingNo"));
        ally.Do("GroupAction.doQuit");
        Settle();
        Assert.Equal("Your place: 1", Text("MyRankingNo"));
    }

    /// <summary>Founds an alliance that somebody joins who has food enough. Each donation counts once.</summary>
    OtherLord BeginWithAlly()
    {
        Server.Chance = new LoadedDice(0);
        GoHome();
        var ally = Join();
        Do(cb => Alliance.CreateUnion("Night Owls", "OWL", "1", "en", "BAN1", cb));
        // The alliance must exist by now, because its gid is known only after CreateUnion has been
        // answered.
        ally.Do("GroupAction.join", "gid", Alliance.gid);
        Server.InTurn(() => Server.Players.Take(ally.Player).Receive(JsonTree.Create("R", 100_000, "W", 100_000, "D", 10_000)));
        Settle();
        return ally;
    }

    [Fact]
    public void Only_members_study_and_only_officers_recommend()
    {
        GoHome();
        var member = Join();
        Do(cb => Alliance.CreateUnion("Night Owls", "OWL", "1", "en", "BAN1", cb));
        Assert.Equal("alliance_needed", Refusal("doDonate"));
        member.Do("GroupAction.join", "gid", Alliance.gid);
        // Somebody who has just joined holds no office. The two refusals after this one have
        // another cause: nobody has donated, so no study is full.
        Assert.Equal("clanTech_tips2", Refusal("setRecommendTech"));
        Assert.Equal("study_not_yet", Refusal("techUpgrade"));
        Assert.Equal("study_not_yet", Refusal("setGroupSkill"));

        // Ask returns the answer so that its msg can be read. All actions get the same arguments,
        // whether they need them or not.
        string Refusal(string action) =>
            member.Ask("GroupAction." + action, "tech_id", "AT_DRILL", "type", 1, "num", 1).GetString("msg");
    }
}

/// <summary>An alliance that has studied for years.</summary>
public sealed class AllianceSkillTests() : GameTest(asVeteran: true)
{
    [Fact]
    public void A_skill_that_is_full_helps_all_members_for_a_while()
    {
        GoHome();
        Tap("UNION");
        Tap("UnionTechBtn");
        Tap("Tabs/5");
        Tap("AT_FEAST");
        // Taken before the skill is activated, as it serves twice: .22 is added to it while the
        // skill lasts, and the yield must be back at it four hours later.
        var yield = Yield();
        Tap("btn_activate");
        Assert.Equal(yield + .22f, Yield(), 0.0005f);
        Wait(4 * Span.Hour);
        Assert.Equal(yield, Yield(), 0.0005f);

        static float Yield() => Actor.GetComponent<ZemBuffController>()!.GetTotalBuffValue("10_RES_yield");
    }
}
