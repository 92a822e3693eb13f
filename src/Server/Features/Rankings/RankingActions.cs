namespace Crownmere.Server;

/// <summary>Who is the first among all lords, alliances and kingdoms. It is reckoned when somebody asks.</summary>
[Answers("RankingAction")]
public sealed class RankingActions(GameServer server) : ActionGroup(server)
{
    const long VeteranKills = 2_400_000;

    /// <summary>What is compared, by the name that a row has for it.</summary>
    const string Strength = "sword", Kills = "kill", Campaign = "pass", Castle = "lv", Gear = "equip_id",
        AlliancePower = "g_sword", Flags = "flag_num";

    /// <summary>All others by their numbers.</summary>
    static readonly Dictionary<string, (Circle Circle, string By, bool IsOfAlliances)> s_rankings = new()
    {
        ["1"] = (Circle.Kingdom, Strength, false), ["2"] = (Circle.Kingdom, Kills, false),
        ["4"] = (Circle.Kingdom, AlliancePower, true), ["5"] = (Circle.Kingdom, Kills, true),
        ["6"] = (Circle.World, Strength, false), ["7"] = (Circle.World, Kills, false),
        ["9"] = (Circle.World, AlliancePower, true), ["10"] = (Circle.World, Kills, true),
        ["11"] = (Circle.Friends, Strength, false), ["12"] = (Circle.Friends, Kills, false),
        ["13"] = (Circle.Kingdom, Campaign, false), ["14"] = (Circle.World, Campaign, false),
        ["15"] = (Circle.Kingdom, Castle, false), ["16"] = (Circle.Kingdom, Flags, true),
        ["18"] = (Circle.Zone, Strength, false), ["19"] = (Circle.Zone, Kills, false),
        ["20"] = (Circle.Zone, AlliancePower, true), ["21"] = (Circle.Zone, Kills, true),
        ["22"] = (Circle.Zone, Campaign, false), ["24"] = (Circle.World, Gear, false),
    };

    /// <summary>Among whom a lord is compared. Kingdoms of a zone go to war with each other.</summary>
    enum Circle { Kingdom, Zone, World, Friends }

    /// <summary>The lords of the server fought before anybody came to see it.</summary>
    public override void Prepare(Player player) =>
        player.Default("lord.kill_num", Server.Tables["neighbour"].GetInt64(player.Id + ".kills"));

    public override void MakeVeteran(Player player) => player.State.SetInt64("lord.kill_num", VeteranKills);

    /// <summary>Notes since when a player has come as far as he has.</summary>
    public override void Settle(Player player)
    {
        if (!player.HasAccount)
            return;
        foreach (var by in (ReadOnlySpan<string>)[Campaign, Castle, Gear])
        {
            var score = Score(player, by);
            if (player.Notes.GetInt64($"ranked.{by}.score", -1) != score)
                player.Notes.SetSubJsonTree("ranked." + by, JsonTree.Create("score", score, "time", Now));
        }
    }

    public JsonTree? rankView(Player player, JsonTree request)
    {
        if (request.Id("type") == RankingRules.Titles)
            return Group<HighArenaActions>().View(player, request);
        var (alliance, home) = (Alliances.Of(player)?.Id, MoveActions.HomeOf(player));
        var reply = Contest.Reply(Rank(player, request.Id("type")), row => row.ContainsKey("uidk") ? row.GetString("uidk") == player.Key
            : row.ContainsKey("gid") ? row.GetString("gid") == alliance : row.GetInt("kid") == home,
            request.Number("page", 1), request.Number("page_num", 1, RankingRules.LongestPage));
        if (request.Id("type") == RankingRules.KingdomPower)
            reply["update_time"] = Now;
        return reply;
    }

    /// <summary>The first of each ranking.</summary>
    public JsonTree? rankTopView(Player player, JsonTree request)
    {
        var first = new JsonTree();
        foreach (var type in (IEnumerable<string>)[.. s_rankings.Keys, RankingRules.Arena,
            RankingRules.AncientArena, RankingRules.KingdomPower, RankingRules.AncientPoints])
            if (Rank(player, type) is [var best, ..])
                first[type] = best;
        return JsonTree.Create("list", first, "cross_war_list", Group<CrossWarActions>().Leaders(player));
    }

