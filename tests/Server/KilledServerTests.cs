/*
 * Kills a server again and again while a lord buys, pays and gathers, and checks what is left in
 * its save folder. In each round PlayUntilKilled runs the program as a process of its own and
 * kills it at a random moment. A server inside the test then opens the same folder, skips an hour
 * so that the army is home, and is compared with the counters. These go on from round to round,
 * and Count sets them to what was found.
 */
using System.Diagnostics;
using System.Net.WebSockets;
using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>
/// A server that is killed in the middle of marches and purchases has lost nothing that it answered, and does nothing twice.
/// <c>KILLS=100 ./test --filter KilledServer</c> tries it longer.
/// </summary>
public sealed class KilledServerTests : ServerTest
{
    const string Item = "RW1", Pack = "1", Good = "R", PaidBefore = "order is finish"; // sic
    const int Price = 4, Soldiers = 20, LongestLife = 600;

    static readonly string s_gathered = $"growth_stat.{(int)Deed.Gather}.{Good}";

    /// <summary>
    /// What the lord knows to be done. They change only when a reply has come or when the folder of
    /// a killed server was read.
    /// </summary>
    long m_bought, m_paid, m_gathered;

    [Fact]
    public async Task What_was_answered_is_there_once()
    {
        await LogIn();
        var (diamonds, items) = (Player.Count("D"), Player.Count(Item));
        // The process started below works on the same folder, so this server ends first.
        await Server.Stop();
        var kills = int.TryParse(Environment.GetEnvironmentVariable("KILLS"), out var wanted) ? wanted : 3;
        for (var i = 0; i < kills; i++)
        {
            await PlayUntilKilled();

            await using var server = new GameServer(new() { SaveFolder = SaveFolder });
            server.InTurn(static () => { });
            server.Clock.Skip(Span.Hour);
            var lord = server.InTurn(() => server.Players.Take(server.Players.WithAccount.Single()));
            var army = lord.State.GetSubJsonTree("soldier_list.S1")!;
            Assert.Equal((Soldiers, 0, Soldiers), (army.GetInt("sum"), army.GetInt("march"), army.GetInt("curnum")));
            // One full load is the most that can have come in without an answer.
            var load = Soldiers * server.Tables["soldier"].GetInt64("S1.weight");
            Count(ref m_bought, lord.Count(Item) - items);
            Count(ref m_paid, lord.Notes.GetInt("payments"));
            Count(ref m_gathered, lord.State.GetInt64(s_gathered), load);
            var gift = server.Tables["payment_pc_h5"].GetInt64(Pack + ".diamond");
            // With 3 items bought and 2 packs paid, he must have what he began with, less 3 * 4 =
            // 12, plus two gifts. A deed that was only half saved breaks the sum.
            Assert.Equal(diamonds - Price * m_bought + gift * m_paid, lord.Count("D"));
        }
    }

    /// <summary>What was being done when the server died may have been done or not.</summary>
    static void Count(ref long answered, long done, long atOnce = 1)
    {
        // With 7 answered, 7 or 8 purchases may be found. Fewer means that one was lost, more that
        // one was done twice, as each deed waits for its answer before it is repeated.
        Assert.InRange(done, answered, answered + atOnce);
        answered = done;
    }

    async Task PlayUntilKilled()
    {
        var program = Path.Combine(AppContext.BaseDirectory, "Crownmere.Server.dll");
        using var server = Process.Start(new ProcessStartInfo("dotnet", [program, "--saves", SaveFolder])
        {
            RedirectStandardOutput = true, RedirectStandardInput = true,
        })!;
        List<Task> play = [];
        try
        {
            Url = (await server.StandardOutput.ReadLineAsync())!;
            await LogIn();
            await Buy();
            await Pay();
            await Gather(server);
            // Each deed has succeeded once by now. From here the three run side by side, so the
            // kill can strike in the midst of them.
            play.AddRange([Repeat(Buy), Repeat(Pay), Repeat(() => Gather(server))]);
            await Task.Delay(Server.Chance.Next(LongestLife));
        }
        finally
        {
            server.Kill();
        }
        await server.WaitForExitAsync();
        await Task.WhenAll(play);
    }

    /// <summary>
    /// Ends only by an exception. A broken connection is expected; anything else, such as a failed
    /// assertion, comes out of Task.WhenAll and fails the test.
    /// </summary>
    static async Task Repeat(Func<Task> deed)
    {
        try
        {
            while (true)
                await deed();
        }
        catch (Exception end) when (end is HttpRequestException or IOException or WebSocketException)
        {
            // The server is dead.
        }
    }

    async Task Buy()
    {
        await Do("ShopAction.buy", "item_id", Item, "item_num", 1);
        m_bought++;
    }

    /// <summary>A store that doesn't know whether its receipt has arrived brings it again.</summary>
    async Task Pay()
    {
        await Do("ShopAction.buyDiamond", "type", Pack);
        // After a kill m_paid is the number of payments found, so the next order gets a new number
        // even if the last one was booked without an answer.
        var purchase = JsonTree.Create("orderId", $"order-{m_paid + 1}", "productId", "crownmere.pack." + Pack, "purchaseState", "0");
        var reply = await Ask("MobileAction.androidExcPurchase", "purchaseJson", JsonTree.Create("itemId", Pack, "data", purchase));
        Assert.True(reply.GetString("msg") is "ok" or PaidBefore, $"{reply}");
        m_paid++;
    }

    async Task Gather(Process server)
    {
        using var socket = await PassGate();
        var field = await Do("WorldwarAction.findPos", "map_tp", (int)MAP_TP.RES, "map_lv", 1, "map_id", "1");
        await Send(socket, ZemMsgNo.REQ_MARCH_OUT, JsonTree.Create(
            "k", 2, "x", field.GetInt("pos.x"), "y", field.GetInt("pos.y"), "tp", (int)MARCH_TP.MARCH_TP_COLLECT,
            "formation", JsonTree.Create("soldier", new List<JsonTree> { JsonTree.Create("k", "S1", "v", Soldiers) })));
        // The march was sent before on the same socket, so once the heartbeat is answered it is no
        // longer on its way when the clock jumps.
        await Send(socket, ZemMsgNo.REQ_GATE_HEARTBEAT_1, new JsonTree());
        await Receive(socket, ZemMsgNo.ACK_GATE_HEARTBEAT_2);
        await server.StandardInput.WriteLineAsync($"skip {Span.Hour}");
        // No more output means that the server is dead. Repeat takes an IOException for just that.
        if (await server.StandardOutput.ReadLineAsync() is null)
            throw new IOException();
        // The army is home again, with as much as the field still had.
        m_gathered = (await Do("ZovozirAction.run")).GetInt64(s_gathered);
    }
}
