/*
 * Turns the game's open tasks into deeds and chooses something useful when no task can be
 * advanced. Act is the way in: it collects what is ready, takes one reward if there is any, and
 * otherwise hands the tasks one by one to a switch that picks the method for their kind. Those
 * methods return true as soon as something was done, and where a condition is missing they call
 * each other to fulfil that first. What a defeat taught him and which goods his castle lacks is
 * kept in fields between calls. GrowHeroes and Arm are steps of their own that Act doesn't call.
 */
namespace Crownmere.Tests;

/// <remarks>How he does what tasks ask for.</remarks>
public sealed partial class FirstWeeksTests
{
    const string Castle = "B1", Institute = "B19", Forge = "B22";

    /// <summary>With these builders need less time.</summary>
    const string Cranes = "CRANES";

    /// <summary>
    /// Both go into requests as they are: the first names a lot to Lottery, the second is handed to
    /// BreachHero.
    /// </summary>
    const int FreeLot = 3, AsFarAsItGoes = 2;

    /// <summary>What a fight costs.</summary>
    const int Vigour = 5;

    /// <summary>Turns into soulstones of whom he likes, and what he has too much of when his heroes are grown.</summary>
    const string Prism = "PRISM1", Experience = "HEP";

    /// <summary>The buildings that yield each of the goods.</summary>
    static readonly Dictionary<string, string> s_sources = new() { ["R"] = "B6", ["W"] = "B3", ["G"] = "B11", ["S"] = "B4", ["I"] = "B5" };

    /// <summary>What he studies and trains when nobody asks him for anything.</summary>
    static readonly string[] s_lessons = ["PLOUGHS", "AXES", "TOLLS", "DRILL"], s_soldiers = ["S1", "S2", "S3", "S4"];

    /// <summary>What gives him vigour, and what holds hours of his team's finds.</summary>
    static readonly string[] s_drinks = ["PW1", "PW2"], s_finds = ["FINDS_HEP1", "FINDS_HEP2", "FINDS_M1"];

    /// <summary>Lots of the tavern: the item that pays for them, how many of it, and their number in requests.</summary>
    static readonly (string Price, int Count, int Lots)[] s_lots = [("SHIP", 50, 2), ("CALL_SEAL", 10, 4)];

    /// <summary>Where his heroes stand in a fight: first those who can take a blow.</summary>
    static readonly int[] s_places = [1, 0, 7, 8, 6];

    /// <summary>When he last drew the free lot of the day in the tavern.</summary>
    int m_drawn;

    /// <summary>How strong his heroes were when they last lost.</summary>
    int m_beaten;

    /// <summary>The team that he was told after a defeat to try.</summary>
    List<string>? m_advised;

    /// <summary>The goods that his next castle still lacks. He spends them on nothing else but fields.</summary>
    List<string> m_missing = [];

    static TaskController Tasks => Game.Tasks;

    static HeroController Heroes => Game.Heroes;

    /// <summary>Those who can learn most.</summary>
    static IEnumerable<JsonTree> Team => Strongest.OrderByDescending(HeroController.GetHeroMaxLevel).Take(5);

    /// <summary>All his heroes. The first of them fight, since one who can learn much may have learned nothing yet.</summary>
    static IEnumerable<JsonTree> Strongest => Heroes.ownHero.GetKeysArray().Select(static id => Heroes.GetHeroByID(id)!)
        .OrderByDescending(static hero => hero.GetInt("sword")).ThenBy(static hero => hero.GetString("id"));

    /// <summary>Does one thing; false when nothing is left to do for now.</summary>
    bool Act()
    {
        // Collecting doesn't count as the one thing done, so the result of Act doesn't depend on
        // it.
        Collect();
        if (TakeReward())
            return true;
        var open = Tasks.GetGrowTaskList().FindAll(static task => task.m_fn == TASK_TYPE_FN.DOING);
        // The clock of m_task starts anew only when another task comes first. Since therefore
        // tells how long he has been stuck at the same one.
        if (open.Find(static task => task.isFirst) is { } first && first.m_id != m_task.Id)
        {
            m_task = (first.m_id, Now);
            Note($"is told {first.m_id}: {first.type} {first.target} {first.targetState} {first.targetNum}");
        }
        Assert.True(Now - m_task.Since < MostDays * Span.Day, $"He can't do {m_task.Id}.\n{Diary()}");
        // The story goes to the end of the list, so it is tried only after the growth tasks.
        if (Tasks.mainTaskObj is { } story)
            open.Add(story);
        // Exists stops at the first task for which something could be done. If all return false he
        // studies the cranes up to level 10, and failing that sees to his fields.
        return open.Exists(task => Do(task.type, task.target, task.targetState, task.targetNum)) || Study(Cranes, 10) || Improve();
    }

