namespace Crownmere.Server;

/// <remarks>Alliances that the server's lords lead grow too, while somebody is there to see it.</remarks>
public sealed partial class SiteActions : ILife
{
    /// <summary>So long lords rest between two flags, which a note of their alliance says.</summary>
    const int BetweenFlags = 90 * Span.Minute;

    /// <summary>Nobody helps the others, who take their time.</summary>
    const int BetweenOthers = 36 * Span.Hour;

    const string Planted = "planted";

    [Command(": the alliance of everyone who has logged in begins a flag or its first stronghold, if its lords lead it and can pay")]
    public void plant(string arguments) => Server.Players.TakePresent().ToList().ForEach(Plant);

    int ILife.Pause(Player player) => Server.Chance.Next(10 * Span.Minute, 30 * Span.Minute);

    void ILife.Act(Player player)
    {
        if (Alliances.Of(player)?.Notes.GetInt64(Planted) + BetweenFlags <= Now)
            Plant(player);
        var kingdom = Kingdoms.Of(Castles.Place(player).K);
        if (Alliances.All.Where(other => !other.Has(player.Id) && !Alliances.HasPlayers(other)
            && Territories.Of(kingdom, other.Id).Count > 0).MinBy(static other => other.Notes.GetInt64(Planted)) is { } next
            && next.Notes.GetInt64(Planted) + BetweenOthers <= Now)
        {
            // Whoever can't plant just now waits as well, so that the others have their turn.
            Alliances.Take(next.Id).Notes[Planted] = Now;
            Plant(Neighbours.Get(next.LeaderId));
        }
    }

    void ILife.CatchUp(Player player, long since) => ((ILife)this).Act(player);

    /// <summary>
    /// An officer chooses a place at the edge of the land, and sends the first builders. Where there is no land yet, they raise a stronghold
    /// over the ore that is nearest to their leader.
    /// </summary>
    void Plant(Player player)
    {
        if (Alliances.Of(player) is not { } known || !Neighbours.Has(known.LeaderId))
            return;
        var (alliance, kingdom) = (Alliances.Take(known.Id), Kingdoms.Take(Castles.Place(player).K));
        var standing = Territories.Of(kingdom, known.Id);
        var hasLand = standing.Exists(static cell => cell.Info.BuildId == AllianceRules.Base);
        if (!hasLand && kingdom.Number != known.State.GetInt("s_id"))
            return;
        var building = hasLand ? AllianceRules.Flag : AllianceRules.Base;
        var price = BuildingCosts.Of(Server.Tables.Row("union_build", building), Kingdoms.Plan(kingdom.Number) == LandPlan.Ancient, 0);
        var home = Castles.Cell(Neighbours.Get(known.LeaderId));
        if (standing.Exists(static cell => cell.Info.GroupbuildStatus == (int)FlagState.FLAG_STATE_BUILDING)
            || standing.Count >= Rules.GetInt("flag_limit") / 2 || !Group<StockActions>().Has(alliance, price)
            || (hasLand ? Territories.PlaceForFlag(kingdom, known.Id) : Territories.PlaceForBase(kingdom, known.Id, home.X, home.Y)?.Base)
                is not var (x, y)
            || Group<Lives>().Choose("flag", Rallies.Idle(player), lord => known.PostOf(lord.Id) >= Alliance.Deputy
                && !Rallies.Led(lord).IsEmpty() && Wonders.Way(lord, (x, y)) is not null) is not { } leader)
            return;
        var army = Rallies.Led(leader);
        alliance.Notes[Planted] = Now;
        Group<StockActions>().Spend(alliance, leader, StockActions.Use.Building, building, price);
        Begin(kingdom, alliance.Id, building, x, y);
        Marches.Send(leader, MARCH_TP.MARCH_TP_BUILD_PUBLISH, (kingdom.Number, x, y), army, [], false);
        Group<ChatLife>().Comment(player, ChatActions.Allies, hasLand ? "flag" : "stronghold", leader.Name);
    }
}
