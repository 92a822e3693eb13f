namespace Crownmere;

/// <summary>
/// One technology: what it gives now and on the next level, what that level needs, and the buttons that begin or end its research.
/// </summary>
public sealed partial class UITechnologyTechItem : XUI
{
    const float FlashSeconds = 0.5f;

    /// <summary>Room for the picture that stands where the needs would.</summary>
    const int LimitHeight = 336;

    string m_build_idu = "", m_build_id = "", m_techID = "";
    int m_build_lv, m_techType;
    JsonTree m_techCfg = JsonTree.Empty;

    /// <summary>This very technology is in research.</summary>
    bool m_isOwnUpgrade;

    public UITechnologyTechItem() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>The player's level, which counts a research from its beginning.</summary>
    int Level => City.TechLv(m_techID);

    int HighestLevel => m_techCfg.Count - 1;

    public static void Show(int techType, string techId, JsonTree? techCfg, string build_idu) =>
        UIMgr.instance.ShowUI("TechnologyTechItemUI",
            JsonTree.Create("techType", techType, "techId", techId, "techCfg", techCfg, "build_idu", build_idu));

    public override void OnStart()
    {
        xButton("detailBtn").SetListener(_ => UITechnologyTechItemDetail.Show(m_techID, m_techCfg));
        xButton("UpgradeBtn").SetListener(_ => StudyBtnOnClick());
        xButton("SpeedDiamondBtn").SetListener(_ => DiamondBtnOnClick());
        xButton("UseItemSpeedBtn").SetListener(_ => UseSpeedItemBtnOnClick());
        xButton("ItemSpeedBtn").SetListener(_ => ResearchWork.SpeedUp(this, m_build_idu, CloseAll, OnShortened));
        xButton("FreeBtn").SetListener(_ => City.FreeStudyTech(m_techType, m_techID, m_build_idu, _ => UpdateUI()));
        RefreshOn(Requirement.Sources);
    }

    public override void OnShow(XEvent e)
    {
        xWidget<Sprite>("scene").SetSpriteName(CityBuildings.OwnViewOf("B19"));
        m_techType = e.ps.GetInt("techType");
        m_techID = e.ps.GetString("techId");
        m_techCfg = e.ps.GetTree("techCfg");
        m_build_idu = e.ps.GetString("build_idu");
        UpdateUI();
        CheckTask();
    }

    public void UpdateUI()
    {
        var institute = City.GetBuildByIdu(m_build_idu) ?? JsonTree.Empty;
        (m_build_id, m_build_lv) = (institute.GetString("build_id"), institute.GetInt("build_lv"));
        m_isOwnUpgrade = institute.GetInt("end_time") > Now && institute.GetString("tech_id") == m_techID;

        var (level, next) = (Level, Row(Level + 1));
        var name = Localization.Get((next ?? Row(level))?.GetString("name_key") ?? "");
        xLabel("title").SetText($"{name} {BuildingStars.Level(level)}");
        xLabel("techName").SetText(name);
        UpdateLeftInfo(next);
        UpdateRightInfo(level);
        UpdateSliderBar(institute, next);
    }

    protected override void Refresh() => UpdateUI();

    JsonTree? Row(int level) => m_techCfg.GetSubJsonTree(level.ToString());

    void UpdateRightInfo(int level)
    {
        xWidget<Sprite>("TechIconBg").SetSpriteName(level > 0 ? "image_biankuang_1" : "image_biankuang_2");
        xWidget<Sprite>("TechIcon").SetSpriteName(m_techID);
        xWidget<Slider>("UpgradeProgress").Value = (float)level / Math.Max(1, HighestLevel);
        xLabel("UpgradeProgress").SetText($"{level}/{HighestLevel}");

        // What is still in research has no effect yet.
        var known = m_isOwnUpgrade ? level - 1 : level;
        xLabel("CurEffect").SetText(ResearchWork.EffectText(known > 0 ? Row(known) : null));
        var next = Row(known + 1);
        Show(next is not null, "NextRow");
        xLabel("NextEffect").SetText(ResearchWork.EffectText(next));
    }

    /// <summary>Points at the button when a task has led the player here.</summary>
    void CheckTask()
    {
        if (IsTask && Elements.Find(gameObject, "UpgradeBtn") is { Active: true } button)
            ArrowManager.ShowArrowAtObj(button, ArrowDirection.RIGHT);
    }

    bool IsTask =>
        TaskManager.instance.waitTask is { type: TASK_SUB_TYPE.TECH_LV or TASK_SUB_TYPE.FIRST_TECH_LV } task && task.target == m_techID;

    void Show(bool shown, params ReadOnlySpan<string> names)
    {
        foreach (var name in names)
            xSubObject(name).SetActive(shown);
    }

    /// <summary>Back to the fields of research, where the work shows.</summary>
    void CloseAll()
    {
        UIMgr.instance.CloseUI("TechnologyTechUI");
        CloseUI();
    }

    void OnShortened()
    {
        if (IsTask)
            CloseAll();
        else
            UpdateUI();
    }
}
