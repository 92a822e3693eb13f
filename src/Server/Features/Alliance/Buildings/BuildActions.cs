/*
 * Shows members what their alliance has on the map and lets officers set up more. Both requests
 * work in the kingdom where the player's castle stands. Building goes through a chain of checks on
 * rank, number, requirements and place, each of which throws a Refusal; only then is the price
 * taken from the alliance's stock, the site begun and the player told.
 */
using ZemPb3;

namespace Crownmere.Server;

/// <summary>Officers who set up the buildings of their alliance on the map, and what members know of these.</summary>
[Answers("GroupAction")]
public sealed class BuildActions(GameServer server) : ActionGroup(server)
{
    const string OnlyOfficers = "msg_leaderNofficer_only", TooMany = "reach_max_flag";

    Territories Territories => Group<Territories>();

    /// <summary>What the player's alliance has on the map.</summary>
    public JsonTree? groupBuildView(Player player, JsonTree request)
    {
        // A player without an alliance gets an empty tree.
        var (k, x, y) = Castles.Place(player);
        if (Alliances.Of(player)?.Id is not { } gid)
            return new();
        var kingdom = Kingdoms.Of(k);
        var sites = Territories.Of(kingdom, gid).ConvertAll(cell => Group<SiteActions>().Describe(kingdom,
            Territories.At(kingdom, cell.X, cell.Y)!, cell.X, cell.Y));
        // Counted by id, because the list "flag" below holds every building that isn't a resource.
        // A base, three flags and a mine give four entries there, one under "resources" and a
        // total of 3.
        var flags = sites.Count(static site => site.GetString("buildId") == AllianceRules.Flag);
        return JsonTree.Create(
            "flag", sites.FindAll(static site => site.GetInt("mapTp") != (int)MAP_TP.RES),
            "resources", sites.FindAll(static site => site.GetInt("mapTp") == (int)MAP_TP.RES),
            "groupOre", Territories.OresOf(kingdom, gid).ConvertAll(static ore => JsonTree.Create("k", ore.K, "x", ore.X,
                "y", ore.Y, "lv", ore.Lv)),
            // Who is in the ancient realm looks for their number under another name.
            "totalFlag", flags, "ancientFlag", flags,
            "inArea", Territories.IsLandOf(player, k, x, y) ? 1 : 0);
    }

    public void REQ_GROUP_BUILD(Player player, JsonTree message)
    {
        var k = Castles.Place(player).K;
        var (asked, x, y) = Kingdoms.PlaceIn(message);
        var id = message.Id("buildId");
        var alliance = Alliances.TakeOf(player);
        // The place must lie in the kingdom of the player's castle. An unknown id is refused here,
        // before anything is read from its row.
        if (asked != k || Server.Tables.Row("union_build", id) is not { Count: > 0 } row)
            throw new Refusal(Refusal.BadRequest);
        if (alliance.PostOf(player.Id) < Alliance.Deputy)
            throw new Refusal(OnlyOfficers);
        var kingdom = Kingdoms.Take(k);
        var standing = Territories.Of(kingdom, alliance.Id);
        var kind = row.GetInt("map_type");
        // Flags have a limit of their own, which a buff of the player affects; of other buildings
        // there may be one. The count goes by map type, not by id, so two buildings of the same
        // type share that one place.
        var limit = id == AllianceRules.Flag ? BuildingCosts.MostFlags(Server.Tables, player.Buff("10_flag_num", Now)) : 1;
        if (standing.Count(cell => cell.Tp == kind) >= limit)
            throw new Refusal(TooMany);
        // Flags count in whatever state they are, but a base counts towards "need_build" only once
        // it is no longer being built.
        if (alliance.Members.Count < row.GetInt("need_member") || Alliances.Power(alliance) < row.GetInt64("clan_power")
            || standing.Count(static cell => cell.Info.BuildId == AllianceRules.Flag) < row.GetInt("flags_num")
            || standing.Count(static cell => cell.Tp == (int)MAP_TP.GUILD_BASE
                && cell.Info.GroupbuildStatus != (int)FlagState.FLAG_STATE_BUILDING) < row.GetInt("need_build"))
            throw new Refusal(Refusal.BadRequest);
        if (Territories.Check(kingdom, alliance.Id, id, x, y) != BuildError.Normal)
            throw new Refusal(Refusal.BadRequest);
        // The price rests on what stood before this building. Paying comes before Begin, so that
        // no site is left on the map if Spend throws.
        Group<StockActions>().Spend(alliance, player, StockActions.Use.Building, id, PriceOf(player, k, row, standing));
        Group<SiteActions>().Begin(kingdom, alliance.Id, id, x, y);
        player.Push(ZemMsgNo.ACK_GROUP_BUILD_SUCCESS,
            JsonTree.Create("k", k, "x", x, "y", y, "buildId", id, "mapTp", kind));
    }

    /// <summary>What a building costs the alliance.</summary>
    JsonTree PriceOf(Player player, int k, JsonTree row, List<MapCellData> standing)
    {
        // The discount for flags depends on how many stand already: the fifth is priced with 4. It
        // is added to the player's buff, and other types get the buff alone.
        var flags = standing.Count(static cell => cell.Info.BuildId == AllianceRules.Flag);
        return BuildingCosts.Of(row, Kingdoms.Plan(k) == LandPlan.Ancient, player.Buff("10_u_build_res", Now)
            + (row.GetInt("map_type") == (int)MAP_TP.GUILD_FLAG ? BuildingCosts.Discount(Server.Tables, flags) : 0));
    }
}
