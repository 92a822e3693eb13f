namespace Crownmere;

/// <summary>The upgrade screen of all barracks. They may grow while they train.</summary>
public sealed class UIBarracksBuildingInfo : UIUpgradeBuildingInfo
{
    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        GuideManager.Tell("EnterView", "view_barrack_build");
    }

    /// <summary>Whether soldiers are being trained in them.</summary>
    public bool JudgeWhetherTraining() => m_curBuild?.GetSubJsonTree("train") is not null;
}
