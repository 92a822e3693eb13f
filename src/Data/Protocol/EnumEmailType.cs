namespace Crownmere;

/// <summary>The categories of mail.</summary>
public enum EnumEmailType
{
    SystemEmail = 0,
    /// <summary>Letters between lords, and what the king writes.</summary>
    OwnEmail = 1,
    GMEmail = 5,
    /// <summary>Reports of battles, scouts, gathering and hunts.</summary>
    BattleEmail = 6,
    /// <summary>What the lord keeps, out of all the others.</summary>
    CollectEmail = 7,
    UnionEmail = 8,
    UnionBattleEmail = 9,
}
