/*
 * Checks that the server tells an honest request from a similar one that it must turn down. Each
 * entry of s_attacks holds a try, which changes one detail depending on isHonest, and the answers
 * expected for both cases; a theory runs every entry by its name. Begin, PassGate and Enter take a
 * lord through log-in and gate, and Visit asks over plain HTTP. The other tests cover names that
 * only look different, names kept for the game, and registrations that come all at once.
 */
using System.Net.WebSockets;

namespace Crownmere.Tests.Server;

/// <summary>
/// What strangers try at the server's doors, each beside the honest request that it resembles: that one must get through.
/// </summary>
public sealed class AttackTests : ServerTest
{
    /// <summary>
    /// Numbers of the gate's answers, kept as text because Enter returns the number of the first
    /// message in that form.
    /// </summary>
    const string Accepted = "1011", Refused = "1013";
    /// <summary>
    /// What checkName gives as info.code: usable, not permitted as a name, or too close to one that
    /// exists or is reserved.
    /// </summary>
    const string Free = "0", Bad = "1", Taken = "2";
    const short ToAction = 1005, FromAction = 1006;

    /// <summary>
    /// Stranger is the answer expected when isHonest is false, Owner the one when it is true. Each
    /// try runs three times against the same server, so it has to work again after itself.
    /// </summary>
    static readonly Dictionary<string, (Func<AttackTests, bool, Task<string>> Try, string Stranger, string Owner)> s_attacks = new()
    {
        ["somebody else's number at the gate"] = (static async (door, isHonest) =>
        {
            // The second log-in must be that of device-1: it leaves its own key in GateKey, and
            // the other lord's number then doesn't fit that key.
            var other = await door.Begin("device-2");
            var own = await door.Begin("device-1");
            return await door.Enter(isHonest ? own : other);
        }, Refused, Accepted),
        ["a gate without a key"] = (static async (door, isHonest) =>
        {
            var own = await door.Begin("device-1");
            if (!isHonest)
                door.GateKey = "";
            return await door.Enter(own);
        }, Refused, Accepted),
        ["the address of a log-in that is over"] = (static async (door, isHonest) =>
        {
            var own = await door.Begin("device-1");
            // Keeps the first key, because the second log-in of the same device puts a new one in
            // its place. In the honest case the key is merely set to what it is already.
            var key = door.GateKey;
            if (!isHonest)
                await door.Begin("device-1");
            door.GateKey = key;
            return await door.Enter(own);
        }, Refused, Accepted),
        ["orders over the line of a log-in that is over"] = (static async (door, isHonest) =>
        {
            await door.Begin("device-1");
            // The line passes the gate while the log-in still counts, and only then is the lord
            // kicked. So it is the order that must be checked, not just the entrance.
            using var socket = await door.PassGate();
            if (!isHonest)
                door.Server.Console.Run("kick");
            await Send(socket, ToAction, JsonTree.Create("method", "LordAction.lordView"));
            var answer = await door.Receive(socket, FromAction);
            // The action's reply travels as text inside the message, and so has to be parsed a
            // second time.
            return JsonTree.Parse(answer.GetString("return"))!.GetString("msg");
        }, "err_login", "ok"),
        ["an order in the address of a picture on a web page"] = (static (door, isHonest) =>
            door.Visit("Sec-Fetch-Site", isHonest ? "none" : "cross-site"), "Forbidden", "OK"),
        ["a web page whose name suddenly points here"] = (static (door, isHonest) =>
            door.Visit("Host", (isHonest ? "localhost:" : "evil.example:") + door.Server.Port), "BadRequest", "OK"),
        ["an action with a name that fills the memory"] = (static async (door, isHonest) =>
        {
            var token = (await door.LogIn()).GetString("info.access_token");
            // The names come to 22 and 20,013 characters. Noted requires the whole name both in
            // Unknown and in the log; if either lacks it, the result is cut.
            var name = "NoSuchAction." + new string('x', isHonest ? 9 : 20_000);
            door.Server.Answer(name, JsonTree.Create("access_token", token));
            return door.Server.Unknown.Contains(name) && door.Log.Exists(line => line.Contains(name)) ? "noted" : "cut";
        }, "cut", "noted"),
        ["a line of the log that is forged"] = (static (door, isHonest) =>
        {
            door.Server.Answer("NoSuchAction.a" + (isHonest ? " " : "\r\n") + "LordAction.a: ok\e[2J", new JsonTree());
            // A break directly followed by LordAction would look like an entry of its own, and an
            // escape character could steer the terminal: both are forged. A break that survives in
            // some other form is indented, and an entry on one line is written.
            return Task.FromResult(door.Log.Exists(static line => line.Contains("\nLordAction") || line.Contains('\e')) ? "forged"
                : door.Log[^1].Contains('\n') ? "indented" : "written");
        }, "indented", "written"),
    };

