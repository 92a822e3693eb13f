namespace Crownmere;

/// <summary>Saves power: with the player's leave, the screen is drawn less often while nothing moves much.</summary>
public sealed class BatteryMgr : Manager<BatteryMgr>
{
    const int IdleRate = 30;

    int m_maxFps = 30;
    bool m_inCity;
    bool m_inBattle;

    /// <summary>Takes over the rates of the configuration when that has been loaded.</summary>
    public void LateInit()
    {
        m_maxFps = ConfigManager.misc.GetInt("max_frame_rate", 30);
        Time.TargetRate = m_maxFps;
        Time.FixedStep = ConfigManager.misc.GetFloat("fixed_interval", 0.03f);
        GlobalManager.Log($"fixed delta time {Time.FixedStep}");
        GlobalManager.eventService.SetEventListener("enter_City_state", this, OnEnterCity);
        GlobalManager.eventService.SetEventListener("leave_City_state", this, OnLeaveCity);
    }

    public void SetFrameRate(int fps)
    {
        if (OtherManager.getInstance().IsAutoFps())
            Time.TargetRate = fps;
    }

    public void StartHighPerfMode() => SetFrameRate(m_maxFps);

    public void StartLowPerfMode() => SetFrameRate(IdleRate);

    public void OnBattleStart()
    {
        m_inBattle = true;
        StartHighPerfMode();
    }

    public void OnBattleResume() => StartHighPerfMode();

    /// <summary>A battle that the player has paused keeps its rate; the city, which rests behind a screen, does not.</summary>
    public void OnBattlePause()
    {
        if (m_inCity)
            StartLowPerfMode();
    }

    public void OnBattleEnd()
    {
        m_inBattle = false;
        StartLowPerfMode();
    }

    public void OnWorldMapDragStart() => StartHighPerfMode();

    public void OnWorldMapDragEnd() => StartLowPerfMode();

    public void OnShowGuideDialog(bool isShow)
    {
        if (isShow)
            StartHighPerfMode();
        else if (!m_inBattle)
            StartLowPerfMode();
    }

    void OnEnterCity(XEvent e)
    {
        m_inCity = true;
        StartLowPerfMode();
    }

    void OnLeaveCity(XEvent e) => m_inCity = false;
}
