namespace Crownmere.Server;

/// <remarks>
/// What alliances win as a whole belongs to those who have fought for them. Whoever loses his before it is won has his share if he had been
/// there for longer than he is gone by then. An alliance that ends itself, or becomes one with another, has won what it stands for at that
/// moment. All is paid at its usual time.
/// </remarks>
public sealed partial class Alliances
{
    /// <summary>Where a player's notes have the alliances that he has lost: when he came, when he left, and until when that counts.</summary>
    const string Fought = "fought", Since = "since", Left = "left", Until = "until";

    /// <summary>Where they have what alliances stood for that are gone.</summary>
    const string Promised = "promised";

    /// <summary>Nobody fights for anything longer than that.</summary>
    const int Longest = 30 * Span.Day;

    IEnumerable<ISharedByAllies> Shared => Server.Actions.Groups.OfType<ISharedByAllies>();

    /// <summary>Whether a player has his share of what an alliance wins. Whoever joins later has none.</summary>
    static bool HasFoughtFor(Player player, Alliance alliance, SharedPrize prize) =>
        alliance.Has(player.Id) && CameTo(alliance, player) < prize.End || HadFoughtFor(player, alliance, prize);

    /// <summary>All who have their share, among whom some prizes are ranked.</summary>
    internal IEnumerable<Player> SharersOf(SharedPrize prize, Alliance alliance) =>
        Server.Players.All.Where(lord => HasFoughtFor(lord, alliance, prize));

    /// <summary>Whether he has his share of what an alliance wins that he has lost.</summary>
    static bool HadFoughtFor(Player player, Alliance alliance, SharedPrize prize) =>
        player.Notes.GetTree($"{Fought}.{alliance.Id}") is var own
            && own.GetInt64(Since) < prize.End && prize.Start < own.GetInt64(Left) && prize.End <= own.GetInt64(Until);

    /// <summary>
    /// For whom a lord of the server does all that he does in a contest: the allies whom he had when it began, or else the first whom he has
    /// found before its end. So nobody changes what an alliance wins by dismissing him.
    /// </summary>
    internal Alliance? FightsFor(Player lord, Round contest)
    {
        return All.Where(alliance => SinceWhen(alliance) < contest.End).MinBy(SinceWhen);

        long SinceWhen(Alliance alliance) =>
            lord.Notes.GetTree($"{Fought}.{alliance.Id}") is var stay && stay.GetInt64(Left) > contest.Start ? stay.GetInt64(Since)
            : alliance.Has(lord.Id) ? CameTo(alliance, lord) : long.MaxValue;
    }

    /// <summary>The lords of the server who fight for an alliance.</summary>
    internal IEnumerable<Player> FightersOf(Alliance alliance, Round contest) => Members(alliance)
        .Concat(Server.Players.All.Where(lord => lord.Notes.HaveOwnValue($"{Fought}.{alliance.Id}") && !alliance.Has(lord.Id)))
        .Where(lord => !lord.HasAccount && FightsFor(lord, contest) == alliance);

    internal static long CameTo(Alliance alliance, Player player) =>
        Math.Max(alliance.Since(player.Id), alliance.Members.GetInt64(player.Id + Came));

    /// <summary>A player is about to lose his alliance. If he has only visited others since, he was there all the time.</summary>
    void NoteParting(Player player, Alliance alliance)
    {
        var (fought, since) = (player.Notes.GetTree(Fought).Clone(), CameTo(alliance, player));
        if (fought.GetTree(alliance.Id) is var before && since < before.GetInt64(Until))
            since = before.GetInt64(Since);
        fought[alliance.Id] = JsonTree.Create(Since, since, Left, Now, Until, Now + (Now - since));
        fought.GetKeys().FindAll(id => fought.GetInt64($"{id}.{Left}") < Now - Longest).ForEach(id => fought.Remove(id));
        player.Notes[Fought] = fought;
    }

    /// <summary>Sends a player what his alliance has won for him in what is over. Of two only the better prize comes.</summary>
    internal void Pay(Player player, params IEnumerable<SharedPrize> prizes)
    {
        foreach (var prize in prizes.ToList())
        {
            if (Best(player, prize, All.Where(alliance => HasFoughtFor(player, alliance, prize))) is { } award)
                Mail.Send(player, award.Letter);
            player.Notes.GetSubJsonTree(Promised)?.Remove(prize.What);
        }
    }

    /// <summary>An alliance is about to end. What it would win for those who have fought for it is decided now.</summary>
    void Promise(Alliance alliance)
    {
        foreach (var player in Server.Players.WithAccount
            .Where(lord => alliance.Has(lord.Id) || lord.Notes.HaveOwnValue($"{Fought}.{alliance.Id}"))
            .ToList().ConvertAll(Server.Players.Take))
        {
            if (alliance.Has(player.Id))
                NoteParting(player, alliance);
            foreach (var prize in Shared.SelectMany(one => one.PrizesOf(player))
                .Where(prize => HadFoughtFor(player, alliance, prize)).ToList())
                if (Best(player, prize, [alliance]) is { } award)
                    player.Notes.SetSubJsonTree($"{Promised}.{prize.What}", JsonTree.Create("worth", award.Worth, "letter", award.Letter));
        }
    }

    /// <summary>The best that some alliances bring a player, with those that are gone.</summary>
    static Award? Best(Player player, SharedPrize prize, IEnumerable<Alliance> alliances)
    {
        var awards = alliances.Select(prize.Award).OfType<Award>().ToList();
        if (player.Notes.GetSubJsonTree($"{Promised}.{prize.What}") is { } promised)
            awards.Add(new(promised.GetInt64("worth"), promised.GetTree("letter")));
        return awards.MaxBy(static award => award.Worth);
    }
}
