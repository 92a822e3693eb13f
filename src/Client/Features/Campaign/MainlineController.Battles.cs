namespace Crownmere;

/// <remarks>Fights for levels: the server allows them, hears how they ended and gives the rewards.</remarks>
public sealed partial class MainlineController
{
    /// <summary>Lets the player choose his team for a level, beginning with the saved one, and fights.</summary>
    public void ChooseTeam(string levelID, enBattleType battleType) => ViewFormation(0, order =>
    {
        var team = new JsonTree();
        foreach (var id in order.GetKeys().Where(Heroes.IsOwnHero))
            team[id] = Heroes.GetHeroByID(id);
        UIAdjustTeam.ShowAdjustTeamUIByHeroList(team, UIAdjustTeam.TEAM_HERO_COUNT_MAX, () => AttackPreInfo(levelID,
            (int)BattleMgr.enPkType.Mainline, 1, 1, Place(UIAdjustTeam.GetTeamIds(), order), false, null, false), null, battleType, 0,
            levelID);
    }, false);

    /// <summary>Asks for leave to fight a level and starts the battle when it is given.</summary>
    /// <param name="levelID">The level.</param>
    /// <param name="pkType">The kind of battle: 4.</param>
    /// <param name="form">The number of the formation: 1.</param>
    /// <param name="type">Always 1.</param>
    /// <param name="team">The heroes by their places; each as "heroidu" and "hero_pos".</param>
    /// <param name="isSkipBattle">Only the result is shown.</param>
    /// <param name="callback">Called when the battle has started.</param>
    /// <param name="is_auto_battle">The next level shall begin by itself.</param>
    public void AttackPreInfo(string levelID, int pkType, int form, int type, JsonTree team, bool isSkipBattle, XCallbackFunc? callback,
        bool is_auto_battle)
    {
        if (!UIUseStamina.IsFitFor(ConfigManager.GetRow("barrier_reward", levelID).GetInt("P_win")))
            return;
        var level = GetLevelCfg(levelID)!;
        ZemBridge.instance.Request("AttackAction.attackPreInfo",
            JsonTree.Create("index", levelID, "pk_type", pkType, "form", form, "type", 1, "form_json", team.ToString()),
            (_, _, _, info) =>
            {
                var (fighters, guards) = ReadTeam(info);
                RememberTeam(team);
                SetStamina(info);
                BattleMgr.instance.MainlineBattle(Player.__GetJsonTree(), fighters, pkType, levelID, level, guards,
                    isSkipBattle ? BattleDisplayType.NoGraphics : BattleDisplayType.Normal, new(RequestLeaveLevel), is_auto_battle);
                callback?.Invoke(JsonTree.Empty);
            });
    }

    /// <summary>A battle is decided: tells the server and shows what it says, for its word counts, when the winners have cheered.</summary>
    public void RequestLeaveLevel(XEvent e)
    {
        var level = e.ps.GetString("level_info.level_id");
        AttackOver(level, 1, 1, e.ps.GetString("result") == "success", e.ps.GetTree("replay"), reply =>
        {
            if (reply.GetInt("win") != 1)
            {
                UILevelCombatFail.Show([]);
                return;
            }
            ClearBarrierPassRecently();
            m_barrierPassRecently.Add(level);
            UILevelCombatSuccess.ShowUI(reply);
        });
    }

    /// <summary>Sends the result of a battle. The callback gets the answer, unless the server refuses the result.</summary>
    public void AttackOver(string levelID, int type, int times, bool isWin, JsonTree replay, XCallbackFunc? cb) =>
        BattleResult.Send(isWin, replay, JsonTree.Create("pk_type", "4", "times", times, "index", levelID, "get_c", 1, "type", type),
            info =>
            {
                AddRewards(info.GetTree("item_list"), static id => !PurseRules.Holds(id));
                return new(() => cb?.Invoke(info), () => TakeResult(levelID, info), () => TellAtHome(levelID, info));
            });

    /// <summary>Wins a level again that the player has won before, for one ticket each time.</summary>
    public void RushDungeon(string levelID, int times, XCallbackFunc? cb) =>
        Ask("AttackAction.rushDungeon", JsonTree.Create("index", levelID, "type", 1, "times", times), info =>
        {
            Bag.RemoveItemData(ItemIds.VictorsPass, times);
            CountVictories(levelID, times);
            Tasks.Count(Deed.Level, times);
            foreach (var reward in info.GetSubJsonTreeList("item_list"))
                AddRewards(reward, static id => id != "lord_exp");
            SetStamina(info);
            cb?.Invoke(info);
        });

