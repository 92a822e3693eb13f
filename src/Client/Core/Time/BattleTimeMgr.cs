namespace Crownmere;

/// <summary>The battle clock. Battles count in ticks of fixed length, so they end alike on every screen and without one.</summary>
public sealed class BattleTimeMgr
{
    /// <summary>Battle seconds of one tick; a fixed number of the battles on record, so not quite a thirtieth.</summary>
    public const float perFrameTime = 0.03333f;

    /// <summary>Logic hooks run on every tick that is a multiple of this.</summary>
    public const int loginFrameRate = 3; // sic

    const int MostTicksInFrame = 2;

    float m_updateCumulativeTime;

    /// <summary>Ticks since the battle began.</summary>
    public int m_frameCount { get; private set; }

    /// <summary>Battle time in seconds.</summary>
    public float m_currentTime { get; private set; }

    public int frameCount => m_frameCount;

    public float deltaTime => Time.Scale * perFrameTime;

    public bool IsLogicFrame => m_frameCount % loginFrameRate == 0;

    public float GetTime() => m_currentTime;

    public void Init() => (m_frameCount, m_currentTime, m_updateCumulativeTime) = (0, 0, 0);

    /// <summary>Ends a tick.</summary>
    public void ManualUpdate()
    {
        m_frameCount++;
        m_currentTime += deltaTime;
    }

    /// <summary>The ticks due in this frame: about 30 in a second, at most two at once to catch up.</summary>
    public int GetNeedUpdateTimes()
    {
        m_updateCumulativeTime += Time.UnscaledDelta;
        var ticks = Math.Min((int)(m_updateCumulativeTime / perFrameTime), MostTicksInFrame);
        m_updateCumulativeTime -= ticks * perFrameTime;
        return ticks;
    }
}
