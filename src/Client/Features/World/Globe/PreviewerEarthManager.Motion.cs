namespace Crownmere;

/// <remarks>Taps, drags and pinches. Every motion ends at rest: a globe in the middle, and the camera close by or afar.</remarks>
public sealed partial class PreviewerEarthManager
{
    const float springBackTime = .5f, delayTime = .8f, spaceLimitResetTime = 1.2f;

    /// <summary>Degrees for each unit that the finger moves: the ring, and a globe, follow it.</summary>
    const float spaceRotateSpeed = .05f, rotationSpeed = .2f;

    const float ClickPause = 1, LongDrag = .2f;

    /// <summary>A kingdom is hit when the finger is so near to it, in degrees.</summary>
    const float Reach = 12;

    float targetAngle;
    double lastClickTime = -ClickPause, lastDragTime;
    bool canClick, canScale, canDrag, isScaling, isDragStart, ignoreScale = true;

    /// <summary>Gets the kingdom that was tapped, and says whether it leaves the globe for it.</summary>
    public Func<int, bool> Enter { get; set; } = static _ => false;

    /// <param name="at">Where the finger was, from the middle of the picture.</param>
    public void OnClick(Vector2 at)
    {
        if (!TakeClick())
            return;
        if (m_curState == State.MacroscopicView)
        {
            if (m_earthList.Find(earth => GlobeShape.WayAt(PlaceOf(earth), at) is not null) is { } earth)
                MoveTargetEarth(earth, false);
        }
        else if (GlobeShape.WayAt(PlaceOf(m_curEarth), at) is { } way)
        {
            var kid = m_curEarth.Kingdoms.MinBy(kid => GlobeShape.Angle(m_curEarth.WayTo(kid), way));
            if (GlobeShape.Angle(m_curEarth.WayTo(kid), way) <= Reach)
                ClickKingdom(kid);
        }
    }

    public void OnDragStart()
    {
        if (!canDrag || Touches.Count > 1)
            return;
        (lastDragTime, isDragStart) = (Time.RealNow, true);
        KillTween(m_dragTween);
        targetAngle = m_curState == State.MacroscopicView ? m_ring : targetAngle;
    }

    public void OnDrag(Vector2 delta)
    {
        if (!canDrag || !isDragStart || Touches.Count > 1)
            return;
        if (Time.RealNow - lastDragTime > LongDrag)
            (canScale, lastDragTime) = (false, Time.RealNow);
        if (m_curState == State.MacroscopicView)
            m_ring = targetAngle += delta.X * spaceRotateSpeed;
        else if (m_curState == State.MainView)
            m_curEarth.Turn = Quaternion.Normalize(
                Around(Vector3.UnitX, delta.Y * rotationSpeed) * Around(Vector3.UnitY, -delta.X * rotationSpeed) * m_curEarth.Turn);
        m_isMoved = true;
    }

    public void OnDragEnd()
    {
        if (!canDrag)
            return;
        (canScale, isDragStart) = (true, false);
        if (m_curState == State.MacroscopicView)
            SnapTo(GetNearestEarth());
    }

    /// <summary>Two fingers or the wheel bring the camera near or move it away.</summary>
    public void OnTouchScale(Vector3 pos)
    {
        if (!canScale)
            return;
        (isScaling, canDrag, canClick) = (true, false, false);
        KillTween(m_scaleTween);
        (m_zoom, m_isMoved) = (pos.Z, true);
    }

    public void OnTouchScaleEnd()
    {
        if (!canScale || !isScaling)
            return;
        (isScaling, isDragStart, canDrag, canClick, lastClickTime) = (false, false, true, true, Time.RealNow);
        var isFar = m_curState == State.MacroscopicView;
        var (rest, isBeyond) = isFar ? (macroscopicViewDis, m_zoom < macroscopicViewDis) : (mainViewDis, m_zoom > mainViewDis);
        var spring = Run(m_scaleTween, springBackTime, m_zoom, rest, z => m_zoom = z, null);
        (spring.Delay, spring.Ease) = (isBeyond ? 0 : delayTime, Ease.EaseOut);
        SnapTo(isFar ? GetNearestEarth() : m_curEarth);
    }

    /// <summary>The next globe in the ring, or the one before.</summary>
    public void MoveEarth(bool isNext)
    {
        var from = m_curState == State.MacroscopicView ? GetNearestEarth().Id : m_curEarth.Id;
        var to = Math.Clamp(from + (isNext ? 1 : -1), 0, m_earthList.Count - 1);
        if (to != m_curEarth.Id)
            MoveTargetEarth(m_earthList[to], true);
    }

