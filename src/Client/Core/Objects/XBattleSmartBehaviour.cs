namespace Crownmere;

/// <summary>The base of everything that takes part in a battle. The battle steps it once a tick, not the screen once a frame.</summary>
public abstract class XBattleSmartBehaviour : FrameBehaviour
{
    readonly List<(int Tick, CsCallbackFunc Call)> m_delayCallList = [];
    readonly List<CsCallbackFunc> m_callOnTheFrameEnd = [];

    /// <summary>Stepped with every frame, for the few that live outside battles.</summary>
    public bool isAutoUpdate { get; set; }

    private protected override float OwnClock => BattleClock.m_currentTime;

    private protected override float OwnStep => BattleClock.deltaTime;

    private protected override bool InLogicFrame => BattleClock.IsLogicFrame;

    static BattleTimeMgr BattleClock => GlobalManager.battleTimeMgr;

    protected override void Start()
    {
        TimeInit();
        OnStart();
        isStarted = true;
    }

    [Serves(nameof(OnRenderFrameUpdate), nameof(OnLogicFrameUpdate), nameof(SmartUpdate))]
    protected override void Update()
    {
        if (isAutoUpdate)
            ManualUpdate();
    }

    [Serves(nameof(OnLateRenderFrameUpdate), nameof(OnLateLogicFrameUpdate))]
    protected override void LateUpdate()
    {
        if (isAutoUpdate)
            ManualLateUpdate();
    }

    /// <summary>Runs when all components of a new unit have started.</summary>
    public virtual void OnLateStart() { }

    /// <summary>Drops all pending calls.</summary>
    public virtual void Clear()
    {
        m_delayCallList.Clear();
        m_callOnTheFrameEnd.Clear();
    }

    public void ManualUpdate() => Guard(static c =>
    {
        c.RunFrame();
        c.RunFixedStep();
    });

    public void ManualLateUpdate() => Guard(static c => c.RunLateFrame());

    /// <summary>Makes the delayed calls that are due, the newest first.</summary>
    public void ManualStartCoroutine()
    {
        for (var i = m_delayCallList.Count - 1; i >= 0; i = Math.Min(i, m_delayCallList.Count) - 1)
        {
            var (tick, call) = m_delayCallList[i];
            if (tick > BattleClock.m_frameCount)
                continue;
            m_delayCallList.RemoveAt(i);
            Call(call);
        }
    }

    public void ManualCallOnTheFrameEnd()
    {
        for (var i = m_callOnTheFrameEnd.Count - 1; i >= 0; i = Math.Min(i, m_callOnTheFrameEnd.Count) - 1)
            Call(m_callOnTheFrameEnd[i]);
        m_callOnTheFrameEnd.Clear();
    }

    public override void DelayCall(float delay, CsCallbackFunc f, string errSources = "")
    {
        if (isAutoUpdate)
        {
            base.DelayCall(delay, f, errSources);
            return;
        }
        // A battle that stands still makes the call at once.
        var ticks = Math.Round((double)(delay / BattleClock.deltaTime));
        m_delayCallList.Add((double.IsFinite(ticks) ? BattleClock.m_frameCount + (int)ticks : 0, f));
    }

    public override void NextFrame(CsCallbackFunc f)
    {
        if (isAutoUpdate)
            base.NextFrame(f);
        else
            m_delayCallList.Add((BattleClock.m_frameCount + 1, f));
    }

    public override void CallOnTheFrameEnd(CsCallbackFunc f)
    {
        if (isAutoUpdate)
            base.CallOnTheFrameEnd(f);
        else
            m_callOnTheFrameEnd.Add(f);
    }

    private protected override void ResetTime()
    {
        Clear();
        StopSmartUpdate();
    }

    /// <summary>One call that fails must not stop the battle.</summary>
    static void Call(CsCallbackFunc call) => GlobalManager.Guard(() => call(XEvent.Empty));

    void Guard(Action<XBattleSmartBehaviour> step)
    {
        try
        {
            step(this);
        }
        catch (Exception ex)
        {
            Enabled = false;
            GlobalManager.LogException(ex);
        }
    }
}
