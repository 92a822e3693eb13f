/*
 * Logs in through the real request code against a scripted server and checks which addresses are
 * asked, which fields are sent, what is reported on refusal and what reaches the log. A test
 * queues replies on Server, calls LogIn, and then reads the recorded requests. The server hands
 * replies out strictly in order and answers a plain "ok" once none are left, so the number queued
 * decides which request gets which answer. Refusals arrive as events and are gathered in m_breaks.
 */
using System.Collections;

namespace Crownmere.Tests;

public sealed class LoginTests : NetTest
{
    /// <summary>
    /// The token and the two addresses differ from those the tests configure, so what is seen later
    /// can be traced to this reply. The log test searches for both tokens by these spellings.
    /// </summary>
    const string Welcome =
        """{"msg":"ok","info":{"access_token":"t-o-k-e-n","http_server_url":["http://own/"],"ws_server_url":["ws://own/?token=g-a-t-e"]}}""";

    readonly List<JsonTree> m_breaks = [];

    /// <summary>
    /// The base constructor has already made eventService when this body runs; the listener
    /// couldn't be set any earlier.
    /// </summary>
    public LoginTests() =>
        GlobalManager.eventService.SetEventListener(CommonEventName.Login_Process_Break, null, e => m_breaks.Add(e.ps));

    [Fact]
    public void The_first_address_that_answers_logs_the_player_in()
    {
        UseServers(["http://one/", "http://two/", "http://three/"], ["ws://one/"]);
        // An address that can't be reached is tried four times before the next one, so eight cuts
        // use up "one" and "two", and the ninth request gets the welcome from "three".
        Server.Cut(8);
        Server.Reply(Welcome);

        Assert.Equal("t-o-k-e-n", LogIn()?.GetString("access_token"));

        Assert.Equal(["one", "one", "one", "one", "two", "two", "two", "two", "three"],
            Server.Requests.Where(request => request.Action == "IndexAction.index").Select(request => new Uri(request.Url).Host));
        Assert.Equal("http://three/", NetworkCheckMgr.instace.GetSaveFasterHttpUrl());
        Expect("change serverUrl login Success:http://three/");
        Bridge.Request("A.act");
        Step(0.1f);
        var next = Server.Requests.Single(request => request.Action == "A.act");
        Assert.Equal(("http://own/proxy.php?method=A.act", "t-o-k-e-n"), (next.Url, next.Field("access_token")));
    }

    [Theory]
    [InlineData("http://two/", "two three one")]
    [InlineData("http://three/", "three two one")]
    public void Each_address_is_asked_once_and_a_remembered_one_first(string remembered, string asked)
    {
        NetworkCheckMgr.instace.SaveFasterHttpUrl(remembered);
        UseServers(["http://one/", "http://two/", "http://three/"], ["ws://one/"]);
        // Two addresses with four tries each fail, so in both rows "one", asked last, gets the
        // welcome and replaces the remembered address.
        Server.Cut(8);
        Server.Reply(Welcome);

        LogIn();

        Assert.Equal(asked, string.Join(' ', Server.Requests.Select(request => new Uri(request.Url).Host).Distinct()));
        Assert.Equal("http://one/", NetworkCheckMgr.instace.GetSaveFasterHttpUrl());
        Expect("change serverUrl login Success:http://one/");
    }

    [Theory]
    [InlineData("""{"msg":"handshake_failure"}""", 1, "handshake_failure", 0)]
    [InlineData("""{"msg":"closed","msgPop":1,"info":{"t":5}}""", 2, "closed", 1)]
    [InlineData("<html>", 8, "jsonError", 0)]
    public void Only_the_last_refusal_counts(string reply, int tries, string error, int pop)
    {
        UseServers(["http://one/", "http://two/"], ["ws://one/"]);
        // Just as many refusals are queued as tries are expected. A further request would get the
        // plain "ok", and the count below would show it. A handshake failure ends the login at
        // once, "closed" is tried once per address (2), and unreadable text four times per address
        // (2 × 4 = 8).
        Server.Reply([.. Enumerable.Repeat(reply, tries)]);

        Assert.Null(LogIn());

        Assert.Equal(tries, Server.Requests.Count);
        // However many tries were refused, the break is told once, with the error of the last one.
        var told = Assert.Single(m_breaks);
        Assert.Equal((error, pop, "IndexAction.index"), (told.GetString("error"), told.GetInt("msgPop"), told.GetString("Method")));
        Expect(error);
    }

