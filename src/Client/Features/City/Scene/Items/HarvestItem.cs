namespace Crownmere;

/// <summary>A building that produces something. After a while it shows a bubble; a tap on any of them collects from all.</summary>
public abstract class HarvestItem : UpgradableItem
{
    const float CheckInterval = 5;
    const int FlyingIcons = 5;
    const float BetweenIcons = 0.2f;

    /// <summary>The player has heard that the warehouse is full. What is left here calls him again when there is room.</summary>
    bool m_hasNoRoom;

    /// <summary>The letter of what the building produces; none for others that stand on such places.</summary>
    protected abstract string? CollectRes { get; }

    /// <summary>Seconds of production before the bubble shows.</summary>
    protected abstract int BubbleAfter { get; }

    protected override string PlotChoice => "outward_resources_building";

    protected override Tip? Wish => CollectRes is { } good && Now - LastGetResTime > BubbleAfter && !(m_hasNoRoom && IsWarehouseFull)
        ? new(good, Click, GetResIsMax()) : null;

    bool IsWarehouseFull => Lord.GetRes(CollectRes!) >= City.GetResStorageLimit(CollectRes!);

    /// <summary>Since when the store fills. While the building is being built, that is the end of the build.</summary>
    int LastGetResTime => m_data is { } building ? (int)HarvestRules.Start(building, Now) : Now;

    public override void OnStart()
    {
        base.OnStart();
        m_waitInterval = CheckInterval;
        StartSmartUpdate();
    }

    public override void SmartUpdate() => CheckTip();

    protected override void OnDisable()
    {
        base.OnDisable();
        gameObject.GetElement("resTip").SetActive(false);
    }

    /// <summary>A building with a bubble is tapped to collect, any other to open its menu.</summary>
    protected override void OnTap()
    {
        if (ShownTip is { } tip && tip.Icon == CollectRes)
            tip.Tap();
        else
            base.OnTap();
    }

    /// <summary>The store is full: after the same time, however much the field yields.</summary>
    bool GetResIsMax()
    {
        var effect = ZemCityController.GetBuildingCfg(m_build_id, m_build_lv)?.GetSubJsonTree("effect") ?? JsonTree.Empty;
        return effect.GetFloat("p_speed") * (Now - LastGetResTime) >= effect.GetInt("h_limit");
    }

    /// <summary>Collects from all buildings that produce. A task that has led the player here goes on after that.</summary>
    void Click()
    {
        var fields = gameObject.Parent!.GetComponentsInChildren<HarvestItem>().FindAll(static item => item.CollectRes is not null);
        City.GetBuildingResource(fields.ConvertAll(static field => int.Parse(field.idu)), info =>
        {
            UIMgr.instance.PlaySound("sound/harvest_" + m_build_id, OtherManager.Voice_Building_Task);
            foreach (var field in fields)
                if (info.GetInt($"build_list_win.{field.idu}.{field.CollectRes}") is > 0 and var count)
                    field.ShowGetResAnim(field.CollectRes!, count);
            if (!IsWarehouseFull)
                return;
            foreach (var field in fields.Where(field => field.CollectRes == CollectRes))
                field.m_hasNoRoom = true;
            UIMgr.instance.ShowMessage(Localization.Get("warehouse_full", Localization.Get("word_" + CollectRes)));
        });
        if (TaskManager.instance.IsTaskFor(m_build_id))
            City.ShowBuildUpgradePanel(idu);
    }

    /// <summary>Shows what came in, and lets it fly to the main screen's resources.</summary>
    void ShowGetResAnim(string res, int num)
    {
        if (!IsActive)
            return;
        var gain = gameObject.GetElement("resTip");
        gain.SetActive(true);
        gain.GetComponent<Label>().SetText("+" + XUtil.ToFormatString(num, 1));
        gain.LocalPosition = new(0, 100, 0);
        TweenPosition.Begin(gain, 1.2f, new(0, 160, 0)).SetOnFinished(() => gain.SetActive(false));
        for (var i = 0; i < FlyingIcons; i++)
            DelayCall(i * BetweenIcons, _ => HarvestFlight.Begin(gameObject.Position, res), "Error From SceneItem.ShowGetResAnim, ");
    }
}
