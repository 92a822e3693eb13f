namespace Crownmere.Server;

/// <summary>Stands in for a translation service: it knows no language, but says into which one it would translate.</summary>
[Answers("ClientAction2")]
public sealed class TranslationActions(GameServer server) : ActionGroup(server)
{
    const int LongestText = 8000;

    public JsonTree translateG(Player player, JsonTree request) =>
        JsonTree.Create("content", $"({request.Id("tolang")}) {request.Text("content", LongestText)}", "msgId", request.Text("msgId"));

    /// <summary>The notices that marks in texts stand for: one, or several at once.</summary>
    public JsonTree noticeText(Player player, JsonTree request)
    {
        if (!request.ContainsKey("key_json"))
            return JsonTree.Create("content", Notice(request.Text("key")));
        var (keys, notices) = (request.Tree("key_json"), new JsonTree());
        foreach (var id in keys.GetKeys().Select(keys.GetString).Where(id => Notice(id) != ""))
            notices[id] = Notice(id);
        return JsonTree.Create("content_list", notices);
    }

    /// <summary>The number of a kingdom stands for the last word of its king.</summary>
    string Notice(string id) => id.ToInt() is > 0 and var kingdom ? Group<KingdomCourt>().WordOf(kingdom) : "";
}
