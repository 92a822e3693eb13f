/*
 * Checks that points, places and holders of a war or a realm stand when alliances change, and that
 * letters and rankings tell the same. Four allied lords start together; a test opens the contest
 * through Server.Console, books deeds by marches or straight through Count, and moves the clock to
 * a moment measured from the end of play. It then compares rankings read before and after lords
 * leave, are kicked or dismiss their alliance. The numbers in s_inWar and s_inRealm choose the
 * ranking to ask for.
 */
using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>What lords have done in a war stays done, whoever of them leaves his allies, is dismissed or ends their alliance.</summary>
public sealed class WarFriendsTests : AlliedLordsTest
{
    const string Watchers = "101";

    /// <summary>Who is ranked by it, in the war and in the realm: lords, alliances, kingdoms.</summary>
    static readonly int[] s_inWar = [4, 6, 1], s_inRealm = [1, 2, 3];

    public WarFriendsTests() : base(4) { }

    [Fact]
    public void Whoever_holds_a_place_of_the_realm_wins_the_honour_that_its_window_tells()
    {
        const string Fort = "205";
        Server.Console.Run("join 90");
        while (Lords[3].Do("WorldwarAction.wonderView", "k", 90, "wonderId", Fort).GetInt("status") == 0)
            Server.Console.Run($"contest {Fort}");
        Server.Console.Run($"win {Fort}");
        // Taken after the fort is won and before it is contested again, so the difference holds
        // just what this contest brings.
        var before = s_inRealm.Select(Honor).ToList();
        Server.Console.Run($"contest {Fort}");
        Pass(1);
        var (row, more) = (Server.Tables.Row(LandPlan.Ancient.Places, Fort), s_inRealm.Select(Honor).Zip(before, static (now, then) => now - then).ToList());
        var own = row.GetInt("honor_personal");
        // What the lord earns counts for his alliance too: with 10 for him and 50 for the
        // alliance, its sum must rise by 60. For the kingdom only a lower bound is asked, as its
        // sum may hold more.
        Assert.Equal((own, own + row.GetInt("honor_union")), (more[0], more[1]));
        Assert.True(more[2] >= own + row.GetInt("honor_kingdom"));

        // Places count from 1, so the row is found at place - 1; a lord without a place has 0.
        long Honor(int side) => Lords[3].Do("RankingAction.ancientHonorRank", "type", side) is var ranking && ranking.GetInt("my_rank") is > 0 and var place
            ? ranking.GetSubJsonTreeList("rank_list")[place - 1].GetInt64("num") : 0;
    }

    [Fact]
    public void Two_friends_win_no_war_by_leaving_a_wonder_to_each_other()
    {
        const string Wonder = "101";
        var friends = new[] { Lords[0], Lords[3] };
        // The two friends must be in different alliances, or neither could take the wonder from
        // the other.
        Lords[3].Do("GroupAction.doQuit");
        Lords[3].Do("GroupAction.join", "gid", Watchers);
        Server.Console.Run("war open");
        Array.ForEach(friends, GoToWar);
        // Read only after the lords have gone to war, since the wonder is asked for in the kingdom
        // they are in then.
        var k = Lords[0].Player.State.GetInt("k");
        PassUntil(View().GetInt64("nextOpenTime") + 1);
        // Each lord takes the wonder twice, yet his score must read 300 after both times: a second
        // 300 would make it 600 and reward the game of passing it on.
        for (var time = 0; time < 2; time++)
            foreach (var lord in friends)
            {
                Send(lord, MARCH_TP.MARCH_TP_ATK_PLAYER, View()["x"], View()["y"]);
                while (Out.Any(static march => march.Phase == MarchTo.MARCH_TO_OUT))
                    Pass(Span.Minute);
                // Sent as soon as the march has arrived, so that the other friend finds nobody to
                // fight; the wonder must still show this lord as its holder.
                lord.Say(ZemMsgNo.REQ_WONDER_BACK, "k", k, "wonderId", Wonder);
                Assert.Equal((lord.Player.Key, 300), (View().GetString("uid"), lord.Do("CrossWarAction.crossPersonalAct").GetInt("score")));
                // Without a fight no report tells him that it is his.
                Assert.Equal("march_unguarded", lord.Hear(ZemMsgNo.ACK_ERR)[^1].GetString("code"));
            }

        JsonTree View() => Lords[0].Do("WorldwarAction.wonderView", "k", k, "wonderId", Wonder);
    }

    [Fact]
    public void Allies_see_that_the_war_for_their_fortress_is_over()
    {
        const string Fortress = "301";
        Server.Console.Run("join 91");
        Server.Console.Run($"win {Fortress}");
        Assert.Equal(1, Status());
        // Several closings may be planned; one step past the latest of them the war is over for
        // sure.
        PassUntil(Server.Agenda.All.Where(static entry => entry.Method == "Realms.Close").Max(static entry => entry.Time) + 1);
        Assert.Equal(0, Status());

        // Reads what the lord's own state says, without asking for a view of the fortress. It must
        // be listed exactly once, also after the war.
        int Status() => Lords[^1].Player.State.GetSubJsonTreeList("group.wonder")
            .Single(static wonder => wonder.GetString("wonderId") == Fortress).GetInt("status");
    }