    void Collect()
    {
        // The castle may have been under way since an earlier call, and new hourglasses may have
        // come in since then. Hurry does nothing when it isn't being built.
        Hurry(City.GetBuildById(Castle)!.GetString("build_idu"));
        if (City.s_cur_can_ues_queue_count < 2 && Game.Bag.GetItemCount("BUILD_HIRE") > 0)
            Do(static then => City.BuySecondQueue("BUILD_HIRE", 1, 1, then));
        // Only buildings that yield goods, that aren't being built, and whose start_time is more
        // than five minutes ago: 301 seconds are enough, 300 aren't.
        var fields = City.BuildingList!.GetKeysArray().Where(static idu =>
            s_sources.ContainsValue(City.GetBuildByIdu(idu)!.GetString("build_id"))
            && Now - City.GetBuildByIdu(idu)!.GetInt("start_time") > 5 * Span.Minute
            && !City.BuildingIsInQueue(idu)).Select(int.Parse).ToList();
        // Without this check a request would go out for an empty list.
        if (fields.Count > 0)
            Do(then => City.GetBuildingResource(fields, then));
        // A batch whose time has come must be fetched before Train finds the barracks free again.
        foreach (var barracks in City.BuildingList.GetKeysArray())
            if (City.GetBuildingTrainData(barracks) is { Count: > 0 } batch && batch.GetInt("time") <= Now)
                Do(then => City.TrainSoldierBuildingEnd(0, barracks, then));
    }

    /// <summary>
    /// Takes at most one reward and returns true for it, so the next call of Act looks again. The
    /// order is growth tasks, the story, daily tasks, the boxes of the day, and last the welcome
    /// gifts. A box is due when its mark in TaskView is still 0 and the score reaches its own.
    /// </summary>
    bool TakeReward()
    {
        var view = Game.Player.GetSubJsonTree("TaskView")!;
        if (Tasks.GetAllCanFinishedGrowTasks(false).FirstOrDefault() is { } done)
        {
            Note($"has done {done.m_id}");
            Do(then => Tasks.GetTaskReward(TASK_TYPE.GROW_TYPE, done.m_id, then));
        }
        else if (Tasks.mainTaskObj is { } story && (story.type == TASK_SUB_TYPE.NPC_DIALOG || IsReached(story)))
        {
            // A story that is only a dialogue comes here without a look at its progress; any other
            // must have reached its aim.
            Note($"has done {story.m_id}");
            Do(then => Tasks.GetTaskReward(TASK_TYPE.MAIN_TASK, story.m_id, then));
        }
        else if (Tasks.DailyTasks.Any(task => Tasks.IsCanTakeReward(task.Id)))
            Do(static then => Game.Activities.GetDailyTaskReward("9999", then));
        else if (ConfigManager.GetConfig("task_daily_reward")!.GetKeysArray().FirstOrDefault(box => view.GetInt("box." + box) == 0
            && view.GetInt("score") >= ConfigManager.GetConfig("task_daily_reward", box)!.GetInt("score")) is { } full)
            Do(then => Game.Activities.OpenDailyTaskBox(int.Parse(full), then));
        else
            return TakeWelcome();
        return true;
    }

    /// <summary>
    /// Compares the progress with the aim: 3 of 3 is reached, 2 of 3 isn't.
    /// </summary>
    static bool IsReached(TaskObj task)
    {
        var (current, aim) = Tasks.CheckGrowTaskProgress(task);
        return current >= aim;
    }

