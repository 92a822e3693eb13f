using Crownmere.Server;
using Google.Protobuf;

namespace Crownmere.Tests;

/// <summary>
/// Another player on the same server. He has no screen: he just acts, <c>friend.Do("LordAction.lordView")</c> or
/// <c>friend.Say(ZemMsgNo.REQ_CHAT, "content", "hello")</c>, and hears what the server tells him: <c>friend.Hear(ZemMsgNo.ACK_CHAT)</c>.
/// </summary>
public sealed class OtherLord
{
    readonly GameServer m_server;
    Gate? m_gate;
    int m_heard;

    public OtherLord(GameServer server, string device)
    {
        m_server = server;
        Entry = Do("IndexAction.index", "uid_type", "GU", "uid", device);
    }

    /// <summary>What his log-in was answered.</summary>
    public JsonTree Entry { get; } = new();

    public string Token => Entry.GetString("access_token");

    public Player Player => m_server.Sessions.ByToken(Token)!.Player;

    public string Id => Player.Id;

    /// <summary>Opens his line. From now on he is present.</summary>
    public OtherLord Listen()
    {
        m_gate = Wire.GateAt(m_server, Entry.GetStringList("ws_server_url")[0]);
        Say(ZemMsgNo.REQ_GATE_USER_LOGIN, "uidk", Player.Key, "heard", m_heard);
        return this;
    }

    /// <summary>Sends a message over his line.</summary>
    public void Say(short number, params ReadOnlySpan<object?> fields) =>
        m_gate!.Receive(NetFrame.Write(number, JsonTree.Create(fields).ToString()));

    /// <summary>The messages of a kind that have reached him since he was last asked; all others are passed over.</summary>
    public List<JsonTree> Hear(short number)
    {
        var heard = new List<JsonTree>();
        while (m_gate!.Outgoing.TryRead(out var bytes))
        {
            Assert.True(NetFrame.TryRead(bytes, out var frame));
            m_heard = Math.Max(m_heard, frame.Serial);
            if (frame.MsgNo == number)
                heard.Add(JsonTree.Parse(frame.IsProtobuf ? JsonFormatter.Default.Format(frame.ReadMessage()) : frame.Text)!);
        }
        return heard;
    }

    /// <summary>Does something and gives the reply's "info". Fails when the server refuses.</summary>
    public JsonTree Do(string action, params ReadOnlySpan<object?> fields)
    {
        var reply = Ask(action, fields);
        Assert.True(reply.GetString("msg") == "ok", $"{action}: {reply}");
        return reply.GetSubJsonTree("info") ?? new();
    }

    /// <summary>The same with the whole reply, also that of a refusal.</summary>
    public JsonTree Ask(string action, params ReadOnlySpan<object?> fields)
    {
        var (typed, texts) = (JsonTree.Create(fields), new JsonTree());
        foreach (var name in typed.GetKeys())
            texts[name] = typed.ToJsonString(name);
        texts["access_token"] = Token;
        return JsonTree.Parse(m_server.Answer(action, texts))!;
    }
}