    /// <summary>Turns to a kingdom, if there is such a one.</summary>
    public void GoToKingdom(int kid)
    {
        if (EarthOf(kid) is not { } earth)
            return;
        MoveTargetEarth(earth, false);
        TurnTo(earth, earth.Turn, Facing(earth, kid), springBackTime, Release);
    }

    bool TakeClick()
    {
        if (!canClick || isScaling || Touches.Count > 1 || Time.RealNow - lastClickTime <= ClickPause)
            return false;
        lastClickTime = Time.RealNow;
        return true;
    }

    /// <summary>The globes follow a finger that lies on the picture or on a name.</summary>
    void FollowDrags(GameObject target)
    {
        var listener = Listener.Get(target);
        listener.DragStart = _ => OnDragStart();
        listener.Drag = (_, delta) => OnDrag(delta);
        listener.DragEnd = _ => OnDragEnd();
    }

    /// <summary>Goes to a kingdom. The globes stand still when it works.</summary>
    public void ClickKingdom(int kid)
    {
        UIMgr.instance.PlaySound("sound/click_button_public");
        if (Enter(kid))
            (canClick, canScale, canDrag) = (false, false, false);
    }

    /// <param name="nextEarth">The globe to go to.</param>
    /// <param name="ignoreMacroscopic">Stays afar, if the camera is there.</param>
    void MoveTargetEarth(PreviewerEarth nextEarth, bool ignoreMacroscopic)
    {
        UIMgr.instance.PlaySound("sound/click_button2_public");
        KillTween(m_dragTween);
        if (nextEarth != m_curEarth)
        {
            m_curEarth = nextEarth;
            UpdateKingdomRangeInfo(nextEarth);
        }
        targetAngle = nextEarth.Angle;
        (canClick, canScale, canDrag) = (false, false, false);
        if (!ignoreMacroscopic && m_curState == State.MacroscopicView)
        {
            (ignoreScale, m_curState) = (false, State.MainView);
            Run(m_scaleTween, springBackTime, m_zoom, mainViewDis, z => m_zoom = z, () =>
            {
                ignoreScale = true;
                Release();
            });
        }
        Run(m_earthMoveTween, springBackTime, m_ring, nextEarth.Angle, angle => m_ring = angle, Release).Ease = Ease.EaseInOut;
    }

    /// <summary>The ring comes to rest, more gently when it was pulled beyond its end.</summary>
    void SnapTo(PreviewerEarth earth)
    {
        if (earth.Angle == m_ring)
            return;
        var isBeyond = earth.Id == 0 && earth.Angle < m_ring || earth.Id == m_earthList.Count - 1 && earth.Angle > m_ring;
        var seconds = isBeyond ? spaceLimitResetTime : springBackTime;
        Run(m_dragTween, seconds, m_ring, earth.Angle, angle => m_ring = targetAngle = angle, null).Ease = Ease.EaseOut;
    }

    PreviewerEarth GetNearestEarth() => m_earthList.MinBy(earth => Math.Abs(earth.Angle - targetAngle))!;

    void Release() => (canClick, canScale, canDrag) = (true, true, true);

    /// <summary>The turn that brings a kingdom to the front.</summary>
    static Quaternion Facing(PreviewerEarth earth, int kid) =>
        Quaternion.Normalize(GlobeShape.Between(earth.WayTo(kid), -Vector3.UnitZ) * earth.Turn);

    void TurnTo(PreviewerEarth earth, Quaternion from, Quaternion to, float seconds, Action? atEnd) =>
        Run(m_dragTween, seconds, 0, 1, share => earth.Turn = Quaternion.Slerp(from, to, share), atEnd);

    TweenValue Run(GameObject on, float seconds, float from, float to, Action<float> show, Action? atEnd)
    {
        var tween = TweenValue.Begin(on, seconds, from, to, value =>
        {
            show(value);
            m_isMoved = true;
        });
        tween.Delay = 0;
        tween.SetOnFinished(atEnd);
        return tween;
    }

    static void KillTween(params ReadOnlySpan<GameObject> motions)
    {
        foreach (var motion in motions)
            if (motion.GetComponent<TweenValue>() is { } tween)
                tween.Enabled = false;
    }

    static Quaternion Around(Vector3 axis, float degrees) => Quaternion.CreateFromAxisAngle(axis, degrees * MathF.PI / 180);
}
