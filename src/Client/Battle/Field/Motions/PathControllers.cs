namespace Crownmere;

/// <summary>Leads a unit along a curve, in replays.</summary>
public sealed class CircleController : XBattleSmartBehaviour
{
    public void CircleMove(List<Vector3> points, float keepTime) => PathMotion.Start(gameObject, points, keepTime, name: "CircleMove");
}

/// <summary>Leads a unit along a path after a while, in replays.</summary>
public sealed class LineController : XBattleSmartBehaviour
{
    /// <summary>The pace is always even, whatever <paramref name="ease"/> says.</summary>
    public void Move(List<Vector3> points, float keepTime, string ease, float delayTime) =>
        PathMotion.Start(gameObject, points, keepTime, name: "CircleMove", delay: delayTime);
}

/// <summary>Pushes a unit back, in replays.</summary>
public sealed class HitBackController : XBattleSmartBehaviour
{
    public void HitBack(Vector3 pos, float time) => PathMotion.Start(gameObject, [pos], time, Pace.OutExpo);
}

/// <summary>Throws a unit through the air, in replays.</summary>
public sealed class HitFlyController : XBattleSmartBehaviour
{
    public void HitFly(Vector3 targetPos, float time, float fireAngle) =>
        PathMotion.Start(gameObject, [gameObject.Position, Leap.Top(gameObject.Position, targetPos, fireAngle), targetPos], time);
}

/// <summary>Makes a unit invisible and visible again, in replays.</summary>
public sealed class HiddenController : XBattleSmartBehaviour
{
    public void Hidden() => gameObject.GetAvatarController().SetVisible(false);

    public void CancelHidden() => gameObject.GetAvatarController().SetVisible(true);
}
