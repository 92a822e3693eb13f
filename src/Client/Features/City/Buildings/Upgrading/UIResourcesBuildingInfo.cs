namespace Crownmere;

/// <summary>The upgrade screen of fields, mines, houses, tents and hospitals, most of which can be torn down.</summary>
public sealed class UIResourcesBuildingInfo : UIUpgradeBuildingInfo
{
    protected override void RemoveBuildBtnOnClick()
    {
        if (m_build_id == EnumBuildName.Hospital && City.HospitalHurtSoldier())
            UIMgr.instance.ShowMessage("Maincity_171");
        else
            base.RemoveBuildBtnOnClick();
    }
}
