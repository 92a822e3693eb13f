namespace Crownmere.Server;

/// <summary>The refuge, where soldiers and the lord are safe for a time.</summary>
[Answers("BuildingAction")]
public sealed class RefugeActions(GameServer server) : ActionGroup(server)
{
    /// <summary>Hides soldiers, and the lord when he goes along, for one of four times.</summary>
    public JsonTree? shelter(Player player, JsonTree request)
    {
        var (formation, time) = (request.Tree("formation"), request.Id("time_id"));
        var soldiers = formation.Tree("soldier").IsEmpty() ? new() : formation.Counts("soldier");
        var lord = formation.Number("lord");
        var seconds = Server.Tables["tolvar_hide"].GetInt64(time);
        if (seconds <= 0 || player.State.IsSubJsonTree("shelter_data")
            || lord > 0 && player.LordState != LordState.LORD_STATE_NORMAL
            || soldiers.Keys.Any(id => soldiers.GetInt64(id) > player.State.GetInt64($"soldier_list.{id}.curnum"))
            || soldiers.Keys.Sum(id => soldiers.GetInt64(id)) > CityOf(player).Row(City.Castle)!.GetInt64("effect.soldier_limit"))
            throw new Refusal(Refusal.BadRequest);

        MoveHidden(player, soldiers, -1);
        if (lord > 0)
            player.LordState = LordState.LORD_STATE_SHELTER;
        player.State["shelter_data"] = JsonTree.Create("end_time", Now + seconds, "time_id", time, "soldier", soldiers, "lord", lord);
        return JsonTree.Create("soldier_list", player.State["soldier_list"],
            "lord", JsonTree.Create("lordState", player.State.GetInt("lord.lordState")));
    }

    public JsonTree? shelterGoHome(Player player, JsonTree request)
    {
        LeaveRefuge(player);
        return JsonTree.Create("soldier_list", player.State["soldier_list"]);
    }

    public override void Settle(Player player)
    {
        if (player.State.GetInt64("shelter_data.end_time", long.MaxValue) > Now)
            return;
        LeaveRefuge(player);
        BarracksActions.TellWhoIsHome(player);
    }

    static void LeaveRefuge(Player player)
    {
        if (player.State.GetSubJsonTree("shelter_data.soldier") is not { } soldiers)
            return;
        MoveHidden(player, soldiers, 1);
        if (player.LordState == LordState.LORD_STATE_SHELTER)
            player.LordState = LordState.LORD_STATE_NORMAL;
        player.State.Remove("shelter_data");
    }

    static void MoveHidden(Player player, JsonTree soldiers, int direction)
    {
        foreach (var id in soldiers.Keys)
            player.State.AddInt64($"soldier_list.{id}.curnum", direction * soldiers.GetInt64(id));
    }
}
