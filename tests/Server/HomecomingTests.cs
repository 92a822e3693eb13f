using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>However a land, a contest or a stay ends: all lords get into their cities, and every army is at home, once.</summary>
public sealed class HomecomingTests : AlliedLordsTest
{
    const int Ancient = 90;

    [Fact]
    public void Two_who_stand_by_a_friend_come_home_with_him_when_the_realm_closes()
    {
        Server.Console.Run($"join {Ancient}");
        PassUntil(SeasonEnd - Span.Hour);
        var before = Soldiers();
        foreach (var friend in Lords.Skip(1))
            Send(friend, MARCH_TP.MARCH_TP_HELP, Lords[0].Player);
        Pass(Span.Hour / 2);
        Assert.Equal(2, Out.Count(static march => march.Phase == MarchTo.MARCH_TO_STAY));
        AssertAllAreHomeAfter(SeasonEnd, before);
    }

    /// <summary>He isn't booked in twice, once with the realm and once as an army that arrives.</summary>
    [Fact]
    public void Who_comes_home_in_the_second_in_which_the_realm_closes_is_there_once()
    {
        Server.Console.Run($"join {Ancient}");
        PassUntil(SeasonEnd - Span.Hour);
        var (before, end) = (Soldiers(), SeasonEnd);
        Send(Lords[1], MARCH_TP.MARCH_TP_HELP, Lords[0].Player);
        Pass(Span.Hour / 2);
        Lords[1].Say(ZemMsgNo.REQ_MARCH_BACK_HELP, "marchId", Out.Single().Id);
        Server.InTurn(() => Server.Agenda.Take(Out.Single().Notes.GetString("entry")).State["time"] = end);
        AssertAllAreHomeAfter(end, before);
    }

    long SeasonEnd => Server.Agenda.All.Where(static entry => entry.Method == "Realms.Close").Max(static entry => entry.Time);

    /// <summary>All soldiers of the three, wherever they are.</summary>
    List<string> Soldiers() => [.. Lords.SelectMany(static lord => lord.Player.State.GetSubJsonTreeList("soldier_list").Select(kind =>
        $"{lord.Id} {kind["soldier_id"]} {kind.GetInt64("curnum") + kind.GetInt64("march")}"))];

    /// <summary>While nobody looks, a time comes at which all must go.</summary>
    void AssertAllAreHomeAfter(long end, List<string> before)
    {
        Lords.ForEach(static lord => lord.Player.Gate!.End());
        PassUntil(end + Span.Hour);
        LogIn();
        Assert.Empty(Out);
        Assert.All(Lords, static lord => Assert.NotEqual(Ancient, lord.Player.State.GetInt("lord.k")));
        Assert.Equal(before, Soldiers());
        Assert.Equal(3, Lords.Select(static lord => (lord.Player.State["x"], lord.Player.State["y"])).Distinct().Count());
    }
}
