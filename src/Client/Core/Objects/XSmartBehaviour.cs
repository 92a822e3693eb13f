using System.Collections;

namespace Crownmere;

/// <summary>The base of all managers. A hook that throws is reported and switches off this one component.</summary>
public abstract class XSmartBehaviour : FrameBehaviour
{
    readonly Dictionary<string, int> m_nextFrameOnceList = [];

    private protected override float OwnClock => (float)Time.Now;

    private protected override float OwnStep => Time.FixedStep;

    private protected override bool InLogicFrame => LogicFrame.IsNow;

    protected override void Start()
    {
        TimeInit();
        OnStart();
    }

    [Serves(nameof(SmartUpdate))]
    protected override void FixedUpdate() => RunFixedStep();

    [Serves(nameof(OnRenderFrameUpdate), nameof(OnLogicFrameUpdate))]
    protected override void Update()
    {
        isStarted = true;
        RunFrame();
    }

    [Serves(nameof(OnLateRenderFrameUpdate), nameof(OnLateLogicFrameUpdate))]
    protected override void LateUpdate() => RunLateFrame();

    protected override void OnDisable() => m_nextFrameOnceList.Clear();

    /// <summary>Like <see cref="FrameBehaviour.NextFrame"/>, but once for all requests that one frame makes under a name.</summary>
    public void NextFrameOnce(string name, CsCallbackFunc f)
    {
        if (m_nextFrameOnceList.TryGetValue(name, out var requested) && requested == Time.Frame)
            return;
        m_nextFrameOnceList[name] = Time.Frame;
        NextFrame(e =>
        {
            m_nextFrameOnceList.Remove(name);
            f(e);
        });
    }
}
