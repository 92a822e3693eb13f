/*
 * Checks what members of an alliance keep, and what newcomers may not do, when alliances merge,
 * change leaders or end. The three lords begin in one alliance led by the first, and several tests
 * first scatter them. Many rules depend on how long someone has belonged, so the tests try a deed,
 * pass a week or more and try it again. Group, Posts, Land and Gold ask the server anew at each
 * call, so values to be compared must be taken before the change.
 */
using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>What friends have built together is theirs, whoever comes later and whomever they join.</summary>
public sealed class FoundersTests : AlliedLordsTest
{
    /// <summary>
    /// The first two are ids of alliances that exist from the start, the others are the refusals
    /// for newcomers and for those without a vote.
    /// </summary>
    const string Watchers = "101", Others = "102", New = "alliance_new_here", NoVoice = "vote_without_you";

    /// <summary>
    /// The merger is asked for once from each side. Leader and id are the same in both cases, so
    /// the outcome must be too.
    /// </summary>
    [Theory]
    [InlineData(0, 2)]
    [InlineData(2, 0)]
    public void Whoever_joins_forces_keeps_what_he_has(int asks, int answers)
    {
        // Asked and not insisted on, since the leader can't simply quit; he dismisses the alliance
        // on the next line.
        Lords.ForEach(static lord => lord.Ask("GroupAction.doQuit"));
        Lords[0].Do("GroupAction.doDismiss");
        // One of them has given to both.
        Lords[1].Do("GroupAction.join", "gid", Watchers);
        // Kept as a number, because he leaves this alliance before he gives to the next one.
        var given = Give();
        Lords[1].Do("GroupAction.doQuit");
        foreach (var (lord, gid) in Lords.Zip((string[])[Watchers, Others, Others]))
            lord.Do("GroupAction.join", "gid", gid);
        // The second gift goes to the other alliance. After the merger the list must show the sum
        // of both.
        given += Give();
        Server.Console.Run("post 9");
        // More than a week, so that nobody counts as new when the merger comes.
        PassUntil(Now + 8 * Span.Day);
        Assert.Equal([9, 8, 9], Posts());
        // Land and gold are added up over both alliances, to be compared with the single one
        // afterwards.
        var (land, joined, gold) = (Land(0).Count + Land(2).Count, Group(1).GetInt64("join_time"), Gold(0) + Gold(2));
        // One army stays in an ally's city and one at a flag. Both hosts must still be friends
        // after the merger.
        Send(Lords[1], MARCH_TP.MARCH_TP_HELP, Lords[2].Player);
        Send(Lords[2], MARCH_TP.MARCH_TP_DEF, Land(2)[0]["x"], Land(2)[0]["y"]);
        Pass(Span.Hour);
        Assert.Equal(2, Out.Count(static march => march.Phase == MarchTo.MARCH_TO_STAY));

        Server.InTurn(() => Server.Actions.Group<StudyActions>().MakeVeteran(Server.Players.Take(Lords[2].Player)));
        // The skill is started in the alliance that is given up, and its end must be found in the
        // one that remains.
        var feast = Lords[2].Do("GroupAction.setGroupSkill", "tech_id", "AT_FEAST").GetInt64("skill_end_time");
        Lords[answers].Do("GroupAction.setMerge", "open", 1);
        var (from, to) = (Group(asks).GetString("gid"), Group(answers).GetString("gid"));
        Lords[asks].Do("GroupAction.applyMerge", "gid", to, "leader_uidk", Lords[0].Player.Key, "new_gid", Watchers);
        Lords[answers].Do("GroupAction.agreeMerger", "gid", from);

        // Only one can lead, so the second leader goes down from 9 to 8 while the others keep
        // their posts.
        Assert.Equal([9, 8, 8], Posts());
        Assert.Equal((land, joined, gold, given), (Land(0).Count, Group(1).GetInt64("join_time"), Gold(0), Given()));
        Assert.Equal(feast, Lords[0].Do("GroupAction.techView").GetInt64("skill_end_time"));
        Pass(Span.Minute);
        // A minute later both armies are still where they were, so the merger has sent nobody
        // home.
        Assert.Equal(2, Out.Count(static march => march.Phase == MarchTo.MARCH_TO_STAY));
        // He has led some of them for a minute only.
        Assert.Equal(New, Lords[0].Ask("GroupAction.doDismiss").GetString("msg"));
        Assert.Equal(New, Lords[0].Ask("GroupAction.doKick", "fid", Lords[1].Player.Key).GetString("msg"));
        // Nor have his deputies known the others for longer.
        Assert.Equal(NoVoice, Lords[2].Ask("ImpeachAction.publish").GetString("msg"));
        PassUntil(Now + Span.Week);
        Lords[0].Do("GroupAction.doKick", "fid", Lords[1].Player.Key);

        long Give()
        {
            // Tries one study after another until one takes the gift, and stops there. It fails if
            // none does.
            Assert.Contains(Server.Tables["union_technology"].Values.OfType<JsonTree>().SelectMany(static field => field.Keys),
                study => Lords[1].Ask("GroupAction.doDonate", "tech_id", study, "type", 1, "num", 1).GetString("msg") == "ok");
            return Given();
        }

        // The lord must be in the list, otherwise Find returns null and the test fails here.
        long Given() => Lords[1].Do("RankingAction.donateRank", "type", 3).GetSubJsonTreeList("rank_list")
            .Find(row => row.GetString("uid") == Lords[1].Player.Key)!.GetInt64("num");
    }

