/*
 * Prepares the game for battles in a test and starts them from short lists of ids. The constructor
 * builds the scene, begins the game and gives it a main actor; Fight then turns each list into a
 * side, starts an arena battle and lets it run until it leaves IDLE. Battle reads the current
 * state anew at each use, so it is of use only after a battle has been started.
 */
namespace Crownmere.Tests;

/// <summary>A battle without pictures that runs only as far as the test lets it.</summary>
public abstract class FightTest : CoreTest
{
    protected FightTest()
    {
        StartScene.Build();
        GlobalManager.Begin();
        GlobalManager.main_actor = new GameObject("main_actor");
        GlobalManager.main_actor.AddComponent<EventController>();
        GlobalManager.main_actor.AddComponent<PropController>();
    }

    protected static BattleState Battle => GlobalManager.currentBattleState!;

    /// <summary>Lets heroes fight heroes; each side is a list of ids such as "H1 H5". Only side B may be monsters.</summary>
    protected void Fight(string a, string b, uint seed = 7, BattleDisplayType mode = BattleDisplayType.NoGraphicsNoWinnerAni)
    {
        GlobalManager.StartBattle(GlobalManager.SN_ARENA, JsonTree.Create(BattleConst.BattleContextKey, new BattleContext
        {
            aPlayer = Side(a), bPlayer = Side(b), pkType = (int)BattleMgr.enPkType.Arena, sceneName = "jingjichang", randomSeed = seed,
            maxBattleTime = 120, displayMode = mode,
        }));
        RunUntil(() => Battle.battleState != BATTLE_STATE.IDLE);
    }

    static GameObject Side(string units)
    {
        var records = new JsonTree();
        var side = JsonTree.Create(BattleConst.Heros, records);
        foreach (var (i, id) in units.Split(' ').Index())
        {
            var record = JsonTree.Create("id", id, "lv", 10, "level", id[0] == 'M' ? 30 : 10, "quality", 1, "star", 1);
            // An id that begins with M is a monster: one empty factor tree goes to both its record
            // and its side, and it gets no skills. Heroes get five, "H1_1" to "H1_5" for H1.
            if (id[0] == 'M')
                side[BattleConst.MonsterFactor] = record[BattleConst.MonsterFactor] = new JsonTree();
            else
                record["skills"] = JsonTree.Create(id + "_1", 1, id + "_2", 1, id + "_3", 1, id + "_4", 1, id + "_5", 1);
            records[$"{i + 1}"] = record;
        }
        return ObjectBuilder.CreateEmptyActor(ACTOR_LIFE.DONT_DELETE, side);
    }
}
