namespace Crownmere.Server;

/// <summary>The growth tasks: which are open, and their rewards.</summary>
[Answers("TaskAction")]
public sealed class GrowthTaskActions(GameServer server) : ActionGroup(server)
{
    const int OpenTasks = 6, Priority = 2;
    const string Claimed = "growth_tasks", Open = "task_data.grow_task";

    /// <summary>What a notice about these tasks is marked with.</summary>
    const int Notice = 9;

    /// <summary>Goals that are reached once for all, and that only the client sees.</summary>
    static readonly Deed[] s_reported = [Deed.NameChange, Deed.WorldMap, Deed.Dance];

    /// <summary>Deeds that are counted for each kind of thing, such as each soldier's id.</summary>
    static readonly Deed[] s_countedByKind =
        [Deed.Train, Deed.Gather, Deed.BuildTraps, Deed.MonsterKind, Deed.LairLevel, Deed.LairKind];

    /// <summary>Deeds of armies far away, which the client doesn't see itself, and some that it counts only for other tasks.</summary>
    static readonly Deed[] s_told =
    [
        Deed.Arena, Deed.HelpAlly, Deed.Donate, Deed.Bless, Deed.Alchemy,
        Deed.MonsterKind, Deed.LairLevel, Deed.LairKind, Deed.JoinRally, Deed.CallRally, Deed.SentToRally,
    ];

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
        // Here each visit to the hospital is one, however many are healed.
        var done = deed == Deed.VolunteerForRallies ? 1 : player.State.GetInt64(path) + (deed == Deed.Cure ? 1 : count);
        player.State.SetInt64(path, done);
        if (s_told.Contains(deed))
            player.Push(ZemMsgNo.ACK_SYS_NOTICE_ACT_STAGE, JsonTree.Create("type", "task", "taskInfo", JsonTree.Create("type", Notice,
                "growth", JsonTree.Create($"{(int)deed}", what.Length == 0 ? done : JsonTree.Create(what, done))).ToString()));
    }

    public JsonTree? getTaskRewardH5(Player player, JsonTree request)
    {
        var id = request.Id("id");
        if (request.Number("type") == StoryActions.Line)
            return Group<StoryActions>().Reward(player, id);
        var task = Server.Tables["task_growth"].GetSubJsonTree(id);
        if (task is null || !player.State.HaveOwnValue($"{Open}.{id}") || !IsDone(player, task))
            throw new Refusal(Refusal.BadRequest);

        player.Notes.SetInt($"{Claimed}.{id}", 1);
        return Give(player, id, task, "grow_task", OpenNext(player));
    }

    public void setGrowthTask(Player player, JsonTree request)
    {
        if (s_reported.Contains((Deed)request.Number("type")))
            player.State.SetInt64($"growth_stat.{request.Number("type")}", 1);
    }

    /// <summary>Hands a task's reward over, and says what comes next in its line.</summary>
    internal JsonTree Give(Player player, string id, JsonTree task, string line, object next)
    {
        var gains = player.Receive(task.GetSubJsonTree("reward"));
        gains.AddRange(player.Receive(task.GetSubJsonTree("res")));
        Group<LordActions>().AddExperience(player, task.GetInt64("lord_exp"));
        return JsonTree.Create("task_id", id, line, next, "syncItem", gains,
            "lord_exp", player.State.GetInt64("lord.exp"), "lord_lv", player.State.GetInt("lord.lv"));
    }

    /// <summary>
    /// Lists what the player hasn't been rewarded for yet: the next tasks of the line that leads him, and all that he has passed by.
    /// So whoever leaves some undone is led on. What is open stays open.
    /// </summary>
    JsonTree OpenNext(Player player)
    {
        var (tasks, before, claimed) = (Server.Tables["task_growth"], player.State.GetTree(Open), player.Notes.GetTree(Claimed));
        var left = tasks.Keys.Where(id => !claimed.ContainsKey(id)).OrderBy(Place).ToList();
        var last = tasks.Keys.Where(id => claimed.ContainsKey(id) && IsInLine(id)).Select(Place).DefaultIfEmpty().Max();
        var next = left.Where(id => IsInLine(id) && Place(id) > last).Take(OpenTasks).ToList();
        var reached = next.Count == 0 ? int.MaxValue : Place(next[0]);
        var open = new JsonTree();
        foreach (var id in left.Where(id => Place(id) <= reached || next.Contains(id) || before.ContainsKey(id)))
            open[id] = 1;
        player.State.SetSubJsonTree(Open, open);
        return open;

        int Place(string id) => tasks.GetInt(id + ".s_id");

        bool IsInLine(string id) => tasks.GetInt(id + ".first") == Priority;
    }

    /// <summary>Whether a task's goal is reached, by the same rules as the client shows it.</summary>
    internal bool IsDone(Player player, JsonTree task)
    {
        var goal = (Deed)task.GetInt("type");
        var target = task.GetString("target");
        var grade = task.GetInt("target_state");
        var count = task.GetInt64("target_num");
        var (city, heroes) = (CityOf(player), player.State.GetSubJsonTreeList(HeroActions.Roster));
        return goal switch
        {
            Deed.Level => Group<CampaignActions>().IsWon(player, target),
            Deed.Building or Deed.BuildingLevel => city.Positions(target).Count(idu => city.Level(idu) >= grade) >= count,
            Deed.Hero or Deed.HeroAgain => player.State.HaveOwnValue("heroView.had." + target),
            Deed.HeroCount => (player.State.GetSubJsonTree("heroView.had")?.Count ?? 0) >= count,
            Deed.Wear => heroes.Sum(static hero => hero.GetSubJsonTree("military")?.Count ?? 0) >= count,
            Deed.HeroRank => heroes.Count(hero => hero.GetInt("military_lv") >= grade) >= count,
            Deed.HeroSkill => heroes.Count(hero => hero.GetSubJsonTree("skills") is { } skills
                && skills.GetKeys().Exists(skill => skills.GetInt(skill) >= grade)) >= count,
            Deed.HeroStar => heroes.Count(hero => HeroGrowth.MostStars(Server.Tables, hero) >= grade) >= count,
            Deed.HeroLevel => heroes.Count(hero => hero.GetInt("lv") >= grade) >= count,
            Deed.LordGear => Group<PieceActions>().Number(player, false, "effect.need_lordlv", grade) >= count,
            Deed.FineGear => Group<PieceActions>().Number(player, true, "quality", grade) >= count,
            Deed.LordLevel => player.State.GetInt("lord.lv") >= grade,
            Deed.ResearchedCount => city.Researched.Count(pair => pair.Value >= grade) >= grade,
            Deed.ResearchLevel or Deed.FirstResearchLevel => city.Researched.GetValueOrDefault(target) >= grade,
            Deed.Talent => player.State.GetInt("genius." + target) >= grade,
            Deed.ChildName => ChildActions.All(player).Any(static child => child.GetString("OffspringName") != ""),
            Deed.ChildLevel => ChildActions.All(player).Count(child => child.GetInt("Level") >= grade) >= count,
            Deed.MonsterLevel => player.State.GetInt64($"growth_stat.51.{grade}") >= count,
            _ when s_countedByKind.Contains(goal) => player.State.GetInt64($"growth_stat.{(int)goal}.{target}") >= count,
            _ => DeedNumbers.Total(player.State.GetObject($"growth_stat.{(int)goal}")) >= count,
        };
    }
}
