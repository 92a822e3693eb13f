namespace Crownmere;

/// <summary>Leads a unit along a curve, in replays.</summary>
public sealed class CircleController : XBattleSmartBehaviour
{
    public void CircleMove(List<Vector3> points, float keepTime) => throw new NotImplementedException();
}

/// <summary>Leads a unit along a path after a while, in replays. The pace is always even.</summary>
public sealed class LineController : XBattleSmartBehaviour
{
    public void Move(List<Vector3> points, float keepTime, string ease, float delayTime) => throw new NotImplementedException();
}

/// <summary>Pushes a unit back, in replays.</summary>
public sealed class HitBackController : XBattleSmartBehaviour
{
    public void HitBack(Vector3 pos, float time) => throw new NotImplementedException();
}

/// <summary>Throws a unit through the air, in replays.</summary>
public sealed class HitFlyController : XBattleSmartBehaviour
{
    public void HitFly(Vector3 targetPos, float time, float fireAngle) => throw new NotImplementedException();
}

/// <summary>Makes a unit invisible and visible again, in replays.</summary>
public sealed class HiddenController : XBattleSmartBehaviour
{
    public void Hidden() => throw new NotImplementedException();

    public void CancelHidden() => throw new NotImplementedException();
}
