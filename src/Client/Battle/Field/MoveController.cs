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
    }

    /// <summary>World units in a second at the ordinary speed of 100.</summary>
    const float BaseSpeed = 8;

    const float OrdinarySpeed = 100;

    const int NoGrid = -1;

    bool m_seeksEnemy;
    GameObject? m_target;
    int m_dist;
    int m_view_dist;
    Vector3 m_targetPos;
    int m_target_grid_id = NoGrid;

    public STATE state { get; private set; }

    public float move_speed { get; private set; }

    /// <summary>Where the unit stood before its last teleport.</summary>
    public Vector3? lastTeleportPos { get; private set; }

    static GridManager Grid => GridManager.instance;

    BehaviorController Behaviour => gameObject.GetBehaviorController();

    public override void OnStart()
    {
        var props = gameObject.GetPropController();
        props.SetPropertyChangeEventListener("n_cp.move_speed", this, SyncSpeed);
        foreach (var values in (string[])["e_cp", "e_cp_p"])
            gameObject.GetEventController().SetEventListener(values + ".move_speed", this, SyncSpeed);
        props.SetPropertyChangeEventListener("no_move", this, OnNoMove);
        CombatFreezeManager.instance.SetListener(this, CheckFreeze);
    }

    public override void OnRenderFrameUpdate()
    {
        if (state == STATE.MOVING)
            Step(GlobalManager.battleTimeMgr.deltaTime);
    }

    public override void OnLogicFrameUpdate()
    {
        if (state != STATE.MOVING)
            return;
        if (m_seeksEnemy)
            SeekEnemy();
        else if (IsNearTargetPos())
            state = STATE.REACH;
    }

    public bool IsReachTarget() => state == STATE.REACH;

    /// <summary>Sets the speed in the world per second; -1 for the unit's own.</summary>
    public void SetSpeed(float speed)
    {
        if (speed == -1)
            speed = gameObject.GetCombatController().GetCombatProps().GetFloat("move_speed", OrdinarySpeed) / OrdinarySpeed * BaseSpeed;
        if (speed == move_speed)
            return;
        move_speed = speed;
        GlobalManager.playbackRecorder.RecordChangeMoveSpeed(gameObject, speed);
    }

    /// <summary>Walks until an enemy is so many rows away. False when there is no cell to go to.</summary>
    public bool MoveToFrontLine(GameObject target, int dist, float speed)
    {
        SetSpeed(speed);
        (m_seeksEnemy, m_target, m_dist) = (true, target, dist);
        Grid.SetStandPos(gameObject);
        var found = Grid.FindEmptyGridToGo(gameObject, target, dist);
        if (found.result != FIND_GRID_RESULT.FOUND)
            return false;
        GlobalManager.playbackRecorder.RecordMoveToFrontLine(gameObject, target, dist, move_speed);
        MoveToGrid(found.grid_id);
        m_view_dist = Behaviour.behaviorCfg?.GetInt("alert_radius") ?? 0;
        return true;
    }

    public bool MoveToFixedPos(Vector3 pos, float speed)
    {
        SetSpeed(speed);
        GlobalManager.playbackRecorder.RecordMoveToPos(gameObject, pos, move_speed);
        (m_seeksEnemy, m_targetPos, state) = (false, pos, STATE.MOVING);
        return true;
    }

    /// <summary>Walks to the middle of a cell, which nobody else may enter from now on.</summary>
    public bool MoveToGrid(int grid_id)
    {
        if (grid_id != m_target_grid_id)
            Grid.ClearWantGo(gameObject, m_target_grid_id);
        m_target_grid_id = grid_id;
        Grid.SetWantGo(gameObject, grid_id);
        (m_targetPos, state) = (Grid.GetGridCenter(grid_id), STATE.MOVING);
        // A replay can't find the same cell: it doesn't know whom nobody could aim at just then.
        GlobalManager.playbackRecorder.RecordMoveToPos(gameObject, m_targetPos, move_speed);
        return true;
    }

    public void StopMove()
    {
        Grid.ClearWantGo(gameObject, m_target_grid_id);
        (m_target_grid_id, m_target, state) = (NoGrid, null, STATE.IDLE);
        Grid.SetStandPos(gameObject);
        GlobalManager.playbackRecorder.RecordStopMove(gameObject);
    }

    /// <summary>Puts the unit somewhere else, facing a point.</summary>
    public void Teleport(Vector3 pos, Vector3 Locktarget)
    {
        (lastTeleportPos, gameObject.Position) = (gameObject.Position, pos);
        gameObject.LookAtGroundPosition(Locktarget);
        GlobalManager.playbackRecorder.RecordTeleport(gameObject, pos, Locktarget);
    }

    /// <summary>Puts the unit somewhere else, facing another unit.</summary>
    public void Teleport(Vector3 pos, GameObject? LocktargetGo)
    {
        (lastTeleportPos, gameObject.Position) = (gameObject.Position, pos);
        gameObject.LookAt(LocktargetGo);
        GlobalManager.playbackRecorder.RecordTeleport(gameObject, pos, LocktargetGo);
    }

    /// <summary>
    /// Whether there is a cell nearer to a target (FOUND), without going there. Who is held fast near enough needs none in his own column.
    /// </summary>
    public FIND_GRID_RESULT CanMoveForward(GameObject target, int dist) =>
        Behaviour.isNoMove && Grid.GetRowsToGo(gameObject, target, dist) == 0 ? FIND_GRID_RESULT.REACH
            : Grid.FindEmptyGridToGo(gameObject, target, dist).result;

    public bool IsNearTargetPos() => Grid.SqrDistanceXZ(m_targetPos, gameObject.Position) < 0.01f;

    void SyncSpeed(XEvent e) => SetSpeed(-1);

    void OnNoMove(XEvent e)
    {
        if (Behaviour.isNoMove)
            StopMove();
    }

    void CheckFreeze(XEvent e) => SetPaused(CombatFreezeManager.IsShouldBeFreeze(gameObject, null));

    void Step(float seconds)
    {
        var next = Towards(gameObject.Position, m_targetPos, move_speed * seconds);
        // On a slope the unit rises and sinks smoothly.
        next.Y = Maths.Lerp(gameObject.Position.Y, GlobalManager.GetHeight(next.X, next.Z), 0.5f);
        gameObject.Position = next;

        var way = (m_targetPos - next) with { Y = 0 };
        if (!Maths.Near(way, Vector3.Zero))
            gameObject.Rotation = Quaternion.Slerp(gameObject.Rotation, Maths.Look(way), seconds);
    }

    /// <summary>Looks anew for the nearest enemy and the best cell, since all others move too.</summary>
    void SeekEnemy()
    {
        m_target = GlobalManager.currentBattleState?.FindEnemy(gameObject, m_view_dist);
        if (m_target.IsNullOrDead())
            m_target = Behaviour.refTarget;
        if (m_target.IsNullOrDead())
        {
            state = STATE.FAIL_NO_ENEMY;
            return;
        }
        var (result, grid_id) = Grid.FindEmptyGridToGo(gameObject, m_target, m_dist);
        if (result != FIND_GRID_RESULT.FOUND)
            state = result == FIND_GRID_RESULT.REACH ? STATE.REACH : STATE.FAIL_NO_GRID_TO_GO;
        else if (grid_id != m_target_grid_id)
            MoveToGrid(grid_id);
    }

    /// <summary>The point that lies one step nearer to another.</summary>
    internal static Vector3 Towards(Vector3 from, Vector3 to, float step)
    {
        var way = to - from;
        var length = way.Length();
        return length <= step ? to : from + way / length * step;
    }
}
