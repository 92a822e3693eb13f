/*
 * Keeps a player's teams in his saved state under "formation", and the marches that his watchtower
 * shows under "ArmyInfoLog.log". Prepare fills in what the other methods read, so it has to run
 * before them. The attack command adds a march to the log and pushes a warning; Settle later drops
 * the marches whose time has come.
 */
using System.Globalization;

namespace Crownmere.Server;

/// <summary>Armies: the teams that heroes form, and what the watchtower sees coming.</summary>
public sealed partial class AttackAction(GameServer server) : ActionGroup(server)
{
    const int HangUpTeam = 1;
    const int WallTeam = 7;
    const int Attack = 2;

    public override void Prepare(Player player)
    {
        // The default gives the path an empty tree, so the count below has something to read. A
        // team that is still empty then gets a clone of the table's team, so that changes to this
        // player's order don't reach the table that all share.
        player.Default($"formation.{HangUpTeam}.order", new JsonTree());
        if (player.State.GetSubJsonTree($"formation.{HangUpTeam}.order")!.Count == 0)
            player.State.SetSubJsonTree($"formation.{HangUpTeam}.order", Server.Tables["new_player"].GetSubJsonTree("team")!.Clone());
        player.Default("ArmyInfoLog", JsonTree.Create("log", new List<JsonTree>(), "warn_type", "0"));
    }

    /// <summary>Forgets the marches that have arrived, and begins a new day in the campaign.</summary>
    public override void Settle(Player player)
    {
        RenewCampaign(player);
        var log = player.State.GetSubJsonTreeList("ArmyInfoLog.log");
        // The list is written back only when a march has arrived; otherwise the state stays
        // untouched.
        if (log.Any(HasArrived))
            player.State.SetSubJsonTreeList("ArmyInfoLog.log", [.. log.Where(march => !HasArrived(march))]);
    }

    /// <summary>The saved teams. Without heroes they are empty, and the city opens without its battle.</summary>
    public JsonTree? viewFormation(Player player, JsonTree request) => JsonTree.Create("formation", player.State["formation"]);

    /// <summary>Puts the heroes of a team in their places; type 2 is the defence of the wall.</summary>
    public JsonTree? setFormation(Player player, JsonTree request)
    {
        // The client's type 2 is stored as team 7; other types are team numbers already, so 1
        // stays 1.
        var team = request.GetInt("type") == 2 ? WallTeam : request.GetInt("type");
        // The request maps places to heroes, and the saved order maps heroes to places: place 3
        // with hero 12 becomes "12" = 3. Heroes that he doesn't have are left out, and one named
        // twice keeps his last place.
        var order = new JsonTree();
        foreach (var (place, hero) in request.ReadTree("form_json"))
            if (player.State.HaveOwnValue($"heroView.had.{hero}"))
                order[$"{hero}"] = place;
        // Replaces the whole team, so a hero whom the request leaves out loses his place.
        player.State.SetSubJsonTree($"formation.{team}.order", order);
        return JsonTree.Create("formation", player.State["formation"]);
    }

    /// <summary>How the soldiers stand in battle.</summary>
    public JsonTree? setSoldierFormation(Player player, JsonTree request)
    {
        player.State.SetInt("soldier_formation", request.GetInt("type"));
        return JsonTree.Create("soldier_formation", request.GetInt("type"));
    }

    public JsonTree? getArmyInfoLog(Player player, JsonTree request) => player.State.GetSubJsonTree("ArmyInfoLog");

    [Command("<seconds>: the watchtower sees an army that arrives after a time")]
    public string attack(string arguments)
    {
        // With Now at 1000, "60" gives an arrival at 1060. Text that isn't a whole number throws
        // here, before any player is changed.
        var arrival = Now + long.Parse(arguments, CultureInfo.InvariantCulture);
        foreach (var player in Server.Players.Present)
        {
            var march = $"warning-{player.Id}-{arrival}";
            var army = JsonTree.Create("end_time", arrival, "tp", 1, "name", "Wanderer", "soldier_num_e", 500, "k", IndexAction.Kingdom,
                "c_k", IndexAction.Kingdom, "c_x", player.State.GetInt("x"), "c_y", player.State.GetInt("y"));
            var log = player.State.GetSubJsonTreeList("ArmyInfoLog.log");
            // The log and the push below carry the same march id and arrival.
            player.State.SetSubJsonTreeList("ArmyInfoLog.log", [.. log, JsonTree.Create("type", Attack, "time", Now, "marching_id", march, "offensive", army)]);
            player.Push(ZemMsgNo.ACK_SYNC_WATCH_TOWER, JsonTree.Create("type", Attack, "time", arrival, "marchId", march, "mapTp", 1));
        }
        return "";
    }

    /// <summary>
    /// A march counts as arrived in the very second of its end: one that ends at 1060 is kept at
    /// 1059 and dropped at 1060.
    /// </summary>
    bool HasArrived(JsonTree march) => march.GetInt64("offensive.end_time") <= Now;
}
