namespace Crownmere;

/// <summary>The line in which a hero fights.</summary>
public enum HERO_LINEUP_TYPE
{
    FRONT = 1,
    MIDDLE,
    BACK,
}

/// <remarks>The teams of lords, and who of the player's heroes is away.</remarks>
public sealed partial class HeroController
{
    public static HERO_LINEUP_TYPE GetHeroLineUpType(int formationRow) => formationRow switch
    {
        <= 2 => HERO_LINEUP_TYPE.FRONT,
        <= 5 => HERO_LINEUP_TYPE.MIDDLE,
        _ => HERO_LINEUP_TYPE.BACK,
    };

    public static HERO_LINEUP_TYPE GetHeroLineUpType(JsonTree hero) => GetHeroLineUpType(hero.GetInt("formation_row"));

    public static List<JsonTree> GetHeroListByLineUpType(List<JsonTree> heroList, HERO_LINEUP_TYPE lineup_type) =>
        heroList.FindAll(hero => GetHeroLineUpType(hero) == lineup_type);

    /// <summary>The heroes of a lord's team, whose keys are their ids, from the front line to the last.</summary>
    public static List<JsonTree> GetTeamHeros(JsonTree player, JsonTree? team) =>
    [
        .. (team ?? JsonTree.Empty).GetKeys().Select(id => player.GetSubJsonTree("hero." + id)).OfType<JsonTree>()
            .Select(static hero => WithObject(hero, hero.GetString("id"))).OrderBy(GetHeroLineUpType),
    ];

    public static List<List<JsonTree>> GetMultiTeamHeros(JsonTree player, JsonTree? teamlist) =>
        [.. (teamlist ?? JsonTree.Empty).Values.Select(team => GetTeamHeros(player, team as JsonTree))];

    public static List<JsonTree> GetTeamHerosByIDs(List<string> ids, int level) =>
        ids.ConvertAll(id => WithObject(JsonTree.Create("id", id, "level", level), id));

    /// <summary>Notes which heroes are away.</summary>
    public void UpdateMarchHeroList(JsonTree? data)
    {
        var changes = new JsonTree();
        foreach (var id in data?.GetKeys().Where(IsOwnHero) ?? [])
            changes[$"{Roster}.{id}.march"] = data!.GetInt(id + ".march");
        Player.UpdatePropertySet(changes);
    }

    static JsonTree WithObject(JsonTree hero, string id)
    {
        hero.prototype = ConfigManager.GetConfig("object", id);
        return hero;
    }
}
