namespace Crownmere.Server;

/// <summary>
/// The lords who live here beside those who log in. They are players like any other but for the account, and settle here when somebody
/// first asks for them.
/// </summary>
public sealed class Neighbours(GameServer server) : ActionGroup(server)
{
    const int LevelsOfQuality = 6;

    /// <summary>All of them, to look at; the weakest come first.</summary>
    internal List<Player> All => Server.Tables["neighbour"].GetKeys().ConvertAll(id => Server.Players.Find(id) ?? Settle(id));

    [Command(": who lives around here")]
    public string neighbours(string arguments) => string.Join('\n', All.Select(static lord => $"{lord.Id} {lord.Name}, power {lord.State.GetInt64("lord.sword")}"));

    Player Settle(string id)
    {
        var row = Server.Tables.Row("neighbour", id);
        var lord = Server.Players.Create(id);
        lord.State["name"] = row.GetString("name");
        Server.Players.Take(lord);

        var (castle, buildings, heroes) = (row.GetInt("castle"), Server.Tables["building"], Group<HeroActions>().All);
        foreach (var building in CityOf(lord).Buildings.Values.OfType<JsonTree>())
            building["build_lv"] = Math.Min(castle, buildings.GetSubJsonTree(building.GetString("build_id"))?.Keys.Max(int.Parse) ?? 1);
        lord.State.SetInt("lord.lv", row.GetInt("lord_lv"));
        lord.State.SetString("lord.head", heroes[int.Parse(id) % heroes.Count]);
        foreach (var soldier in Server.Tables["soldier"].Keys.Where(kind => Server.Tables["soldier"].GetInt(kind + ".up_need_buildlv") <= castle))
            BarracksActions.AddSoldiers(lord, soldier, row.GetInt64("soldiers"));
        for (var i = 0; i < row.GetInt("heroes"); i++)
            Group<HeroActions>().Join(lord, heroes[(int.Parse(id) + i) % heroes.Count], 1 + castle / LevelsOfQuality, row.GetInt("hero_lv"));
        Server.Standing.Renew(lord);
        return lord;
    }
}
