namespace Crownmere;

/// <remarks>How much may march.</remarks>
public sealed partial class ZemCityController
{
    /// <summary>How many marches may be out at once.</summary>
    public int GetMarchLimit() => ArmyRules.Armies(Tables, CastleRow, Lord.vip_level, Buffs.GetTotalBuffValue("10_array_limit"));

    /// <summary>Whether one more march may set out. If not, the list of marches may be old, so it is fetched anew.</summary>
    public bool CheckMarch()
    {
        if (WorldMap.GetShowMarchQueueList().Count < GetMarchLimit())
            return true;
        WorldMap.ReqMarchQueueData();
        return false;
    }

    /// <summary>How many heroes may go on one march.</summary>
    public int GetHeroMarchLimit() => maxHeroSize;

    /// <summary>How many soldiers allies may gather under this player's lead.</summary>
    public int GetMassLimit() => !Alliance.isJoinUnion ? 0
        : ArmyRules.Rally(GetCurBuildingCfg(EnumBuildName.Mass_Hall), Buffs.GetTotalBuffValue("10_concentrate_limit"));
}
