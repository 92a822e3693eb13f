namespace Crownmere.Server;

/// <summary>Ends a turn in which something has failed that a lord can do without. It is done anew.</summary>
public sealed class Setback(string part, Player lord, Exception cause) : Exception(part, cause)
{
    public string Part => Message;

    public Player Lord => lord;
}

/// <summary>
/// One lord's trouble stays his own. What groups do for him without being asked must keep nobody out of the game: when a part fails, the
/// turn is done anew without it, and the part is tried again later.
/// </summary>
public sealed class Setbacks(GameServer server)
{
    const int Rest = Span.Hour;

    /// <summary>The parts that have failed, and when each is tried again.</summary>
    readonly Dictionary<string, long> m_resting = [];

    /// <summary>Lets all groups do their part for a lord.</summary>
    /// <param name="lord">Whoever has been taken, logs in or is welcomed.</param>
    /// <param name="hook">The name of the groups' method.</param>
    /// <param name="work">Calls it.</param>
    /// <returns>Whether none was left out.</returns>
    internal bool ForAll(Player lord, string hook, Action<ActionGroup> work)
    {
        var isWhole = true;
        foreach (var group in server.Actions.Groups)
        {
            if (m_resting.Count > 0 && m_resting.GetValueOrDefault(NameOf(group, hook, lord)) > server.Clock.Now)
            {
                isWhole = false;
                continue;
            }
            try
            {
                work(group);
            }
            // Of damaged saves and tables he is told.
            catch (Exception cause) when (cause is not (Setback or HashIsMissing or StoreException or TableException))
            {
                throw new Setback(NameOf(group, hook, lord), lord, cause);
            }
        }
        return isWhole;
    }

    /// <summary>Writes the cause down, and leaves the part out for a while.</summary>
    internal void Note(Setback setback)
    {
        server.Options.Log($"{setback.Part} failed: {setback.InnerException}");
        m_resting[setback.Part] = server.Clock.Now + Rest;
        server.Actions.Group<Dues>().AwaitBetterLuck(setback.Lord, Rest);
    }

    static string NameOf(ActionGroup group, string hook, Player lord) => $"{group.GetType().Name}.{hook} for {lord.Id}";
}
