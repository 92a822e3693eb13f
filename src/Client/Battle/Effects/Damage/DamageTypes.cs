namespace Crownmere;

/// <summary>What kind of hit a skill or an effect deals, or that it heals.</summary>
public enum DAMAGE_TYPE
{
    PHYSICAL_ATTACK = 1,
    MAGICAL_ATTACK = 2,
    HEAL = 3,
    NONE = 4,

    /// <summary>Hurts enemies and heals friends.</summary>
    PHYSICAL_AND_HEAL = 5,

    /// <inheritdoc cref="PHYSICAL_AND_HEAL"/>
    MAGICAL_AND_HEAL = 6,
}

/// <summary>How a hit went.</summary>
public enum DMG_RESULT { NONE, MISS, CRITICAL, NORMAL, HEAL }