    [Fact]
    public void Friends_who_have_done_as_much_read_the_same_places_in_their_letters_and_in_the_ranking()
    {
        Server.Console.Run("war open");
        // The same 200 for each lord makes a tie, the one case in which a letter and a ranking
        // could order them differently.
        foreach (var lord in Lords)
            Server.InTurn(() => Server.Actions.Group<CrossWarActions>().Count(Server.Players.Take(lord.Player), Deed.Defend, "", 200));
        PassUntil(Lords[0].Player.Notes.GetInt64("events.CROSS_WAR.play_end") + 1);
        Assert.All(Lords, static lord =>
        {
            var letter = lord.Do("MailAction.getMailInfo", "type", 0).GetTree("mail").Rows
                .Single(static mail => mail.Row.GetString("preview1.key") == "war_place_title").Id;
            // The first value filled into the letter is the place, compared with what the ranking
            // of lords tells the same lord.
            Assert.Equal(lord.Do("CrossWarAction.rankCrossList", "type", s_inWar[0]).GetString("my_rank"),
                lord.Do("MailAction.readMail", "mail", letter).GetStringList("content.replace")[0]);
        });
    }

    [Theory]
    [InlineData("CROSS_WAR", -Span.Day)]
    [InlineData("CROSS_WAR", -Span.Minute)]
    [InlineData("CROSS_WAR", Span.Minute)]
    [InlineData("ANCIENT", -3 * Span.Day)]
    [InlineData("ANCIENT", -Span.Day - Span.Minute)]
    [InlineData("ANCIENT", -Span.Minute)]
    public void Who_leaves_his_allies_changes_nobody_elses_result(string contest, int moment)
    {
        // The moment counts from the end of play: negative while the contest still runs or its
        // last day begins, positive when it is over.
        var isWar = contest == "CROSS_WAR";
        // One of them fights beside lords of the server, who do more for his sake.
        Lords[3].Do("GroupAction.doQuit");
        Lords[3].Do("GroupAction.join", "gid", Watchers);
        for (var i = 0; i < 3; i++)
            Server.Console.Run("applicant");
        Server.Console.Run(isWar ? "war open" : "join 90");
        // The lords do 40, 80, 120 and 160, so nobody ties and a lost or moved share changes the
        // rows.
        foreach (var (i, lord) in Lords.Index())
            Server.InTurn(() =>
            {
                var player = Server.Players.Take(lord.Player);
                if (isWar)
                    Server.Actions.Group<CrossWarActions>().Count(player, Deed.Defend, "", 40 * (i + 1));
                else
                    Server.Actions.Group<RealmSeasons>().Count(player, Deed.MonsterLevel, "5", 40 * (i + 1));
            });
        var end = Lords[0].Player.Notes.GetInt64($"events.{contest}.play_end");
        PassUntil(end + moment);
        var before = Standing();
        // Lords of the server have done for them what they have done, too.
        var own = Lords[0].Do("GroupAction.myGroup").GetString("group.gid");
        // Kicks the members without an account, who are the lords of the server, and leaves the
        // players' lords in the alliance.
        Lords[0].Do("GroupAction.doKick", "fid", string.Join(',', Lords[0].Do("GroupAction.member").GetSubJsonTreeList("member")
            .Select(static member => member.GetString("uid")).Where(key => !Server.Players.ByKey(key)!.HasAccount)));
        Assert.Equal(before, Standing());
        Lords[3].Do("GroupAction.doQuit");
        Assert.Equal(before, Standing());
        Lords[0].Do("GroupAction.doKick", "fid", Lords[2].Player.Key);
        Assert.Equal(before, Standing());
        // He doesn't take it along either.
        Lords[2].Do("GroupAction.join", "gid", Watchers);
        Assert.Equal(before, Standing());
        Lords[0].Do("GroupAction.doDismiss");
        // Only the lords of the server who did more for him don't do so any longer.
        Assert.Equal(before.Where(row => row.Alliance != own && row.Lord == ""), Standing().Where(static row => row.Lord == ""));

        // They come one after the other, and read the same of their kingdom.
        PassUntil(end + Span.Day);
        Assert.Single(Lords.ConvertAll(Verdict).Distinct());

        // Puts three rankings in one list; comparing it checks the order of the rows as well as
        // the points. Lords[1] asks because he is neither kicked nor leaves by himself.
        List<(string Alliance, string Lord, string Kingdom, long Points)> Standing() => [.. (isWar ? s_inWar : s_inRealm).SelectMany(type =>
            Lords[1].Do(isWar ? "CrossWarAction.rankCrossList" : "RankingAction.ancientHonorRank", "type", type)
                .GetSubJsonTreeList("rank_list")
                .Select(static row => (row.GetString("gid"), row.GetString("uid"), row.GetString("kid"), row.GetInt64("num"))))];

        // Gives the title of the war letter, won or lost, or else the kingdom's place from the
        // realm letter. Single fails if a lord got no such letter, or two.
        string Verdict(OtherLord lord)
        {
            var letter = lord.Do("MailAction.getMailInfo", "type", 0).GetTree("mail").Rows.Single(mail => isWar
                ? mail.Row.GetString("preview1.key") is "war_won_title" or "war_lost_title"
                : (mail.Row.GetString("preview1.key"), mail.Row.GetString("preview2.key")) is ("ancient_honor_place_title", "ancient_side_3"));
            return isWar ? letter.Row.GetString("preview1.key")
                : lord.Do("MailAction.readMail", "mail", letter.Id).GetStringList("content.replace")[0];
        }
    }
}
