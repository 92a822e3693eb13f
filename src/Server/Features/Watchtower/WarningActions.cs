namespace Crownmere.Server;

/// <summary>From how many soldiers on the watchtower warns of an attack.</summary>
[Answers("BuildingAction")]
public sealed class WarningActions(GameServer server) : ActionGroup(server)
{
    public void setWatchTower(Player player, JsonTree request)
    {
        var choice = request.Id("type");
        if (Rules.GetSubJsonTree("watchtower_warn_num")?.ContainsKey(choice) != true)
            throw new Refusal(Refusal.BadRequest);
        player.State.SetString(WatchtowerActions.Log + ".warn_type", choice);
    }
}