    List<JsonTree> Rank(Player player, string type)
    {
        if (type == RankingRules.KingdomPower)
            return Placed(KingdomsOf(player, Circle.World).Select(k =>
                JsonTree.Create("kid", k, "type", Server.Tables["kingdom"].GetInt($"{k}.kid_type"),
                    Strength, Lords([k]).Sum(lord => Score(lord, Strength)))), Strength);
        if (type == RankingRules.AncientPoints)
            return Placed(Group<RealmSeasons>().Points, "num");
        if (type is RankingRules.Arena or RankingRules.AncientArena)
        {
            var rows = Group<ArenaLadders>().Rank(type == RankingRules.Arena ? ArenaRules.Arena : ArenaRules.Ancient);
            rows.ForEach(static row => row["uid"] = PlayerKey.Mask(row.GetString("uidk")));
            return rows;
        }
        if (!s_rankings.TryGetValue(type, out var ranking))
            throw new Refusal(Refusal.BadRequest);
        var (circle, by, isOfAlliances) = ranking;
        return isOfAlliances ? RankAlliances(KingdomsOf(player, circle), by)
            : RankLords(circle == Circle.Friends ? [player, .. Group<FriendActions>().Of(player)] : Lords(KingdomsOf(player, circle)), by);
    }

    List<JsonTree> RankLords(IEnumerable<Player> lords, string by)
    {
        var known = lords.ToDictionary(static lord => lord.Key);
        var rows = Group<Contest>().Rank(known.Values, lord => Score(lord, by)).FindAll(static row => row.GetInt64("score") > 0);
        foreach (var row in rows)
        {
            var lord = known[row.GetString("uidk")];
            row.Merge(JsonTree.Create("uid", PlayerKey.Mask(lord.Key), by == Gear ? "lv" : by, row["score"], "time", Since(lord, by)));
            if (by == Gear)
                row[Gear] = BestPiece(lord)!.GetString("id");
        }
        return rows;
    }

    List<JsonTree> RankAlliances(List<int> kingdoms, string by) =>
        Placed(Alliances.All.Where(alliance => kingdoms.Contains(alliance.State.GetInt("s_id"))).Select(alliance =>
        {
            var home = alliance.State.GetInt("s_id");
            var leader = Neighbours.Get(alliance.LeaderId);
            var row = JsonTree.Create("gid", alliance.Id, "gName", alliance.State["g_name"], "gSName", alliance.State["g_s_name"],
                "g_img", alliance.State["g_img"], "gKid", $"{home}", "cu_name", leader.Name, "kid", MoveActions.HomeOf(leader),
                "country_code", alliance.State["country_code"], "lang", alliance.State["lang"]);
            row[by] = by switch
            {
                Flags => Group<Territories>().Of(Kingdoms.Of(home), alliance.Id).Count,
                Kills => Alliances.Members(alliance).Sum(lord => Score(lord, Kills)),
                _ => Alliances.Power(alliance),
            };
            return row;
        }), by);

    /// <summary>Sorts rows and numbers them. Who has nothing has no place.</summary>
    static List<JsonTree> Placed(IEnumerable<JsonTree> rows, string by)
    {
        var sorted = rows.Where(row => row.GetInt64(by) > 0).OrderByDescending(row => row.GetInt64(by)).ToList();
        foreach (var (i, row) in sorted.Index())
            row["rank"] = i + 1;
        return sorted;
    }

    long Score(Player lord, string by) => by switch
    {
        Strength => lord.State.GetInt64("lord.sword"),
        Kills => lord.State.GetInt64("lord.kill_num"),
        Campaign => Server.Tables["barrier"].GetInt64(lord.State.GetString(CampaignActions.Progress + ".dungeon") + ".sort"),
        Castle => CityOf(lord).Level(City.Castle),
        _ => BestPiece(lord)?.GetInt64("lv") ?? 0,
    };

    static JsonTree? BestPiece(Player lord) => PieceActions.All(lord).MaxBy(static piece => piece.GetInt("lv"));

    /// <summary>When a lord came as far as he is. Those of the server did so in the month before the world began.</summary>
    long Since(Player lord, string by) => Neighbours.Has(lord.Id)
        ? Server.Realm.Born - int.Parse(lord.Id) * 7 % 30 * Span.Day
        : lord.Notes.GetInt64($"ranked.{by}.time");

    List<int> KingdomsOf(Player player, Circle circle)
    {
        var (home, rows) = (MoveActions.HomeOf(player), Server.Tables["kingdom"]);
        return rows.GetKeys().ConvertAll(static k => int.Parse(k))
            .FindAll(k => circle switch
            {
                Circle.Kingdom => k == home,
                Circle.Zone => rows.GetInt($"{k}.cross_zone") == rows.GetInt($"{home}.cross_zone"),
                _ => true,
            });
    }

    /// <summary>All lords with whom a player is compared: those of his kingdom, or of the world.</summary>
    internal IEnumerable<Player> Rivals(Player player, bool ofWorld) =>
        Lords(KingdomsOf(player, ofWorld ? Circle.World : Circle.Kingdom)).Where(lord => !ofWorld || !Neighbours.IsModest(lord));

    IEnumerable<Player> Lords(List<int> kingdoms) => kingdoms.SelectMany(Neighbours.Of)
        .Concat(Server.Players.WithAccount.Where(lord => kingdoms.Contains(MoveActions.HomeOf(lord))));
}
