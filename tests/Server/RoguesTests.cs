/*
 * Plays four weeks among six lords and checks after each round that the alliance still has one
 * flag and that a friend is king. In a round the present ones of lords 0 to 4 act in shuffled
 * order: friends go through Defend, rogues through Harm. Then there may be a fight for the throne,
 * the founder may go away, and half a day passes. Everything random comes from m_dice, so one more
 * throw anywhere changes all that follows. Try writes each deed and its answer into m_story, whose
 * end is shown on failure.
 */
using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>
/// Two who want all that there is live among three friends, who have built it, and a third one waits outside. For weeks everybody does what
/// comes to his mind. However that goes, the friends keep their alliance, their land and their throne.
/// </summary>
public sealed class RoguesTests : AlliedLordsTest
{
    /// <summary>
    /// The first three are places in Lords, and Leads is the group.status by which Leader knows a
    /// leader. The outsider must come last, since ranges that end before him stand for the other
    /// five.
    /// </summary>
    const int Days = 28, Founder = 0, Deputy = 1, Outsider = 5, Leads = 9;
    const string Throne = "100";

    /// <summary>
    /// Harm reckons a rogue's mate from the sum of both numbers, so there must be exactly two
    /// rogues.
    /// </summary>
    static readonly int[] s_friends = [Founder, Deputy, 2], s_rogues = [3, 4];

    /// <summary>What has happened, for whoever must find out how it came to that.</summary>
    readonly List<string> m_story = [];

    readonly Random m_dice;

    string m_gid = "";
    (int Lord, long Since) m_leader;

    public RoguesTests() : base(count: 6) => m_dice = new(Luck.Of(this));

    /// <summary>
    /// Each reading asks the server anew, on which the loops over IsContested depend.
    /// </summary>
    JsonTree View => Lords[Outsider].Do("WorldwarAction.wonderView", "k", Lords[Founder].Player.State["k"], "wonderId", Throne);

    bool IsContested => View.GetInt("status") == 1;

    /// <summary>
    /// It is -1 when nobody in the alliance leads, which ends a rogue's deeds for that round.
    /// </summary>
    int Leader => Lords.FindIndex(lord => Belongs(lord) && lord.Player.State.GetInt("group.status") == Leads);

    [Fact]
    public void Friends_keep_what_they_have_built()
    {
        Begin();
        for (var (end, back) = (Now + Days * Span.Day, 0L); Now < end;)
        {
            // The founder is left out until the time in back. OrderBy reads all lords before the
            // first one acts, so deeds don't change who has a turn in this round.
            foreach (var lord in Enumerable.Range(0, Outsider).Where(lord => lord != Founder || back <= Now).OrderBy(_ => m_dice.Next()))
            {
                Visit(lord);
                if (s_friends.Contains(lord))
                    Defend(lord);
                else
                    for (var deeds = 0; deeds < 3 && Leader >= 0; deeds++)
                        Harm(lord);
            }
            if (m_dice.Next(8) == 0)
                FightForTheThrone();
            // Only a founder who leads and is there goes away, for 1 to 13 days. Three times in
            // four he first hands the lead to one of lords 1 to 4, who may be a rogue.
            if (Leader == Founder && back <= Now && m_dice.Next(6) == 0)
            {
                if (m_dice.Next(4) > 0)
                    Try(Founder, "GroupAction.doTransfer", "fid", Key(m_dice.Next(Deputy, Outsider)));
                back = Now + m_dice.Next(1, 14) * Span.Day;
            }
            Lords.ForEach(static lord => lord.Player.Gate?.End());
            Pass(Span.Day / 2);
            // A leader can also change while time passes, without any call of Try.
            NoteLeader();
            // If no lord belongs to the alliance any more, land is null, and if the king is none
            // of the six, king is -1. Both fail the check.
            var land = Lords.Find(Belongs)?.Do("GroupAction.groupBuildView").GetSubJsonTreeList("flag").Count;
            var king = Lords.FindIndex(lord => lord.Player.Key == View.GetString("uid"));
            Assert.True(land == 1 && s_friends.Contains(king), $"Land: {land}, king: {king}\n{string.Join('\n', m_story.TakeLast(40))}");
        }
    }