    [Fact]
    public void Allies_whom_a_lord_gets_hear_of_his_rallies_at_once()
    {
        Lords[2].Do("GroupAction.doQuit");
        Lords[2].Do("GroupAction.create", "name", "Early Birds", "shortName", "EAR", "img", "BAN1", "lang", "en");
        Lords[2].Do("GroupAction.setMerge", "open", 1);
        PassUntil(Now + 8 * Span.Day);
        // The founder named by the other alliance serves as the target of the rally.
        var foe = Server.Players.ByKey(Lords[0].Do("GroupAction.viewInfo", "gid", Others).GetString("group.cuid"))!;
        Send(Lords[0], MARCH_TP.MARCH_TP_MASS_PUBLISH, foe, "lastTime", Server.Tables["tolvar_aggregation"]["4"]);
        var (from, to) = (Group(0)["gid"], Group(2)["gid"]);
        Lords[0].Do("GroupAction.applyMerge", "gid", to, "leader_uidk", Lords[0].Player.Key, "new_gid", to);
        Lords[2].Do("GroupAction.agreeMerger", "gid", from);
        // The rally was called before the merger, so the merger itself must bring the news. Only
        // the latest view counts, since earlier ones may be empty.
        Assert.Single(Lords[2].Hear(ZemMsgNo.ACK_MASS_GROUPWAR_VIEW)[^1].GetSubJsonTreeList("massList"));
    }