    /// <summary>Takes the present for the boss of a level.</summary>
    public void GetDungeonBossReward(string levelID, XCallbackFunc? cb) =>
        Ask("AttackAction.getBossReward", JsonTree.Create("index", levelID), info =>
        {
            SetDungeonRewardBossData(levelID);
            var rewards = info.GetTree("reward_list");
            foreach (var id in rewards.GetKeys())
                UIFlowTip.FlowItem(Vector3.Zero, JsonTree.Create("itemId", id, "count", rewards.GetInt(id)));
            AddRewards(rewards, static _ => true);
            cb?.Invoke(info);
        });

    /// <summary>The monsters of a level with their values, for screens that show them before the fight.</summary>
    public static List<JsonTree> GetMainlineMonsterData(string barrierID)
    {
        var level = GetLevelCfg(barrierID) ?? JsonTree.Empty;
        List<JsonTree> monsters = [];
        if (SpawnMgr.instance.GetSpawnList(level.GetString("spawn_id"), 0) is not { } wave)
            return monsters;
        foreach (var (id, count) in wave.hero_ids)
            for (var i = 0; i < count; i++)
            {
                var monster = JsonTree.Create("level", level.GetInt("level"), "id", id, "wave_monster_factor", wave.monster_factor);
                monster.prototype = ConfigManager.GetConfig("monster", id);
                ObjectBuilder.CalMonsterProp(monster);
                monster["sword"] = HeroController.GetHeroSword(monster);
                monster["level_show"] = level.GetInt("level_show");
                monsters.Add(monster);
            }
        return monsters;
    }

    /// <summary>Heroes who were in the saved team keep the places that the player gave them; others find theirs.</summary>
    static JsonTree Place(List<string> heroes, JsonTree saved)
    {
        var team = heroes.ConvertAll(id => new HeroInfo(Heroes.GetHeroByID(id)!, saved.GetInt(id, -1)));
        FormationController.Layout(team, new FormationController.FormationJsontreePos[FormationController.FORMATION_LENGTH, 3]);
        var places = new JsonTree();
        foreach (var member in team)
            places[$"{member.heroPos}"] = JsonTree.Create("heroidu", member.hero.GetString("id"), "hero_pos", member.heroPos);
        return places;
    }

    /// <summary>The heroes whom the server lets in, and what guards them.</summary>
    static (JsonTree Fighters, JsonTree Guards) ReadTeam(JsonTree info)
    {
        var (fighters, guards) = (new JsonTree(), new JsonTree());
        foreach (var hero in info.GetSubJsonTreeList("campList.1"))
        {
            var id = hero.GetString("heroid");
            fighters[id] = JsonTree.Create("hero_pos", hero.GetInt("hero_pos"), "heroidu", id, "lv", hero.GetInt("property.lv"),
                "quality", hero.GetInt("property.quality"), "skills", hero.GetSubJsonTree("skills"));
            guards[id] = JsonTree.Create("guard_hero_effect", hero.GetSubJsonTree("guard_hero_effect"));
        }
        return (fighters, guards);
    }

    void RememberTeam(JsonTree team)
    {
        teamCacheForGuaji = [];
        foreach (var hero in team.ValuesList<JsonTree>())
            teamCacheForGuaji[hero!.GetString("heroidu")] = hero.GetInt("hero_pos");
    }

    void TakeResult(string levelID, JsonTree info)
    {
        foreach (var (id, hero) in info.GetTree("hero_list").Rows)
        {
            Heroes.SetHeroExp(id, hero.GetInt("exp"));
            Heroes.SetHeroLv(id, hero.GetInt("lv"), hero.GetInt("sword"));
        }
        if (info.GetInt("win") == 1)
        {
            Tasks.Count(Deed.Level, 1);
            if (IsPassLevel(levelID))
                CountVictories(levelID, 1);
            SetLevelPassData(levelID);
            SetLevelStar(levelID, info.GetInt("star"));
            TaskController.Reach(Deed.LevelWon, 1);
        }
        SetStamina(info);
        foreach (var (id, value) in info.GetTree("summon"))
        {
            GuideActionManager.Await(id, $"{value}");
            Heroes.AddHeroData((JsonTree)value!);
        }
    }

    static void TellAtHome(string levelID, JsonTree info)
    {
        if (info.GetInt("win") != 1)
            return;
        BattleResult.TellAtHome(Localization.Get("level_won_late", GetSortByBarrierId(levelID)));
        UITaskReward.ShowAtHome(info.GetTree("item_list"), ConfigManager.GetRow("barrier_reward", levelID).GetInt("lord_exp"));
        // He may have been there for a while. Otherwise he hears of it when he comes.
        if (GlobalManager.currentState?.name == GlobalManager.SN_CITY)
            Lord.CatchUpOnNews();
    }

    void AddRewards(JsonTree rewards, Predicate<string> isMeant)
    {
        foreach (var id in rewards.GetKeys().FindAll(isMeant))
            Bag.AddItemData(id, rewards.GetInt(id));
    }

    static void SetStamina(JsonTree info) => Lord.SetStamina(info.GetInt("stamina"), info.GetInt("re_st"));
}
