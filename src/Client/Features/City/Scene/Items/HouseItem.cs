/*
 * Offers gold once more than 60 seconds of production have passed; a tap goes to the guide first,
 * then to harvesting.
 */
namespace Crownmere;

/// <summary>A house, whose people pay in gold.</summary>
public sealed class HouseItem : HarvestItem
{
    protected override string? CollectRes => m_build_id == EnumBuildName.House ? "G" : null;

    protected override int BubbleAfter => 60;

    protected override string PlotChoice => "outward_house_building";

    protected override void OnTap()
    {
        if (!HandleClickWhenGuiding())
            base.OnTap();
    }
}
