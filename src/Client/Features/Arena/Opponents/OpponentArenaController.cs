namespace Crownmere;

/// <summary>Who defends an opponent in the arena, when he stands in the game as an actor of his own.</summary>
public sealed class OpponentArenaController : XSmartBehaviour
{
    public JsonTree? nobility => ConfigManager.GetConfig("nobility", Record.GetString("arena.nobility"));

    JsonTree Record => GetComponent<PropController>()?.__GetJsonTree() ?? JsonTree.Empty;

    public List<JsonTree> GetTeamHeros() => XTwmOpponentPanel.GetHeroes(Record, "arena.defense_team");

    public JsonTree? GetHero(string uid) => XTwmOpponentPanel.GetHero(Record, uid);
}
