namespace Crownmere;

/// <summary>
/// Starts a motion that a data tree describes and tells when it has ended. "type" is "position", "alpha", "scale" or "rot", with
/// the target under the same name, "duration" in seconds and an easing in "method"; or "group", with several such trees in "value".
/// The way to a position bends towards "via".
/// </summary>
public sealed class UITweenMonitor
{
    /// <summary>Other code takes over tweens of group 0 only.</summary>
    const int OwnGroup = 1;

    readonly List<Tween> m_tweenList = [];
    Action? m_cb;

    public GameObject? gameObject { get; private set; }

    public void Start(GameObject gameObject, JsonTree cfg, Action? cb = null)
    {
        Clear();
        (this.gameObject, m_cb) = (gameObject, cb);
        if (cfg.GetString("type") == "group")
        {
            foreach (var (_, step) in cfg.GetTree("value").Rows)
                __BeginTweener(step);
        }
        else
        {
            __BeginTweener(cfg);
        }
        foreach (var tween in m_tweenList)
            tween.SetOnFinished(OnTweenFinished);
        OnTweenFinished();
    }

    /// <summary>Ends the motion where it is and tells nobody.</summary>
    public void Clear()
    {
        foreach (var tween in m_tweenList)
            tween.DestroyNow();
        m_tweenList.Clear();
        (gameObject, m_cb) = (null, null);
    }

    void __BeginTweener(JsonTree cfg)
    {
        var (go, seconds) = (gameObject!, cfg.GetFloat("duration"));
        Tween? tween = cfg.GetString("type") switch
        {
            "position" when cfg["position"] is Vector3 place => TweenPosition.Begin(go, seconds, place, cfg.GetBool("world_space")),
            "alpha" => TweenAlpha.Begin(go, seconds, cfg.GetFloat("alpha")),
            "scale" when cfg["scale"] is Vector3 scale => TweenScale.Begin(go, seconds, scale),
            "rot" when cfg["rot"] is Quaternion turn => TweenRotation.Begin(go, seconds, Maths.Angles(turn)),
            _ => null,
        };
        if (tween is null)
            return;
        if (Enum.TryParse<Ease>(cfg.GetString("method"), out var ease))
            tween.Ease = ease;
        if (tween is TweenPosition way)
            way.Via = cfg["via"] as Vector3?;
        tween.Group = OwnGroup;
        m_tweenList.Add(tween);
    }

    void OnTweenFinished()
    {
        if (m_tweenList.Exists(static tween => tween.IsPlaying))
            return;
        var callback = m_cb;
        m_cb = null;
        callback?.Invoke();
    }
}
