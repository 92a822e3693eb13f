namespace Crownmere;

/// <summary>Starts a battle between two players from what the server says about them.</summary>
public sealed class ArenaBattleMgr : Manager<ArenaBattleMgr>
{
    public GameObject? aPlayer { get; private set; }

    public GameObject? bPlayer { get; private set; }

    /// <param name="data">Both teams.</param>
    /// <param name="onBattleOver">Told the result at once.</param>
    /// <param name="aTeamID">0 takes all heroes of the side.</param>
    /// <param name="bTeamID">0 takes all heroes of the side.</param>
    /// <param name="arenaType">A <see cref="BattleMgr.enPkType"/>.</param>
    /// <param name="battleDisplayType">Whether it is shown.</param>
    public void StartArenaBattle(JsonTree data, CsCallbackFunc onBattleOver, int aTeamID, int bTeamID, int arenaType,
        BattleDisplayType battleDisplayType)
    {
        var (a, b) = (BattleHelper.GetPlayerData(1, data, aTeamID), BattleHelper.GetPlayerData(2, data, bTeamID));
        aPlayer?.Destroy();
        bPlayer?.Destroy();
        if (data.GetInt("atk_biying") == 1)
            a = BattleHelper.InitAiyingPKData(a, b);
        aPlayer = ObjectBuilder.CreateEmptyActor(ACTOR_LIFE.DONT_DELETE, a);
        bPlayer = ObjectBuilder.CreateEmptyActor(ACTOR_LIFE.DONT_DELETE, b);
        GlobalManager.StartBattle(GlobalManager.SN_ARENA, BattleContext.CreateBattleContext(
            aPlayer, bPlayer, arenaType, "jingjichang", ConfigManager.misc.GetInt("arena_max_battle_time"), new(onBattleOver),
            randomSeed: data.GetUint("replay.seed", data.GetUint("seed")), userInput: data.GetSubJsonTree("replay.user_input"),
            displayMode: battleDisplayType, isReported: true));
    }
}
