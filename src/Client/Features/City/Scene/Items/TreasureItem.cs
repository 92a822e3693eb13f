/*
 * Uses one id as both picture and feature, and while the crystal dot is red offers a tip whose
 * Enter opens UITreasure.
 */
namespace Crownmere;

/// <summary>The treasure house with the crystals.</summary>
public sealed class TreasureItem : SceneItem
{
    const string House = "B34";

    protected override string Picture => House;

    protected override string Feature => House;

    protected override string[] RedDots => ["crystal"];

    protected override Tip? Wish => HasRed("crystal") ? new("icon_DiamondStone@Magic", Enter) : null;

    protected override void Enter() => UITreasure.Show(null);
}
