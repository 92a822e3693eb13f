namespace Crownmere.Server;

/// <summary>Stands in for a translation service: it knows no language, but says into which one it would translate.</summary>
[Answers("ClientAction2")]
public sealed class TranslationActions(GameServer server) : ActionGroup(server)
{
    const int LongestText = 8000;

    public JsonTree translateG(Player player, JsonTree request) =>
        JsonTree.Create("content", $"({request.Id("tolang")}) {request.Text("content", LongestText)}", "msgId", request.Text("msgId"));
}
