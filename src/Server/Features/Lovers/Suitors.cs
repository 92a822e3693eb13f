namespace Crownmere.Server;

/// <summary>The grown children of the lords whom the server plays, and the offers that they make to others.</summary>
public sealed class Suitors(GameServer server) : ActionGroup(server), ILife
{
    const int EachHas = 4, MostOffers = 3, Mothers = 12;

    /// <summary>A few minutes after he has come a lord gets an offer, and the next one some hours later.</summary>
    const int Soonest = 3 * Span.Minute, Latest = 9 * Span.Minute, Between = 3 * Span.Hour;

    /// <summary>So long after a wedding that a lord has heard of comes the next one, at least and at most.</summary>
    const int SoonestWedding = Span.Day, LatestWedding = 4 * Span.Day;

    /// <summary>After so long nobody remembers a wedding, and both could marry again.</summary>
    const int Memory = 2 * Span.Week;

    /// <summary>Until when a lord hears no more offers, and of no more weddings.</summary>
    const string Courted = "courted", Wooed = "wooed";

    /// <summary>How gifted they are. Most are like most others.</summary>
    static readonly int[] s_gifts = [1, 2, 3, 1, 4, 2, 5, 1, 3, 6, 2, 4];

    public override void Prepare(Player player)
    {
        if (!Neighbours.Has(player.Id) || ChildActions.All(player).Any())
            return;
        var names = Server.Tables["round_player_name"];
        var lord = int.Parse(player.Id);
        var castle = Server.Tables["neighbour"].GetInt(player.Id + ".castle");
        for (var number = lord * EachHas; number < (lord + 1) * EachHas; number++)
        {
            var gender = 1 + number / s_gifts.Length % 2;
            var gift = s_gifts[number % s_gifts.Length];
            var title = 1 + (castle + number % 5) / 6 % 6;
            // Those of one gift and sex, who stand in one list, have different mothers.
            var mother = 1 + (number + number / (2 * s_gifts.Length)) % Mothers;
            var child = Group<ChildBirths>().Add(player, $"MM{mother}", gender, gift, $"Knight_{title}", 10 + 10 * title + number % 11);
            child["OffspringName"] = names.GetString($"{1 + number % names.Count}.{(gender == 1 ? "boy" : "girl")}");
            if (number % 4 == 0)
                player.Notes.SetSubJsonTreeList($"wishes.{child.GetString("OffspringId")}",
                    [JsonTree.Create("sex", 3 - gender, "lv", 20, "type", 1 + number / 4 % 5, "buff", 0)]);
        }
    }

    /// <summary>Some of his children have married, one of them today, and there are offers for others.</summary>
    public override void MakeVeteran(Player player)
    {
        foreach (var child in ChildActions.All(player).Where(static child => child.GetInt("TitleStatus") == 1).Skip(1).Take(3))
        {
            Group<Matches>().Match(player, child);
            child["MarriageShow"] = 0;
        }
        Offer(player);
        Offer(player);
    }

    int ILife.Pause(Player player) => Server.Chance.Next(Soonest, Latest);

    /// <summary>An offer for whoever has a child to marry.</summary>
    void ILife.Act(Player player)
    {
        if (player.Notes.GetInt64(Courted) > Now)
            return;
        player.Notes.SetInt64(Courted, Now + Between);
        Offer(player);
        if (player.Notes.GetInt64(Wooed) > Now || CityOf(player).Level(City.Castle) < Rules.GetInt("unlock_child"))
            return;
        player.Notes.SetInt64(Wooed, Now + Server.Chance.Next(SoonestWedding, LatestWedding));
        Woo(player);
    }

    /// <summary>All lords, also those of the server, and with their children.</summary>
    internal List<Player> Lords()
    {
        foreach (var lord in Neighbours.Competitors.Where(static lord => !ChildActions.All(lord).Any()))
            Server.Players.Take(lord);
        return [.. Server.Players.All];
    }

    [Command(": a lord offers a child of his to everybody who is here")]
    public string offer(string arguments) =>
        Server.Players.TakePresent().Count(Offer) > 0 ? "" : "Nobody here has a knight to marry.";

    [Command(": a child of another lord proposes to everybody, and marries three minutes later")]
    public void woo(string arguments) => Server.Players.TakePresent().Take(1).ToList().ForEach(Woo);

    /// <summary>
    /// A child of another lord proposes to everybody. Whoever has somebody for it may answer; else it marries among the lords of the
    /// server, and players are guests. The next ones who marry are others. Some weeks later both are free again, so that there is always
    /// somebody left.
    /// </summary>
    void Woo(Player player)
    {
        var (marriages, neighbours) = (Group<MarriageActions>(), Neighbours);
        var children = Lords().Where(lord => neighbours.Has(lord.Id)).SelectMany(lord => ChildActions.All(lord)
            .Select(child => (Lord: lord, Child: child, Partner: ChildSkills.PartnerOf(child)))).ToList();
        foreach (var (_, child, partner) in children.Where(one => one.Partner?.GetInt64("w_e_t") <= Now - Memory
            && neighbours.Has(Group<Couples>().Find(one.Partner.GetString("OffspringId")).Lord.Id)).ToList())
            Group<Couples>().Part(child.GetString("OffspringId"), partner!.GetString("OffspringId"));

        var knights = ChildActions.All(player).Where(marriages.IsFree).ToList();
        // Those of other kingdoms would ask where he doesn't hear it.
        var free = children.FindAll(one => marriages.IsFree(one.Child)
            && Group<ChatActions>().DoHear(player, one.Lord, ChatActions.Kingdom));
        if (free.FindAll(one => knights.Exists(knight => Matches.CanMarry(knight, one.Child))) is { Count: > 0 } fitting)
            free = fitting;
        if (free.Count == 0)
            return;
        // Whoever wishes for somebody that isn't there would wait in vain.
        var turn = (int)(Now / Between % free.Count);
        var (chosen, suitor, _) = free.Skip(turn).Concat(free.Take(turn))
            .FirstOrDefault(one => Group<Matches>().BestFor(one.Lord, one.Child) is not null, free[turn]);
        chosen = Server.Players.Take(chosen);
        marriages.AskAll(chosen, ChildActions.Child(chosen, suitor.GetString("OffspringId")));
    }

    /// <summary>Lets somebody ask for a child of the player's.</summary>
    bool Offer(Player player)
    {
        var marriages = Group<MarriageActions>();
        var knights = ChildActions.All(player).Where(marriages.IsFree).ToList();
        if (knights.Count == 0 || marriages.OffersTo(player).Count() >= MostOffers)
            return false;
        var offers = Lords().Where(lord => Neighbours.Has(lord.Id) && !BlackListActions.IsBlocked(player, lord.Key))
            .SelectMany(lord => ChildActions.All(lord)
                .Where(child => marriages.IsFree(child) && knights.Exists(knight => Matches.CanMarry(knight, child)))
                .Select(child => (Lord: lord, Id: child.GetString("OffspringId")))).ToList();
        if (offers.Count == 0)
            return false;
        var (chosen, id) = Server.Chance.Pick(offers);
        chosen = Server.Players.Take(chosen);
        marriages.Ask(chosen, ChildActions.Child(chosen, id), player.Id, 0);
        marriages.TellOffers(player);
        return true;
    }
}
