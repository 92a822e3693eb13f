using System.Collections;

namespace Crownmere;

/// <summary>Lets any heroes and monsters fight each other, for developers and tests.</summary>
public static class TestBattle
{
    const string Arena = "jingjichang";

    static readonly List<GameObject> s_sides = [];

    /// <summary>Fights as soon as the player is at home, and comes back there.</summary>
    /// <param name="teams">The ids of both sides: "H1,H2 M1,M1,M3".</param>
    public static IEnumerator RunAtHome(string teams)
    {
        while (GlobalManager.currentState is not CityState { isStartOK: true } || !UIMgr.instance.IsUIActive("MainCityUI"))
            yield return null;
        UIMgr.instance.CloseAllUI();
        // As in a level, the player uses the skills of his heroes himself.
        Start(teams, 0, BattleDisplayType.Normal, ShowResult, GlobalManager.SN_MAINLINE);
    }

    /// <param name="teams">The ids of both sides.</param>
    /// <param name="seed">Repeats a battle; 0 for a new one.</param>
    /// <param name="display">Whether it is shown.</param>
    /// <param name="onOver">Told the result.</param>
    /// <param name="kind">The game's state while they fight.</param>
    /// <param name="field">Where they fight: the name of a scene.</param>
    public static void Start(string teams, uint seed, BattleDisplayType display, CsCallbackFunc onOver,
        string kind = GlobalManager.SN_TEST_COMBAT, string field = Arena)
    {
        if (teams.Split(' ', StringSplitOptions.RemoveEmptyEntries) is not [var a, var b])
            throw new FormatException($"\"{teams}\" are not two sides like \"H1,H2 M1,M1,M3\".");
        s_sides.ForEach(static side => side.Destroy());
        s_sides.Clear();
        var pkType = kind == GlobalManager.SN_MAINLINE ? BattleMgr.enPkType.Mainline : BattleMgr.enPkType.Arena;
        GlobalManager.StartBattle(kind, BattleContext.CreateBattleContext(CreateSide(a), CreateSide(b), (int)pkType, field,
            ConfigManager.misc.GetInt("arena_max_battle_time"), new(onOver), randomSeed: seed, displayMode: display));
    }

    /// <summary>Shows who did how much, and goes home when that is read.</summary>
    public static void ShowResult(XEvent e)
    {
        UICombatStat.ShowUI(e.ps.GetSubJsonTree("replay.combatStat")!);
        PlayerEvents.SetEventListener(CommonEventName.CloseUI, UIMgr.instance, OnRead);
    }

    static void OnRead(XEvent e)
    {
        if (e.ps.GetString("uiName") != "CombatStatUI")
            return;
        PlayerEvents.RemoveEventListener(CommonEventName.CloseUI, UIMgr.instance, OnRead);
        // Perhaps the player watches the battle again.
        if (GlobalManager.isBattleEnd)
            GlobalManager.currentState!.ReturnToLastUI();
    }

    static GameObject CreateSide(string ids)
    {
        var units = new JsonTree();
        var hasMonsters = false;
        foreach (var id in ids.Split(','))
        {
            var isMonster = ConfigManager.GetConfig("monster", id) is not null;
            hasMonsters |= isMonster;
            units[LocalUIDGenerator.NextUID()] = isMonster
                ? SkillBattleState.GenerateMonsterData(id) : SkillBattleState.GenerateHeroData(id);
        }
        var side = JsonTree.Create(BattleConst.Heros, units);
        if (hasMonsters)
            side[BattleConst.MonsterFactor] = new JsonTree();
        s_sides.Add(ObjectBuilder.CreateEmptyActor(ACTOR_LIFE.DONT_DELETE, side));
        return s_sides[^1];
    }
}
