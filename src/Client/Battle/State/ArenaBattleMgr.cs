namespace Crownmere;

/// <summary>Starts a battle between two players from what the server says about them.</summary>
public sealed class ArenaBattleMgr : XSmartBehaviour
{
    public static ArenaBattleMgr instance { get; private set; } = null!;

    protected override void Awake() => instance = this;

    /// <param name="data">Both teams.</param>
    /// <param name="onBattleOver">Told the result.</param>
    /// <param name="aTeamID">0 takes all heroes of the side.</param>
    /// <param name="bTeamID">0 takes all heroes of the side.</param>
    /// <param name="arenaType">A <see cref="BattleMgr.enPkType"/>.</param>
    /// <param name="battleDisplayType">Whether it is shown.</param>
    public void StartArenaBattle(JsonTree data, CsCallbackFunc onBattleOver, int aTeamID, int bTeamID, int arenaType,
        BattleDisplayType battleDisplayType) => throw new NotImplementedException();
}
