namespace Crownmere.Server;

/// <summary>Who is logged in: one session for each player. They live as long as the server runs.</summary>
public sealed class Sessions
{
    readonly Dictionary<string, Session> m_sessions = [];

    /// <summary>The token of each player's last log-in that another device has ended.</summary>
    readonly Dictionary<Player, string> m_takenOver = [];

    /// <summary>
    /// Logs a player in, once his turn has succeeded; an earlier log-in of his ends. Another device learns so at once, before it would
    /// log in anew.
    /// </summary>
    public void Open(Session session)
    {
        var player = session.Player;
        if (Of(player) is { } earlier && earlier.Device != session.Device)
        {
            player.Gate?.GiveWay();
            m_takenOver[player] = earlier.Token;
        }
        Close(player);
        m_sessions.Add(session.Token, session);
    }

    public void Close(Player player)
    {
        if (Of(player) is not { } session)
            return;
        session.End();
        // The next log-in tells all anew.
        player.Missed = null;
        m_sessions.Remove(session.Token);
    }

    /// <summary>Why whoever sends a token isn't logged in.</summary>
    public Refusal Refuse(string token) =>
        new(Refusal.NotLoggedIn, m_takenOver.ContainsValue(token) ? JsonTree.Create("other_device", 1) : null);

    public Session? ByToken(string token) => m_sessions.GetValueOrDefault(token);

    /// <summary>The session of the player whom a client names, if its key proves that it is his.</summary>
    public Session? ByKey(string player, string key) =>
        m_sessions.Values.FirstOrDefault(session => session.Player.Key == player) is { } known && known.Fits(key) ? known : null;

    Session? Of(Player player) => m_sessions.Values.FirstOrDefault(session => session.Player == player);
}
