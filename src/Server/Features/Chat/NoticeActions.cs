namespace Crownmere.Server;

/// <summary>
/// Announces what happens in the world. Each client puts a notice into words and shows it where the notice's row in
/// "tolvar_system_notice" says.
/// </summary>
public sealed class NoticeActions(GameServer server) : ActionGroup(server)
{
    [Command("<type> [<kind> <value>]...: publishes a notice, such as \"herald 13 str Aldwin hero_id H5\"")]
    public string herald(string arguments)
    {
        var words = arguments.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (!Server.Tables["tolvar_system_notice"].ContainsKey(words[0]))
            return $"There is no notice {words[0]}";
        Publish((NoticeKind)int.Parse(words[0]), [.. words[1..]]);
        return "";
    }

    /// <summary>Tells everybody who is here.</summary>
    /// <param name="facts">Kinds and values in turn, such as "str", lord.Name, "item_id", item. They fill {0}, {1}… of the text.</param>
    internal void Publish(NoticeKind kind, params ReadOnlySpan<object> facts) => Publish(Server.Players.Present, kind, facts);

    /// <summary>Tells some, the members of an alliance say.</summary>
    internal static void Publish(IEnumerable<Player> listeners, NoticeKind kind, params ReadOnlySpan<object> facts)
    {
        var data = new List<JsonTree>();
        for (var i = 0; i + 1 < facts.Length; i += 2)
            data.Add(new() { [(string)facts[i]] = facts[i + 1] });
        var notice = JsonTree.Create("tpId", $"{(int)kind}", "data", Tovrin.SerializeObject(data, EmptySerialzerStrategy.Instance));
        foreach (var listener in listeners)
            listener.Push(ZemMsgNo.ACK_SYS_NOTICE_MESSAGE, notice);
    }
}
