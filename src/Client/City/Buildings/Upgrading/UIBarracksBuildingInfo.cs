namespace Crownmere;

/// <summary>The upgrade screen of all barracks. They may grow while they train.</summary>
public sealed class UIBarracksBuildingInfo : UIUpgradeBuildingInfo
{
    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        FeatureLinks.TellGuide("EnterView", "view_barrack_build");
    }
}
