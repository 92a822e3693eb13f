/*
 * Puts a question before both ways of upgrading, with goods and with diamonds. Each click first
 * checks its own conditions and shows what is missing; only then does AskAboutTruce run the
 * request, at once or after the player's OK. The two buttons are registered for the guide while
 * the screen is open.
 */
namespace Crownmere;

/// <summary>The upgrade screen of the castle. At one level an upgrade ends the newcomers' truce, so the player is asked first.</summary>
public sealed class UICastleBuildingInfo : UIUpgradeBuildingInfo
{
    const string GuideName = "CastlePanel";
    const int Truce = 2;

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        GuideActionManager.ForceAddClickRect("btn_build_up", gameObject.GetElement("UpgradeBtn"));
        GuideActionManager.ForceAddClickRect("btn_add_speed", gameObject.GetElement("SpeedDiamondBtn"));
        GuideManager.Tell("EnterView", GuideName);
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        GuideManager.Tell("ExitView", GuideName);
        // These names must match the ones that OnShow registers, or the guide would keep a button
        // of a closed screen.
        GuideActionManager.RemoveClickRect("btn_build_up");
        GuideActionManager.RemoveClickRect("btn_add_speed");
    }

    protected override void UpgradeBtnOnClick()
    {
        if (Info.redIndex >= 0)
            ShowRedItem();
        else
            AskAboutTruce(ReqUpgradeBuilding);
    }

    protected override void SpeedDiamondBtnOnClick()
    {
        if (Info.canDiamondSpeedUp)
            AskAboutTruce(ReqBuildingDiamondBuild);
        else
            ShowRedItem();
    }

    void AskAboutTruce(Action go)
    {
        // Both conditions must hold: if the rule says 5, a castle at level 4 or 6, or one with
        // another shield value, upgrades without a question. Cancelling has no action, so the
        // request is dropped.
        if (m_build_lv == ConfigManager.rules.GetInt("shield_tips_lv")
            && Buffs.GetTimeBuffValue(BuffKeys.SHIELD) == Truce)
            UIMgr.instance.ShowOKCancelMessageBox("Maincity_233", go, null, "word_prompt");
        else
            go();
    }
}
