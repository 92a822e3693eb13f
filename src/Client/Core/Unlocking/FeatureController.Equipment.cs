namespace Crownmere;

/// <remarks>The lord's equipment: whoever asks for it too early is told what it waits for.</remarks>
public sealed partial class FeatureController
{
    /// <summary>What can lie over the castle when the player is led there.</summary>
    static readonly string[] s_lordScreens = ["LordEquipBagNewUI", "ForgeBuildingEntryUI", "LordEquipOperationUI", "LordInfoUI"];

    public bool CheckLordEquipUnlock()
    {
        if (GetFeatureCfg("EQ_UP") is not { } cfg)
            return false;
        var isCastleReady = IsBuildLvEnough(cfg);
        if (isCastleReady && IsServerDayEnough(cfg))
            return CheckFeatureIsUnlock("EQ_UP");
        var days = cfg.GetInt("server_day") / Span.Day;
        UIMgr.instance.ShowMessageBox(days == 0 ? GetUnlockTip("EQ_UP") : Localization.Get("unlockEqi", days, cfg.GetInt("build_lv")),
            MessageBoxMode.CUSTOM_CLOSE, [Localization.Get("word_goTo")], UIMgr.S_BtnImgs_CANCLE_OK, answer =>
            {
                if (!isCastleReady && answer.GetInt("btnIndex") <= 1)
                    GoToCastle();
            });
        return false;
    }

    void GoToCastle()
    {
        foreach (var screen in s_lordScreens)
            UIMgr.instance.CloseUI(screen);
        City.ShowBuildUpgradePanel("1");
    }
}