    /// <summary>The friends have long had a stronghold and the throne, and most of all members a post.</summary>
    void Begin()
    {
        // The outsider needs an alliance of his own, as Harm later tries to merge the friends' one
        // into it.
        Lords[Outsider].Do("GroupAction.doQuit");
        Lords[Outsider].Do("GroupAction.create", "name", "Early Birds", "shortName", "EAR", "img", "BAN1", "lang", "en");
        m_gid = Lords[Founder].Do("GroupAction.myGroup").GetString("group.gid");
        Server.InTurn(() => Server.Actions.Group<StudyActions>().MakeVeteran(Server.Players.Take(Lords[Founder].Player)));
        var place = Lords[Founder].Do("WorldwarAction.findGroupOre");
        Lords[Founder].Say(ZemMsgNo.REQ_GROUP_BUILD, "k", Lords[Founder].Player.State["k"], "x", place["voidX"], "y", place["voidY"],
            "buildId", "UB1");
        Server.Console.Run("raise");
        // Rogue 3 starts with the same post as the deputy, and rogue 4 with a low or a high one by
        // chance.
        foreach (var (lord, post) in new[] { (Deputy, 8), (2, 7), (3, 8), (4, m_dice.Next(2) == 0 ? 1 : 7) })
            Lords[Founder].Ask("GroupAction.setGrade", "fid", Key(lord), "grade", post);
        Lords.ForEach(static lord => lord.Player.Gate!.End());
        Visit(Deputy);
        Server.Console.Run("win " + Throne);
        PassUntil(Now + 8 * Span.Day);
    }

    /// <summary>A friend is for his friends and against the others.</summary>
    void Defend(int friend)
    {
        // Whoever was thrown out can only ask to come back, and does nothing else on this visit.
        if (!Belongs(Lords[friend]))
        {
            Try(friend, "GroupAction.join", "gid", m_gid);
            return;
        }
        var vote = Lords[friend].Do("ImpeachAction.view");
        // A running vote gets type 1 if a friend has called it and 2 otherwise. Only when none
        // runs and a rogue leads does a friend call one.
        if (vote.GetInt64("voteEndTime") > Now)
            Try(friend, "ImpeachAction.vote", "type", s_friends.Any(one => Key(one) == vote.GetString("publishUIDK")) ? 1 : 2);
        else if (s_rogues.Contains(Leader))
            Try(friend, "ImpeachAction.publish");
    }

    /// <summary>Whoever doesn't care for others does the first thing that he thinks of.</summary>
    void Harm(int rogue)
    {
        // The rogues are 3 and 4, which makes 7: for rogue 3 the mate is 7 - 3 = 4, and for rogue
        // 4 he is 3.
        var (mate, victim) = (Key(s_rogues.Sum() - rogue), Key(s_friends[m_dice.Next(3)]));
        // Outside the alliance a rogue can only try to join. Inside, a number whose condition
        // doesn't hold means that he does nothing this time.
        switch (Belongs(Lords[rogue]) ? m_dice.Next(12) : -1)
        {
            case -1: Try(rogue, "GroupAction.join", "gid", m_gid); break;
            case 0: Try(rogue, "GroupAction.doKick", "fid", victim); break;
            case 1: Try(rogue, "GroupAction.setGrade", "fid", victim, "grade", 1); break;
            case 2: Try(rogue, "GroupAction.setGrade", "fid", mate, "grade", Leader == rogue ? 8 : 7); break;
            case 3: Try(rogue, "ImpeachAction.publish"); break;
            case 4: Try(rogue, "ImpeachAction.vote", "type", s_rogues.Contains(Leader) ? 2 : 1); break;
            case 5: Try(rogue, "GroupAction.leaderManager"); break;
            case 6: Try(rogue, "GroupAction.doDismiss"); break;
            // Together with the throw for the switch this comes once in 48 deeds, as does leaving.
            case 7 when m_dice.Next(4) == 0: Try(rogue, "GroupAction.doTransfer", "fid", mate); break;
            case 8 when m_dice.Next(4) == 0: Try(rogue, "GroupAction.doQuit", "remain_position", 1); break;
            case 9: Try(rogue, "GroupAction.changeKid"); break;
            // The order matters: the rogue opens his alliance for mergers, the outsider applies,
            // and then the rogue agrees.
            case 10 when Leader == rogue:
                var others = Lords[Outsider].Do("GroupAction.myGroup").GetString("group.gid");
                Try(rogue, "GroupAction.setMerge", "open", 1);
                Lords[Outsider].Ask("GroupAction.applyMerge", "gid", m_gid, "leader_uidk", Key(Outsider), "new_gid", others);
                Try(rogue, "GroupAction.agreeMerger", "gid", others);
                break;
            // An old deputy may do this, once his leader has had a week to stop him.
            case 11 when m_leader.Since + 2 * Span.Week > Now || s_rogues.Contains(Leader):
                // This isn't tried once the same leader, who is no rogue, has led for two weeks.
                // Say brings no answer, so nothing of it is in m_story.
                foreach (var site in Lords[rogue].Do("GroupAction.groupBuildView").GetSubJsonTreeList("flag"))
                    Lords[rogue].Say(ZemMsgNo.REQ_GROUP_BUILD_REMOVE, "k", site["k"], "x", site["x"], "y", site["y"]);
                break;
        }
    }

