namespace Crownmere;

/// <summary>The warehouse, which keeps goods safe from robbers.</summary>
public sealed class WareHouseItem : UpgradableItem
{
    protected override string PlotChoice => "inside_function_building";
}
