namespace Crownmere.Tests;

/// <summary>Two heroes who have met on the field and do nothing by themselves. The battle runs only as far as the test lets it.</summary>
public abstract class FightTest : CoreTest
{
    protected FightTest()
    {
        GlobalManager.currentScene = new();
        StartScene.Build();
        GlobalManager.Begin();
        GlobalManager.main_actor = new GameObject("main_actor");
        GlobalManager.main_actor.AddComponent<EventController>();
        GlobalManager.main_actor.AddComponent<PropController>();
    }

    /// <summary>The player's hero.</summary>
    protected GameObject Hero => GlobalManager.currentBattleState!.aPlayerFormation.m_heros[0];

    protected GameObject Enemy => GlobalManager.currentBattleState!.bPlayerFormation!.m_heros[0];

    protected CombatController Combat => Hero.GetCombatController();

    protected PropController Props => Hero.GetPropController();

    /// <summary>Gives the player's hero skills of the test's own, written as in the table but in one line.</summary>
    protected void Fight(string skills, BattleMgr.enPkType kind = BattleMgr.enPkType.Arena)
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

    /// <summary>What a unit tells, one word for each event.</summary>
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