    /// <summary>
    /// Chooses the method for a kind of task. A building's level and number are raised to at least
    /// 1, since a task may leave them at 0 and Build would then find nothing to do. Fight takes no
    /// target, as it goes for the latest level anyway. A kind that isn't listed gives false, and
    /// Act goes on to the next task.
    /// </summary>
    bool Do(TASK_SUB_TYPE type, string target, int grade, int count) => type switch
    {
        TASK_SUB_TYPE.BUILDING or TASK_SUB_TYPE.BUILDING_UPGRADE => Build(target, Math.Max(1, grade), Math.Max(1, count)),
        TASK_SUB_TYPE.PASS_FB => Fight(),
        TASK_SUB_TYPE.TRAINING_SOLIDER => Train(target, count),
        TASK_SUB_TYPE.TECH_LV or TASK_SUB_TYPE.FIRST_TECH_LV => Study(target, grade),
        TASK_SUB_TYPE.TALENT_LV => Learn(target, grade),
        TASK_SUB_TYPE.Change_Name or TASK_SUB_TYPE.Enter_Kingdom or TASK_SUB_TYPE.GIRL_DANCE => Tell(type),
        TASK_SUB_TYPE.GIRL_LOVE => Love(),
        TASK_SUB_TYPE.GIRL_FIND => Try(() => Game.Lovers.RequestFindOne()),
        TASK_SUB_TYPE.LORD_EVENT => Decide(),
        TASK_SUB_TYPE.CHILD_NAME or TASK_SUB_TYPE.CHILD_LV => RaiseChild(),
        TASK_SUB_TYPE.WEAR_EQUIPMENT => Team.Any(hero => Try(() => Heroes.SetAllEquip(hero.GetString("id"), null))),
        TASK_SUB_TYPE.LORD_EQ_LV or TASK_SUB_TYPE.LORD_EQ_QUALITY => MakeGear(grade),
        _ => false,
    };

    /// <summary>Builds or raises what is wanted, or what must stand before it.</summary>
    bool Build(string kind, int level, int count, bool isUrgent = true)
    {
        // Nothing to do without an idle builder, or when enough buildings of the kind have the
        // level already.
        if (City.GetIdleBuildingQueue() == 0 || City.GetBuildNumOfLv(kind, level) >= count)
            return false;
        // A building that is under way can't be raised again, so it is left out here, though
        // GetBuildCount below may still count it.
        var own = City.GetBuildListInfoById(kind).FindAll(static building => !City.BuildingIsInQueue(building.GetString("build_idu")));
        // The highest of those below the wanted level is nearest to the goal: with levels 3 and 5
        // and a wish for 6, the second is raised.
        var old = own.Where(building => building.GetInt("build_lv") < level).MaxBy(static building => building.GetInt("build_lv"));
        // As long as there are too few of the kind at any level, a new one comes before raising an
        // old one.
        var isNew = City.GetBuildCount(kind) < count;
        if (!isNew && old is null)
            return false;
        var next = isNew ? 1 : old!.GetInt("build_lv") + 1;
        // No row for the next level means that the building can't grow further.
        if (ZemCityController.GetBuildingCfg(kind, next) is not { } row)
            return false;
        // The first condition that isn't met is built in place of the building itself, and the
        // task leads back here on a later call. Improve passes isUrgent as false, so a mere field
        // never sets off other building.
        foreach (var (other, wanted) in row.GetTree("need_build"))
            if (City.GetBuildNumOfLv(other, Convert.ToInt32(wanted)) == 0)
                return isUrgent && Build(other, Convert.ToInt32(wanted), 1);
        // An upgrade stays where it stands. A new building needs a permitted number and a free
        // place; an empty string stands for neither.
        var place = !isNew ? old!.GetString("build_idu") : City.CheckNumCondition(kind, out _) ? City.FindBuild(kind, true) : "";
        // More room comes with a higher castle, so that is raised by one level. The castle can't
        // end up here itself while it stands, as an upgrade always has its place.
        if (place == "")
            return isUrgent && Build(Castle, City.castleLevel + 1, 1);
        var cost = row.GetSubJsonTree("need_res")!;
        // While the castle lacks a good, buildings other than the castle and the fields may not
        // use it. The fields are exempt because they bring it in.
        if (kind != Castle && !s_sources.ContainsValue(kind) && m_missing.Exists(cost.ContainsKey))
            return false;
        var canPay = CanPay(cost);
        // This must come after CanPay, which opens packs: only what is still short afterwards
        // counts. With a price of 500 R and 300 W and a stock of 600 R and 200 W the list is W
        // alone. When everything can be paid it becomes empty, and other buildings are free again.
        if (kind == Castle)
            m_missing = [.. cost.GetKeysArray().Where(good => Game.Lord.GetRes(good) < cost.GetFloat(good))];
        if (!canPay)
            return false;
        Note($"builds {kind} {next} in {row.GetInt("need_time")} s");
        Do(then =>
        {
            if (isNew)
                City.AddBuilding(kind, place, then);
            else
                City.UpgradeBuilding(kind, place, then);
        });
        // Only now does the place stand in the queue, which Hurry asks for. Hourglasses aren't
        // spent on fields that nobody asked for.
        if (isUrgent)
            Hurry(place);
        return true;
    }

