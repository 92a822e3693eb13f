/*
 * Lists an alliance's buildings in the kingdom where the player's city stands now, and sets up new
 * ones there. Territories finds, checks and places them on the map. A request to build passes the
 * checks of place, rank and number first, then the alliance pays, then the building is put down
 * and the player hears of it. Keep that order: whoever fails a check has cost his alliance
 * nothing.
 */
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
        var (k, x, y) = Castles.Place(player);
        var buildings = Territories.Of(Group<Kingdoms>().Of(k), Group<Alliances>().TakeOf(player).Id);
        // "flag" lists bases too; only "totalFlag" counts flags alone.
        return JsonTree.Create(
            "flag", buildings.ConvertAll(static cell => JsonTree.Create("k", cell.K, "x", cell.X, "y", cell.Y, "mapTp", cell.Tp,
                "buildId", cell.Info.BuildId, "status", cell.Info.GroupbuildStatus, "isActivity", cell.Info.IsActivity)),
            "totalFlag", buildings.Count(static cell => cell.Info.BuildId == Territories.Flag),
            "inArea", Territories.IsLandOf(player, k, x, y) ? 1 : 0);
    }

    public void REQ_GROUP_BUILD(Player player, JsonTree message)
    {
        var (k, x, y, id) = (Castles.Place(player).K, message.Number("x"), message.Number("y"), message.Id("buildId"));
        var alliance = Group<Alliances>().TakeOf(player);
        // The client's kingdom is only compared: nobody builds where his city doesn't stand.
        if (message.Number("k") != k || id is not (Territories.Base or Territories.Flag))
            throw new Refusal(Refusal.BadRequest);
        if (alliance.PostOf(player.Id) < Alliance.Manager)
            throw new Refusal(OnlyOfficers);
        var kingdom = Group<Kingdoms>().Take(k);
        // Counted per kingdom and kind: one base there blocks a second, but no flag.
        var limit = id == Territories.Base ? 1 : Server.Tables["tolvar_rule"].GetInt("flag_limit");
        if (Territories.Of(kingdom, alliance.Id).Count(cell => cell.Info.BuildId == id) >= limit)
            throw new Refusal(TooMany);
        if (Territories.Check(kingdom, alliance.Id, id, x, y) != BuildError.Normal)
            throw new Refusal(Refusal.BadRequest);
        Group<StockActions>().Spend(alliance, player, StockActions.Use.Building, id, PriceOf(player, id));
        Territories.Put(kingdom, alliance.Id, id, x, y);
        player.Push(ZemMsgNo.ACK_GROUP_BUILD_SUCCESS, JsonTree.Create("k", k, "x", x, "y", y, "buildId", id,
            "mapTp", Server.Tables["union_build"].GetInt(id + ".map_type")));
    }

    /// <summary>What a building costs the alliance, rounded as the client shows it.</summary>
    JsonTree PriceOf(Player player, string id)
    {
        // Cloned because the loop overwrites the amounts, which must stay whole in the table.
        // Without a price there the tree is empty.
        var (price, saved) = (Server.Tables["union_build"].GetSubJsonTree(id + ".need_ures")?.Clone() ?? new(),
            1 + player.Buff("10_u_build_res", Now));
        // The bonus divides instead of subtracting: at 0.5, 1000 becomes 1000 / 1.5, rounded up to
        // 667.
        foreach (var good in price.GetKeys())
            price[good] = (int)MathF.Ceiling(price.GetInt(good) / saved);
        return price;
    }
}
