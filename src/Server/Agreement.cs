namespace Crownmere.Server;

/// <summary>
/// The price to which a player has agreed. A bonus may end while he reads it; then he is told so and pays nothing, rather than more than
/// he was shown.
/// </summary>
public sealed class Agreement
{
    /// <summary>A client whose clock is a second ahead may show the rest of some work for a diamond less.</summary>
    const int ClockError = 1;

    readonly ITables m_tables;
    readonly Player m_player;

    /// <summary>What he must still have of each good.</summary>
    readonly List<(string Id, long Least)> m_rest;

    /// <param name="request">Its "agreed" holds how much of which goods he has seen, such as 547 of "D".</param>
    public Agreement(ITables tables, Player player, JsonTree request)
    {
        var agreed = request.Tree("agreed");
        (m_tables, m_player) = (tables, player);
        m_rest = agreed.GetKeys().ConvertAll(id => (id, Count(id) - agreed.Amount(id) - ErrorOf(id)));
        // Whoever was shown other goods alone pays no diamonds.
        if (!agreed.IsEmpty() && !agreed.ContainsKey("D"))
            m_rest.Add(("D", Count("D")));
    }

    /// <summary>Refuses what has taken more.</summary>
    public void Check()
    {
        if (m_rest.Exists(good => Count(good.Id) < good.Least))
            throw new Refusal(Refusal.Dearer);
    }

    /// <summary>Change for hourglasses comes in whole minutes.</summary>
    static int ErrorOf(string id) => id switch { "D" => ClockError, Hourglasses.Time => Span.Minute, _ => 0 };

    long Count(string id) => id switch
    {
        ChurchRules.HolyWater => ChurchActions.WaterOf(m_player),
        Hourglasses.Time => Hourglasses.Worth(m_tables, m_player.State.GetTree("bagView.item_list")),
        _ => m_player.Count(id),
    };
}