    [Fact]
    public void Whoever_is_new_ends_nothing_that_others_had_before_him()
    {
        var (founder, friend, stranger) = (Lords[0], Lords[1], Lords[2]);
        stranger.Do("GroupAction.doQuit");
        PassUntil(Now + 10 * Span.Day);
        stranger.Do("GroupAction.join", "gid", Group(0)["gid"]);
        // The friend gets a lower post than the newcomer, so that a refusal below can't come from
        // rank.
        founder.Do("GroupAction.setGrade", "fid", friend.Player.Key, "grade", 6);
        founder.Do("GroupAction.setGrade", "fid", stranger.Player.Key, "grade", 8);
        Refuse(("GroupAction.doKick", ["fid", friend.Player.Key]), ("GroupAction.setGrade", ["fid", friend.Player.Key, "grade", 1]));
        Assert.Equal(NoVoice, stranger.Ask("ImpeachAction.publish").GetString("msg"));

        founder.Do("GroupAction.doTransfer", "type", "yes", "fid", stranger.Player.Key);
        // Even as leader he can't remove the founder, end the alliance or move it while he is new.
        Refuse(("GroupAction.doKick", ["fid", founder.Player.Key]), ("GroupAction.setGrade", ["fid", founder.Player.Key, "grade", 1]),
            ("GroupAction.doDismiss", []), ("GroupAction.changeKid", []));
        // That is time enough for those who want another leader.
        founder.Do("ImpeachAction.publish");
        // While the vote runs he can't pass the post on and so escape it.
        Assert.Equal("vote_runs", stranger.Ask("GroupAction.doTransfer", "type", "yes", "fid", friend.Player.Key).GetString("msg"));
        friend.Do("ImpeachAction.vote", "type", 1);
        // The vote lasts a day, and 60 more make sure that it has been counted.
        PassUntil(Now + Span.Day + 60);
        // The founder leads again, and the newcomer is back at 8.
        Assert.Equal([9, 6, 8], Posts());

        founder.Do("GroupAction.doTransfer", "type", "yes", "fid", stranger.Player.Key);
        // The same deed that was refused above works after a week, so the refusal was about time
        // and not about the person.
        PassUntil(Now + Span.Week);
        stranger.Do("GroupAction.doDismiss");

        // Each deed must fail for being new. Another refusal would not do.
        void Refuse(params (string Action, object[] Arguments)[] deeds) =>
            Assert.All(deeds, deed => Assert.Equal(New, stranger.Ask(deed.Action, deed.Arguments).GetString("msg")));
    }

    /// <summary>Votes are 1 for a new leader, 2 against him, 0 for none. The founder is the first, the caller the second.</summary>
    [Theory]
    [InlineData(0, 0, 9)]
    [InlineData(2, 2, 9)]
    [InlineData(0, 1, 8)]
    [InlineData(1, 0, 8)]
    public void Most_of_the_players_decide_who_leads_them(int founder, int friend, int post)
    {
        Lords[0].Do("GroupAction.setGrade", "fid", Lords[1].Player.Key, "grade", 8);
        PassUntil(Now + 8 * Span.Day);
        Lords[1].Do("ImpeachAction.publish");
        // The caller has 0 here and casts no vote, but his call counts for him. With one more vote
        // he has two of three and wins; alone he doesn't.
        foreach (var (lord, vote) in Lords.Zip((int[])[founder, 0, friend]).Where(static one => one.Second > 0))
            lord.Do("ImpeachAction.vote", "type", vote);
        PassUntil(Now + Span.Day + 60);
        Assert.Equal(post, Group(0).GetInt("status"));
        // After a lost vote he has to wait. After a won one the founder is at 8 and the refusal is
        // another.
        Assert.Equal(post == 9 ? "vote_again_later" : "msg_code_208", Lords[1].Ask("ImpeachAction.publish").GetString("msg"));
    }

    [Fact]
    public void Only_who_belonged_to_a_leader_when_he_went_away_may_take_his_place()
    {
        Lords[2].Do("GroupAction.doQuit");
        Pass(Span.Minute);
        // Shows himself a last time before his connection ends, so that his absence starts here.
        Lords[0].Do("GroupAction.myGroup");
        Lords[0].Player.Gate!.End();
        PassUntil(Now + 8 * Span.Day);
        // Joins only after the leader has been away for eight days, so he never belonged to him
        // while he was there.
        Lords[2].Do("GroupAction.join", "gid", Group(1)["gid"]);
        Assert.Equal((1, 0), (MayLead(1), MayLead(2)));
        Assert.Equal(New, Lords[2].Ask("GroupAction.leaderManager").GetString("msg"));
        Lords[1].Do("GroupAction.leaderManager");
        // The old leader falls to 8, and the third stays at 1.
        Assert.Equal([8, 9, 1], Posts());

        // He goes too, shortly after the third has come. When nobody returns, that one needn't wait for ever.
        Lords[1].Player.Gate!.End();
        PassUntil(Now + 8 * Span.Day);
        Assert.Equal(0, MayLead(2));
        // With the eight days before, that makes 31 since the second one went, and now even the
        // third may lead.
        PassUntil(Now + 23 * Span.Day);
        Assert.Equal(1, MayLead(2));

        int MayLead(int lord) => Lords[lord].Do("GroupAction.myGroup").GetInt("leader_manager");
    }

