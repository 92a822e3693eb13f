namespace Crownmere;

/// <summary>The upgrade screen of the buildings within the walls.</summary>
public sealed class UIFunctionBuildingInfo : UIUpgradeBuildingInfo;
