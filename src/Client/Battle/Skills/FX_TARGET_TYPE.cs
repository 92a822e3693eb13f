namespace Crownmere;

/// <summary>Where an attack puts one of its visual effects. Stored in the tables as its number.</summary>
public enum FX_TARGET_TYPE
{
    SELF = 1,
    TARGET = 2,
    AREA_FRONT = 3,
    AREA_CENTER = 4,
    AREA_FAR = 5,
    AREA_SELECTED_POINT = 6,

    /// <summary>Where a target stands at that moment; the effect doesn't follow it.</summary>
    TARGET_POINT = 7,
}
