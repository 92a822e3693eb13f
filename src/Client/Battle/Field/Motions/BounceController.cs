/*
 * Bounce starts the rise and sets a deadline; a logic frame that finds it passed moves the state
 * on, from UP through FLOATING and DOWN to IDLE. PathMotion does the moving, while the states only
 * time it.
 */
namespace Crownmere;

/// <summary>Throws a unit up, lets it float and fall, in replays.</summary>
public sealed class BounceController : XBattleSmartBehaviour
{
    enum STATE
    {
        IDLE,
        UP,
        FLOATING,
        DOWN,
    }

    STATE m_state;
    float m_floatingTime, m_keepTime, m_overTime;
    Vector3 m_oldPos;

    public override void OnLogicFrameUpdate()
    {
        if (m_state == STATE.IDLE || GetTime() <= m_overTime)
            return;
        switch (m_state)
        {
            case STATE.UP:
                Enter(STATE.FLOATING, m_floatingTime);
                break;
            case STATE.FLOATING:
                var down = m_keepTime * 2 / 5;
                // The floor is sought only now, below the place where the unit has floated.
                PathMotion.Start(gameObject, [FindFloor()], down);
                Enter(STATE.DOWN, down);
                break;
            case STATE.DOWN:
                m_state = STATE.IDLE;
                break;
        }
    }

    /// <summary>Rises for three fifths of the time and falls for two, with a pause at the top.</summary>
    public void Bounce(float height, float floatingTime, float keepTime)
    {
        (m_floatingTime, m_keepTime, m_oldPos) = (floatingTime, keepTime, gameObject.Position);
        // A keepTime of 1 gives 0.6 up and 0.4 down; floatingTime comes on top.
        var up = keepTime * 3 / 5;
        PathMotion.Start(gameObject, [m_oldPos + Vector3.Transform(Vector3.UnitY, gameObject.Rotation) * height], up);
        Enter(STATE.UP, up);
    }

    void Enter(STATE state, float seconds) => (m_state, m_overTime) = (state, GetTime() + seconds);

    /// <summary>
    /// With no terrain below, the unit returns to where Bounce found it.
    /// </summary>
    Vector3 FindFloor() => GlobalManager.RaycastTerrain(new(gameObject.Position, -Vector3.UnitY), out var floor) is null ? m_oldPos : floor;
}
