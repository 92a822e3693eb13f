namespace Crownmere.Server;

/// <summary>
/// Tells players of the great news of the land, each once: that an event has begun which they may join, and what luck others have had.
/// </summary>
public sealed class Herald(GameServer server) : ActionGroup(server), ILife
{
    /// <summary>Older luck is no news.</summary>
    const int Fresh = 4 * Span.Hour;

    /// <summary>So seldom a lord of the server draws a Titan.</summary>
    const int BetweenTitans = 3 * Span.Day;

    const string Heard = "heard", Treasure = "treasure", Titan = "titan";

    static readonly (string Event, NoticeKind Notice)[] s_events =
    [
        ("WORLD_BOSS", NoticeKind.BossAwake), (EmpireWar.Event, NoticeKind.EmpireOpen), (CrossWarActions.Event, NoticeKind.KingdomsAtWar),
    ];

    int ILife.Pause(Player player) => Server.Chance.Next(5 * Span.Minute, 15 * Span.Minute);

    void ILife.Act(Player player)
    {
        if (player.Notes.GetSubJsonTree(Heard) is not { } heard)
            player.Notes[Heard] = heard = new();
        foreach (var (name, notice) in s_events)
            if (Calendar.RoundOf(name) is { } round && round.Start <= Now && Now < round.End
                && Calendar.MayJoin(player, name) && heard.GetInt64(name) != round.Start)
            {
                heard[name] = round.Start;
                NoticeActions.Publish([player], notice);
            }
        Group<DigActions>().AnnounceSince(Math.Max(heard.GetInt64(Treasure), Now - Fresh), player);
        heard[Treasure] = Now;
        if (heard.GetInt64(Titan) + BetweenTitans > Now || !Group<Lives>().IsFirst(player, static _ => true))
            return;
        heard[Titan] = Now;
        Group<Lives>().Choose("titan", Neighbours.Around(player), lord => Group<TavernActions>().DrawTitan(Server.Players.Take(lord)));
    }

    void ILife.CatchUp(Player player, long since)
    {
        ((ILife)this).Act(player);
        Wonders.AnnounceSince(Math.Max(since, Now - Span.Day), player);
    }
}
