using System.Net.WebSockets;

namespace Crownmere.Tests.Server;

/// <summary>What strangers try at the server's doors, each beside the honest request that it resembles: that one must get through.</summary>
public sealed class AttackTests : ServerTest
{
    const string Accepted = "1011", Refused = "1013";
    const short ToAction = 1005, FromAction = 1006;

    static readonly Dictionary<string, (Func<AttackTests, bool, Task<string>> Try, string Stranger, string Owner)> s_attacks = new()
    {
        ["somebody else's number at the gate"] = (static async (door, isHonest) =>
        {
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
            var key = door.GateKey;
            if (!isHonest)
                await door.Begin("device-1");
            door.GateKey = key;
            return await door.Enter(own);
        }, Refused, Accepted),
        ["orders over the line of a log-in that is over"] = (static async (door, isHonest) =>
        {
            await door.Begin("device-1");
            using var socket = await door.PassGate();
            if (!isHonest)
                door.Server.Console.Run("kick");
            await Send(socket, ToAction, JsonTree.Create("method", "LordAction.lordView"));
            var answer = await Receive(socket, FromAction);
            return JsonTree.Parse(answer.GetString("return"))!.GetString("msg");
        }, "err_login", "ok"),
    };

    public static TheoryData<string> Attacks => [.. s_attacks.Keys];

    [Theory, MemberData(nameof(Attacks))]
    public async Task A_stranger_gets_nothing_and_the_owner_what_he_wants(string attack)
    {
        var (attempt, stranger, owner) = s_attacks[attack];
        Assert.Equal(owner, await attempt(this, true));
        Assert.Equal(stranger, await attempt(this, false));
        Assert.Equal(owner, await attempt(this, true));
    }

    /// <summary>Logs a lord in and gives the number by which all others know him.</summary>
    async Task<string> Begin(string device)
    {
        await LogIn(device);
        return (await Do("LordAction.lordView")).GetString("uidk");
    }

    async Task<string> Enter(string lord)
    {
        using var socket = await OpenSocket();
        await Send(socket, ZemMsgNo.REQ_GATE_USER_LOGIN, JsonTree.Create("uidk", lord, "z", "1", "k", "1", "a", "1"));
        return $"{(await Receive(socket)).Number}";
    }
}