    /// <summary>Spends his hourglasses on a building that is under way.</summary>
    void Hurry(string place)
    {
        // Called for buildings that may be finished or never begun, so it checks the queue first,
        // and that he has an hourglass at all.
        if (City.BuildingIsInQueue(place) && Game.Bag.GetBagItemsByType(enItemType.BUILD_SPEED_UP).Count > 0)
            Do(then => City.AccelUseSpeedItems(1, (int)enItemType.BUILD_SPEED_UP, 2, place, then));
    }

    /// <summary>Opens packs for what is missing.</summary>
    bool CanPay(JsonTree cost)
    {
        // For each good the sizes 1 to 5 are tried in turn, and all packs of a size are opened at
        // once: for W first RW1, then RW2. It stops as soon as there is enough and fails when size
        // 5 hasn't sufficed. Packs opened before a failure stay opened, so the goods are there for
        // the next attempt.
        foreach (var good in cost.GetKeysArray())
            for (var size = 1; Game.Lord.GetRes(good) < cost.GetFloat(good); size++)
                if (size > 5)
                    return false;
                else if (Game.Bag.GetItemCount($"R{good}{size}") is > 0 and var packs)
                    Do(then => Game.Bag.UseItems($"R{good}{size}", packs, info => then(info)));
        return true;
    }

    bool Train(string soldier, int count)
    {
        // The soldier decides which building is needed. If it is missing it is built, and if its
        // level is too low it is raised by one, each time in place of the training.
        var kind = Game.Soldiers.GetBuildingIDBySoldierID(soldier);
        var row = ConfigManager.GetConfig("soldier", soldier)!;
        if (City.GetBuildById(kind) is not { } barracks)
            return Build(kind, 1, 1);
        var (idu, level) = (barracks.GetString("build_idu"), barracks.GetInt("build_lv"));
        // Barracks that are being raised or are still training take no new batch.
        if (City.BuildingIsInQueue(idu) || City.IsSoldierTraining(idu, true))
            return false;
        if (!ZemCityController.GetSoldierIsPuduceByTroop(soldier, kind, level))
            return Build(kind, level + 1, 1);
        var most = (int)(ZemCityController.GetBuildingCfg(kind, level)!.GetFloat("effect.every_soldier_limit"));
        // Must come before the cost is worked out, since Arm asks for int.MaxValue and means as
        // many as the barracks hold.
        count = Math.Min(count, most);
        var cost = City.UpdateByBuff(soldier, row.GetSubJsonTree("need_res")!);
        // The cost is for one soldier until here. It is rounded up only after multiplying, so 1.25
        // for each of 10 makes 13 and not 20.
        foreach (var good in cost.GetKeysArray())
            cost[good] = MathF.Ceiling(cost.GetFloat(good) * count);
        if (!CanPay(cost))
            return false;
        Note($"trains {count} {soldier}");
        Do(then => City.TrainSoldierBuilding(soldier, idu, count, count * row.GetInt("train_time"),
            ZemCityController.TrainSoldierType.Normal, then));
        return true;
    }

