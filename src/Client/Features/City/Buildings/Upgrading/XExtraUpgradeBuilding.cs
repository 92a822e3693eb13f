namespace Crownmere;

/// <summary>
/// Shows how far a building has grown and the work on it in the city's own build queue. The screen around it gives the buttons
/// their actions.
/// </summary>
public sealed class XExtraUpgradeBuilding : XUIBehaviour
{
    ZemCityController m_zemCityCtrl = null!;
    JsonTree BuildConfig = JsonTree.Empty;
    int build_lv;
    string build_idu = "", build_id = "";

    /// <summary>Seconds until the queue is free.</summary>
    int SecondsLeft => (m_zemCityCtrl.BuildingQueue?.GetInt("time") ?? 0) - Now;

    bool IsHere => m_zemCityCtrl.BuildingQueue?.GetString("build_idu") == build_idu;

    int LevelCount => BuildConfig.GetKeysArray().Length;

    public void SetDownInfo(int build_lv, string build_idu, string build_id, ZemCityController m_zemCityCtrl)
    {
        (this.build_lv, this.build_idu, this.build_id, this.m_zemCityCtrl) = (build_lv, build_idu, build_id, m_zemCityCtrl);
        BuildConfig = ConfigManager.GetRow("building", build_id);
        UpdateInfo();
    }

    public void UpdateInfo()
    {
        xWidget<Sprite>("build_icon").SetSpriteName("Mini" + build_id);
        // The levels of the stars count only for a building that has come so far.
        var shown = build_lv > LevelRules.LastLevel ? LevelCount : Math.Min(LevelCount, LevelRules.LastLevel);
        xWidget<Slider>("UpgradeProgress").Value = (float)build_lv / Math.Max(1, shown);
        xLabel("currentLevel").SetText($"{build_lv}/{shown}");
        UpdateBtnInfo(gameObject);
    }

    public void UpdateBtnInfo(GameObject downInfo)
    {
        Show(false, "SpeedUpgradeBtn", "HelpBtn", "FreeBtn");
        if (build_lv == LevelCount)
        {
            Show(false, "SpeedDiamondBtn", "timeProgress");
            return;
        }
        var isBuilding = IsHere && SecondsLeft > 0;
        Show(true, "SpeedDiamondBtn");
        Show(isBuilding, "timeProgress");
        Show(!isBuilding, "UpgradeBtn");
        foreach (var name in (ReadOnlySpan<string>)["SpeedDiamondBtn", "UpgradeBtn"])
            downInfo.GetWidget<Button>(name).IsEnabled = IsHere || SecondsLeft <= 0;
        if (!isBuilding)
            return;
        ShowTime(downInfo.GetElement("timeProgress"));
        if (!FreeQueueTime("FreeBtn"))
            ShowHelp();

        void Show(bool shown, params ReadOnlySpan<string> names)
        {
            foreach (var name in names)
                downInfo.GetElement(name).SetActive(shown);
        }
    }

    /// <summary>Shows a button when so little time is left that the player may end the work for nothing.</summary>
    public bool FreeQueueTime(string freeBtn)
    {
        var isFree = SecondsLeft <= Lord.vip_free_time;
        gameObject.GetElement(freeBtn).SetActive(isFree);
        return isFree;
    }

    void ShowTime(GameObject bar)
    {
        var (left, queue) = (SecondsLeft, m_zemCityCtrl.BuildingQueue!);
        bar.GetWidget<Label>("BuildName").SetTextKey("build_name_" + build_id);
        bar.GetComponent<XProgressSlideBar>()!.StartProgress(left, WorkTime.OfBuild(queue).Total, false);
        bar.GetWidget<XCountdown>("time").StartCountdown(left, UpdateInfo);
    }

    /// <summary>Allies can be asked once; after that there are speed-ups.</summary>
    void ShowHelp()
    {
        xSubObject("SpeedUpgradeBtn").SetActive(true);
        if (m_zemCityCtrl.Group is null)
            return;
        var place = build_idu;
        Alliance.GetUnionHelpInfo(info =>
        {
            // The work may be done by now, or the panel show another building.
            if (!this.IsAlive() || place != build_idu || !IsHere || SecondsLeft <= 0)
                return;
            var isAsked = info.GetSubJsonTree("help_list") is not null;
            xSubObject("HelpBtn").SetActive(!isAsked);
            xSubObject("SpeedUpgradeBtn").SetActive(isAsked);
        });
    }
}
