namespace Crownmere;

/// <summary>Lets a unit jump onto a place, slower on the way up, in replays.</summary>
public sealed class JumpAndAttackController : XBattleSmartBehaviour
{
    Vector3 m_midPoint, m_targetPos;
    float m_time;
    float? m_fallTime;

    public override void OnLogicFrameUpdate()
    {
        if (!(GetTime() > m_fallTime))
            return;
        m_fallTime = null;
        PathMotion.Start(gameObject, [m_midPoint, m_targetPos], m_time / 3);
    }

    public void JumpAndAttack(Vector3 targetPos, float time, float fireAngle)
    {
        m_midPoint = Leap.Top(gameObject.Position, targetPos, fireAngle);
        m_targetPos = targetPos;
        m_time = time;
        gameObject.LookAtGroundPosition(targetPos);
        var up = time * 2 / 3;
        PathMotion.Start(gameObject, [m_midPoint], up);
        m_fallTime = GetTime() + up;
    }
}
