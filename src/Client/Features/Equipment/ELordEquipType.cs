namespace Crownmere;

/// <summary>Where the lord wears a piece of equipment.</summary>
public enum ELordEquipType
{
    ALL, HELMET, WEAPON, GLOVES, ARMOR, SHOES, RING,
}
