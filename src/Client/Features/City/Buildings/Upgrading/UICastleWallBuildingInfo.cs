namespace Crownmere;

/// <summary>The upgrade screen of the city wall.</summary>
public sealed class UICastleWallBuildingInfo : UIUpgradeBuildingInfo;
