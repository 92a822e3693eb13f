namespace Crownmere;

/// <summary>The levels of the castle.</summary>
public sealed class UIB1BuildingDetail : UIBuildingDetail;

/// <summary>The levels of the city wall.</summary>
public sealed class UIB2BuildingDetail : UIBuildingDetail;

/// <summary>The levels of fields, mines and houses.</summary>
public sealed class UIResourcesBuildingDetail : UIBuildingDetail;

/// <summary>The levels of barracks.</summary>
public sealed class UIBarracksBuildingDetail : UIBuildingDetail;

/// <summary>The levels of the altar.</summary>
public sealed class UIB16BuildingDetail : UIBuildingDetail
{
    protected override bool m_have_star_page => false;
}

/// <summary>The levels of hospitals.</summary>
public sealed class UIB17BuildingDetail : UIBuildingDetail;

/// <summary>The levels of the embassy.</summary>
public sealed class UIB18BuildingDetail : UIBuildingDetail
{
    protected override bool m_have_star_page => false;
}

/// <summary>The levels of the institute.</summary>
public sealed class UIB19BuildingDetail : UIBuildingDetail;

/// <summary>The levels of the warehouse.</summary>
public sealed class UIB20BuildingDetail : UIBuildingDetail;

/// <summary>The levels of the forge.</summary>
public sealed class UIB22BuildingDetail : UIBuildingDetail
{
    protected override bool m_have_star_page => false;
}

/// <summary>The levels of marching tents.</summary>
public sealed class UIB24BuildingDetail : UIBuildingDetail;

/// <summary>The levels of the hall of war.</summary>
public sealed class UIB27BuildingDetail : UIBuildingDetail;

/// <summary>The levels of the star tower.</summary>
public sealed class UIB32BuildingDetail : UIBuildingDetail;

/// <summary>The levels of the church.</summary>
public sealed class UIB38BuildingDetail : UIBuildingDetail;

/// <summary>The levels of the dragon's lair.</summary>
public sealed class UIB40BuildingDetail : UIBuildingDetail;

/// <summary>What the watchtower tells at each level.</summary>
public sealed class UIWatchTowerDetail : UIBuildingDetail
{
    protected override bool m_have_star_page => false;
}
