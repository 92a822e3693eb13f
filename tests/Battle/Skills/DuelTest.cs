namespace Crownmere.Tests;

/// <summary>Two heroes who have met on the field and do nothing by themselves.</summary>
public abstract class DuelTest : FightTest
{
    /// <summary>The player's hero.</summary>
    protected static GameObject Hero => Battle.aPlayerFormation.m_heros[0];

    protected static GameObject Enemy => Battle.bPlayerFormation!.m_heros[0];

    protected static CombatController Combat => Hero.GetCombatController();

    protected static PropController Props => Hero.GetPropController();

    /// <summary>Gives the player's hero skills of the test's own, written as in the table.</summary>
    protected void Duel(string skills, BattleMgr.enPkType kind = BattleMgr.enPkType.Arena)
    {
        var hero = JsonTree.Create("id", "H1", "level", 1, "skill", JsonTree.Parse(skills),
            "n_cp", JsonTree.Create("max_hp", 1000, "max_rage", 1000, "attack", 100));
        GlobalManager.StartBattle(GlobalManager.SN_TEST_COMBAT, JsonTree.Create(BattleConst.BattleContextKey, new BattleContext
        {
            aPlayer = Side(hero), bPlayer = Side(SkillBattleState.GenerateHeroData("H9")), pkType = (int)kind, sceneName = "jingjichang",
            randomSeed = 7,
        }));
        RunUntil(() => GlobalManager.isBattleStart);
        foreach (var unit in (ReadOnlySpan<GameObject>)[Hero, Enemy])
        {
            unit.GetBehaviorController().SetAutoUseSkill(false);
            unit.GetBehaviorController().SetAutoUseActiveSkill(false);
        }
        Run(30);
        Errors.Clear();
    }

    /// <summary>The names of the events that a unit fires.</summary>
    protected static List<string> Listen(GameObject unit, params ReadOnlySpan<string> events)
    {
        var heard = new List<string>();
        foreach (var name in events)
            unit.GetEventController().SetEventListener(name, unit.GetPropController(), e => heard.Add(e.eventName));
        return heard;
    }

    static GameObject Side(JsonTree hero) =>
        ObjectBuilder.CreateEmptyActor(ACTOR_LIFE.DONT_DELETE, JsonTree.Create(BattleConst.Heros, JsonTree.Create("1", hero)));
}
