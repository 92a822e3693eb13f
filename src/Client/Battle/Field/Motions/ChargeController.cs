namespace Crownmere;

/// <summary>Rushes a unit to the cell in front of another, wherever that one goes.</summary>
public sealed class ChargeController : XBattleSmartBehaviour
{
    /// <summary>Rows between the unit and its target in the end.</summary>
    const int RowsBefore = 2;

    bool m_isCharging;
    GameObject? m_target;
    float m_speed, m_farDist;
    CsCallbackFunc? m_cb;

    public override void OnRenderFrameUpdate()
    {
        if (!m_isCharging || m_target.IsNullOrDead())
            return;
        if (m_target.GetFrontGridPosition(RowsBefore) is not { } front
            || GridManager.instance.GetGridZDistance(gameObject.Position, front) > m_farDist)
        {
            StopCharge();
            return;
        }
        gameObject.Position = MoveController.Towards(gameObject.Position, front, m_speed * GlobalManager.battleTimeMgr.deltaTime);
        gameObject.LookAtGroundPosition(m_target.Position);
        if (Vector3.DistanceSquared(gameObject.Position, front) < 0.001f)
            StopCharge();
    }

    /// <summary>Starts; calls back on arrival and when the way is longer than so many rows.</summary>
    public void Charge(GameObject? go, float speed, float farDist, CsCallbackFunc? cb)
    {
        (m_isCharging, m_target, m_speed, m_farDist, m_cb) = (true, go, speed, farDist, cb);
        GlobalManager.playbackRecorder.RecordCharge(gameObject, go, speed, farDist);
    }

    public void UpdateTarget(GameObject? go)
    {
        if (go == m_target)
            return;
        m_target = go;
        GlobalManager.playbackRecorder.RecordUpdateChargeTarget(gameObject, go);
    }

    /// <summary>Ends the charge where it is and calls back.</summary>
    public void StopCharge()
    {
        m_isCharging = false;
        GlobalManager.playbackRecorder.RecordStopCharge(gameObject);
        m_cb?.Invoke(XEvent.Empty);
    }
}
