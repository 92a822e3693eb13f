namespace Crownmere;

/// <summary>Walks a unit across the battlefield: cell by cell towards an enemy, or to a place.</summary>
public sealed class MoveController : XBattleSmartBehaviour
{
    public enum STATE
    {
        IDLE,
        MOVING,
        REACH,
        FAIL_NO_ENEMY,
        FAIL_NO_GRID_TO_GO,
        FAIL_NO_PATH,
    }

    public enum MoveMode
    {
        SEEK_ENEMY,
        POSITION,
    }

    public STATE state { get; private set; }

    public float move_speed { get; private set; }

    /// <summary>Where the unit stood before its last teleport.</summary>
    public Vector3? lastTeleportPos { get; private set; }

    public bool IsReachTarget() => state == STATE.REACH;

    /// <summary>Sets the speed in the world per second; -1 for the unit's own.</summary>
    public void SetSpeed(float speed) => throw new NotImplementedException();

    /// <summary>Walks until an enemy is so many rows away. False when there is no cell to go to.</summary>
    public bool MoveToFrontLine(GameObject target, int dist, float speed) => throw new NotImplementedException();

    public bool MoveToFixedPos(Vector3 pos, float speed) => throw new NotImplementedException();

    public bool MoveToGrid(int grid_id) => throw new NotImplementedException();

    public void StopMove() => throw new NotImplementedException();

    public void Teleport(Vector3 pos, Vector3 Locktarget) => throw new NotImplementedException();

    public void Teleport(Vector3 pos, GameObject? LocktargetGo) => throw new NotImplementedException();

    /// <summary>Whether there is a cell nearer to a target (FOUND), without going there.</summary>
    public FIND_GRID_RESULT CanMoveForward(GameObject target, int dist) => throw new NotImplementedException();

    public bool IsNearTargetPos() => throw new NotImplementedException();
}