    /// <summary>Lets his scholars learn a technology, or what they must know before it.</summary>
    bool Study(string technology, int level)
    {
        // The scholars study one thing at a time, so a study under way ends the attempt, as does a
        // level already reached.
        if (City.TechLv(technology) >= level || City.GetInstituteBuildingInfo() is not null)
            return false;
        if (City.GetBuildById(Institute) is not { } institute)
            return Build(Institute, 1, 1);
        var all = ZemCityController.FindInstituteTechData(technology);
        // Asks for the next level only, for instance CRANES.4 when he knows level 3. Past the last
        // level there is no row.
        if (all.GetSubJsonTree($"{technology}.{City.TechLv(technology) + 1}") is not { } row)
            return false;
        // Build raises the institute by one level a call, so a gap of several levels is closed
        // over several calls.
        if (institute.GetInt("build_lv") < row.GetInt("up_need_buildlv"))
            return Build(Institute, row.GetInt("up_need_buildlv"), 1);
        // Goes down to the first technology still missing, which may need another one in turn. The
        // deepest that can be begun is studied first.
        foreach (var (other, wanted) in row.GetTree("need_tech"))
            if (City.TechLv(other) < Convert.ToInt32(wanted))
                return Study(other, Convert.ToInt32(wanted));
        // The institute must stand idle as well: while it is being raised nobody studies in it.
        if (!CanPay(row.GetSubJsonTree("need_res")!) || City.BuildingIsInQueue(institute.GetString("build_idu")))
            return false;
        Note($"studies {technology} {City.TechLv(technology) + 1} in {row.GetInt("need_time")} s");
        Do(then => City.StudyTech(all.GetInt("tech_type"), technology, institute.GetString("build_idu"), then));
        return true;
    }

    bool Learn(string talent, int level)
    {
        // Without a free point nothing can be learned, however low the talent is.
        if (Game.Player.GetInt("genius." + talent) >= level || Game.Player.GetInt("genius_point") == 0)
            return false;
        // The request needs the branch along with the talent. Single throws if the talent stands
        // in no branch or in more than one.
        var branch = ConfigManager.GetConfig("tolvar_genius")!.Single(branch =>
            branch.Value is JsonTree talents && talents.ContainsKey(talent));
        // What must come before is read from the talent's first level, and the first of these that
        // is too low is learned instead.
        foreach (var (before, wanted) in ((JsonTree)branch.Value!).GetTree($"{talent}.1.need_tech"))
            if (Game.Player.GetInt("genius." + before) < Convert.ToInt32(wanted))
                return Learn(before, Convert.ToInt32(wanted));
        return Try(() => Game.Genius.StudyGenius(branch.Key, talent, null));
    }

    /// <summary>Goes where only the game itself sees him.</summary>
    bool Tell(TASK_SUB_TYPE deed) => Try(() => Tasks.SetGrowthTask(deed));

    /// <summary>Answers whoever asks him something in the street.</summary>
    bool Decide()
    {
        if (Game.Lovers.GetCurFind() == 0)
            return false;
        SetsByHand("ladyInfo");
        var met = Do(static then => Game.Ask("LadyAction.FindOne", null, then));
        // An outing on which nobody asks anything has still been made, so it counts as done.
        if (met?.GetString("task_id") is not { Length: > 0 } question)
            return true;
        // The question belongs to the group whose first choice names it as its task. Empty groups
        // are passed over before First could throw on them. The first choice of the group is then
        // given as the answer.
        var choice = ConfigManager.GetConfig("event_task")!.First(row => row.Value is JsonTree { Count: > 0 } choices
            && ((JsonTree)choices.Values.First()!).GetString("task") == question);
        return Try(() => LoverController.RequestEventTaskReward(question, ((JsonTree)choice.Value!).GetKeysArray()[0]));
    }

    /// <summary>Spends an evening with a lover, if there is one.</summary>
    bool Love()
    {
        // New acquaintances are asked for before counting, so that one who has just come counts
        // too.
        Do(Game.Lovers.RequestCheckNewLady);
        return Game.Lovers.MarriedGirlsNum() > 0 && Game.Lovers.GetCurCall() > 0 && Try(() => Game.Lovers.RequestCallRand());
    }

