namespace Crownmere;

/// <summary>The upgrade screen of the watchtower.</summary>
public sealed class UIWatchTowerBuildingInfo : UIUpgradeBuildingInfo;
