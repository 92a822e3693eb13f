/*
 * Lets game time run on while lords are away and checks what is then true for them and for others.
 * The tests prepare the scene with console commands or with changes inside Server.InTurn, and four
 * of the five end one lord's play through Gate!.End() before Pass moves the clock. What is
 * compared afterwards is either another lord's answer or the absent lord's own state, so values
 * noted before he leaves are the measure for those read later.
 */
using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>What happens to a lord doesn't hang on when somebody next looks at him: others rely on it at its time.</summary>
public sealed class AbsenceTests : AlliedLordsTest
{
    [Fact]
    public void What_an_ally_has_done_for_all_counts_when_play_ends()
    {
        var (one, other) = (Lords[1], Lords[2]);
        Server.Console.Run("events LEAGUE end");
        Server.Console.Run("events LEAGUE start");
        var task = other.Do("GroupActivityAction.Info").GetSubJsonTree("taskList")!.GetKeys()[0];
        // The row of the task in union_task gives both the deed and its target, so a single count
        // of target_num reaches the goal without any play.
        other.Do("GroupActivityAction.getTask", "taskId", task, "task_type", 0);
        var row = Server.Tables.Row("union_task", task);
        Server.InTurn(() => Server.Actions.Group<LeagueActions>().Count(Server.Players.Take(other.Player),
            (Deed)row.GetInt("deed"), "", row.GetInt("target_num")));
        other.Player.Gate!.End();
        // One second past reward_time, so the reward falls due while the lord who earned it is
        // away.
        Pass(one.Do("GroupActivityAction.Info").GetInt64("reward_time") - Now + 1);
        Assert.Equal(row.GetInt("integral"), one.Do("GroupActivityAction.MemberRank").GetSubJsonTreeList("rank_list")
            .Find(member => member.GetString("uidk") == other.Player.Key)!.GetInt("score"));
    }

    /// <summary>Enemies would still find it where it burnt down, and march against nobody.</summary>
    [Fact]
    public void A_burnt_city_flees_when_its_wall_falls()
    {
        var (host, guest) = (Lords[1], Lords[2]);
        // The wall is left so weak that the fire brings it down within the ten minutes that pass
        // below.
        Server.InTurn(() => Server.Players.Take(host.Player).State.SetInt("wall_data.wall_info.hp", 60));
        Server.Console.Run("burn");
        var home = Place();
        host.Player.Gate!.End();
        Pass(10 * Span.Minute);
        Assert.NotEqual(home, Place());
        Assert.NotNull(guest.Player.Gate);

        (int, int) Place() => (host.Player.State.GetInt("lord.x"), host.Player.State.GetInt("lord.y"));
    }

    [Fact]
    public void Midnight_pays_the_place_that_a_lord_had_then()
    {
        const int Arena = 1, Fight = 15;
        var (better, worse) = (Lords[2], Lords[1]);
        var place = better.Do("ArenaAction.view", "ancient", Arena).GetInt("my_info.rank");
        better.Player.Gate!.End();
        // An hour past midnight, so that the fight below comes after the day's places have been
        // settled.
        Pass(Server.Clock.NextMidnight + Span.Hour - Now);
        JsonTree? foe = null;
        // The opponents offered needn't include the better lord, so they are drawn again up to 50
        // times. If he never turns up, foe stays null and the test breaks off at its first use.
        for (var tries = 0; foe is null && tries < 50; tries++)
        {
            Pass(61);
            foe = worse.Do("ArenaAction.refreshRank", "ancient", Arena).GetSubJsonTreeList("pk_list")
                .Find(row => row.GetString("uid") == better.Player.Key);
        }
        var hero = worse.Player.State.GetTree("heroView.had").GetKeys()[0];
        worse.Do("AttackAction.attackPreInfo", "pk_type", Fight, "ancient", Arena, "rank", foe!["rank"], "form_json",
            JsonTree.Create("1", JsonTree.Create("heroidu", hero, "hero_pos", 0)));
        // The client reports the outcome itself, encrypted with the key and vector from the crypt
        // table.
        worse.Do("AttackAction.attack1", "pk_type", Fight, "ancient", Arena, "param2", XUtil.AesCipher("{\"winner\":1}",
            Server.Tables["crypt"].GetString("crypt_key"), Server.Tables["crypt"].GetString("crypt_iv")));
        var view = better.Do("ArenaAction.view", "ancient", Arena);
        // The lost fight changes the present rank only: last_rank must still be the place noted
        // before midnight.
        Assert.Equal(place, view.GetInt("last_rank"));
        Assert.NotEqual(place, view.GetInt("my_info.rank"));
    }

    [Fact]
    public void A_captive_who_has_taken_poison_is_no_longer_in_prison()
    {
        var (captor, captive) = (Lords[0], Lords[1]);
        captive.Do("GroupAction.doQuit");
        Server.InTurn(() =>
        {
            // With no soldiers and no traps the captive can't beat off the march. Both counts of
            // each kind are cleared.
            var state = Server.Players.Take(captive.Player).State;
            foreach (var kind in state.GetSubJsonTreeList("soldier_list"))
                (kind["sum"], kind["curnum"]) = (0L, 0L);
            state.SetSubJsonTree("wall_data.traps_list", new());
        });
        // The jail is emptied first, because the loop below waits for jail_num to leave 0 and
        // would otherwise stop before the new captive arrives.
        foreach (var prisoner in captor.Do("WorldwarAction.prisonView").GetSubJsonTreeList("jailList"))
            captor.Do("WorldwarAction.prisonRelease", "uid", prisoner["uid"]);
        Send(captor, MARCH_TP.MARCH_TP_ATK_PLAYER, captive.Player);
        for (var i = 0; i < 60 && captor.Player.State.GetInt("jail_num") == 0; i++)
            Pass(Span.Minute);
        // eTime is a moment and not a duration, hence the subtraction of Now.
        var death = captive.Do("WorldwarAction.prisonPoison").GetInt64("eTime");
        captive.Player.Gate!.End();
        Pass(death - Now);
        Assert.Equal((4, 0), (captive.Player.State.GetInt("lord.lordState"), captor.Player.State.GetInt("jail_num")));
        Assert.NotEqual("ok", captor.Ask("WorldwarAction.prisonKill", "uid", captive.Player.Key).GetString("msg"));
    }

    /// <summary>Whoever is reckoned first doesn't know yet what the smeltery has brought the others.</summary>
    [Fact]
    public void A_place_in_the_mines_is_the_same_in_the_mail_and_in_the_ranking()
    {
        Server.Console.Run("mines start");
        Server.Console.Run("join 92");
        // The lords lie one crystal apart: the first has 10000 and no hold time, the second 9999
        // and 1000, the third 9998 and 2000. So even a small gain reckoned late would change the
        // order.
        foreach (var (i, lord) in Lords.Index())
            Server.InTurn(() => Server.Players.Take(lord.Player).Notes.GetTree("events.MINE_WAR.war")
                .Merge(JsonTree.Create("mineral_crystal", 10_000 - i, "hold_time", 1000 * i)));
        PassUntil(Now + 2 * Span.Hour);
        foreach (var lord in Lords)
        {
            var past = lord.Do("MineWarAction.HistoryWarList").GetSubJsonTreeList("list")[0];
            Assert.Equal(past.GetInt("rank"), lord.Do("MineWarAction.HistoryRankList", "war_no", past["war_no"]).GetInt("myRank"));
        }
    }
}