    /// <summary>
    /// Only the names are handed to xunit, which can show and serialize text but not delegates; the
    /// test looks up the rest.
    /// </summary>
    public static TheoryData<string> Attacks => [.. s_attacks.Keys];

    [Theory, MemberData(nameof(Attacks))]
    public async Task A_stranger_gets_nothing_and_the_owner_what_he_wants(string attack)
    {
        var (attempt, stranger, owner) = s_attacks[attack];
        // The honest request comes first, to show that it works at all, and again at the end, to
        // show that the refused one hasn't locked the owner out.
        Assert.Equal(owner, await attempt(this, true));
        Assert.Equal(stranger, await attempt(this, false));
        Assert.Equal(owner, await attempt(this, true));
    }

    /// <summary>
    /// Names are compared by their look. A zero-width space, a Cyrillic o or a full-width L still
    /// make Lord1001, and l009 reads as 1009. Reserved names need more than a shared beginning:
    /// Royal Post is taken, Royal Postman is free.
    /// </summary>
    [Theory]
    [InlineData("Lord1001", Taken)]
    [InlineData(" lord1001", Taken)]
    [InlineData("Lo\u200Brd1001", Taken)]
    [InlineData("L\u043Erd1001", Taken)]
    [InlineData("\uFF2Cord1001\u00A0", Taken)]
    [InlineData("Lord1009", Taken)]
    [InlineData("Zoe\u0308", Taken)]
    [InlineData("Ald\u2060win", Taken)]
    [InlineData("IsoIde", Taken)]
    [InlineData("iso\u1E37de", Taken)]
    [InlineData("Isold\u0331e", Taken)]
    [InlineData("\U0001D408\U0001D42C\U0001D428\U0001D425\U0001D41D\U0001D41E", Taken)]
    [InlineData("Lsoide", Free)]
    [InlineData("\u0130solde", Taken)]
    [InlineData("\u2160solde", Taken)]
    [InlineData("Royal Post", Taken)]
    [InlineData("RoyalPost.", Taken)]
    [InlineData("Royal Postman", Free)]
    [InlineData("Crownmere Team", Taken)]
    [InlineData("Cr\u00F3wnrnere 5taff", Taken)]
    [InlineData("The King", Taken)]
    [InlineData("Vom K\u00F6nig", Taken)]
    [InlineData("\u2605King\u2605", Taken)]
    [InlineData("Crownmere\u2122", Taken)]
    [InlineData("Sy$tem", Taken)]
    [InlineData("\u2605Kingsley\u2605", Free)]
    [InlineData("Ann of Crownmere", Free)]
    [InlineData("Iron King", Free)]
    [InlineData("Royal", Free)]
    [InlineData("Iso1de", Taken)]
    [InlineData("\u24D8solde", Taken)]
    [InlineData("I\uA731o\u029Fd\u1D07", Taken)]
    [InlineData("Isold\u0119", Taken)]
    [InlineData("Is olde.", Taken)]
    [InlineData("Isoldine", Free)]
    [InlineData("Max1", Free)]
    [InlineData("Lord l009", Taken)]
    [InlineData("Lord7", Free)]
    [InlineData("-_-", Free)]
    [InlineData("K\u00D6NIGLICHE Post", Taken)]
    [InlineData("crownmere", Taken)]
    [InlineData("Ann \U0001F600", Bad)]
    [InlineData("Ann \u2B50", Bad)]
    [InlineData("Ann \u200D", Bad)]
    [InlineData("Ann \u2605", Free)]
    [InlineData("{e7}{e8}", Bad)]
    [InlineData("Lord1002", Free)]
    [InlineData("Lord of 1001", Free)]
    [InlineData("\u0418\u0432\u0430\u043D", Free)]
    [InlineData("\u200B \u3164", Bad)]
    [InlineData("\uD800", Free)]
    [InlineData("[00ff00]Ann", Bad)]
    public async Task Names_that_look_the_same_are_the_same(string name, string verdict)
    {
        await LogIn("device-1");
        await LogIn("device-2");
        await LogIn("device-3");
        // Capital letters with a composed Ë, so that the row with a small e and a separate
        // diaeresis has to match across both differences. The question is put by 1002, which is
        // why Lord1002 is free.
        Server.InTurn(() => Server.Players.Take("1003").State.SetString("name", "ZO\u00CB"));
        var reply = JsonTree.Parse(Server.Answer("LordAction.checkName", Server.Players.Find("1002"), JsonTree.Create("name", name)))!;
        Assert.Equal(verdict, reply.GetString("info.code"));
    }

