namespace Crownmere.Server;

/// <summary>All players.</summary>
public sealed class Players(GameServer server) : Records<Player>(server, "player")
{
    internal const int FirstId = 1001;

    /// <summary>Those who play by themselves. For all others the server acts.</summary>
    public IEnumerable<Player> WithAccount => All.Where(static player => player.HasAccount);

    /// <summary>The players whose clients are connected.</summary>
    public List<Player> Present
    {
        get
        {
            // Whatever happens asks for them, and a query takes four times as long.
            List<Player> present = [];
            foreach (var player in Loaded)
                if (player.Gate is not null)
                    present.Add(player);
            return present;
        }
    }

    /// <summary>The players whose clients are connected, and those whose line is gone for a moment.</summary>
    public IEnumerable<Player> Hearing => Loaded.Where(static player => player.Hears);

    /// <summary>Takes those who are here, for what happens to all of them.</summary>
    public List<Player> TakePresent() => Present.ConvertAll(Take);

    /// <summary>The player with the key by which clients name him.</summary>
    public Player? ByKey(string key) => All.FirstOrDefault(player => player.Key == key);

    /// <summary>A newcomer with the next free id.</summary>
    public Player Create()
    {
        var last = All.Select(static player => player.Id.ToInt() ?? 0).Append(FirstId - 1).Max();
        var player = Create($"{last + 1}");
        player.Notes.SetInt64("created", Server.Clock.Now);
        return player;
    }

    /// <summary>
    /// Has the standing of players reckoned anew at the end of this turn, whoever is away. They aren't taken: nothing happens of what
    /// waits for their return.
    /// </summary>
    internal void Renew(IEnumerable<Player> players)
    {
        foreach (var player in players.ToList())
            Open(player);
    }

    /// <summary>Takes a player who logs in and gives him what he lacks.</summary>
    public Player Enter(Player player)
    {
        player.IsPrepared = false;
        return Take(player);
    }

    /// <summary>Tells a player who has just come through the gate what his client expects to hear without asking.</summary>
    public void Welcome(Player player)
    {
        Take(player);
        Server.Setbacks.ForAll(player, nameof(Welcome), group => group.Welcome(player));
    }

    protected override void Prepare(Player player) =>
        Server.Setbacks.ForAll(player, nameof(Prepare), group => group.Prepare(player));

    protected override void Settle(Player player)
    {
        Server.Setbacks.ForAll(player, nameof(Settle), group => group.Settle(player));
        // Whoever plays has had his reckoned whenever a bonus began or ended. For all others nobody waits for that.
        if (player.Reckoned != Server.Clock.Now && (!player.HasAccount || player.Bonuses is null))
            Server.Standing.Renew(player);
    }

    protected override void Finish(Player player)
    {
        Server.Standing.Renew(player);
        var now = Server.Clock.Now;
        Server.Turn.Then(() => player.Reckoned = now);
    }
}
