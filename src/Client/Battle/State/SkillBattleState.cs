/*
 * Stages a preview fight between two lists of hero ids, with made-up data of the lowest level.
 * Start reads the lists and loads the scene; StartLoad then puts an empty object in place of side
 * B and creates both teams, whose units share one behaviour and don't use active skills by
 * themselves. When one side has won, its win animation plays and the current state goes back to
 * its last screen.
 */
using System.Collections;

namespace Crownmere;

/// <summary>A small staged fight that shows what heroes can do.</summary>
public sealed class SkillBattleState(string name, XSmartBehaviour owner) : BattleState(name, owner)
{
    /// <summary>How all units of a preview behave.</summary>
    const string m_ai = "2";

    static readonly string[] s_skills = ["sk1", "sk2", "sk3", "sk4", "sk5"];

    /// <summary>The heroes of the two sides.</summary>
    public List<string> Ateam { get; private set; } = [];

    public List<string> Bteam { get; private set; } = [];

    public override bool isNeedRecord => false;

    /// <summary>The data of a hero of the first level.</summary>
    public static JsonTree GenerateHeroData(string heroId)
    {
        var (row, skills) = (ConfigManager.GetRow("hero", heroId), new JsonTree());
        // Empty places are skipped: a row with only "sk1" and "sk3" filled gives two skills, each
        // with the value 1.
        foreach (var place in s_skills)
            if (row.GetString(place) is { Length: > 0 } skill)
                skills[skill] = 1;
        return HeroController.GetHeroProp(JsonTree.Create("id", heroId, "star", 1, "lv", 1, "exp", 0, "mi_lv", 1, "skills", skills));
    }

    public static JsonTree GenerateMonsterData(string monsterID)
    {
        // The monster itself holds only its id and level; the config row stands behind it as
        // prototype. It must be set before CalMonsterProp, which completes the data in place.
        var monster = JsonTree.Create("id", monsterID, "level", 1);
        monster.prototype = ConfigManager.GetConfig("monster", monsterID);
        ObjectBuilder.CalMonsterProp(monster);
        return monster;
    }

    public override void Start(JsonTree cfg)
    {
        base.Start(cfg);
        (Ateam, Bteam) = (cfg.GetStringList("a_team"), cfg.GetStringList("b_team"));
        // The load comes last, because StartLoad reads both teams.
        if (context is not null)
            LoadingMgr.instance.LoadScene(context.sceneName, this, OnSceneReady);
    }

    public override IEnumerator StartLoad(string name, JsonTree ps)
    {
        // Side B of the context isn't used. Its formation went with the old object, so it must be
        // taken anew from the new one, or CreateTeam would find none.
        m_bPlayer.Destroy();
        m_bPlayer = ObjectBuilder.CreateEmptyActor(ACTOR_LIFE.DELETE_ON_LOAD_SCENE, []);
        bPlayerFormation = m_bPlayer.CheckAddComponent<FormationController>();
        return CreateSides(CreateTeam(Ateam, m_aPlayer, MP_SPAWN_POINT, "hero"), CreateTeam(Bteam, m_bPlayer, OPP_SPAWN_POINT, "opponent"));
    }

    public override void End()
    {
        base.End();
        // Side B is made to go with its scene, side A is removed here. It is null if the state
        // never got a context.
        m_aPlayer?.Destroy();
    }

    public override void OnDie(XEvent e) => CheckWipedOut();

    public override void OnBattleOver(GameObject winner, GameObject loser)
    {
        base.OnBattleOver(winner, loser);
        // The state is looked up when the animation ends, so it may be another one than this by
        // then.
        winner.GetComponent<FormationController>()!.PlayWinAnimation(static _ => GlobalManager.currentState?.ReturnToLastUI());
    }

    /// <summary>Here everybody waits for his turn.</summary>
    public override bool SwitchTeamAutoUseActiveSkill() => false;

    IEnumerator CreateTeam(List<string> heroes, GameObject side, string place, string who)
    {
        // Without its spawn point a side stays empty, and only the log tells of it.
        if (World.Find(place) is not { } spawn)
        {
            GlobalManager.LogError($"skill preview fail to find {who} spawn point ");
            yield break;
        }
        var units = new List<GameObject>();
        // The units are there only after the last step, so behaviour and formation are set after
        // this loop.
        for (var steps = CreateUnits(new(side, heroes.ConvertAll(GenerateHeroData)), units); steps.MoveNext();)
            yield return null;
        foreach (var unit in units)
        {
            unit.GetBehaviorController().SetBehaviorID(m_ai);
            unit.GetBehaviorController().SetAutoUseActiveSkill(false);
        }
        side.GetComponent<FormationController>()!.InitFormation(false, spawn, units);
    }
}
