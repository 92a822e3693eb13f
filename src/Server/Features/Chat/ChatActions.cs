using System.Globalization;

namespace Crownmere.Server;

/// <summary>The chat: whatever one player says, everyone who is here hears.</summary>
public sealed class ChatActions(GameServer server) : ActionGroup(server)
{
    const int World = 1;
    const int LongestMessage = 1000;

    long m_lastId;

    public void REQ_CHAT(Player player, JsonTree message)
    {
        var content = message.GetString("content");
        if (content.Length > LongestMessage)
            throw new Refusal(Refusal.BadRequest);
        Say(message.GetInt("tp"), player.Name, player.Key, player.State.GetString("lord.head"), content, message.GetString("json"));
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
