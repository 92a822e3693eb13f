namespace Crownmere;

/// <remarks>The team with which the player last went into a level. It fights on while he is at home.</remarks>
public sealed partial class MainlineController
{
    /// <summary>The heroes of the team and their places.</summary>
    public JsonTree teamCacheForGuaji { get; private set; } = [];

    /// <summary>The team by its places, as battles ask for it.</summary>
    public JsonTree TeamByPlace
    {
        get
        {
            var team = new JsonTree();
            foreach (var hero in teamCacheForGuaji.GetKeys())
            {
                var place = teamCacheForGuaji.GetInt(hero);
                team[$"{place}"] = JsonTree.Create("heroidu", hero, "hero_pos", place);
            }
            return team;
        }
    }

    /// <summary>The server has said already which team it is, or that there is none.</summary>
    public bool IsTeamKnown { get; private set; }

    /// <summary>Asks the server for the saved team. The callback gets an empty one when that failed.</summary>
    public void ViewFormation(int type, XCallbackFunc? cb, bool handleError) => ZemBridge.instance.Request("AttackAction.viewFormation",
        JsonTree.Create("type", type), (_, _, error, info) =>
        {
            if (error == HttpController.Ok)
                TakeTeam(info);
            cb?.Invoke(error == HttpController.Ok ? teamCacheForGuaji : JsonTree.Empty);
        }, isHandleError: handleError);

    /// <summary>Lets the player change a team before he fights a level with it.</summary>
    /// <param name="team">The heroes and their places.</param>
    /// <param name="isAuto">The fight begins by itself. Then the best others take the places that are free.</param>
    public void ShowTeam(JsonTree team, string level, bool isAuto)
    {
        var heroes = team.GetKeys().FindAll(Heroes.IsOwnHero)
            .ConvertAll(id => new HeroInfo(Heroes.GetHeroByID(id)!, Math.Min(team.GetInt(id), 8)));
        if (isAuto)
            heroes.AddRange(Heroes.GetOwnHeros(hero => !team.ContainsKey(hero.GetString("id")))
                .OrderByDescending(HeroController.GetHeroSword).Take(UIDupTeam.TEAM_HERO_COUNT_MAX - heroes.Count)
                .Select(static hero => new HeroInfo(hero, -1)));
        UIDupTeam.ShowUI(heroes, GetMainlineMonsterData(level).ConvertAll(static monster => new HeroInfo(monster, -1)),
            UIDupTeam.TEAM_HERO_COUNT_MAX, choice => AttackPreInfo(level, (int)BattleMgr.enPkType.Mainline, 1, 1, UIDupTeam.GetTeam(),
                choice.GetBool("skip"), null, choice.GetBool("is_auto_battle")), enBattleType.mainLine, isAuto, level);
    }

    /// <summary>Loads what the hang-up battle will show, before anyone looks.</summary>
    public void PreloadLevelResources()
    {
        if (teamCacheForGuaji.Count == 0)
            return;
        var units = teamCacheForGuaji.GetKeys().Select(Heroes.GetHeroByID).OfType<JsonTree>().ToList();
        if (SpawnMgr.instance.GetSpawnList(GetLevelCfg(GetLatestLevel())?.GetString("spawn_id") ?? "", 0) is not { } wave)
            return;
        units.AddRange(wave.hero_ids.Select(static kind => ConfigManager.GetConfig("monster", kind.id)).OfType<JsonTree>());
        GlobalManager.instance.StartRoutine(ResourceManager.instance.PreloadAsync(units, true));
    }

    /// <param name="data">The player's data after the log-in, or the server's answer.</param>
    void TakeTeam(JsonTree data) =>
        (teamCacheForGuaji, IsTeamKnown) = (data.GetSubJsonTree("formation.1.order")?.Clone() ?? [], data.IsSubJsonTree("formation"));
}
