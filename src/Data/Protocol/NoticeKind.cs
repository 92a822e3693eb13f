namespace Crownmere;

/// <summary>What the game announces. The table "tolvar_system_notice" says how each notice reads and where it shows.</summary>
public enum NoticeKind
{
    /// <summary>A text by its key, without a row.</summary>
    Text = 0,
    CityTaken = 1,
    WonderTaken = 2,
    BoonBegun = 3,
    MemberJoined = 5,
    MemberLeft = 6,
    RallyAgainstLair = 7,
    RallyAgainstLord = 8,
    CallForMembers = 9,
    BossAwake = 10,
    EmpireOpen = 11,
    KingdomsAtWar = 12,
    TitanJoined = 13,
    TreasureFound = 14,
    GoodsNeeded = 15,
    KingsWord = 32,
    /// <summary>Somebody has come to the city of an ally, whose name is the fourth fact.</summary>
    AllyHarassed = 41,
    /// <summary>Somebody has come to the reader's own city.</summary>
    Harassed = 44,
    LuckWithEgg = 60,
    /// <summary>Since when the emergency tents wait; no line says it.</summary>
    PatientsWait = 91,
    Wedding = 92,
}
