namespace Crownmere;

/// <summary>What is counted for the player's red dots.</summary>
public enum MAIL_RED_TYPE
{
    SYSTEM_MAIL = 3,
    PERSONAL_MAIL = 4,
    BATTLE_MAIL = 5,
    UNION_HELP = 6,
    UNION_GIFT = 7,
    UNION_JOIN = 8,
    UNION_MESSAGE = 9,
    COLLECT_MAIL = 10,
    /// <summary>Families who offer a marriage to one of the player's children.</summary>
    MARRIAGE_OFFER = 11,
    UNION_MAIL = 12,
    IMPEACH = 13,
    UnionBattleEmail = 14,
    /// <summary>The help desk has answered.</summary>
    GM_AIHELP = 15,
}