    [Fact]
    public void Who_has_just_joined_guards_a_flag_with_his_friends_and_not_in_their_place()
    {
        Lords.ForEach(static lord => lord.Ask("GroupAction.doQuit"));
        Lords[0].Do("GroupAction.doDismiss");
        Lords[0].Do("GroupAction.join", "gid", Others);
        // Gives the first lord the leader's post and lets a day pass before the other joins, so
        // that only the other is new.
        Server.Console.Run("post 9");
        Pass(Span.Day);
        Lords[1].Do("GroupAction.join", "gid", Others);
        var (k, x, y) = (Lords[0].Player.State["k"], Land(0)[0]["x"], Land(0)[0]["y"]);
        Send(Lords[0], MARCH_TP.MARCH_TP_DEF, x, y);
        Send(Lords[1], MARCH_TP.MARCH_TP_DEF, x, y);
        // Asked once as they set out and once after an hour, since the answer must not change when
        // the newcomer arrives.
        Assert.Equal(Lords[0].Player.Key, Leader());
        Pass(Span.Hour);
        Assert.Equal(Lords[0].Player.Key, Leader());

        // Where he was first he leads, but the others stay as long as they want to.
        Lords[0].Say(ZemMsgNo.REQ_GROUP_BUILD_BACK, "k", k, "x", x, "y", y);
        Pass(Span.Hour);
        // He returns behind the one who stayed, and so that one leads now.
        Send(Lords[0], MARCH_TP.MARCH_TP_GUILD_BUILD, x, y);
        Pass(Span.Hour);
        Assert.Equal(Lords[1].Player.Key, Leader());
        // Empties what has come so far, so that the list below holds only the two refusals that
        // follow.
        Lords[1].Hear(ZemMsgNo.ACK_ERR);
        Lords[1].Say(ZemMsgNo.REQ_GROUP_BUILD_REPATRIATE, "k", k, "x", x, "y", y, "uid", Lords[0].Player.Key);
        Lords[1].Say(ZemMsgNo.REQ_GROUP_BUILD_DISMISS, "k", k, "x", x, "y", y);
        Assert.Equal([New, New], Lords[1].Hear(ZemMsgNo.ACK_ERR).Select(static refusal => refusal.GetString("code")));
        // Neither command has sent anyone home.
        Assert.Equal(2, Out.Count(static march => march.Phase == MarchTo.MARCH_TO_STAY));

        string Leader()
        {
            Lords[0].Say(ZemMsgNo.REQ_GROUP_BUILD_VIEW, "k", k, "x", x, "y", y);
            return Lords[0].Hear(ZemMsgNo.ACK_GROUP_BUILD_VIEW)[^1].GetString("publisher.uid");
        }
    }

    [Fact]
    public void Nobody_escapes_from_those_who_attack_him_by_joining_them()
    {
        var victim = Lords[2];
        victim.Do("GroupAction.doQuit");
        Lords[0].Do("GroupAction.inviteUid", "fidk", victim.Player.Key);
        Pass(Span.Minute);
        Send(Lords[0], MARCH_TP.MARCH_TP_ATK_PLAYER, victim.Player);
        // If the answer had no such entry, the default of 1 would make the check fail.
        Assert.Equal(0, victim.Do("GroupAction.join", "gid", Group(0)["gid"]).GetInt("pass", 1));
        PassUntil(Out.Single().End);
        // The letter shows that the battle was fought and the attack didn't turn back.
        Assert.NotEmpty(victim.Do("MailAction.getMailInfo", "type", (int)EnumEmailType.BattleEmail).GetTree("mail"));
        // With the attack over, the same request lets him in.
        Assert.Equal(1, victim.Do("GroupAction.join", "gid", Group(0)["gid"]).GetInt("pass"));
    }

