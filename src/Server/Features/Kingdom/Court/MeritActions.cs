namespace Crownmere.Server;

/// <summary>The merit that lords win in the battles of the ancient realm, and the store that takes it.</summary>
[Answers("AncientAction")]
public sealed class MeritActions(GameServer server) : ActionGroup(server)
{
    const string Merit = "ancientView.EXPLOIT", Bought = "ancientView.military_store";

    const string Event = "ANCIENT", OnlyForLord = "HolyWarOnlyForLord";

    /// <summary>Only soldiers from here on bring merit; those of the last grade count as the one before.</summary>
    const int FirstGrade = 4, LastGrade = 5;

    /// <summary>What only the bravest of the server's lords win in a season.</summary>
    const long Best = 4000;

    Round? Season => Calendar.RoundOf(Event);

    public override void MakeVeteran(Player player)
    {
        player.Default("ancientView", new JsonTree());
        player.State.SetInt(Merit, 900);
    }

    public JsonTree? militaryStoreView(Player player, JsonTree request) =>
        JsonTree.Create("EXPLOIT", player.State.GetInt(Merit), "military_store", BookOf(player)["bought"]);

    public JsonTree? militaryStoreBuy(Player player, JsonTree request)
    {
        var (id, count) = (request.Id("id"), (int)request.Count("num"));
        var good = Server.Tables.Row("ancient_holy_store", id);
        var isForLord = Server.Tables["ancient_holy_store"].GetInt(id + ".type") == 1;
        var price = good.GetInt64("cost_num") * count;
        if (isForLord && Courts.Of(player.State.GetInt("lord.ancientTitleKid"), Courts.OfRealm).Ruler != player.Id)
            throw new Refusal(OnlyForLord);
        if (player.State.GetInt64(Merit) < price)
            throw new Refusal(Refusal.NotEnough);
        var book = BookOf(player);
        book.Buy(id, count, good.GetInt("limit"));
        player.State.SetInt64(Merit, player.State.GetInt64(Merit) - price);
        player.State.SetSubJsonTree(Bought, book.GetSubJsonTree("bought")!.Clone());
        // Whoever takes what belongs to the lord of the city stays that lord.
        if (isForLord)
            player.State.SetBool("lord.transfer", false);
        return JsonTree.Create("syncItem", new List<JsonTree> { Group<Exchange>().Hand(player, good, count) });
    }

    /// <summary>
    /// A fight in the ancient realm brings merit: lords share it for the soldiers that they have beaten together, and each has his own for
    /// those that he has lost.
    /// </summary>
    /// <param name="enemies">Their soldiers by their ids: how many are "hurt" and "dead", or have "risen" again.</param>
    /// <param name="k">Where they fought.</param>
    internal void Count(FightSide side, JsonTree enemies, int k)
    {
        if (Kingdoms.Plan(k) != LandPlan.Ancient)
            return;
        var beaten = Gain(enemies, "exploit_get", "hurt", "dead", "risen");
        foreach (var (lord, soldiers, _) in side.Armies)
            Win(lord, ArmyReports.ShareOf(side, soldiers, beaten) + Gain(soldiers, "exploit_get2", "hurt", "dead"));
    }

    void Win(Player lord, long gain)
    {
        if (!lord.HasAccount || gain == 0)
            return;
        lord.State.SetInt64(Merit, lord.State.GetInt64(Merit) + gain);
        Group<RealmSeasons>().AddMerit(lord, gain);
    }

    /// <summary>How much a lord has won in a season.</summary>
    internal long WonBy(Player lord, Round season) => lord.HasAccount ? Group<RealmSeasons>().MeritOf(lord, season.Number)
        : Contest.ScoreOf(lord, Best, season.Number, Math.Clamp((Now - season.Start) / (double)(season.End - season.Start), 0, 1));

    /// <param name="rule">How many soldiers of each grade bring a point.</param>
    /// <param name="fates">Those whom it counts.</param>
    long Gain(JsonTree soldiers, string rule, params string[] fates) => soldiers.GetKeys().Sum(id =>
    {
        var grade = Math.Min(LastGrade, Server.Tables["soldier"].GetInt(id + ".grade"));
        return grade < FirstGrade ? 0 : fates.Sum(fate => soldiers.GetInt64($"{id}.{fate}")) / Rules.GetInt64($"{rule}.{grade}");
    });

    JsonTree BookOf(Player player) => StoreBook.Open(player, "merit", Season?.End ?? 0);
}

/// <summary>Who has won most merit in a season of the ancient realm.</summary>
[Answers("RankingAction")]
public sealed class MeritRanking(GameServer server) : ActionGroup(server)
{
    public JsonTree? ancientExploitRank(Player player, JsonTree request)
    {
        var type = request.Number("type", WonderRules.OfOwnKingdom, WonderRules.OfAll);
        var home = MoveActions.HomeOf(player);
        var lords = (type == WonderRules.OfAll ? Neighbours.Ambitious : Neighbours.Around(player))
            .Concat(Server.Players.WithAccount.Where(lord => type == WonderRules.OfAll || MoveActions.HomeOf(lord) == home));
        return Contest.Reply(Calendar.RoundOf("ANCIENT") is { } season ? Rank(lords, season) : [],
            row => row.GetString("uidk") == player.Key);
    }

    internal List<JsonTree> Rank(IEnumerable<Player> lords, Round season) =>
        Group<Contest>().RankLords(lords, lord => Group<MeritActions>().WonBy(lord, season));
}
