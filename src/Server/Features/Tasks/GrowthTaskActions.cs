namespace Crownmere.Server;

/// <summary>The growth tasks: which are open, and their rewards.</summary>
[Answers("TaskAction")]
public sealed class GrowthTaskActions(GameServer server) : ActionGroup(server)
{
    const int OpenTasks = 6;
    const string Claimed = "growth_tasks";

    /// <summary>One-time goals that only the client sees: a changed name and a dance.</summary>
    static readonly int[] s_reported = [37, 55];

    /// <summary>Deeds that are counted for each kind of thing, such as each soldier's id.</summary>
    static readonly Deed[] s_countedByKind = [Deed.Train, Deed.Gather, Deed.BuildTraps, (Deed)52, (Deed)53, (Deed)54];

    public override void Prepare(Player player)
    {
        player.Default("growth_stat", new JsonTree());
        OpenNext(player);
    }

    /// <summary>Rewarded for all but the last ones.</summary>
    public override void MakeVeteran(Player player)
    {
        var tasks = Server.Tables["task_growth"];
        foreach (var id in tasks.Keys.OrderBy(id => tasks.GetInt(id + ".s_id")).SkipLast(OpenTasks))
            player.Notes.SetInt($"{Claimed}.{id}", 1);
    }

    public override void Count(Player player, Deed deed, string what, long count)
    {
        var path = what.Length == 0 ? $"growth_stat.{(int)deed}" : $"growth_stat.{(int)deed}.{what}";
        player.State.AddInt64(path, count);
    }

    public JsonTree? getTaskRewardH5(Player player, JsonTree request)
    {
        var id = request.Id("id");
        var task = Server.Tables["task_growth"].GetSubJsonTree(id);
        if (task is null || !player.State.HaveOwnValue("task_data.grow_task." + id) || !IsDone(player, task))
            throw new Refusal(Refusal.BadRequest);

        player.Notes.SetInt($"{Claimed}.{id}", 1);
        var gains = player.Receive(task.GetSubJsonTree("reward"));
        gains.AddRange(player.Receive(task.GetSubJsonTree("res")));
        Group<LordActions>().AddExperience(player, task.GetInt64("lord_exp"));
        return JsonTree.Create(
            "task_id", id, "grow_task", OpenNext(player), "syncItem", gains,
            "lord_exp", player.State.GetInt64("lord.exp"), "lord_lv", player.State.GetInt("lord.lv"));
    }

    public JsonTree? setGrowthTask(Player player, JsonTree request)
    {
        if (s_reported.Contains(request.Number("type")))
            player.State.SetInt64($"growth_stat.{request.Number("type")}", 1);
        return null;
    }

    /// <summary>Lists the first tasks that the player hasn't been rewarded for yet.</summary>
    JsonTree OpenNext(Player player)
    {
        var tasks = Server.Tables["task_growth"];
        var open = new JsonTree();
        foreach (var id in tasks.Keys
            .Where(id => !player.Notes.HaveOwnValue($"{Claimed}.{id}"))
            .OrderBy(id => tasks.GetInt(id + ".s_id"))
            .Take(OpenTasks))
            open[id] = 1;
        player.State.SetSubJsonTree("task_data.grow_task", open);
        return open;
    }

    /// <summary>Whether a growth task's goal is reached, by the same rules as the client shows it.</summary>
    bool IsDone(Player player, JsonTree task)
    {
        var (goal, target, grade, count) =
            ((Deed)task.GetInt("type"), task.GetString("target"), task.GetInt("target_state"), task.GetInt64("target_num"));
        var (city, heroes) = (CityOf(player), player.State.GetSubJsonTreeList(HeroActions.Roster));
        return goal switch
        {
            Deed.Level => Group<CampaignActions>().IsWon(player, target),
            Deed.Building or Deed.BuildingLevel => city.Positions(target).Count(idu => city.Level(idu) >= grade) >= count,
            Deed.Hero or Deed.HeroAgain => player.State.HaveOwnValue("heroView.had." + target),
            Deed.HeroCount => (player.State.GetSubJsonTree("heroView.had")?.Count ?? 0) >= count,
            Deed.Wear => heroes.Sum(static hero => hero.GetSubJsonTree("military")?.Count ?? 0) >= count,
            Deed.HeroStar => heroes.Count(hero => hero.GetInt("star") >= grade) >= count,
            Deed.HeroLevel => heroes.Count(hero => hero.GetInt("lv") >= grade) >= count,
            Deed.LordGear => Group<PieceActions>().Number(player, false, "effect.need_lordlv", grade) >= count,
            Deed.FineGear => Group<PieceActions>().Number(player, true, "quality", grade) >= count,
            Deed.LordLevel => player.State.GetInt("lord.lv") >= grade,
            Deed.ResearchedCount => city.Researched.Count(pair => pair.Value >= grade) >= grade,
            Deed.ResearchLevel or Deed.FirstResearchLevel => city.Researched.GetValueOrDefault(target) >= grade,
            Deed.Talent => player.State.GetInt("genius." + target) >= grade,
            Deed.MonsterLevel => player.State.GetInt64($"growth_stat.51.{grade}") >= count,
            _ when s_countedByKind.Contains(goal) => player.State.GetInt64($"growth_stat.{(int)goal}.{target}") >= count,
            _ => player.State.GetInt64($"growth_stat.{(int)goal}") >= count,
        };
    }
}
