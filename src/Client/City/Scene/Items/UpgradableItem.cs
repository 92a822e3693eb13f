namespace Crownmere;

/// <summary>A building with levels: shows a scaffold and the time left while it is being built, and celebrates the end.</summary>
public abstract partial class UpgradableItem : WorkingItem
{
    const float SuccessSeconds = 3;
    const int LastPlainLevel = 30;
    const int StarLevels = 10;
    const int FirstStarTip = 40;

    protected bool isPlayUpgradeAnim { get; private set; }

    protected virtual string UpgradeEffect => "ui/jianzaotexiao1";

    /// <summary>While the building is being built, everything else in it rests.</summary>
    protected override Work? ShownWork => City.TryGetBuildOnUpgradeQueenData(idu) is { } queue
        ? new(queue.GetInt("time"), NeedTime, "image_shengjijiantou")
        : OwnWork;

    /// <summary>Seconds that the running build takes in all. The last level has no next one.</summary>
    int NeedTime => (Row(m_build_lv + 1) ?? Row(m_build_lv))?.GetInt("need_time") ?? 0;

    public override void OnStart()
    {
        base.OnStart();
        GlobalManager.eventService.SetEventListener("MapBlockEvent", this, CheckUpgrade);
    }

    protected override void Refresh()
    {
        UpdateQueueBuild();
        base.Refresh();
    }

    protected override void Build()
    {
        base.Build();
        ResourcesCondition();
    }

    protected void SuccessUpgradeAnim()
    {
        City.CheckBuildUpgradeOver();
        ShowEffect("SuccessUpgradeAnim", "ui/jianzhushengji", SuccessSeconds);
        UIMgr.instance.PlaySound("sound/building_UP_public", OtherManager.Voice_Building_Task);
    }

    /// <summary>Shows the level on a sign, with an arrow when the next one can be built: a yellow one while only goods are missing.</summary>
    void ResourcesCondition()
    {
        var isShown = !isPlayUpgradeAnim && IsOpen && Row(m_build_lv)?.GetInt("upgrade") > 0;
        var sign = xSubObject("level_tip");
        sign.SetActive(isShown);
        if (!isShown)
            return;
        var tip = m_data?.GetInt("tips") ?? 0;
        var (plate, level) = m_build_lv <= LastPlainLevel ? ("image_diaopai", m_build_lv)
            : ("image_diaopaixing", tip > 0 ? (tip - FirstStarTip) / StarLevels : (m_build_lv - LastPlainLevel) / StarLevels);
        sign.GetWidget<Sprite>("level_bg").SpriteName = plate;
        sign.GetElement("level").GetComponent<Label>().SetInt(level);

        var next = Row(m_build_lv + 1);
        var canRise = next is not null && City.CheckLordLvCondition(next, out _) && City.CheckBuildCondition(next, out _);
        var arrow = sign.GetElement("level_up");
        arrow.SetActive(canRise);
        if (!canRise)
            return;
        var canPay = City.CheckItemConditon(next!, out _) && City.CheckResConditon(next!, out _);
        arrow.GetComponent<Sprite>()!.SpriteName = canPay ? "diaopaijiantou" : "diaopaijiantou_huang";
    }

    /// <summary>Looks whether the building is being built.</summary>
    void UpdateQueueBuild()
    {
        var wasBuilt = isPlayUpgradeAnim;
        isPlayUpgradeAnim = City.BuildingIsInQueue(idu);
        ShowEffect("UpgradeBuildingAnim", isPlayUpgradeAnim ? UpgradeEffect : null);
        if (wasBuilt && !isPlayUpgradeAnim && !IsEmpty)
            SuccessUpgradeAnim();
    }

    /// <summary>A build that was finished at once shows no time before.</summary>
    void CheckUpgrade(XEvent e)
    {
        if (e.ps.GetString("build_idu") == idu && !isPlayUpgradeAnim)
            SuccessUpgradeAnim();
    }

    JsonTree? Row(int level) => ZemCityController.GetBuildingCfg(m_build_id, level);
}
