using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>The neighbours go on for as long as somebody is there to see it.</summary>
public sealed class LivesTests : IDisposable
{
    const int Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;

    const string Watchers = "101";

    readonly string m_folder = Directory.CreateTempSubdirectory("crownmere-").FullName;
    readonly ManualClock m_clock = new();
    readonly List<string> m_log = [];
    readonly GameServer m_server;
    OtherLord m_lord;

    public LivesTests()
    {
        m_server = new(new() { SaveFolder = m_folder, Clock = m_clock, Seed = Luck.Of(this), Log = m_log.Add });
        m_lord = Come();
    }

    public void Dispose()
    {
        m_server.Stop().Wait();
        Directory.Delete(m_folder, recursive: true);
    }

    [Fact]
    public void A_deed_that_fails_costs_no_other()
    {
        var talk = m_server.Tables["talk"];
        var words = talk.Clone();
        foreach (var occasion in (string[])["kingdom", "alliance", "language"])
            talk.Remove(occasion);
        Live(10 * Minute);
        Assert.True(m_log.Count(static line => line.Contains("Lives.Act failed")) > 1);
        AssertAllLive();

        talk.Replace(words);
        m_log.Clear();
        m_lord.Hear(ZemMsgNo.ACK_CHAT);
        Live(3 * Minute);
        Assert.NotEmpty(m_lord.Hear(ZemMsgNo.ACK_CHAT));
        AssertNothingFailed();
    }

    /// <summary>Whatever a lord joins while he plays is alive at once, and still is when he comes back.</summary>
    [Fact]
    public void Allies_ask_for_help_day_after_day()
    {
        Live(Hour);
        m_lord.Do("GroupAction.join", "gid", Watchers);
        for (var day = 0; day < 4; day++)
        {
            Live(20 * Minute);
            Assert.True(m_lord.Do("GroupAction.helpAll").GetInt("help_num") > 0);
            Leave();
            m_clock.Advance(Day);
            m_lord = Come();
        }
        AssertNothingFailed();
    }

    OtherLord Come() => new OtherLord(m_server, "device-1").Listen();

    void Leave() => m_lord.Player.Gate!.End();

    /// <summary>Lets time pass as it does while somebody plays.</summary>
    void Live(int seconds)
    {
        for (; seconds > 0; seconds -= Minute / 2)
        {
            m_clock.Advance(Minute / 2);
            m_server.Tick();
        }
    }

    /// <summary>Each life has one next deed for whoever is here.</summary>
    void AssertAllLive() => Assert.Equal(m_server.Actions.Groups.OfType<ILife>().Select(static life => life.GetType().Name).Order(),
        m_server.Agenda.All.Where(static entry => entry.Method == "Lives.Next")
            .Select(static entry => entry.Arguments.GetString("life")).Order());

    void AssertNothingFailed() =>
        Assert.False(m_log.Exists(static line => line.Contains("failed")), m_log.Find(static line => line.Contains("failed")));
}
