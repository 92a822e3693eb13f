/*
 * Shows a tip on the building while the "crystal" red dot is lit; the tip and a tap run OnTap
 * alike.
 */
namespace Crownmere;

/// <summary>The treasure house with the crystals.</summary>
public sealed class TreasureItem : SceneItem
{
    protected override string Picture => "B34";

    protected override string[] RedDots => ["crystal"];

    protected override Tip? Wish => HasRed("crystal") ? new("icon_DiamondStone@Magic", OnTap) : null;

    protected override void OnTap() => Doors.Open("UITreasure", [null]);
}
