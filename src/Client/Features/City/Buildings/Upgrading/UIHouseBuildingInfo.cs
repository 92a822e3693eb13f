namespace Crownmere;

/// <summary>The upgrade screen of houses.</summary>
public sealed class UIHouseBuildingInfo : UIUpgradeBuildingInfo;