    /// <summary>Friends would take another alliance for theirs.</summary>
    [Fact]
    public void Nobody_gets_the_name_that_an_alliance_has_just_given_up()
    {
        Lords[2].Do("GroupAction.doQuit");
        Lords[0].Do("GroupAction.changeName", "type", 2, "name", "Night Owls");
        Assert.Equal("alliance_name_taken", Found());
        // The old name is free after 31 days, so the third lord can found his own alliance under
        // it.
        PassUntil(Now + 31 * Span.Day);
        Assert.Equal("ok", Found());

        // So it is with a name that is gone since two alliances are one.
        var (owls, friends) = (Group(0).GetString("gid"), Group(2).GetString("gid"));
        PassUntil(Now + Span.Week);
        Lords[2].Do("GroupAction.setMerge", "open", 1);
        // The first lord asks, but the merged alliance goes on under his own id, so it is the
        // other's name that is given up.
        Lords[0].Do("GroupAction.applyMerge", "gid", friends, "leader_uidk", Lords[0].Player.Key, "new_gid", owls);
        Lords[2].Do("GroupAction.agreeMerger", "gid", owls);
        Lords[2].Do("GroupAction.doQuit");
        // He had founded that alliance himself, but has left the merged one, to which the name now
        // belongs.
        Assert.Equal("alliance_name_taken", Found());

        // When that one ends too, only who belonged to it may go on under its name.
        PassUntil(Now + Span.Week);
        Lords[0].Do("GroupAction.doDismiss");
        Assert.Equal("alliance_name_taken", Found());
        // The second lord was a member until the end, so the name is open to him though not to the
        // third.
        Assert.Equal("ok", Found(by: 1));

        string Found(int by = 2) => Lords[by].Ask("GroupAction.create", "name", "Three Friends", "shortName", "NEW", "img", "BAN1", "lang", "en")
            .GetString("msg");
    }

    /// <summary>
    /// If the caller quits, his army, the one that joined it and his cart turn back, which makes
    /// three. If the one who joined quits, only his army and his cart do, and the rally marches on.
    /// </summary>
    [Theory]
    [InlineData(1, 3)]
    [InlineData(2, 2)]
    public void Nobody_leads_the_armies_of_his_friends_for_others_or_fights_with_them_against_these(int lord, int back)
    {
        var foe = Server.Players.ByKey(Lords[0].Do("GroupAction.viewInfo", "gid", Others).GetString("group.cuid"))!;
        Send(Lords[1], MARCH_TP.MARCH_TP_MASS_PUBLISH, foe, "lastTime", Server.Tables["tolvar_aggregation"]["1"]);
        Send(Lords[2], MARCH_TP.MARCH_TP_MASS_JOIN, Lords[1].Player, "massId", Out.Single().Id);
        // One past the latest end, so that the rally has gathered and is on its way to the enemy.
        PassUntil(Out.Max(static march => march.End) + 1);
        // A cart to an ally turns back, too.
        Lords[lord].Say(ZemMsgNo.REQ_MARCH_OUT, "k", foe.State["k"], "x", Lords[0].Player.State["x"], "y", Lords[0].Player.State["y"],
            "tp", (int)MARCH_TP.MARCH_TP_TRANSPORT, "formation", new JsonTree(), "resources", new List<JsonTree>
            {
                JsonTree.Create("k", "R", "v", Server.Tables["tolvar_rule"].GetInt("union_carry_limit")),
            });
        // All must still be on the way out, or the count below would take in armies that were
        // returning anyway.
        Assert.All(Out, static march => Assert.Equal(MarchTo.MARCH_TO_OUT, march.Phase));
        Lords[lord].Do("GroupAction.doQuit");
        Assert.Equal(back, Out.Count(march => Lords.Exists(one => one.Id == march.Owner) && march.Phase == MarchTo.MARCH_TO_BACK));
    }

