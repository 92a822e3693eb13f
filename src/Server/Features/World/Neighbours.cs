using System.Globalization;

namespace Crownmere.Server;

/// <summary>
/// The lords who live here beside those who log in. They are players like any other but for the account, and settle here when somebody
/// first asks for them.
/// </summary>
public sealed class Neighbours(GameServer server) : ActionGroup(server)
{
    /// <summary>So long a lord stays when he looks in, in seconds.</summary>
    internal const int Visit = 40 * 60;

    const int LastCastle = 30, LevelsOfQuality = 6, Hour = 60 * 60, Day = 24 * Hour;

    /// <summary>When a lord has again what he has lost; 0 when he lacks nothing.</summary>
    const string Recovery = "recovery";

    /// <summary>An embassy and a hall for rallies.</summary>
    static readonly string[] s_forAllies = [TransportRules.Embassy, "B27"];

    /// <summary>All of them who live where players begin, to look at; the weakest come first.</summary>
    internal List<Player> All => In(EntryActions.Kingdom).ConvertAll(Get);

    /// <summary>One of them, or any other player, by his id.</summary>
    internal Player Get(string id) => Server.Players.Find(id) is not { } lord ? Found(id)
        : Recovers(lord) ? Server.Players.Take(lord) : lord;

    /// <summary>The ids of those who live in a kingdom.</summary>
    internal List<string> In(int k) =>
        Server.Tables["neighbour"].GetKeys().FindAll(id => Server.Tables["neighbour"].GetInt(id + ".k") == k);

    /// <summary>Whether the server plays this lord.</summary>
    internal bool Has(string id) => Server.Tables["neighbour"].ContainsKey(id);

    /// <summary>When a lord last looked in. Each has hours of his own, and a few have been away since before the world began.</summary>
    internal long LastVisit(string id) => Server.Tables["neighbour"].GetInt(id + ".away_days") is > 0 and var days
        ? Server.Realm.Born - days * Day
        : Now - (Now + int.Parse(id, CultureInfo.InvariantCulture) * 997) % (Hour * (1 + int.Parse(id, CultureInfo.InvariantCulture) % 5));

    [Command(": who lives around here")]
    public string neighbours(string arguments) =>
        string.Join('\n', All.Select(static lord => $"{lord.Id} {lord.Name}, power {lord.State.GetInt64("lord.sword")}"));

    /// <summary>A day after he has lost soldiers or goods, wherever that was, a lord has all of them again.</summary>
    public override void Settle(Player player)
    {
        if (!Recovers(player))
            return;
        player.Notes[Recovery] = 0;
        Equip(player);
    }

    public override void Adjust(Player player)
    {
        if (!Has(player.Id))
            return;
        var row = Server.Tables.Row("neighbour", player.Id);
        var isWhole = AttackActions.Goods.All(good => player.Count(good) >= row.GetInt64("goods"))
            && player.State.GetSubJsonTreeList("soldier_list").TrueForAll(kind =>
                kind.GetInt64("hurt") == 0 && kind.GetInt64("sum") >= row.GetInt64("soldiers"));
        if (isWhole)
            player.Notes[Recovery] = 0;
        else if (player.Notes.GetInt64(Recovery) == 0)
            player.Notes[Recovery] = Now + Day;
    }

    /// <summary>Whether it is time for a lord to have again what he has lost. Who comes from an old save may have waited for long.</summary>
    bool Recovers(Player lord) => Has(lord.Id) && lord.Notes.GetInt64(Recovery, 1) is > 0 and var time && time <= Now;

    /// <summary>Gives a lord all soldiers and goods that he should have.</summary>
    void Equip(Player lord)
    {
        var row = Server.Tables.Row("neighbour", lord.Id);
        foreach (var kind in lord.State.GetSubJsonTreeList("soldier_list"))
        {
            (kind["curnum"], kind["hurt"]) = (kind.GetInt64("curnum") + kind.GetInt64("hurt"), 0L);
            BarracksActions.AddSoldiers(lord, kind.GetString("soldier_id"), Math.Max(0, row.GetInt64("soldiers") - kind.GetInt64("sum")));
        }
        foreach (var good in AttackActions.Goods)
            lord.Change(good, Math.Max(0, row.GetInt64("goods") - lord.Count(good)));
    }

    /// <summary>Lets a lord found his city.</summary>
    Player Found(string id)
    {
        var row = Server.Tables.Row("neighbour", id);
        var lord = Server.Players.Create(id);
        lord.State["name"] = row.GetString("name");
        lord.Notes[Recovery] = 0;
        Server.Players.Take(lord);

        var castle = row.GetInt("castle");
        var buildings = Server.Tables["building"];
        var heroes = Group<HeroActions>().All;
        foreach (var building in CityOf(lord).Buildings.Values.OfType<JsonTree>())
            building["build_lv"] = Math.Min(castle, buildings.GetSubJsonTree(building.GetString("build_id"))?.Keys.Max(int.Parse) ?? 1);
        foreach (var kind in s_forAllies)
            Group<BuildingActions>().Found(lord, kind, castle);
        lord.State.SetInt("lord.lv", row.GetInt("lord_lv"));
        var levels = Server.Tables["barrier"].GetKeys();
        lord.State.SetString(CampaignActions.Progress + ".dungeon", levels[levels.Count * castle / (LastCastle + 1)]);
        lord.State.SetString("lord.head", heroes[int.Parse(id) % heroes.Count]);
        // The table has traps too, which don't march.
        foreach (var soldier in Server.Tables["soldier"].Keys.Where(kind => kind.StartsWith('S')
            && Server.Tables["soldier"].GetInt(kind + ".up_need_buildlv") <= castle))
            BarracksActions.AddSoldiers(lord, soldier, 0);
        Equip(lord);
        for (var i = 0; i < row.GetInt("heroes"); i++)
            Group<HeroActions>().Join(lord, heroes[(int.Parse(id) + i) % heroes.Count], 1 + castle / LevelsOfQuality,
                row.GetInt("hero_lv"));
        if (castle / LevelsOfQuality is > 0 and var grade)
            Group<PieceActions>().Give(lord, $"EQ{1 + int.Parse(id) % PieceActions.Places}_{grade}", castle / 2);
        Server.Standing.Renew(lord);
        return lord;
    }
}
