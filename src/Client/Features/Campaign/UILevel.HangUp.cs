namespace Crownmere;

/// <remarks>What the heroes bring home by themselves: it flies into a chest, which the player empties now and then.</remarks>
public sealed partial class UILevel
{
    /// <summary>Seconds after which it is worth a look.</summary>
    const int FirstLoot = 120;

    /// <summary>After this level, the player may take some hours at once.</summary>
    static int QuickFrom => MainlineController.GetSortByBarrierId(ConfigManager.rules.GetString("barrier_on"));

    void UpdateMiJingPile()
    {
        var isRunning = Campaign.GetCurrentLevel() != "";
        xSubObject("spoils").SetActive(isRunning);
        if (!isRunning)
            return;
        var isReady = HangUp.Elapsed >= FirstLoot;
        xSubObject("baoxiangGet").SetActive(isReady);
        xSubObject("spoils/glow").SetActive(isReady);
        var chest = xWidget<TweenScale>("baoxiangBtn");
        (chest.Factor, chest.Enabled) = (0, isReady);
        xWidget<XCountdown>("baoxiangTime").StartIncrease(HangUp.Elapsed, XCountdown.MODE.H_M_S, null, UIHangup.MostSeconds);
    }

    void UpdateQuickHangup()
    {
        xSubObject("quickHangupBtn").SetActive(Campaign.GetCurrentLevel() != "");
        xSubObject("quickHangupBtn/point").SetActive(
            Campaign.GetCurLevelSort() >= QuickFrom && Guide.IsNeedHandle("guaji.hangup"));
    }

    static void OpenQuickHangup()
    {
        if (Campaign.GetCurLevelSort() >= QuickFrom)
            UIQuickHangup.ShowUI();
        else
            UIMgr.instance.ShowMessage(Localization.Get("barrier_unlock_tips1", QuickFrom));
    }

    /// <summary>A monster has fallen in the small battle: something flies into the chest.</summary>
    void OnLoot(XEvent e)
    {
        if (!IsActive() || Campaign.GetCurrentLevel() == "" || e.ps.GetObject("pos") is not Vector3 place)
            return;
        var from = UIMgr.UIWorldPosToWorldPos(xWidget<XGuaJiPreview>("guajiPreview").PlaceOf(place));
        HudMgr.instance.LootWidget(from, xSubObject("baoxiangBtn").Position, "MiJing",
            xSubObject("MiJingFlowRoot"), out _, cb: UpdateMiJingPile);
    }
}