    /// <summary>He has played for them for days. Others play on for them, or their leader ends it all.</summary>
    [Theory]
    [InlineData(false, 2)]
    [InlineData(false, 25)]
    [InlineData(true, 25)]
    public void Whoever_is_dismissed_shortly_before_the_prizes_come_has_his_share(bool areAll, int hours)
    {
        Lords[0].Do("GroupAction.setGrade", "fid", Lords[1].Player.Key, "grade", 8);
        // In the next round all play for their friends.
        Server.Console.Run("events LEAGUE end");
        // A round that begins now has all three as members from its first day.
        Server.Console.Run("events LEAGUE start");
        var end = Lords[2].Do("GroupActivityAction.Info").GetInt64("reward_time");
        // The cases lie on both sides of the last day: 2 hours and 25 hours before the prizes.
        PassUntil(end - hours * Span.Hour);
        Server.Console.Run("merit 60000");
        if (areAll)
            Lords[0].Do("GroupAction.doDismiss");
        else
            Lords[1].Do("GroupAction.doKick", "fid", Lords[2].Player.Key);
        // Others whom he only visits by then take nothing from him.
        foreach (var gid in (string[])[Others, Watchers])
        {
            Lords[2].Do("GroupAction.join", "gid", gid);
            Lords[2].Do("GroupAction.doQuit");
        }
        PassUntil(end + 5 * Span.Day);
        // Keys are cut at the end, so "union_tasks_left_title" becomes "union_tasks_left". Several
        // letters of one kind count as one, and sorting makes their order of arrival irrelevant.
        Assert.Equal(["union_tasks_left", "union_tasks_member", "union_tasks_place"], Lords[2].Do("MailAction.getMailInfo", "type", 0)
            .GetTree("mail").Rows.Select(static mail => mail.Row.GetString("preview1.key")).Where(static key => key.StartsWith("union_tasks"))
            .Select(static key => key[..^"_title".Length]).Distinct().Order());
    }

    /// <summary>It ends hours before they would have won.</summary>
    [Theory]
    [InlineData("UNION_BATTLE", "score", 0, "union_battle_week_")]
    [InlineData("CROSS_WAR", "score", 0, "war_alliance_place")]
    [InlineData("ANCIENT", "honor", 1, "ancient_side_2")]
    public void What_an_alliance_stands_for_on_the_last_day_comes_to_its_members_although_it_has_ended(
        string what, string score, int daysOfRest, string letter)
    {
        Server.Console.Run($"events {what} start");
        // Each lord gets the same score written straight into his notes, so that there is
        // something to reward without playing.
        Lords.ForEach(lord => Server.InTurn(() => Server.Players.Take(lord.Player).Notes.SetInt($"events.{what}.{score}", 9000)));
        // Where a day of rest follows the contest, the last day of play lies that much before the
        // end in the notes.
        var end = Lords[1].Player.Notes.GetInt64($"events.{what}.play_end") - daysOfRest * Span.Day;
        PassUntil(end - 5 * Span.Hour);
        // Counted before the alliance ends, so that earlier letters don't matter and exactly one
        // more is asked for.
        var before = Letters();
        Lords[0].Do("GroupAction.doDismiss");
        PassUntil(end + 2 * Span.Day);
        Assert.Equal(before + 1, Letters());

        // Searches the whole text of a letter, as the given name may be only the beginning of a
        // key.
        int Letters() => Lords[1].Do("MailAction.getMailInfo", "type", 0).GetTree("mail").Rows
            .Count(mail => $"{mail.Row}".Contains(letter));
    }

    long Gold(int lord) => Lords[lord].Do("GroupAction.groupWarehouseView").GetInt64("warehouseView.UG.speed");

    List<JsonTree> Land(int lord) => Lords[lord].Do("GroupAction.groupBuildView").GetSubJsonTreeList("flag");

    /// <summary>
    /// Each lord reports his own post, so lords of different alliances can be compared in one list.
    /// </summary>
    List<int> Posts() => [.. Enumerable.Range(0, 3).Select(lord => Group(lord).GetInt("status"))];

    JsonTree Group(int lord) => Lords[lord].Do("GroupAction.myGroup").GetTree("group");
}