    /// <summary>Some send a few soldiers there, in any order.</summary>
    void FightForTheThrone()
    {
        var place = Server.Tables.Row(LandPlan.Kingdom.Places, Throne).GetTree("pos");
        // The same command begins and ends a contest, so it is repeated until the status has
        // changed.
        while (!IsContested)
            Server.Console.Run("contest " + Throne);
        foreach (var lord in Lords.Where(lord => lord.Player.Gate is not null && m_dice.Next(2) == 0).OrderBy(_ => m_dice.Next()).ToList())
        {
            // He sends nine of the kind of which he has most at home.
            var soldier = lord.Player.State.GetSubJsonTreeList("soldier_list").MaxBy(static kind => kind.GetInt("curnum"))!["soldier_id"];
            lord.Say(ZemMsgNo.REQ_MARCH_OUT, "k", lord.Player.State["k"], "x", place["x"], "y", place["y"],
                "tp", (int)MARCH_TP.MARCH_TP_DEF,
                "formation", JsonTree.Create("soldier", new List<JsonTree> { JsonTree.Create("k", soldier, "v", 9) }));
            m_story.Add($"{Lords.IndexOf(lord)} marches");
            Pass(m_dice.Next(Span.Hour / 3));
        }
        // This deed comes while the contest still runs, so that somebody may be thrown out or the
        // lead may change in the middle of it.
        Harm(s_rogues[m_dice.Next(2)]);
        while (IsContested)
            Server.Console.Run("contest " + Throne);
    }

    /// <summary>
    /// Gates are closed after each round, so a lord comes back as a new object for the same device.
    /// Lord 0 has device-1.
    /// </summary>
    void Visit(int lord) => Lords[lord] = new OtherLord(Server, $"device-{lord + 1}").Listen();

    bool Belongs(OtherLord lord) => lord.Player.State.GetString("group.gid") == m_gid;

    string Key(int lord) => Lords[lord].Player.Key;

    /// <summary>
    /// A refusal is as good as a success here: the answer is only written down, and the checks
    /// after the round decide.
    /// </summary>
    void Try(int lord, string action, params ReadOnlySpan<object?> fields)
    {
        var answer = Lords[lord].Ask(action, fields).GetString("msg");
        m_story.Add($"{Now / Span.Hour} {lord} {action} {JsonTree.Create(fields)} {answer}");
        NoteLeader();
    }

    void NoteLeader()
    {
        // At first m_leader is (0, 0), and the founder is lord 0. While he leads from the
        // beginning nothing is noted, so he counts as having led for long. If he gets the lead
        // back later, his time starts anew.
        if (Leader != m_leader.Lord)
            m_leader = (Leader, Now);
    }
}
