/*
 * Gives battle tests a running arena fight in which time passes only when they say so. The
 * constructor sets up the scene and the main actor, then Meet starts the battle and takes the
 * units' own will away. After that a test places units with Put, pushes them into states with Send
 * and lets time pass with Seconds or UntilFree. The battle is held by the static GlobalManager, so
 * Unit and Battle are of use only after Meet.
 */
namespace Crownmere.Tests;

/// <summary>A battle of heroes who stand still and do only what the test makes them do, tick by tick.</summary>
public abstract class BehaviourTest : CoreTest
{
    protected BehaviourTest()
    {
        GlobalManager.currentScene = new();
        StartScene.Build();
        GlobalManager.Begin();
        GlobalManager.main_actor = new GameObject("main_actor");
        GlobalManager.main_actor.AddComponent<EventController>();
        GlobalManager.main_actor.AddComponent<PropController>();
    }

    protected static BattleState Battle => GlobalManager.currentBattleState!;

    /// <summary>Sets heroes against others; each side is a list of ids such as "H1 H5".</summary>
    protected void Meet(string a, string b)
    {
        // The fixed seed gives each run of a test the same start for its random numbers.
        GlobalManager.StartBattle(GlobalManager.SN_TEST_COMBAT, JsonTree.Create(BattleConst.BattleContextKey, new BattleContext
        {
            aPlayer = Side(a), bPlayer = Side(b), pkType = (int)BattleMgr.enPkType.Arena, sceneName = "jingjichang", randomSeed = 7,
            maxBattleTime = 1000,
        }));
        RunUntil(() => GlobalManager.isBattleStart);
        foreach (var unit in (GameObject[])[.. Battle.aPlayerFormation, .. Battle.bPlayerFormation!])
        {
            Mind(unit).SetAutoUseSkill(false);
            Mind(unit).SetAutoUseActiveSkill(false);
            Mind(unit).SetNoMove(true);
        }
        // Errors are cleared after this first second, so that a test which checks them sees only
        // what it caused itself.
        Seconds(1);
        Errors.Clear();
    }

    /// <summary>
    /// Side a is searched first, so an id that stands on both sides gives the unit of side a.
    /// </summary>
    protected static GameObject Unit(string id) => Battle.aPlayerFormation.GetHero(id) ?? Battle.bPlayerFormation!.GetHero(id)!;

    protected static BehaviorController Mind(GameObject unit) => unit.GetBehaviorController();

    protected static XGridPos Cell(GameObject unit) => GridManager.instance.GetGridPos(unit.Position);

    /// <summary>
    /// Moving the unit isn't enough: the grid keeps its own record of where a unit stands, which
    /// SetStandPos renews.
    /// </summary>
    protected static void Put(GameObject unit, int x, int z)
    {
        unit.SetPositionByGrid(x, z);
        GridManager.instance.SetStandPos(unit);
    }

    /// <summary>Sends a unit into a state as an effect of another unit would.</summary>
    protected static bool Send(GameObject unit, string state, GameObject sender, params ReadOnlySpan<object?> values)
    {
        // The values are names and contents in turn. The entries about the sender are added to
        // them here, and the answer is false when the unit refuses the state.
        var cfg = JsonTree.Create(values);
        cfg.SetObject("sender", sender);
        cfg.SetObject("skill_prop", JsonTree.Create("id", "H1_1", "damage_type", 1, "bvr_skill_distance", new List<int> { 1, 12 }));
        cfg.SetObject("camp", sender.GetPropController().GetString("camp"));
        cfg.SetObject("attacker_uid", sender.GetPropController().GetString("uid"));
        cfg.SetObject("attacker_naked_ncp", sender.GetCombatController().GetNakedCp());
        return Mind(unit).GotoState(state, cfg);
    }

    protected static void Seconds(float time)
    {
        // A second has 30 ticks, so 0.3 seconds are 9 ticks; zero or less runs none.
        for (var ticks = MathF.Round(time * 30); ticks > 0; ticks--)
        {
            BattleMgr.instance.BattleMainUpdate(0);
            GlobalManager.battleTimeMgr.ManualUpdate();
        }
    }

    /// <summary>Runs the battle until a unit fights on; answers the seconds that took.</summary>
    protected static float UntilFree(GameObject unit)
    {
        // The state is looked at before time passes, so a unit that is already free gives 0.
        // Infinity after 30 seconds fails a check against a range.
        for (var time = 0f; time < 30; time += 0.1f)
        {
            if (Mind(unit).currentStateName is "Alert" or "AlertWait")
                return time;
            Seconds(0.1f);
        }
        return float.PositiveInfinity;
    }

    static GameObject Side(string heroes)
    {
        var units = new JsonTree();
        foreach (var id in heroes.Split(' '))
            units[id] = SkillBattleState.GenerateHeroData(id);
        return ObjectBuilder.CreateEmptyActor(ACTOR_LIFE.DONT_DELETE, JsonTree.Create(BattleConst.Heros, units));
    }
}
