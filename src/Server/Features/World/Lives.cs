namespace Crownmere.Server;

/// <summary>
/// The one place where neighbours' deeds are planned. While a player is here, each life has one entry for him in the agenda, whatever its
/// deeds come to.
/// </summary>
public sealed class Lives(GameServer server) : ActionGroup(server)
{
    /// <summary>Whoever was away for less finds all as he left it.</summary>
    const int Break = 10 * Span.Minute;

    /// <summary>So many lords are about as strong as a player.</summary>
    const int Peers = 8;

    /// <summary>When he was here last, from his log-in until he is welcomed.</summary>
    const string Since = "away_since";

    IEnumerable<ILife> All => Server.Actions.Groups.OfType<ILife>();

    public override void Prepare(Player player)
    {
        if (player.HasAccount)
            player.Notes[Since] = player.Notes.GetInt64("seen");
    }

    /// <summary>Begins each life that has no entry for him.</summary>
    public override void Welcome(Player player)
    {
        if (Server.Options.DoNeighboursSleep)
            return;
        var planned = Server.Agenda.All.Where(entry => entry.Method == ActionTable.NameOf(Next)
            && entry.Arguments.GetString("uid") == player.Id).Select(static entry => LifeOf(entry.Arguments)).ToHashSet();
        var since = player.Notes.GetInt64(Since, Now);
        var isBack = since > 0 && since + Break < Now;
        player.Notes.Remove(Since);
        foreach (var life in All.Where(life => !planned.Contains(life.GetType().Name)))
        {
            if (since + Break < Now)
                Server.Agenda.Add(Now, Return, About(life, player, since));
            Plan(life, player, isBack);
        }
    }

    /// <summary>Lets a life do its next deed at once, since a player looks at it now.</summary>
    internal void Hurry(ILife life, Player player)
    {
        if (!Server.Options.DoNeighboursSleep)
            Server.Agenda.Add(Now + 1, Act, About(life, player));
    }

    /// <summary>What several players see together happens once: only the first of them, who are here, has it done.</summary>
    internal bool IsFirst(Player player, Func<Player, bool> isTogether) =>
        Server.Players.Present.Where(isTogether).MinBy(static one => one.Id) == player;

    /// <summary>
    /// The lord who does a deed: of those who can, whoever hasn't done it for longest. Where strength matters, those who are nearest to a
    /// player's come first.
    /// </summary>
    internal Player? Choose(string deed, IEnumerable<Player> lords, Func<Player, bool> can, Player? equal = null)
    {
        var done = "did." + deed;
        IEnumerable<IEnumerable<Player>> groups = equal is null ? [lords]
            : lords.OrderBy(lord => Math.Abs(CastleOf(lord) - CastleOf(equal))).Chunk(Peers);
        if (groups.SelectMany(group => group.OrderBy(lord => lord.Notes.GetInt64(done)))
            .FirstOrDefault(lord => !Neighbours.IsOnJourney(lord.Id) && can(lord)) is not { } chosen)
            return null;
        Server.Players.Take(chosen).Notes.SetInt64(done, Now);
        return chosen;
    }

    internal void Next(JsonTree about)
    {
        // He isn't taken, so that nothing of his that fails can end a life.
        if (Server.Players.Find(about.GetString("uid")) is not { Gate: not null } player || Find(about) is not { } life)
            return;
        Plan(life, player);
        // Of what the world catches up on nobody sees anything.
        if (Server.Clock.Present < Now + Span.Minute)
            Server.Agenda.Add(Now, Act, about.Clone());
    }

    internal void Act(JsonTree about) => Find(about)?.Act(Server.Players.Take(about.GetString("uid")));

    internal void Return(JsonTree about) => Find(about)?.CatchUp(Server.Players.Take(about.GetString("uid")), about.GetInt64("since"));

    /// <summary>After a computer's long sleep they go on from the present, in place of living through all that has passed.</summary>
    /// <param name="isBack">A part of the pause has passed while he was away. Otherwise short visits would always end before the
    /// deed.</param>
    void Plan(ILife life, Player player, bool isBack = false)
    {
        var pause = life.Pause(player);
        Server.Agenda.Add(Server.Clock.Present + (isBack ? Server.Chance.Next(pause) : pause), Next, About(life, player));
    }

    ILife? Find(JsonTree about) =>
        Server.Options.DoNeighboursSleep ? null : All.FirstOrDefault(life => life.GetType().Name == LifeOf(about));

    int CastleOf(Player lord) => CityOf(lord).Level(City.Castle);

    static string LifeOf(JsonTree about) => about.GetString("life");

    static JsonTree About(ILife life, Player player, long since = 0) =>
        JsonTree.Create("life", life.GetType().Name, "uid", player.Id, "since", since);
}
