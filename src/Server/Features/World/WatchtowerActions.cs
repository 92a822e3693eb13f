/*
 * Keeps, in each player's state under ArmyInfoLog, a list of the marches coming at him, and hands
 * it out on request. The attack command adds a made-up march to that list and pushes a warning
 * about it. Settle later drops the marches whose end_time has passed, so the list needs no timer
 * of its own.
 */
using System.Globalization;

namespace Crownmere.Server;

/// <summary>What the watchtower sees coming.</summary>
[Answers("AttackAction")]
public sealed class WatchtowerActions(GameServer server) : ActionGroup(server)
{
    const int Attack = 2;

    public override void Prepare(Player player) =>
        player.Default("ArmyInfoLog", JsonTree.Create("log", new List<JsonTree>(), "warn_type", "0"));

    /// <summary>Forgets the marches that have arrived.</summary>
    public override void Settle(Player player)
    {
        // The list is written back only if a march has arrived; otherwise the state stays
        // untouched.
        var log = player.State.GetSubJsonTreeList("ArmyInfoLog.log");
        if (log.Any(HasArrived))
            player.State.SetSubJsonTreeList("ArmyInfoLog.log", [.. log.Where(march => !HasArrived(march))]);
    }

    public JsonTree? getArmyInfoLog(Player player, JsonTree request) => player.State.GetSubJsonTree("ArmyInfoLog");

    [Command("<seconds>: the watchtower sees an army that arrives after a time; cities at peace are left alone")]
    public string attack(string arguments)
    {
        // At 1000, "60" gives 1060. Text that isn't a whole number throws before any player is
        // changed.
        var arrival = Now + long.Parse(arguments, CultureInfo.InvariantCulture);
        foreach (var player in Server.Players.TakePresent().Where(player => !Group<PeaceActions>().IsAtPeace(player)))
        {
            var march = $"warning-{player.Id}-{arrival}";
            var army = JsonTree.Create("end_time", arrival, "tp", 1, "name", "Wanderer", "soldier_num_e", 500, "k", EntryActions.Kingdom,
                "c_k", EntryActions.Kingdom, "c_x", player.State.GetInt("x"), "c_y", player.State.GetInt("y"));
            var log = player.State.GetSubJsonTreeList("ArmyInfoLog.log");
            player.State.SetSubJsonTreeList("ArmyInfoLog.log", [.. log, JsonTree.Create("type", Attack, "time", Now, "marching_id", march, "offensive", army)]);
            // Here "time" is the arrival, while in the log it is the moment of sighting and the
            // arrival stands in offensive.end_time.
            player.Push(ZemMsgNo.ACK_SYNC_WATCH_TOWER, JsonTree.Create("type", Attack, "time", arrival, "marchId", march, "mapTp", 1));
        }
        return "";
    }

    /// <summary>
    /// A march counts as arrived in the very second of its end_time.
    /// </summary>
    bool HasArrived(JsonTree march) => march.GetInt64("offensive.end_time") <= Now;
}
