namespace Crownmere;

/// <summary>Plays some of the sprites whose names begin alike, tells each picture that it shows, and its end.</summary>
public sealed class UISpriteAnimationEx : SpriteAnimation
{
    float m_due;
    int m_frame;
    Action<int, JsonTree?>? m_animationCallBack;

    /// <summary>The first picture, counted from 1.</summary>
    public int startIndex { get; set; } = 1;

    /// <summary>How many pictures play; -1 for all.</summary>
    public int frameCount { get; set; } = -1;

    public JsonTree? userdata { get; private set; }

    /// <summary>Called when an animation that doesn't loop has shown its last picture for its time.</summary>
    public StdCallbackFunc? endCb { get; set; }

    /// <summary>Sets what hears the number of each picture as it shows.</summary>
    public void SetListener(JsonTree? data, Action<int, JsonTree?>? cb) => (userdata, m_animationCallBack) = (data, cb);

    public void Play()
    {
        (m_frame, m_due) = (startIndex - 1, 0);
        ResetToBeginning();
    }

    public void ResetSprite() => ShowFrame(0);

    protected override void Update()
    {
        if (!IsPlaying || FrameCount < 2 || FrameRate < 1)
            return;
        // One picture a frame at most: after a pause the animation goes on where it was.
        m_due += Time.UnscaledDelta;
        if (m_due <= 1f / FrameRate)
            return;
        m_due -= 1f / FrameRate;
        if (++m_frame >= startIndex + (frameCount < 0 ? FrameCount : frameCount))
        {
            m_frame = startIndex;
            IsPlaying = Loop;
        }
        if (!IsPlaying)
        {
            endCb?.Invoke();
            return;
        }
        ShowFrame(m_frame - 1);
        m_animationCallBack?.Invoke(m_frame, userdata);
    }
}
