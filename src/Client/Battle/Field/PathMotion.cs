namespace Crownmere;

/// <summary>How the pace of a <see cref="PathMotion"/> changes on its way.</summary>
public enum Pace
{
    Even,
    InQuad,
    OutSine,
    OutExpo,
}

/// <summary>
/// Carries a scene object to a point or along a path, stepped by the battle once a tick. An object has one motion; a new
/// one takes its place: <c>PathMotion.Start(unit, [from, apex, to], 0.6f, name: "HitFly")</c>.
/// </summary>
public sealed class PathMotion : Component
{
    static readonly List<PathMotion> s_running = [];

    Vector3[] m_points = [];
    float m_length, m_seconds, m_passed;
    Pace m_pace;
    bool m_faceWay, m_inScene, m_paused;
    Action? m_onEnd;

    public string Name { get; private set; } = "";

    public bool IsRunning { get; private set; }

    protected override void Update()
    {
        if (m_inScene && IsRunning)
            Step(Time.Delta);
    }

    protected override void OnDisable() => End();

    /// <summary>
    /// Starts a motion through the points; with a single point it begins where the object stands. For a motion at a
    /// speed, divide the distance by it.
    /// </summary>
    /// <param name="delay">Seconds to wait before the object moves.</param>
    /// <param name="faceWay">Turns the object along its way.</param>
    /// <param name="onEnd">Called on arrival, not when the motion is stopped or replaced.</param>
    /// <param name="inScene">Moves with the frames of the scene instead of the ticks of the battle.</param>
    public static PathMotion Start(GameObject go, IReadOnlyList<Vector3> points, float seconds, Pace pace = Pace.Even, string name = "",
        float delay = 0, bool faceWay = false, Action? onEnd = null, bool inScene = false)
    {
        var motion = go.GetOrAdd<PathMotion>();
        motion.End();
        motion.m_points = points.Count == 1 ? [go.Position, points[0]] : [.. points];
        motion.m_length = 0;
        for (var i = 1; i < motion.m_points.Length; i++)
            motion.m_length += Vector3.Distance(motion.m_points[i - 1], motion.m_points[i]);
        (motion.m_seconds, motion.m_passed, motion.m_pace, motion.Name) = (seconds, -delay, pace, name);
        (motion.m_faceWay, motion.m_onEnd, motion.m_inScene, motion.m_paused) = (faceWay, onEnd, inScene, false);
        motion.IsRunning = true;
        if (!inScene)
            s_running.Add(motion);
        return motion;
    }

    /// <summary>Ends the object's motion where it is; with a name only the motion of that name.</summary>
    public static void Stop(GameObject? go, string name = "")
    {
        if (Of(go) is { } motion && (name == "" || motion.Name == name))
            motion.End();
    }

    public static void Pause(GameObject? go) => SetPaused(go, true);

    public static void Resume(GameObject? go) => SetPaused(go, false);

    /// <summary>Moves all objects on by a battle tick, those that started last first. Called by the battle alone.</summary>
    public static void StepAll()
    {
        var tick = GlobalManager.battleTimeMgr.deltaTime;
        for (var i = s_running.Count - 1; i >= 0; i = Math.Min(i, s_running.Count) - 1)
            s_running[i].Step(tick);
    }

    /// <summary>Ends all motions of a battle.</summary>
    public static void StopAll()
    {
        while (s_running.Count > 0)
            s_running[^1].End();
    }

    static PathMotion? Of(GameObject? go) => go.Alive()?.GetComponent<PathMotion>();

    static void SetPaused(GameObject? go, bool on)
    {
        if (Of(go) is { } motion)
            motion.m_paused = on;
    }

    void Step(float seconds)
    {
        if (m_paused)
            return;
        m_passed += seconds;
        if (m_passed < 0)
            return;
        var share = m_passed < m_seconds ? m_passed / m_seconds : 1;
        var next = PointAt(share < 1 ? Paced(share) : 1);
        if (m_faceWay)
            gameObject.LookAt(next);
        gameObject.Position = next;
        if (share < 1)
            return;
        var onEnd = m_onEnd;
        End();
        onEnd?.Invoke();
    }

    void End()
    {
        IsRunning = false;
        m_onEnd = null;
        s_running.Remove(this);
    }

    float Paced(float share) => m_pace switch
    {
        Pace.InQuad => share * share,
        Pace.OutSine => MathF.Sin(share * MathF.PI / 2),
        Pace.OutExpo => 1 - MathF.Pow(2, -10 * share),
        _ => share,
    };

    /// <summary>A point of the smooth curve through all points, found by the straight way between them.</summary>
    Vector3 PointAt(float share)
    {
        var last = m_points.Length - 1;
        var way = share * m_length;
        for (var i = 0; i < last; i++)
        {
            var (from, to) = (m_points[i], m_points[i + 1]);
            var part = Vector3.Distance(from, to);
            if (way >= part)
            {
                way -= part;
                continue;
            }
            var before = i > 0 ? m_points[i - 1] : from + from - to;
            var after = i + 1 < last ? m_points[i + 2] : to + to - from;
            var t = way / part;
            return (2 * from
                + t * (to - before + t * (2 * before - 5 * from + 4 * to - after + t * (3 * from - before - 3 * to + after)))) / 2;
        }
        return m_points[last];
    }
}
