/*
 * Runs the endless fight between the player's hang-up team and monsters taken from the spawn list
 * of levelCfg. StartLoad creates an empty owner for each side and hands both loading routines to
 * CreateSides; SceneAllReady then starts the fight and pauses it. From there deaths drive it:
 * OnDie sets m_nextWaveTime when the wave is gone, which OnLogicFrameUpdate polls, or starts
 * RecreateAPlayerParty when the team is gone. Both refills are coroutines spread over frames, so
 * state can change between their steps.
 */
using System.Collections;

namespace Crownmere;

/// <remarks>The hang-up battle. It has no end, and stands still unless someone looks.</remarks>
public sealed partial class CityState
{
    /// <summary>How the heroes of the hang-up team behave.</summary>
    const string Behaviour = "10";

    /// <summary>Rows between the heroes' spawn point and their front.</summary>
    const int HeadRow = 7;

    const float WaveBreak = 3;

    /// <summary>When the next wave comes, in the time of this state; 0 for no wave to come.</summary>
    float m_nextWaveTime;

    /// <summary>The heroes have fallen and are on their way back.</summary>
    bool m_isTeamComing;

    /// <summary>The player's latest level.</summary>
    JsonTree? levelCfg;

    /// <summary>
    /// Without both a team and a level, SceneAllReady switches to low-performance mode and doesn't
    /// start the fight.
    /// </summary>
    bool HasBattle => m_mainlineCtrl.teamCacheForGuaji.Count > 0 && levelCfg is not null;

    public override void OnLogicFrameUpdate()
    {
        if (m_nextWaveTime == 0 || GetTime() <= m_nextWaveTime)
            return;
        GlobalManager.Log("next wave");
        // Cleared before the routine starts, or the following frames would start further waves
        // while this one is still loading.
        m_nextWaveTime = 0;
        m_owner.StartRoutine(CreateNextWave());
    }

    public override IEnumerator StartLoad(string name, JsonTree ps)
    {
        var player = Player.__GetJsonTree();
        m_aPlayer = ObjectBuilder.CreateEmptyActor(ACTOR_LIFE.DELETE_ON_LOAD_SCENE, player);
        m_bPlayer = ObjectBuilder.CreateEmptyActor(ACTOR_LIFE.DELETE_ON_LOAD_SCENE, []);
        aPlayerFormation = m_aPlayer.GetComponent<FormationController>()!;
        bPlayerFormation = m_bPlayer.GetComponent<FormationController>();
        // Both are iterators, so calling them runs none of their code yet. They read the owners
        // and formations set above once they are stepped.
        return CreateSides(InitAPlayerParty(), CreateWave(0));
    }

    public override void OnDie(XEvent e)
    {
        var unit = e.ps.GetGameObject("gameObject")!;
        if (!IsAPlayerHero(unit))
            GlobalManager.eventService.FireEvent("GuaJiMonsterDie",
                JsonTree.Create("pos", unit.GetAnimationController().attach_bottom?.Position ?? unit.Position));
        // If the last monster falls at 40, the time becomes 43, and the first logic frame later
        // than that brings the next wave.
        if (bPlayerFormation!.IsAllDead())
            m_nextWaveTime = GetTime() + WaveBreak;
        // The last ones of both sides may fall together.
        if (aPlayerFormation.IsAllDead() && !m_isTeamComing)
            m_owner.StartRoutine(RecreateAPlayerParty());
    }

    void SceneAllReady()
    {
        UIMgr.instance.eventService.FireEvent("enter_city");
        if (!HasBattle)
        {
            GlobalManager.Log("SceneAllReady return");
            BatteryMgr.instance.StartLowPerfMode();
            return;
        }
        LateStart();
        Pause();
    }

