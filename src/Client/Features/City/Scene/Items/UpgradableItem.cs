namespace Crownmere;

/// <summary>A building with levels: shows a scaffold and the time left while it is being built, and celebrates the end.</summary>
public abstract partial class UpgradableItem : WorkingItem
{
    const float SuccessSeconds = 3;

    protected bool isPlayUpgradeAnim { get; private set; }

    protected override bool HasLevelSign => !isPlayUpgradeAnim;

    protected virtual string UpgradeEffect => "ui/jianzaotexiao1";

    /// <summary>While the building is being built, everything else in it rests.</summary>
    protected override Work? ShownWork => City.TryGetBuildOnUpgradeQueenData(idu) is { } queue
        ? new(queue.GetInt("time"), WorkTime.OfBuild(queue).Total, "image_shengjijiantou")
        : OwnWork;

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
}
