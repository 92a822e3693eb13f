namespace Crownmere;

/// <summary>What a march is for.</summary>
public enum MARCH_TP
{
    MARCH_TP_OCCUPY = 1,
    MARCH_TP_TRANSPORT = 2,
    MARCH_TP_HELP = 3,
    MARCH_TP_GARRISON = 4,
    MARCH_TP_COLLECT = 5,
    MARCH_TP_SCOUT = 6,
    MARCH_TP_ATK_PLAYER = 7,
    MARCH_TP_MASS_PUBLISH = 8,
    MARCH_TP_MASS_JOIN = 9,
    MARCH_TP_DEF = 10,
    MARCH_TP_MONSTER = 11,
    MARCH_TP_BOSS = 12,
    MARCH_TP_WONDER = 13,
    MARCH_TP_LORD_BACK = 14,
    MARCH_TP_GUILD_BUILD = 15,
    MARCH_TP_BUILD_PUBLISH = 16,
    MARCH_TP_MONSTER_NEW = 17,
    MARCH_TP_MINE_MINERAL = 19,
    MARCH_TYPE_WONDER = 98,
    MARCH_TYPE_SHELTER = 99,
    MARCH_TYPE_AUTO_COLLECT = 500,
}

/// <summary>What stands on a cell of the world map.</summary>
public enum MAP_TP
{
    NULL = 0,
    CITY = 1,

    /// <summary>A camp.</summary>
    HOLD = 2,
    RES = 3,
    NPC = 4,

    /// <summary>A lair.</summary>
    BOSS = 5,

    /// <summary>A wonder, a check point or another building that the map's table places.</summary>
    WONDER = 6,
    GUILD_BASE = 7,
    GUILD_FLAG = 8,

    /// <summary>An alliance's ore.</summary>
    GUIDE_RES = 9, // sic
    MONSTER_NEW = 10,
    MAP_TP_EVENT_BUILDING = 11,

    /// <summary>Something that this client can't show.</summary>
    UNKNOWN = 99,
}

/// <summary>Things on the map that look different from others of their kind.</summary>
public enum EXTRA_MAP_TP
{
    NULL = 0,
    MINE_WAR_RES = 3013,
    WOLD_BOSS = 4011, // sic
    MINE_WAR_EVENT_BUILDING = 11035,
}

/// <summary>What a field yields: rice, wood, stone, iron, gold and diamonds, and the same six for alliances.</summary>
public enum ResType
{
    ALL = 0,
    R = 1,
    W = 2,
    S = 3,
    I = 4,
    G = 5,
    D = 6,
    GR = 7,
    GW = 8,
    GS = 9,
    GI = 10,
    GG = 11,
    GD = 12,
    MINE_SPAR = 13,
    UN = 99,
}

public enum LairType
{
    DarkLair = 1,
    YingMo = 2,
    RebelArmy = 3,
}

/// <summary>What a building of the map's table is.</summary>
public enum WonderType
{
    None = 0,
    Big = 1,
    Small = 2,
    Mid = 3,
    Temple = 4,
    CheckPoint = 5,
    TypeAncientCamp = 6,
    TypeAncientFort = 7,
    TypeAncientHouse = 8,
    TypeAncientSanctuary = 9,
    TypeAncientLand = 10,
    TypeAncientCity = 11,
    TypeAncientTemple = 12,
    EmpireCapital = 20,
    EmpireFortress = 21,
}

/// <summary>How an alliance's building is.</summary>
public enum FlagState
{
    FLAG_STATE_NULL = 0,
    FLAG_STATE_BUILDING = 1,
    FLAG_STATE_NORMAL = 2,
    FLAG_STATE_FIRE = 3,
    FLAG_STATE_DAMAGE = 4,
    FLAG_STATE_INVALID = 5,
    FLAG_STATE_CAN_COLLECT = 6,
    FLAG_STATE_COLLECTING = 7,
    FLAG_STATE_REMOVE = 8,
}

/// <summary>What a march does at an alliance's building.</summary>
public enum MarchGroupBuildType
{
    GROUP_BUILD_NULL = 0,
    GROUP_BUILD_PUBLISH = 1,
    GROUP_BUILD_JOIN = 2,
}

/// <summary>Whether a territory is in force.</summary>
public enum TerritoryStatus
{
    T_NULL = 0,
    T_NOT_ACTIVITY = 1,
    T_ACTIVITY = 2,
}

public enum GroupCollectState
{
    STATE_NULL = 0,
    STATE_NOT_COLLECT = 1,
    STATE_COLLECT = 2,
}

/// <summary>Why an alliance can't build on a cell.</summary>
public enum BuildError
{
    Normal = 0,
    NotEmpty = 1,
    NeedTerritory = 2,
    NeedConnection = 3,
    HasOtherBuild = 4,
    InOtherTerritory = 5,
}

/// <summary>Where a march is on its way.</summary>
public enum MarchTo
{
    MARCH_TO_NULL = 0,
    MARCH_TO_OUT = 1,
    MARCH_TO_BACK = 2,
    MARCH_TO_END = 3,
    MARCH_TO_STAY = 4,
}