    /// <summary>
    /// Serves the first load as well as each return of a fallen team, so it begins by removing the
    /// heroes still listed.
    /// </summary>
    IEnumerator InitAPlayerParty()
    {
        foreach (var hero in aPlayerFormation)
            ObjectBuilder.DestroyXObject(hero);
        // Only after the loop, which needs the list to find the objects it destroys.
        aPlayerFormation.ClearHeros();
        if (World.Find(MP_SPAWN_POINT) is not { } spawn)
        {
            GlobalManager.LogError("dungeon fail to find hero spawn point ");
            yield break;
        }
        var heroes = new List<JsonTree>();
        // An id without a hero is left out. Behaviour and place are set on a new tree, not on the
        // player's hero itself.
        foreach (var (id, place) in m_mainlineCtrl.teamCacheForGuaji)
            if (Heroes.GetHeroByID(id) is { } hero)
                heroes.Add(new() { prototype = hero, ["behavior_id"] = Behaviour, ["hero_pos"] = place });
        var units = new List<GameObject>();
        for (var steps = CreateUnits(new(m_aPlayer, heroes), units); steps.MoveNext();)
            yield return null;
        foreach (var unit in units)
        {
            unit.GetBehaviorController().SetAutoUseActiveSkill(true);
            aPlayerFormation.AddHero(unit);
        }
        GridManager.instance.GetGridXZ(spawn, out var x, out var z);
        // With the spawn point in row 12, the team lines up at row 19.
        FormationController.Lineup(m_aPlayer, GridManager.instance.ComposeGridID(x, z + HeadRow), units);
    }

    /// <summary>
    /// Both callers pass 0, so the same entry of the spawn list is fought again and again.
    /// </summary>
    IEnumerator CreateWave(int waveIdx)
    {
        var spawnID = levelCfg!.GetString("spawn_id");
        if (World.Find(OPP_SPAWN_POINT) is not { } spawn || SpawnMgr.instance.GetSpawnList(spawnID, waveIdx) is not { } wave)
        {
            GlobalManager.LogException(new InvalidOperationException($"CityState CreateWave error levelID: {spawnID} waveCfg: True"));
            yield break;
        }
        var units = new List<GameObject>();
        for (var steps = CreateUnits(new WaitForCreateMonsters(m_bPlayer, wave.hero_ids.ConvertAll(kind => Monster(kind.id, wave))), units);
            steps.MoveNext();)
            yield return null;
        // The player may have left for another battle meanwhile.
        if (GlobalManager.currentState != this)
        {
            // These units are in no formation yet, so they must be destroyed here.
            units.ForEach(static unit => unit.Destroy());
            yield break;
        }
        foreach (var unit in units)
        {
            if (unit.GetPropController().GetString("monster_type") == "boss")
                unit.GetPropController().SetPropertyChangeEventListener("hp", unit.GetPropController(), OnBossHp);
            bPlayerFormation!.AddHero(unit);
        }
        FormationController.Lineup(m_bPlayer, GridManager.instance.GetGridID(spawn), units);
    }

    JsonTree Monster(string id, WaveConfig wave)
    {
        // A level of 0 means the monsters match the lord: 0 with a lord of level 23 gives 23,
        // while 40 stays 40.
        var level = levelCfg!.GetInt("level") is not 0 and var fixedLevel ? fixedLevel : m_aPlayer.GetPropController().GetInt("lord.lv");
        var monster = JsonTree.Create("id", id, "type", "monster", "level", level, BattleConst.MonsterFactor, wave.monster_factor ?? []);
        // The view is small.
        if (ConfigManager.GetConfig("monster", id) is { } row && row.GetString("monster_type") == "boss")
            monster.SetFloat("scale", row.GetFloat("scale", 1) * 0.5f);
        return monster;
    }

    IEnumerator CreateNextWave()
    {
        yield return m_owner.StartRoutine(CreateWave(0));
        // Waits until the wave is loaded, since the state is meant for the new units in the
        // formation.
        bPlayerFormation?.GotoState("AlertWait");
    }

    IEnumerator RecreateAPlayerParty()
    {
        // Stays set over all frames of the rebuilding, so that OnDie can't start a second one
        // meanwhile.
        m_isTeamComing = true;
        yield return m_owner.StartRoutine(InitAPlayerParty());
        m_isTeamComing = false;
        aPlayerFormation.GotoState("Alert");
    }

    static void OnBossHp(XEvent e) =>
        UIMgr.instance.eventService.FireEvent("boss_hp_change", JsonTree.Create("boss", e.ps.GetGameObject("go")));
}
