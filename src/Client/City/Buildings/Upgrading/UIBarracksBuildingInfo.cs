namespace Crownmere;

/// <summary>The upgrade screen of all barracks. They may grow while they train.</summary>
public sealed class UIBarracksBuildingInfo : UIUpgradeBuildingInfo
{
    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        GuideManager.Tell("EnterView", "view_barrack_build");
    }
}