    [Fact]
    public async Task An_alliance_takes_no_name_of_the_game_and_whoever_has_one_keeps_it()
    {
        await LogIn("device-1");
        Assert.Equal((Taken, Taken, Free), (Verdict("GroupAction.checkName", "Crownmere Team"), Verdict("LordAction.checkName", "The King"),
            Verdict("GroupAction.checkName", "Kings of Dawn")));
        // Written straight into his state, since checkName has just refused him this name. Once he
        // bears it, it must be free for him.
        Server.InTurn(() => Server.Players.Take("1001").State.SetString("name", "The King"));
        Assert.Equal(Free, Verdict("LordAction.checkName", "The King"));

        string Verdict(string action, string name) => JsonTree.Parse(Server.Answer(action, Server.Players.Find("1001"),
            JsonTree.Create("name", name, "type", 2)))!.GetString("info.code");
    }

    [Fact]
    public async Task Whoever_waits_for_a_password_holds_up_nobody()
    {
        // ToList starts all nine at once; without it each would start only when it is enumerated.
        var strangers = Enumerable.Range(0, 9).Select(i => Server.Reply("marloUserMgr.register",
            JsonTree.Create("username", $"stranger{i}", "password", "p"))).ToList();
        // A reply that is still open here proves that Reply returned before the work was done.
        Assert.Contains(strangers, static stranger => !stranger.IsCompleted);
        Assert.All(await Task.WhenAll(strangers), static reply => Assert.Equal("ok", JsonTree.Parse(reply)!.GetString("msg")));
    }

    /// <summary>
    /// Sends one request with a single header set and gives the name of the status, such as
    /// Forbidden. Browsers set Sec-Fetch-Site themselves, and Host carries the name that the page
    /// was opened under, even if that name leads to this machine.
    /// </summary>
    async Task<string> Visit(string header, string value)
    {
        using var http = new HttpClient();
        using var visit = new HttpRequestMessage(HttpMethod.Get, Url + "index.php?method=IndexAction.index&uid=x&uid_type=GU");
        visit.Headers.Add(header, value);
        using var reply = await http.SendAsync(visit);
        return $"{reply.StatusCode}";
    }

    /// <summary>Logs a lord in and gives the number by which all others know him.</summary>
    async Task<string> Begin(string device)
    {
        await LogIn(device);
        return (await Do("LordAction.lordView")).GetString("uidk");
    }

    /// <summary>
    /// Opens a new line for each try. The key isn't an argument: what GateKey holds at the time of
    /// the call decides, so callers set it first.
    /// </summary>
    async Task<string> Enter(string lord)
    {
        using var socket = await OpenSocket();
        await Send(socket, ZemMsgNo.REQ_GATE_USER_LOGIN, JsonTree.Create("uidk", lord, "z", "1", "k", "1", "a", "1"));
        return $"{(await Receive(socket)).Number}";
    }
}
