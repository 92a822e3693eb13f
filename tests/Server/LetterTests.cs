/*
 * Checks which letters lords find after others have acted on them: titles taken, captives pardoned
 * or freed, grades changed, mails to all. The lords come from the base class as Lords, and each
 * test gives them roles by their index. Letters reads the title keys of a lord's mails as a set,
 * so it tells which kinds are there but not how many.
 */
namespace Crownmere.Tests.Server;

/// <summary>What one lord takes from another who is away stands in a letter.</summary>
public sealed class LetterTests : AlliedLordsTest
{
    [Fact]
    public void Whoever_loses_something_while_he_is_away_reads_who_has_taken_it()
    {
        var (leader, friend) = (Lords[0], Lords[1]);
        Server.Console.Run("win 100");
        friend.Player.Gate!.End();
        leader.Do("GroupAction.setGrade", "fid", friend.Player.Key, "grade", 8);
        leader.Do("GroupAction.setGroupTitle", "fuidk", friend.Player.Key, "title_id", 1);
        leader.Do("GroupAction.cleanGroupTitle", "fuidk", friend.Player.Key, "title_id", 1);
        var king = Lords.Single(static lord => lord.Player.State.GetInt("lord.titleId") == 1);
        king.Do("WorldwarAction.kingdomPardon", "k", king.Player.State["k"]);
        // The first set must be contained in the second, so other letters may lie there too.
        Assert.Superset(new HashSet<string>(["court_title_taken_title", "captives_pardoned_title"]), Letters(friend));
    }

    [Fact]
    public void What_an_ally_causes_again_and_again_pushes_out_no_other_letters()
    {
        var friend = Lords[1];
        friend.Player.Gate!.End();
        var before = Letters(friend);
        // The grade goes 6, 7, 6 and so on, so each call after the first really changes it.
        for (var i = 0; i < 201; i++)
            Lords[0].Do("GroupAction.setGrade", "fid", friend.Player.Key, "grade", 6 + i % 2);
        Assert.Superset(before, Letters(friend));
    }

    /// <summary>
    /// The count is that of the rescuers, and the flag says whether the captive marches himself.
    /// One army attacks alone, two make a rally: (2, false) is a rally of two rescuers, (1, true)
    /// one that the captive leads, and (0, true) the captive on his own.
    /// </summary>
    [Theory]
    [InlineData(1, false)]
    [InlineData(2, false)]
    [InlineData(1, true)]
    [InlineData(0, true)]
    public void Whoever_frees_a_lord_reads_what_he_has_earned(int count, bool isHeThere)
    {
        const int Reward = 100;
        var (captive, rescuers) = (Lords[0].Player, Lords[1..(1 + count)]);
        Server.Console.Run("seize");
        Lords[0].Do("WorldwarAction.prisonReward", "num", Reward);
        var captor = Server.Players.ByKey(captive.State.GetString("lord.jail.uid"))!;
        // The captor is left without soldiers, so that his defence doesn't decide the fight.
        Server.InTurn(() => Server.Players.Take(captor).State.GetSubJsonTreeList("soldier_list")
            .ForEach(static kind => (kind["sum"], kind["curnum"]) = (0L, 0L)));
        var gold = rescuers.ConvertAll(static lord => lord.Player.Count("G"));
        // The captive comes first, because the first army attacks or calls the rally.
        var armies = isHeThere ? [Lords[0], .. rescuers] : rescuers;
        Send(armies[0], armies.Count == 1 ? MARCH_TP.MARCH_TP_ATK_PLAYER : MARCH_TP.MARCH_TP_MASS_PUBLISH, captor,
            "lastTime", Server.Tables["tolvar_aggregation"]["4"]);
        // No case has more than two armies, so this runs at most once, while the rally is the only
        // march that is out.
        foreach (var ally in armies.Skip(1))
            Send(ally, MARCH_TP.MARCH_TP_MASS_JOIN, armies[0].Player, "massId", Out.Single().Id);
        // Jumps to one second after the earliest end, again and again, until no march is in any
        // phase but the way back.
        while (Out.Any(static march => march.Phase != MarchTo.MARCH_TO_BACK))
            Pass(Out.Min(static march => march.End) + 1 - Now);
        Assert.Equal(1, captive.State.GetInt("lord.lordState"));
        // Rescuers share the reward: 100 for one, 50 each for two. With none the list is empty, so
        // the division by zero is never reached.
        Assert.All(rescuers.Zip(gold), one => Assert.True(one.First.Player.Count("G") >= one.Second + Reward / count));
        Assert.All(rescuers, static lord => Assert.Contains("lord_freed_title", Letters(lord)));
        Assert.Contains(isHeThere ? "lord_broke_out_title" : "lord_rescued_title", Letters(Lords[0]));
    }

    [Fact]
    public void Whatever_an_ally_writes_to_all_is_one_mail_and_none_for_who_has_blocked_him()
    {
        const int Many = 201;
        Lords[2].Do("MailAction.writeMail", "tp", 1, "fidk", Lords[1].Player.Key, "title", "", "content", "See you at eight.");
        Lords[2].Do("UserAction.blackAdd", "uid", Lords[0].Player.Key);
        for (var i = 0; i < Many; i++)
            Lords[0].Do("MailAction.writeMail", "tp", 2, "title", "", "content", $"Charge! {i}");
        // Of 201 mails to all, only the last text shows, "Charge! 200". The order counts here as
        // well.
        Assert.Equal(["See you at eight.", $"Charge! {Many - 1}"], Own(Lords[1]));
        Assert.Equal(["See you at eight."], Own(Lords[2]));

        static IEnumerable<string> Own(OtherLord lord) => lord.Do("MailAction.getMailInfo", "type", (int)EnumEmailType.OwnEmail)
            .GetTree("mail").Rows.Select(static mail => mail.Row.GetString("preview2.key"))
            .Where(static line => line.Contains("eight") || line.Contains("Charge"));
    }

    static HashSet<string> Letters(OtherLord lord) => [.. lord.Do("MailAction.getMailInfo", "type", 0).GetTree("mail").Rows.Select(
        static mail => mail.Row.GetString("preview1.key"))];
}
