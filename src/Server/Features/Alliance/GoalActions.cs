namespace Crownmere.Server;

/// <summary>What the members of an alliance reach together. Everybody takes the reward of each goal once.</summary>
[Answers("TaskAction")]
public sealed class GoalActions(GameServer server) : ActionGroup(server), ISharedByAllies
{
    // The kinds of goals, by the numbers of the client's table.
    const string OfRuins = "1", OfPower = "2", OfFlags = "3", OfMines = "4";

    const string Taken = "alliance_goals", Ruins = "ruins";

    public JsonTree? groupGrowthTaskView(Player player, JsonTree request) => Group<Alliances>().Of(player) is not { } alliance ? new()
        : JsonTree.Create("task_state", Reached(alliance), "task_get", TakenBy(player));

    public JsonTree? getGroupGrowthTask(Player player, JsonTree request)
    {
        var (alliance, id) = (Group<Alliances>().TakeOf(player), request.Id("id"));
        var goal = Server.Tables.Row("union_task_growth", id);
        Ladder.Take(JsonTree.Create(id, goal.GetInt64("target_num")), TakenBy(player), id,
            Reached(alliance).GetInt64(goal.GetString("type")));
        return JsonTree.Create("syncItem", player.Receive(goal.GetSubJsonTree("reward")));
    }

    /// <summary>Rewards that he could have taken come along.</summary>
    void ISharedByAllies.Part(Player player, Alliance alliance)
    {
        var (reached, taken, left) = (Reached(alliance), TakenBy(player), new JsonTree());
        foreach (var (id, goal) in Server.Tables["union_task_growth"].Rows.Where(goal => taken.GetInt(goal.Id) != 1
            && goal.Row.GetInt64("target_num") <= reached.GetInt64(goal.Row.GetString("type"))))
        {
            taken[id] = 1;
            left.AddNumberic(goal.GetTree("reward"));
        }
        if (left.Count > 0)
            Group<MailActions>().Send(player, "goals_left", left);
    }

    /// <summary>An alliance has burnt down what others had built.</summary>
    internal void NoteRuin(string gid) => Group<Alliances>().Take(gid).Notes.AddInt(Ruins, 1);

    static JsonTree TakenBy(Player player)
    {
        if (player.Notes.GetSubJsonTree(Taken) is not { } taken)
            player.Notes[Taken] = taken = new JsonTree();
        return taken;
    }

    JsonTree Reached(Alliance alliance)
    {
        var land = Group<Territories>().Of(Group<Kingdoms>().Of(alliance.State.GetInt("s_id")), alliance.Id);
        return JsonTree.Create(
            OfRuins, alliance.Notes.GetInt(Ruins), OfPower, Group<Alliances>().Power(alliance),
            OfFlags, land.Count(static cell => cell.Info.BuildId == Territories.Flag),
            OfMines, land.Count(static cell => cell.Tp == (int)MAP_TP.RES));
    }
}
