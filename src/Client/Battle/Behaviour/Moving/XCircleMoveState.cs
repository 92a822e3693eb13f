/*
 * Sends the unit along a path of points given relative to the sender, closed by the sender's
 * position at the start. Start finishes at once if the path is empty or the sender dead. End stops
 * the motion and puts the sender back on the noted position, also when the run is cut short.
 */
namespace Crownmere;

/// <summary>The unit runs along a curve that ends where it began.</summary>
public sealed class XCircleMoveState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    GameObject? m_sender;
    Vector3 m_oldPosition;

    public override void Start(JsonTree cfg)
    {
        m_sender = Param.GetGameObject("sender");
        // Noted before anything moves, since Curve closes the path with it and End restores it.
        m_oldPosition = m_sender.Alive()?.Position ?? default;
        var path = Param.GetFloatList("path");
        if (path.Count == 0 || m_sender.IsNullOrDead())
        {
            Finish();
            return;
        }
        var time = Param.GetFloat("keep_time");
        var points = Curve(m_sender, path);
        GlobalManager.playbackRecorder.RecordCircleMove(gameObject, points, time);
        PathMotion.Start(gameObject, points, time, Pace.OutSine, name);
        After(time, Finish);
    }

    public override void End()
    {
        PathMotion.Stop(gameObject, name);
        // The sender may have gone during the run, so it is checked again before it is moved.
        if (m_sender.IsAlive())
            m_sender.Position = m_oldPosition;
        m_sender = null;
    }

    public override bool IsCanUseActivateSkill() => false;

    /// <summary>Curves are drawn for units that fight up the field; for others left and right are exchanged.</summary>
    List<Vector3> Curve(GameObject sender, List<float> path)
    {
        var side = GlobalManager.IsPositiveAttackDirection(sender) ? 1 : -1;
        List<Vector3> points = [];
        // Three numbers make a point and a remainder is dropped: 7 numbers give 2 points, and the
        // closing one makes 3. For a sender that fights down the field (2, 0, 3) becomes (-2, 0,
        // 3).
        for (var i = 0; i + 2 < path.Count; i += 3)
            points.Add(sender.ToWorld(new(path[i] * side, path[i + 1], path[i + 2])));
        points.Add(m_oldPosition);
        return points;
    }
}
