namespace Crownmere;

/// <summary>A plain object with its own battle clock that can be paused and moved forward.</summary>
public abstract class XPauseable
{
    PauseAccount m_pauses;

    /// <summary>Battle time without this object's pauses. It runs on during a pause and steps back when that ends.</summary>
    public float GetTime() => BattleNow - m_pauses.Kept;

    /// <summary>Seconds by which this object's clock is ahead of the battle clock.</summary>
    public float GetTimeDelay() => -m_pauses.Kept;

    static float BattleNow => GlobalManager.battleTimeMgr.m_currentTime;

    public virtual void Init() => m_pauses = default;

    public virtual void Pause() => m_pauses.Pause(BattleNow);

    public virtual void Resume() => m_pauses.Resume(BattleNow);

    public void SetPaused(bool isPaused)
    {
        if (isPaused)
            Pause();
        else
            Resume();
    }

    public virtual bool IsPause() => m_pauses.Paused;

    public virtual void AddSeconds(float sec) => m_pauses.Kept -= sec;

    public void ClearToNormalTime() => m_pauses.Kept = 0;
}
