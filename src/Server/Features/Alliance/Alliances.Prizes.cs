namespace Crownmere.Server;

/// <remarks>
/// What alliances win as a whole belongs to those who fight for them until the end. One that ends itself on the last day, or becomes one
/// with another, has won what it stands for at that moment.
/// </remarks>
public sealed partial class Alliances
{
    /// <summary>Where a player's notes have which alliance he has lost last, and when.</summary>
    const string Parted = "dismissed";

    /// <summary>Where they have what alliances stood for that are gone, and what was sent before the end of its event.</summary>
    const string Promised = "promised", Sent = "sent";

    IEnumerable<ISharedByAllies> Shared => Server.Actions.Groups.OfType<ISharedByAllies>();

    /// <summary>
    /// Whether a player has fought for an alliance until a time. Whoever joins later has no share in what it won by then; whoever left or
    /// was dismissed on the last day has his as if he had stayed.
    /// </summary>
    internal bool HasFoughtFor(Player player, Alliance alliance, long time)
    {
        var parted = player.Notes.GetTree(Parted);
        return alliance.Has(player.Id) && Math.Max(alliance.Since(player.Id), alliance.Members.GetInt64(player.Id + Came)) < time
            || parted.GetString("gid") == alliance.Id && parted.GetInt64("time") is var end && end <= time && time < end + Span.Day;
    }

    /// <summary>Sends a player what his alliance has won for him in what is over. Of two only the better prize comes.</summary>
    internal void Pay(Player player, params IEnumerable<SharedPrize> prizes)
    {
        foreach (var prize in prizes.ToList())
        {
            Send(player, prize);
            player.Notes.GetSubJsonTree(Promised)?.Remove(prize.What);
        }
    }

    /// <summary>The same for a player who is about to leave. Later he wouldn't be found among those who have won.</summary>
    void PayAhead(Player player)
    {
        foreach (var prize in Shared.SelectMany(one => one.PrizesOf(player)).Where(prize => prize.End <= Now).ToList())
            if (Send(player, prize))
                player.Notes.SetSubJsonTree($"{Promised}.{prize.What}", JsonTree.Create(Sent, 1));
    }

    bool Send(Player player, SharedPrize prize)
    {
        if (player.Notes.GetInt($"{Promised}.{prize.What}.{Sent}") == 1
            || Best(player, prize, All.Where(alliance => HasFoughtFor(player, alliance, prize.End))) is not { } award)
            return false;
        Mail.Send(player, award.Letter);
        return true;
    }

    /// <summary>An alliance is about to end. What would be decided within a day is so now, for all who would have a share in it.</summary>
    void Promise(Alliance alliance)
    {
        foreach (var player in Server.Players.WithAccount.Where(lord => HasFoughtFor(lord, alliance, Now + 1)).ToList()
            .ConvertAll(Server.Players.Take))
            foreach (var prize in Shared.SelectMany(one => one.PrizesOf(player))
                .Where(prize => Now < prize.End && prize.End <= Now + Span.Day && HasFoughtFor(player, alliance, prize.End)).ToList())
                if (Best(player, prize, [alliance]) is { } award)
                    player.Notes.SetSubJsonTree($"{Promised}.{prize.What}", JsonTree.Create("worth", award.Worth, "letter", award.Letter));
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
