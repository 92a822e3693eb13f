using System.Text;

namespace Crownmere;

/// <summary>
/// One animation of a unit. It counts its frames on the battle clock and calls back at some of them, alike with and without a figure
/// to move.
/// </summary>
public sealed class XAnimationState : IState, IDisposable
{
    static readonly SimplePool<FrameEvent> s_fePool = new();

    readonly AnimationController m_animationCtrl;
    readonly List<FrameEvent> m_eventTable = [];
    readonly bool m_isLoop;

    float m_pace = 1;
    float m_curFrameTotalTime;
    int m_curFrameCount;
    AudioClip? m_audioClip;
    AudioSource? m_audio;
    FigureModel? m_figure;

    /// <summary>An animation in a battle without pictures.</summary>
    public XAnimationState(AnimationController owner, AnimationFrameInfo info) : base(info.name) =>
        (m_animationCtrl, animationFrameLength, animationClipLength, m_isLoop) =
            (owner, info.animationFrameLength, info.clipLength, info.isLoop);

    /// <summary>An animation that the unit's figure shows.</summary>
    public XAnimationState(AnimationController owner, FigureModel figure, AudioSource? audio, AnimationClip clip, string name) : base(name)
    {
        (m_animationCtrl, m_figure, m_audio, this.clip) = (owner, figure, audio, clip);
        animationFrameLength = (int)MathF.Round(clip.frameRate * clip.length);
        animationClipLength = clip.length;
        m_isLoop = clip.isLooping;
    }

    /// <summary>Frames of one pass.</summary>
    public int animationFrameLength { get; }

    /// <summary>Seconds of one pass.</summary>
    public float animationClipLength { get; }

    public AnimationClip? clip { get; }

    public override void Start(JsonTree cfg)
    {
        m_pace = cfg.GetFloat("pace", 1);
        if (m_figure.IsAlive())
        {
            m_figure.Play(name, animationClipLength / m_pace, m_isLoop);
            if (cfg.GetString("sound") is { Length: > 0 } sound)
                m_audioClip = GlobalManager.LoadAudioClip(sound);
            PlaySound();
        }
        (m_curFrameTotalTime, m_curFrameCount) = (0, 0);
    }

    public override void End()
    {
        if (m_isLoop)
            StopSound();
        m_eventTable.Clear();
    }

    public override void Pause()
    {
        base.Pause();
        m_audio.Alive()?.Pause();
        m_figure.Alive()?.Pause();
    }

    public override void Resume()
    {
        base.Resume();
        m_audio.Alive()?.Resume();
        m_figure.Alive()?.Resume();
    }

    /// <summary>Counts on in every tick, in a loop beyond its length.</summary>
    public override void OnRenderFrameUpdate()
    {
        if (state != STATE.START)
            return;
        m_curFrameTotalTime += GlobalManager.battleTimeMgr.deltaTime * m_pace;
        m_curFrameCount = (int)MathF.Round(m_curFrameTotalTime / BattleTimeMgr.perFrameTime);
    }

    public override void OnLogicFrameUpdate()
    {
        var called = false;
        // A callback may add events, and it ends them all by playing something else.
        for (var i = 0; i < m_eventTable.Count; i++)
        {
            if (!m_eventTable[i].IsInRange(m_curFrameCount))
                continue;
            m_eventTable[i].OnCall(XEvent.Empty);
            called = true;
        }
        for (var i = m_eventTable.Count - 1; called && i >= 0; i--)
        {
            if (m_eventTable[i] is not { triggered: true } done)
                continue;
            m_eventTable.RemoveAt(i);
            s_fePool.Free(done);
        }
    }

    public bool IsLoop() => m_isLoop;

    /// <summary>True after the first pass, for loops too.</summary>
    public bool IsPlayOver() => m_curFrameCount >= animationFrameLength;

    public bool IsEnable() => true;

    /// <param name="time">0 is the first frame, 1 the last.</param>
    public bool AddAnimationEvent(float time, CsCallbackFunc? callback)
    {
        m_eventTable.Add(s_fePool.Allocate().Init((int)MathF.Round((animationFrameLength - 1) * time), callback));
        return true;
    }

    public void ClearAnimationEvent() => m_eventTable.Clear();

    public void Dispose()
    {
        StopSound();
        (m_audio, m_audioClip, m_figure) = (null, null, null);
    }

    public string GetDebugInfo() => $"animation name:{name} curFrame:{m_curFrameCount}";

    /// <summary>Logs where all parts of the unit are, to find out why two battles differ.</summary>
    public void ShowDebugInfo()
    {
        var line = new StringBuilder(GetDebugInfo());
        var places = new Dictionary<string, string>();
        GetAllPositionStrs(places, m_animationCtrl.gameObject);
        foreach (var (part, place) in places)
            line.Append(' ').Append(part).Append(' ').Append(place);
        GlobalManager.Log(line.ToString());
    }

    public static void GetAllPositionStrs(Dictionary<string, string> places, GameObject go)
    {
        foreach (var child in go.Children)
        {
            places.TryAdd(child.Name, $"{child.LocalPosition:F10} {child.Position:F10}");
            GetAllPositionStrs(places, child);
        }
    }

    void PlaySound()
    {
        var settings = OtherManager.getInstance();
        if (m_audioClip is not null && m_audio.IsAlive() && settings.GetVoiceOnOff(OtherManager.Voice_Sound) == OtherManager.State_On)
            m_audio.Play(m_audioClip, settings.GetVoiceValue(OtherManager.Voice_Sound), m_isLoop);
    }

    void StopSound()
    {
        m_audioClip = null;
        m_audio.Alive()?.Stop();
    }
}
