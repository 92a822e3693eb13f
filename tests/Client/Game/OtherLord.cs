using Crownmere.Server;

namespace Crownmere.Tests;

/// <summary>Another player on the same server. He has no screen: he just acts, <c>friend.Do("ChatAction.send", "text", "hello")</c>.</summary>
public sealed class OtherLord
{
    readonly GameServer m_server;

    public OtherLord(GameServer server, string device)
    {
        m_server = server;
        Entry = Do("IndexAction.index", "uid_type", "GU", "uid", device);
    }

    /// <summary>What his log-in was answered.</summary>
    public JsonTree Entry { get; } = new();

    public string Token => Entry.GetString("access_token");

    public Player Player => m_server.Sessions.ByToken(Token)!;

    public string Id => Player.Id;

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
