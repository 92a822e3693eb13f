using System.Globalization;

namespace Crownmere.Server;

/// <summary>The chat: whatever one player says, everyone who is here hears.</summary>
[Answers("ChatAction")]
public sealed class ChatActions(GameServer server) : ActionGroup(server)
{
    const int World = 1;

    long m_lastId;

    /// <summary>The language in which the player wants to read others.</summary>
    public JsonTree? setChatLang(Player player, JsonTree request)
    {
        player.State.SetString("chat_l", request.Id("lang"));
        return null;
    }

    public void REQ_CHAT(Player player, JsonTree message)
    {
        Say(message.Number("tp"), player.Name, player.Key, player.State.GetString("lord.head"), message.Text("content"), message.Text("json"));
    }

    [Command("<text>: a neighbour says something in the world chat")]
    public string chat(string arguments)
    {
        Say(World, "Wanderer", $"NPC_{EntryActions.Kingdom}_1", "H1", arguments, "");
        return "";
    }

    void Say(int channel, string name, string key, string head, string content, string json)
    {
        var line = JsonTree.Create(
            "channel", channel, "content", content, "json", json,
            "time", (Now * 1000).ToString(CultureInfo.InvariantCulture), "msgId", $"{Now}-{++m_lastId}",
            "name", name, "uid", key, "head", head, "k", $"{EntryActions.Kingdom}", "perKid", EntryActions.Kingdom);
        foreach (var listener in Server.Players.Present)
            listener.Push(ZemMsgNo.ACK_CHAT, JsonTree.Create("chatData", new List<JsonTree> { line }));
    }
}
