namespace Crownmere;

/// <summary>How a skill comes to be used. Stored in the tables as its number.</summary>
public enum SKILL_TYPE
{
    NONE = 0,

    /// <summary>The normal blow.</summary>
    GENERAL_SKILL = 1,

    /// <summary>Used by the unit itself when it is ready.</summary>
    AUTO_SKILL = 2,

    /// <summary>Needs a full rage bar.</summary>
    ACTIVE_SKILL = 3,

    /// <summary>Works from the start of the battle to its end.</summary>
    STATE_SKILL = 4,
}

/// <summary>What a skill is made of; some effects forbid one of them.</summary>
public enum SKILL_ATTRIBUTE
{
    NONE = 0,
    PHYSICAL = 1,
    MAGICAL = 2,
}
