namespace Crownmere;

/// <remarks>The well: how much holy water the player sees until the server says more, and the red dot of a full one.</remarks>
public sealed partial class ZemChurchController
{
    const string Shown = View + ".water_btn", FullTimer = "ChurchViewCheckRed";

    int m_lastTime;
    long m_curWaterNum, water_limit, gather_spd;

    /// <summary>The well gives.</summary>
    bool startAdd;

    /// <summary>The own step of the well is announced like all news, and doesn't begin anything anew.</summary>
    bool m_isStep;

    /// <summary>"effect" of the church as it stands.</summary>
    static JsonTree? Effect => City.GetBuildById(EnumBuildName.Church) is { } church
        ? ZemCityController.GetBuildingCfg(EnumBuildName.Church, church.GetInt("build_lv"))?.GetSubJsonTree("effect") : null;

    public override void OnLogicFrameUpdate()
    {
        // After a pause these are many minutes.
        var minutes = (Now - m_lastTime) / Span.Minute;
        if (!startAdd || minutes < 1 || m_curWaterNum >= water_limit)
            return;
        m_curWaterNum = Math.Min(m_curWaterNum + minutes * gather_spd, water_limit);
        m_isStep = true;
        Player.SetInt64(Shown, m_curWaterNum, true);
        m_isStep = false;
        m_lastTime += minutes * Span.Minute;
    }

    /// <summary>Reckons how far the water shall rise: up to the well's edge, or to what all souls take.</summary>
    public void InitWater()
    {
        var souls = SoulSoldierList;
        startAdd = false;
        if (souls.IsEmpty() || Effect is not { } effect)
            return;
        var soldiers = ConfigManager.GetTable("soldier");
        var need = souls.GetKeysArray().Sum(id => souls.GetInt64(id) * soldiers.GetInt64(id + ".cost_water"));
        m_curWaterNum = SoulWater;
        water_limit = Math.Min(need, Limit(effect));
        gather_spd = Speed(effect);
        (startAdd, m_lastTime) = (m_curWaterNum < water_limit, Now);
    }

    /// <summary>The church has a red dot while souls wait beside a full well.</summary>
    public void CheckRed()
    {
        if (!Features.CheckFeatureIsUnlock(EnumBuildName.Church) || Effect is not { } effect)
            return;
        var limit = Limit(effect);
        var speed = Speed(effect);
        var hasSouls = !SoulSoldierList.IsEmpty();
        var minutes = speed > 0 ? (int)Math.Max(0, (limit - SoulWater + speed - 1) / speed) : 0;
        var full = StartTime + minutes * Span.Minute;
        var isFull = SoulWater >= limit || Now >= full;
        Guide.SetHandleState(View + ".full", hasSouls && isFull);
        if (hasSouls && !isFull)
            TimerMgr.instance.SetEndTimeTimer(this, FullTimer, full, CheckRed);
    }

    static long Limit(JsonTree effect) => ChurchRules.WaterLimit(effect, Buffs.GetTotalBuffValue(BuffKeys.WATER_LIMIT));

    /// <summary>What the well gives in a minute.</summary>
    static long Speed(JsonTree effect) => ChurchRules.WaterSpeed(effect, Buffs.GetTotalBuffValue(BuffKeys.WATER_RECOVERY_SPD));

    void StartWell()
    {
        Player.SetPropertyChangeEventListenerNextFrameOnce(View, "ChurchRed", this, OnNews);
        UIMgr.instance.eventService.SetEventListener(ZemCityController.EVENT_BUILD_COMPLETE, this, OnNews);
        Player.SetPropertyChangeEventListener(View, this, OnWater);
        Player.SetPropertyChangeEventListener("maincity.building_list.8.build_lv", this, OnWater);
        Player.SetInt64(Shown, SoulWater, true);
        InitWater();
        // What is open to the player is known as soon as all of him is there.
        NextFrame(OnNews);
    }

    void OnNews(XEvent e) => CheckRed();

    void OnWater(XEvent e)
    {
        if (!m_isStep)
            InitWater();
    }
}
