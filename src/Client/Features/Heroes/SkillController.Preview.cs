namespace Crownmere;

/// <remarks>Heroes show what they can do.</remarks>
public sealed partial class SkillController
{
    const int NoEnd = 10_000_000;

    /// <summary>Starts a small staged fight between heroes, by their ids.</summary>
    public static void OnStartCombat(List<string> a_team, List<string> b_team)
    {
        var context = BattleContext.CreateBattleContext(
            ObjectBuilder.CreateEmptyActor(ACTOR_LIFE.DONT_DELETE, []), ObjectBuilder.CreateEmptyActor(ACTOR_LIFE.DONT_DELETE, []),
            (int)BattleMgr.enPkType.Arena, "skillpreview", NoEnd, null, bgmName: "", cameraSetting: ["side", "side"]);
        GlobalManager.StartBattle(GlobalManager.SN_SKILL,
            JsonTree.Create(BattleConst.BattleContextKey, context, "a_team", a_team, "b_team", b_team));
    }
}
