using System.Security.Cryptography;

namespace Crownmere.Server;

/// <summary>Who is logged in: one access token for each player. They live as long as the server runs.</summary>
public sealed class Sessions
{
    readonly Dictionary<string, Player> m_players = [];

    /// <summary>Logs the player in; an earlier log-in of his ends.</summary>
    public string Open(Player player)
    {
        Close(player);
        player.Answers.Clear();
        var token = RandomNumberGenerator.GetHexString(32, lowercase: true);
        m_players.Add(token, player);
        return token;
    }

    public void Close(Player player)
    {
        foreach (var token in m_players.Where(pair => pair.Value == player).Select(pair => pair.Key).ToList())
            m_players.Remove(token);
    }

    public Player? ByToken(string token) => m_players.GetValueOrDefault(token);

    public Player? ByKey(string key) => m_players.Values.FirstOrDefault(player => player.Key == key);
}
