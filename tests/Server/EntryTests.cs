/*
 * Follows a player over HTTP and WebSocket from the update manifest to the gate, and checks who is
 * turned away on that road. LogIn has to come before the actions, and the key that the first
 * actions return is what the gate login sends. Other tests work on the server directly, within a
 * turn or through Answer, to reach states that a client can't bring about. The last one reads the
 * log and the save after the server has stopped.
 */
using System.Net.WebSockets;
using Crownmere.Server;

namespace Crownmere.Tests.Server;

public sealed class EntryTests : ServerTest
{
    [Fact]
    public async Task A_player_enters_the_world()
    {
        using var http = new HttpClient();
        var settings = Server.ClientSettings;
        // Fetched before any login, by a client that has nothing but the settings.
        var manifest = JsonTree.Parse(await http.GetStringAsync(settings.GetString("down_url") + "/Android/3.9.5/3.9.5_update.json?n=1"))!;
        Assert.Equal(UpdateFiles.ShippedHash, manifest.GetString("bundles.script.hash"));

        var login = await LogIn();
        Assert.Equal(1, login.GetInt("info.is_new_map"));
        Assert.EndsWith("/", login.GetStringList("info.http_server_url").Single());

        var state = await Do("IndexAction.run", "lord", 1001);
        // The state comes in two answers, and the checks below read the merged tree.
        state.Merge(await Do("ZovozirAction.run"));
        Assert.Equal("B1", state.GetString("maincity.building_list.1.build_id"));
        Assert.Equal(state.GetString("lord.uidk"), (await Do("LordAction.lordView")).GetString("uidk"));
        Assert.True((await Do("DailyTaskAction.TaskView")).GetInt64("end_time") > Now);
        Assert.True((await Do("AttackAction.viewFormation", "type", 0)).IsSubJsonTree("formation.1.order"));

        using var socket = await OpenSocket();
        await Send(socket, ZemMsgNo.REQ_GATE_USER_LOGIN,
            JsonTree.Create("uidk", state.GetString("lord.uidk"), "z", "1", "k", "1", "a", "1"));
        // Sent without waiting for the answer to the login. That answer must still be the first to
        // arrive.
        await Send(socket, ZemMsgNo.REQ_GATE_HEARTBEAT, JsonTree.Create("ct", "1799999999950", "p", 0, "sceneId", 10003));
        Assert.Equal(ZemMsgNo.ACK_GATE_USER_LOGIN_SUCC, (await Receive(socket)).Number);
        var beat = await Receive(socket, ZemMsgNo.ACK_GATE_HEARTBEAT);
        // The client's own time comes back as it was sent, beside the server's.
        Assert.Equal("1799999999950", beat.GetString("ct"));
        Assert.Equal(Now, beat.GetInt64("st"));
    }

    [Fact]
    public async Task Whoever_began_while_the_disk_was_full_gets_in_when_he_has_made_room()
    {
        var begin = (OpenAction)Server.Actions.Action("IndexAction.index")!;
        // The action is called within the turn, so that the failure comes after the beginner has
        // been made and before the turn is over.
        Assert.Throws<StoreException>(() => Server.InTurn(() =>
        {
            begin(JsonTree.Create("uid_type", "GU", "uid", "device-1", "c_device_id", "device-1"));
            throw new StoreException("full");
        }));
        await LogIn();
        using var socket = await PassGate();
    }

    /// <summary>
    /// Someone from kingdom 3 is pointed to kingdom 2 after 30 days; 29 are one too few. For
    /// someone from 2 the answer is 0, which means none.
    /// </summary>
    [Theory]
    [InlineData(2, 2, 30, 0)]
    [InlineData(3, 3, 29, 0)]
    [InlineData(3, 3, 30, 2)]
    // Who has moved would only find himself in the kingdom that he comes from.
    [InlineData(2, 3, 30, 0)]
    public async Task Whoever_was_away_for_a_month_hears_of_a_younger_kingdom_than_his(int born, int home, int days, int recommended)
    {
        await LogIn();
        // Begins a second lord for the same device, in the kingdom that the case asks for.
        Server.Answer("IndexAction.index", JsonTree.Create("uid_type", "GU", "uid", "device-1", "world", born));
        await LogIn();
        Server.InTurn(() =>
        {
            // He is found by the kingdom in which he began, so this must come before the next line
            // changes it. Single fails unless exactly one lord is there.
            var lord = Server.Players.Take(Server.Players.WithAccount.Single(lord => lord.State.GetInt("lord.k") == born));
            lord.State.SetInt("lord.k", home);
            // Sets the time from which his absence counts, so that the skip below makes it last
            // the given days exactly.
            lord.Notes["seen"] = Now;
        });
        Server.Clock.Skip(days * Span.Day);
        await LogIn();
        Assert.Equal(recommended, (await Do("IndexAction.run", "lord", "1001")).GetInt("player_return_back.kid"));
    }

    [Theory]
    [InlineData(90)]
    [InlineData(58)]
    public async Task Neither_a_realm_nor_a_closed_kingdom_takes_in_beginners(int k)
    {
        await LogIn();
        var reply = Server.Answer("IndexAction.index", JsonTree.Create("uid_type", "GU", "uid", "device-1", "world", k));
        Assert.Equal(Refusal.BadRequest, JsonTree.Parse(reply)!.GetString("msg"));
    }

    [Fact]
    public async Task Strangers_get_nothing()
    {
        Assert.Equal("err_login", (await Ask("LordAction.lordView")).GetString("msg"));

        using var fromPage = new ClientWebSocket();
        // Browsers send this header when a page opens a socket, and that is how the server can
        // tell a page from the game.
        fromPage.Options.SetRequestHeader("Origin", "http://example.com");
        await Assert.ThrowsAsync<WebSocketException>(() => fromPage.ConnectAsync(new(Server.SocketUrl), default));
    }

    [Fact]
    public async Task An_unknown_action_is_refused_and_noted()
    {
        await LogIn();
        var reply = await Ask("NoSuchAction.doIt");
        Assert.Equal((Refusal.BadRequest, Now), (reply.GetString("msg"), reply.GetInt64("time")));
        // Noted once, by its full name, although the player got only a general refusal.
        Assert.Equal("NoSuchAction.doIt", Assert.Single(Server.Unknown));
    }

    [Fact]
    public async Task Secrets_stay_out_of_the_log_and_the_save()
    {
        var login = await LogIn("a-secret-device");
        await Do("LordAction.lordView");
        await Server.Stop();
        var written = string.Concat(Log) + string.Concat(Directory.GetFiles(SaveFolder).Select(File.ReadAllText));
        // Shows that the text was really gathered. Without it the checks below would pass on an
        // empty one.
        Assert.Contains("LordAction.lordView", written);
        Assert.DoesNotContain("a-secret-device", written);
        Assert.DoesNotContain(login.GetString("info.access_token"), written);
        // Takes what follows the first "=" of the address: from "t=abc" it looks for "abc".
        Assert.DoesNotContain(login.GetStringList("info.ws_server_url")[0].Split('=')[1], written);
    }
}
