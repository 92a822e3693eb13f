namespace Crownmere;

/// <summary>What can be done with a piece of the lord's equipment.</summary>
public enum LordEquipViewType
{
    Advance, Strength, ChangeLv, Star, Refine,
}
