namespace Crownmere.Server;

/// <summary>
/// What the members of an alliance reach together. Everybody takes the reward of each goal once, also when the alliance has lost again
/// what it was for.
/// </summary>
[Answers("TaskAction")]
public sealed class GoalActions(GameServer server) : ActionGroup(server), ISharedByAllies
{
    // The kinds of goals, by the numbers of the client's table.
    const string OfRuins = "1", OfPower = "2", OfFlags = "3", OfMines = "4";

    const string Taken = "alliance_goals", Ruins = "ruins", Mines = "mines";

    /// <summary>Where an alliance has the highest goal of each kind that it has ever reached.</summary>
    const string Highest = "goals";

    JsonTree Goals => Server.Tables["union_task_growth"];

    public JsonTree? groupGrowthTaskView(Player player, JsonTree request)
    {
        if (Alliances.Of(player) is not { } alliance)
            return new();
        // What he is shown as reached stays so until he takes it.
        Note(alliance.Id);
        return JsonTree.Create("task_state", Reached(alliance), "task_get", TakenBy(player));
    }

    public JsonTree? getGroupGrowthTask(Player player, JsonTree request)
    {
        var (alliance, id) = (Alliances.TakeOf(player), request.Id("id"));
        var goal = Server.Tables.Row("union_task_growth", id);
        Ladder.Take(JsonTree.Create(id, goal.GetInt64("target_num")), TakenBy(player), id,
            Reached(alliance).GetInt64(goal.GetString("type")));
        return JsonTree.Create("syncItem", player.Receive(goal.GetSubJsonTree("reward")));
    }

    void ISharedByAllies.Keep(Player member, Alliance alliance) => Note(alliance.Id);

    /// <summary>Rewards that he could have taken come along.</summary>
    void ISharedByAllies.Part(Player player, Alliance alliance)
    {
        var (reached, taken, left) = (Reached(alliance), TakenBy(player), new JsonTree());
        foreach (var (id, goal) in Goals.Rows.Where(goal => taken.GetInt(goal.Id) != 1
            && goal.Row.GetInt64("target_num") <= reached.GetInt64(goal.Row.GetString("type"))))
        {
            taken[id] = 1;
            left.AddNumberic(goal.GetTree("reward"));
        }
        Mail.SendGoods(player, "goals_left", left);
    }

    /// <summary>Writes down which goals an alliance has reached by now, since it may be about to lose land, or a member.</summary>
    internal void Note(string gid)
    {
        if (Alliances.Find(gid) is not { } alliance)
            return;
        var reached = Reached(alliance);
        foreach (var kind in reached.GetKeys())
            if (Goals.Rows.Where(goal => goal.Row.GetString("type") == kind).Select(static goal => goal.Row.GetInt64("target_num"))
                .Where(target => target <= reached.GetInt64(kind)).DefaultIfEmpty().Max() is var goal
                && goal > alliance.Notes.GetInt64($"{Highest}.{kind}"))
                Alliances.Take(gid).Notes.SetInt64($"{Highest}.{kind}", goal);
    }

    /// <summary>An alliance has burnt down what others had built.</summary>
    internal void NoteRuin(string gid) => Alliances.Take(gid).Notes.AddInt(Ruins, 1);

    /// <summary>An alliance has finished a mine. It can't have several, so those that are gone count too.</summary>
    internal void NoteMine(string gid)
    {
        var notes = Alliances.Take(gid).Notes;
        notes[Mines] = 1 + Math.Max(notes.GetInt64(Mines), notes.GetInt64($"{Highest}.{OfMines}"));
    }

    static JsonTree TakenBy(Player player)
    {
        if (player.Notes.GetSubJsonTree(Taken) is not { } taken)
            player.Notes[Taken] = taken = new JsonTree();
        return taken;
    }

    /// <summary>How far an alliance is with each kind of goal: never below what it has reached before.</summary>
    JsonTree Reached(Alliance alliance)
    {
        var land = Group<Territories>().Of(Kingdoms.Of(alliance.State.GetInt("s_id")), alliance.Id);
        var reached = JsonTree.Create(
            OfRuins, alliance.Notes.GetInt(Ruins), OfPower, Alliances.Power(alliance),
            OfFlags, land.Count(static cell => cell.Info.BuildId == AllianceRules.Flag),
            OfMines, Math.Max(alliance.Notes.GetInt64(Mines), land.Count(static cell => cell.Tp == (int)MAP_TP.RES
                && cell.Info.GroupbuildStatus != (int)FlagState.FLAG_STATE_BUILDING)));
        foreach (var kind in reached.GetKeys())
            reached[kind] = Math.Max(reached.GetInt64(kind), alliance.Notes.GetInt64($"{Highest}.{kind}"));
        return reached;
    }
}
