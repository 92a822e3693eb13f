namespace Crownmere;

/// <summary>Named countdowns that end at a server time, checked twice a second.</summary>
public sealed class TimerMgr : Manager<TimerMgr>
{
    readonly Dictionary<string, Timer> m_timerDic = [];

    /// <summary>A countdown. It ends without a call when its owner is switched off or gone.</summary>
    public sealed record Timer(string Name, int EndTime, Component? Mono, Action? Callback)
    {
        public bool IsActive => Callback is not null && Mono is { IsActive: true };
    }

    public override void OnStart()
    {
        m_waitInterval = 0.5f;
        StartSmartUpdate();
    }

    public override void SmartUpdate()
    {
        var now = Now;
        foreach (var timer in m_timerDic.Values.ToArray())
        {
            // An earlier callback may have replaced or removed this one.
            if (m_timerDic.GetValueOrDefault(timer.Name) != timer || (timer.IsActive && now < timer.EndTime))
                continue;
            m_timerDic.Remove(timer.Name);
            if (timer.IsActive)
                Call(timer);
        }
    }

    /// <summary>
    /// Starts a countdown and returns its end; 0, and the end of an earlier one of that name, when there is nothing to wait for.
    /// </summary>
    public int SetDelayTimer(Component? mono, string name, int second, Action? cb)
    {
        var end = Now + second;
        return SetEndTimeTimer(mono, name, end, cb) ? end : 0;
    }

    /// <summary>Starts a countdown to a server time; false when that has passed.</summary>
    public bool SetEndTimeTimer(Component? mono, string name, int endTime, Action? cb)
    {
        var timer = new Timer(name, endTime, mono, cb);
        var useful = name != "" && timer.IsActive && endTime > Now;
        if (useful)
            SetTimer(timer);
        else
            RemoveTimer(name);
        return useful;
    }

    public void SetTimer(Timer timer) => m_timerDic[timer.Name] = timer;

    public void RemoveTimer(string name) => m_timerDic.Remove(name);

    static void Call(Timer timer)
    {
        if (!XUIBehaviour.TakeAsNews(timer.Callback!))
            GlobalManager.Guard(() => timer.Callback!(), JsonTree.Create("TimerName", timer.Name));
    }
}
