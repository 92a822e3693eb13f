/*
 * Lets alliances that the server's lords lead set up flags while a player of theirs is present.
 * Welcome starts a chain: PlanFlag notes a due time and schedules PlantNext, which tries Plant and
 * then plans the next turn. The plant command calls Plant directly and leaves the noted time
 * alone.
 */
namespace Crownmere.Server;

/// <remarks>Alliances that the server's lords lead grow too, while a member is there to help with it.</remarks>
public sealed partial class SiteActions
{
    const string NextFlag = "ally_flags";

    const int Minute = 60;

    [Command(": the alliance of everyone who has logged in begins a flag, if its lords lead it and can pay")]
    public string plant(string arguments)
    {
        Server.Players.TakePresent().ToList().ForEach(Plant);
        return "";
    }

    public override void Welcome(Player player) => PlanFlag(player);

    internal void PlantNext(JsonTree about)
    {
        var player = Server.Players.Take(about.GetString("uid"));
        // The chain ends here for a player without a Gate; a later Welcome starts it again once
        // the noted time has passed.
        if (player.Gate is null)
            return;
        Plant(player);
        PlanFlag(player);
    }

    void PlanFlag(Player player)
    {
        // A time still ahead means that a turn is already planned, so another Welcome adds no
        // second chain.
        if (player.Notes.GetInt64(NextFlag) > Now || Alliances.Of(player) is null)
            return;
        player.Notes[NextFlag] = OnWaking + Server.Chance.Next(30 * Minute, 180 * Minute);
        PlanDeed(player.Notes.GetInt64(NextFlag), PlantNext, JsonTree.Create("uid", player.Id));
    }

    /// <summary>An officer chooses a place at the edge of the land, and sends the first builders.</summary>
    void Plant(Player player)
    {
        if (Alliances.Of(player) is not { } known || !Group<Neighbours>().Has(known.LeaderId))
            return;
        if (Rallies.Idle(player).Where(lord =>
            known.PostOf(lord.Id) >= Alliance.Deputy).MaxBy(Rallies.Capacity) is not { } officer)
            return;
        var (alliance, leader) = (Alliances.Take(known.Id), Server.Players.Take(officer));
        var kingdom = Kingdoms.Take(Castles.Place(leader).K);
        var standing = Territories.Of(kingdom, alliance.Id);
        var price = Server.Tables.Row("union_build", Territories.Flag).GetSubJsonTree("need_ures")!;
        // Only one building is raised at a time. With a flag_limit of 15 the integer half is 7,
        // and standing counts the base too, so a base and six flags are the end.
        if (standing.Exists(static cell => cell.Info.GroupbuildStatus == (int)FlagState.FLAG_STATE_BUILDING)
            || standing.Count >= Rules.GetInt("flag_limit") / 2 || !Group<StockActions>().Has(alliance, price)
            || Territories.PlaceForFlag(kingdom, alliance.Id) is not var (x, y) || Rallies.Best(leader,
                Rallies.Capacity(leader)) is not { Count: > 0 } army
            || Group<Wonders>().Way(leader, (x, y)) is null)
            return;
        Group<StockActions>().Spend(alliance, leader, StockActions.Use.Building, Territories.Flag, price);
        // The site must exist before the army is sent, because IMarches.Check refuses a target
        // where the lord's alliance holds none.
        Begin(kingdom, alliance.Id, Territories.Flag, x, y);
        Marches.Send(leader, MARCH_TP.MARCH_TP_BUILD_PUBLISH, (kingdom.Number, x, y), army, [], false);
        Group<ChatLife>().Comment(player, ChatActions.Allies, "flag", leader.Name);
    }
}