    bool RaiseChild()
    {
        // Without a child he spends an evening with a lover instead.
        if (Game.Lovers.GetChilds().FirstOrDefault() is not { } child)
            return Love();
        var id = child.GetString("OffspringId");
        // The name comes before any training, so a nameless child is never trained.
        if (child.GetString("OffspringName") == "")
            return Try(() => Game.Lovers.RequestGiveChildName(id, "Alaric", null));
        return Game.Lovers.GetChildTrainTimes(id) > 0 && Try(() => Game.Lovers.RequestCulture(id));
    }

    /// <summary>Wears what the smith has made, and lets him make the next piece.</summary>
    bool MakeGear(int quality)
    {
        if (City.GetBuildById(Forge) is null)
            return Build(Forge, 1, 1);
        // While a piece is in the works nothing else is tried, not even putting on a finished one.
        if (Game.Gear.GetBuildForgingData(out _))
            return false;
        var worn = Game.Player.GetSubJsonTree("lord.equip_on") ?? [];
        var made = Game.Gear.m_lord_equip_bags ?? [];
        // The places, 1 to 6, for which he has a piece of any quality, in the bag or on himself.
        var places = Enumerable.Range(1, 6).Where(place => made.Values.Concat(worn.Values).OfType<JsonTree>().Any(piece =>
            piece.GetString("id").StartsWith($"EQ{place}_")));
        // The first four letters, such as EQ3_, name the place without the quality. A piece is
        // spare only if nothing at all is worn there, so a better one doesn't replace a worn one
        // here.
        if (made.GetKeysArray().FirstOrDefault(idu => !worn.Values.OfType<JsonTree>().Any(piece =>
            piece.GetString("id").StartsWith(made.GetString(idu + ".id")[..4]))) is { } spare)
            return Try(() => Game.Gear.SetLordEquip(spare, null, false));
        bool Improve(int place)
        {
            if (!EquipController.GetConditionState($"EQ{place}_2").Contains(1))
                Game.Gear.EquipUpgrade(EquipController.WithGold, $"EQ{place}_1", null, EquipController.EquipTypeEnum.General, false);
            // The question about a worn piece needs a moment to appear. It is answered with OK,
            // and whether the smith is at work afterwards decides the result.
            Step(0.5f);
            // The smith can't work on what the lord wears.
            if (Reads(Localization.Get("Forging_takeOff_tips1")))
                Tap("OK");
            return Game.Gear.GetBuildForgingData(out _);
        }

        // Empty places are filled first. Only when none of them can be, and the task asks for more
        // than quality 1, is an existing piece improved.
        return Enumerable.Range(1, 6).Except(places).Any(place =>
                Try(() => Game.Gear.EquipForging(EquipController.WithGold, $"EQ{place}_1", null, false)))
            || quality > 1 && places.Any(Improve);
    }

    /// <summary>Does something; whether it had any effect.</summary>
    bool Try(Action act)
    {
        // Remembers where the log stands, so that only what act causes is judged.
        var asked = Log.Count;
        act();
        Settle();
        // The answers must be in, hence Settle before. At least one request has to have gone out,
        // because All would also be true for none, and a single refusal makes the whole a failure.
        var isDone = Log.Count > asked && Log.Skip(asked).All(static line => line.Contains(": ok"));
        // Cut at the first colon, so of several requests only the first is named.
        if (isDone)
            Note("does " + string.Join(", ", Log.Skip(asked)).Split(':')[0]);
        return isDone;
    }

