namespace Crownmere.Server;

/// <summary>
/// The price to which a player has agreed. A bonus may end while he reads it; then he is told so and pays nothing, rather than more than
/// he was shown.
/// </summary>
/// <param name="request">Holds in "agreed" how much of what he has seen, such as 547 of "D".</param>
public sealed class Agreement(Player player, JsonTree request)
{
    /// <summary>A client whose clock is a second ahead may show the rest of some work for a diamond less.</summary>
    const int ClockError = 1;

    readonly List<(string Id, long Least)> m_purse = [.. request.Tree("agreed") is var agreed ? agreed.GetKeys()
        .Select(id => (id, player.Count(id) - agreed.Number(id) - (id == "D" ? ClockError : 0))) : []];

    /// <summary>Refuses what has taken more.</summary>
    public void Check()
    {
        if (m_purse.Exists(good => player.Count(good.Id) < good.Least))
            throw new Refusal(Refusal.Dearer);
    }
}
