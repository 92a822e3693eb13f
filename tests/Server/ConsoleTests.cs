/*
 * Runs console lines against a server with one logged-in player and checks what reaches him,
 * either as a message on his socket or as the answer to an action. The socket is opened before
 * each test case, after the login that it depends on. Tests of planned failures and of skipped
 * time look at the answers to later actions instead.
 */
using System.Net.WebSockets;
using Crownmere.Server;
using ZemPb3;

namespace Crownmere.Tests.Server;

public sealed class ConsoleTests : ServerTest
{
    ClientWebSocket m_socket = null!;

    public override async Task InitializeAsync()
    {
        await base.InitializeAsync();
        await LogIn();
        m_socket = await PassGate();
    }

    [Theory]
    [InlineData("chat Hello", ZemMsgNo.ACK_CHAT, "chatData.0.content", "Hello")]
    [InlineData("gift SPDB2 4", ZemMsgNo.ACK_NOTICE_KV, "kv.0.k", "bagView")]
    [InlineData("attack 60", ZemMsgNo.ACK_SYNC_WATCH_TOWER, "type", "2")]
    [InlineData("burn", ZemMsgNo.ACK_SYS_CITY_BROKEN_ID, "msg", "1")]
    [InlineData("cart RW1 3", ZemMsgNo.ACK_SYS_CITY_BROKEN_ID, "msg", "2")]
    [InlineData("tell msg_code_2", ZemMsgNo.ACK_ERR, "code", "msg_code_2")]
    [InlineData("kick", ZemMsgNo.ACK_GATE_USER_LOGIN_TICK, "", "")]
    public async Task A_command_reaches_the_player(string line, short number, string path, string value)
    {
        // A line that was carried out gives no text back, while one that can't be read gets its
        // usage, as "skip soon" does below.
        Assert.Equal("", Server.Console.Run(line));

        Assert.Equal(value, Read(await Receive(m_socket, number), path));
    }

    [Fact]
    public async Task A_bad_line_spoils_only_what_was_planned()
    {
        // Each planned failure is used up by one request. The plain Do after the three shows that
        // none is left over.
        Server.Console.Run("broken");
        Assert.True((await Ask("LordAction.lordView")).IsEmpty(), "a web page is no tree");
        Server.Console.Run("failed 1");
        Assert.True((await Ask("LordAction.lordView")).IsEmpty());
        Server.Console.Run("lost");
        await Assert.ThrowsAsync<HttpRequestException>(() => Ask("LordAction.lordView"));
        await Do("LordAction.lordView");

        Assert.Contains("skip <seconds>", Server.Console.Run("skip soon"));
        Server.Console.Run("maintenance 0 600");
        Assert.Equal("maintenace", (await Ask("IndexAction.run", "lord", 1001)).GetString("msg")); // sic
        // The maintenance lasts 600 seconds from now, so skipping just as many ends it and the
        // same action is answered again.
        Server.Console.Run("skip 600");
        await Do("IndexAction.run", "lord", 1001);
    }

    [Fact]
    public async Task Time_that_is_skipped_counts_each_day_once()
    {
        Change(static state => state.SetInt("maincity.building_list.1.build_lv", 22));
        Server.Console.Run("events STARGAZING start");
        // The cart is due one second before the skip ends, so something falls due within the
        // skipped time.
        Server.Console.Run($"caravan {Player.Id} {Span.Day - 1} RW1");
        Server.Console.Run($"skip {Span.Day}");
        // A whole day crosses one midnight wherever it starts. That makes two days, and counting
        // one of them twice would give 3.
        Assert.Equal(2, (await Do("FeedAction.starGazingView")).GetInt("star_task_data.star_task.1"));
    }

    [Fact]
    public async Task An_action_can_come_over_the_socket()
    {
        // The parameters are encoded as in a web form. The name is "A&B=C D", so they must be
        // split at & and = before they are decoded.
        var request = new REQ_HTTP_2_TCP { Cqid = 7, Method = "LordAction.checkName", Param = "name=A%26B%3DC%20D" };
        await m_socket.SendAsync(NetFrame.Write(1005, request), WebSocketMessageType.Binary, true, default);

        var (number, reply) = await Receive(m_socket);
        Assert.Equal((1006, 7), (number, reply.GetInt("cqid")));
        // The action's answer is JSON text inside the message and has to be parsed a second time.
        Assert.Equal("ok", JsonTree.Parse(reply.GetString("return"))!.GetString("msg"));
    }

    static string Read(JsonTree message, string path)
    {
        // "chatData.0.content" splits into a list and a field of its first entry. A path without
        // ".0.", such as "type", is read directly.
        var parts = path.Split(".0.");
        return parts.Length == 2 ? message.GetSubJsonTreeList(parts[0])[0].GetString(parts[1]) : message.GetString(path);
    }
}
