using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Crownmere.Server;

/// <summary>All players this server knows, read from the save folder at the first log-in.</summary>
public sealed class PlayerStore(GameServer server, SaveFolder folder)
{
    const int FirstId = 1001;

    readonly Dictionary<string, Player> m_players = [];
    bool m_isRead;

    public IEnumerable<Player> All => m_players.Values;

    /// <summary>The players whose clients are connected.</summary>
    public IEnumerable<Player> Present => m_players.Values.Where(player => player.Gate is not null);

    public Player? ById(string id) => Read().GetValueOrDefault(id);

    /// <summary>The player behind an account such as "GU:device-id".</summary>
    public Player? ByAccount(string account) =>
        Read().Values.FirstOrDefault(player => player.Notes.GetStringList("accounts").Contains(Mark(account)));

    /// <summary>The players touched since the last call, with the texts to write. Call it in turn; write outside.</summary>
    public List<(Player Player, string Text)> TakeChanges()
    {
        var changes = new List<(Player, string)>();
        foreach (var player in m_players.Values.Where(player => player.Touched))
        {
            player.Touched = false;
            changes.Add((player, JsonTree.Create("state", player.State, "notes", player.Notes).ToString()));
        }
        return changes;
    }

    public Player Create(string account)
    {
        var id = folder.Names.Concat(Read().Keys)
            .Select(name => int.TryParse(name, CultureInfo.InvariantCulture, out var number) ? number : 0)
            .Append(FirstId - 1).Max() + 1;
        var player = new Player($"{id}", new(), new()) { Touched = true };
        player.Notes.SetStringList("accounts", [Mark(account)]);
        player.Notes.SetInt64("created", server.Clock.Now);
        m_players.Add(player.Id, player);
        return player;
    }

    /// <summary>How a save names an account. A device's id opens its player's door, so no file holds it.</summary>
    static string Mark(string account) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(account)));

    Dictionary<string, Player> Read()
    {
        if (m_isRead)
            return m_players;
        foreach (var id in folder.Names)
            if (folder.Read(id) is { } save)
                m_players[id] = new(id, save.GetSubJsonTree("state") ?? new(), save.GetSubJsonTree("notes") ?? new());
        // Not before all went well: whose file can't be read now must not begin anew.
        m_isRead = true;
        return m_players;
    }
}