    /// <summary>Fights for the next level, and after a defeat not before his heroes have grown.</summary>
    bool Fight()
    {
        var last = Game.Campaign.GetLatestLevel();
        // At the end of a chapter the latest level is one already passed, though another follows.
        // The flag is brought up to date first, and the latest level is then asked for anew.
        if (Game.Campaign.IsPassLevel(last) && MainlineController.GetLevelCfg(last)!.GetString("next_id") != "")
            Do(Game.HangUp.UpdateChapterFlag);
        var level = Game.Campaign.GetLatestLevel();
        var best = Strongest.Take(5).ToList();
        var power = best.Sum(static hero => hero.GetInt("sword"));
        // Takes a single drink. Whether that was enough is checked again below.
        if (!Game.Lord.IsStaminaEnough(Vigour) && Array.Find(s_drinks, static drink => Game.Bag.GetItemCount(drink) > 0) is { } drink)
            Do(then => City.AddLordStamina(drink, 0, 1, false, then));
        // After a defeat at 10000 his heroes need more than 10500 for another try, unless the
        // defeat named a better team, which may fight at once. A win sets m_beaten to 0, which
        // takes the bar away.
        if (Game.Campaign.IsPassLevel(level) || m_advised is null && power <= m_beaten * 1.05
            || !Game.Lord.IsStaminaEnough(Vigour) || City.castleLevel < MainlineController.GetLevelCfg(level)!.GetInt("lord_lv"))
            return false;
        var team = new JsonTree();
        var fighters = m_advised?.ConvertAll(static id => Heroes.GetHeroByID(id)!) ?? best;
        // Sorted by their row, the fighters take the places of s_places in turn: the first stands
        // at 1, the second at 0, the third at 7. There are as many places as fighters, and advice
        // swaps one for one, so the number fits.
        foreach (var (i, hero) in fighters.OrderBy(static hero => hero.GetInt("formation_row")).Index())
            team[$"{s_places[i]}"] = JsonTree.Create("heroidu", hero.GetString("id"), "hero_pos", s_places[i]);
        Game.Campaign.AttackPreInfo(level, 4, 1, 1, team, isSkipBattle: true, null, false);
        StepUntil(static () => Screens.IsUIActive("LevelCombatSuccessUI") || Screens.IsUIActive("LevelCombatFailUI"),
            level + " doesn't end.");
        Settle();
        // The strength kept is that of his five best, even when the advised team fought, since the
        // next attempt is compared with the same sum.
        m_beaten = Game.Campaign.IsPassLevel(level) ? 0 : power;
        // Has to come before the screens are closed, because Advise looks for the text of the
        // defeat with each possible pair of names. It is read anew after each defeat, so old
        // advice isn't followed twice.
        m_advised = m_beaten == 0 ? null : Advise(fighters.ConvertAll(static hero => hero.GetString("id")));
        Note($"{(m_beaten == 0 ? "wins" : "loses")} {level} with {power}");
        Screens.CloseAllUI();
        // A lost fight is also something done.
        return true;
    }

    /// <summary>The team with the change that a defeat names, if it names one.</summary>
    List<string>? Advise(List<string> team) => (
        from leaver in team
        from newcomer in Heroes.ownHero.GetKeysArray()
        where Reads(Localization.Get("lineup_change", HeroController.NameOf(newcomer), HeroController.NameOf(leaver)))
        select team.ConvertAll(hero => hero == leaver ? newcomer : hero)).FirstOrDefault();

    static bool CanCall(JsonTree stranger, string id)
    {
        // Writes into the tree it is given. GrowHeroes therefore passes a clone, so that the
        // config stays as it is.
        stranger["id"] = id;
        return stranger.GetString("soulstone") != "" && Heroes.CanSummon(stranger);
    }