    [Theory]
    [InlineData("mobile", "", "uid=device-1 fid=device-1 pw=device-1 reg=1 uid_type=GU l_mail= code=")]
    [InlineData("PASSWORD", "s&c=t", "uid=device-1 fid=device-1 pw=s&c=t reg= uid_type=PASSWORD l_mail= code=")]
    [InlineData("MAIL", "secret", "uid= fid= pw= reg= uid_type=MAIL l_mail=a@b.c code=4711")]
    public void Each_way_to_log_in_sends_its_own_fields(string way, string password, string fields)
    {
        GlobalManager.userInfo = JsonTree.Create("userID", "device-1", "userPW", password, "login_platform_id", way, "l_mail", "a@b.c",
            "l_mail_code", "4711");
        LogIn();
        var query = new Uri(Server.Requests[0].Url).Query;
        // The names come from the expected text and the values from the query. A field that is
        // missing and one that is empty both read as "". The password "s&c=t" comes back whole
        // only if it was escaped when sent.
        Assert.Equal(fields,
            string.Join(' ', fields.Split(' ').Select(field => field.Split('=')[0]).Select(name => $"{name}={Sent.Field(name, query)}")));
        Assert.DoesNotContain("pw=", Server.Requests[0].Body);
    }

    [Fact]
    public void Secrets_stay_out_of_logs_and_reports()
    {
        var lines = new List<string>();
        GlobalManager.LogWriter = (line, _) => lines.Add(line);
        ResourceManager.serverConfig["debug"] = true;
        GlobalManager.userInfo = JsonTree.Create("userID", "device-1", "userPW", "pass\"word", "login_platform_id", "PASSWORD");
        // The reply breaks off, as bad lines make it.
        Server.Reply(Welcome[..^20], Welcome);

        LogIn();
        LogIn();
        Bridge.Request("A.act", JsonTree.Create("inner", JsonTree.Create("pw", "pass\"word")));
        Step(0.5f);

        // These two lines must exist, or the search for secrets below would pass on an empty log.
        Assert.Contains(lines, line => line.Contains("jsonError"));
        Assert.Contains(lines, line => line.Contains("zem req") && line.Contains("A.act"));
        // The password holds a quote, which JSON escapes. Masking that stopped at this quote would
        // leave word" behind, so both halves are searched for.
        string[] secrets = ["t-o-k-e-n", "g-a-t-e", "word\"", "pass", "device-1"];
        Assert.DoesNotContain(lines, line => secrets.Any(line.Contains));
    }

    [Fact]
    public void An_administrator_comes_through_the_gate_of_the_lord_whom_he_visits()
    {
        // One reply for each of the three logins; only the second, for the administrator, carries
        // the token "other".
        Server.Reply(Welcome, Welcome.Replace("g-a-t-e", "other"), Welcome);
        LogIn();
        LogIn(Bridge.LoginGMTest(JsonTree.Create("admintouid", "1002")));
        Assert.Equal(["ws://own/?token=other"], ResourceManager.serverConfig.GetStringList("socket_server_url"));
        // The next one begins where the settings say, and not at the address of the last.
        LogIn();
        Assert.Equal("one", new Uri(Server.Requests[^1].Url).Host);
    }

    JsonTree? LogIn(IEnumerator? way = null)
    {
        var login = Bridge.StartCoroutine<JsonTree>(way ?? Bridge.Login(new(), ""));
        // A refused login ends without a value, and a successful one may have its value before the
        // routine is over, so either ends the wait.
        StepUntil(() => login.isOver || login.Value is not null);
        return login.Value;
    }
}