    /// <summary>Fetches what his heroes have found, and lets them learn from it.</summary>
    void GrowHeroes()
    {
        // Elapsed is read right after this, so the time has to be asked for first.
        Do(Game.HangUp.GetHangUpTime);
        if (Game.HangUp.Elapsed > Span.Minute)
            Do(Game.HangUp.GetHangUpReward);
        if (Now - m_drawn > Span.Day)
            Do(then => Game.Tavern.Lottery(FreeLot, then));
        // Repeats the condition above, so the day counts from the draw. As m_drawn starts at 0,
        // the first call draws.
        m_drawn = Now - m_drawn > Span.Day ? Now : m_drawn;
        foreach (var gift in s_finds)
            if (Game.Bag.GetItemCount(gift) is > 0 and var gifts)
                Do(then => Game.Bag.Openbag(gifts, gift, info => then(info)));
        // The last of the team whose soulstones a prism can become, thus among those the one with
        // least to learn, gets all prisms at once.
        if (Game.Bag.GetItemCount(Prism) is > 0 and var prisms
            && Team.LastOrDefault(static hero => HeroController.GetHeroSStrong(hero.GetString("id")) == Prism) is { } last)
            Do(then => Heroes.HerosExchang(Prism, prisms, last.GetString("id") + "S", then, false));
        // Draws as long as the price is there: 120 SHIP are two draws and leave 20.
        foreach (var (price, count, lots) in s_lots)
            while (Game.Bag.GetItemCount(price) >= count)
                Do(then => Game.Tavern.Lottery(lots, then));
        foreach (var id in ConfigManager.GetConfig("hero")!.GetKeysArray().Where(id => !Heroes.IsOwnHero(id)))
            if (CanCall(ConfigManager.GetConfig("hero", id)!.Clone(), id))
                Do(then => Heroes.SummonHero(id, then));
        // The hero is fetched anew for each round, since every star changes what the next one
        // needs.
        foreach (var id in Heroes.ownHero.GetKeysArray())
            while (Heroes.HeroCanUpStar(Heroes.GetHeroByID(id)))
                Do(then => Heroes.LvUpStar(id, info => then(info!)));
        // There aren't medals enough for all.
        foreach (var id in Team.Select(static hero => hero.GetString("id")).ToList())
        {
            // Comes before the levels, and the hero is read again afterwards, so that the level is
            // reckoned from his new state.
            if (Heroes.HeroCanUpQuality(Heroes.GetHeroByID(id), true))
                Do(then => Heroes.BreachHero(AsFarAsItGoes, id, 0, then));
            var (now, level) = (Heroes.GetHeroByID(id)!, Heroes.GetHeroByID(id)!.GetInt("lv"));
            // Looks for the highest level he can pay for and asks for it in one request: from 12
            // with enough for 15, a single step to 15.
            while (CanReach(now, level + 1))
                level++;
            if (level > now.GetInt("lv"))
                Do(then => Heroes.HeroUpLv(id, level, then));
        }
        // Comes last, so the trader gets only the experience that the heroes couldn't use.
        Trade();
    }

    /// <summary>What his heroes can't learn now goes to the trader.</summary>
    void Trade()
    {
        var goods = Do(static then => Game.Shop.GetMysteryStoreView(false, then))!.GetTree("list");
        // What is left of the experience is read again for each good, so one purchase may put the
        // next out of reach: of two goods at 60 only one is bought with 100.
        foreach (var (place, good) in goods.Select(static good => (good.Key, (JsonTree)good.Value!)))
            if (good.GetString("currency") == Experience && good.GetInt("bought") == 0 && good.GetInt("price") <= Game.Lord.Hep)
                Do(then => Game.Shop.BuyMysteryItems(int.Parse(place), then));
    }

    static bool CanReach(JsonTree hero, int level)
    {
        // The costs are those of the whole way from his present level to the wanted one, so each
        // answer stands by itself and the loop in GrowHeroes needn't add anything up.
        HeroController.GetHeroLvUpCondition(hero.GetInt("lv"), level, out var exp, out var gold, out var dust);
        return Heroes.CheckHeroCanUpLV(hero, level - 1, exp, gold, dust, false);
    }

    /// <summary>While all builders are busy his scholars learn something, and his barracks fill.</summary>
    bool Arm() => City.GetIdleBuildingQueue() == 0 && (s_lessons.Any(lesson => Study(lesson, City.TechLv(lesson) + 1))
        || s_soldiers.Any(soldier => Train(soldier, int.MaxValue)));

    /// <summary>Builders without work see to the lowest of his fields.</summary>
    bool Improve() => City.GetIdleBuildingQueue() > 0 && s_sources.Values
        .Select(static kind => (Kind: kind, Count: City.GetBuildCount(kind),
            Lowest: City.GetBuildListInfoById(kind).Select(static field => field.GetInt("build_lv")).DefaultIfEmpty().Min()))
        .OrderBy(static field => field.Lowest)
        .Any(field => Build(field.Kind, 1, field.Count + 1, false) || Build(field.Kind, field.Lowest + 1, field.Count, false));
}
