/*
 * Lifts the unit, lets it hover and lowers it again in timed steps, each of which starts the next:
 * Move up, a wait, Fall, Leave. Start notes the ground point that Fall aims for and that End sets,
 * so a bounce cut short in the air still puts the unit back on the ground.
 */
namespace Crownmere;

/// <summary>The unit is thrown up, floats for a moment and falls back to its place.</summary>
public sealed class XBounceState(string control, BehaviorController ctrl) : XCompatibleState(control, ctrl)
{
    string m_fx_uid = "";
    Vector3 m_oldPos;

    float keep_time => Param.GetFloat("keep_time");

    float floating_time => Param.GetFloat("floating_time");

    public override void Start(JsonTree cfg)
    {
        m_fx_uid = AddFx("fx_id");
        m_animCtrl.Play("Idle");
        var height = Param.GetFloat("height");
        m_oldPos = GlobalManager.OnGround(gameObject.Position);
        // With keep_time 1 and floating_time 0.5 the rise takes 0.6 seconds, the hover 0.5 and the
        // fall 0.4, so 1.5 in all.
        Move(gameObject.Position + GlobalManager.GetUpDirection() * height, keep_time * 3 / 5, () => After(floating_time, Fall));
        GlobalManager.playbackRecorder.RecordBounce(gameObject, height, floating_time, keep_time);
    }

    public override void End()
    {
        m_avatarCtrl.RemoveFX(m_fx_uid);
        PathMotion.Stop(gameObject, control);
        gameObject.Position = m_oldPos;
    }

    void Fall() => Move(m_oldPos, keep_time * 2 / 5, Leave);

    void Move(Vector3 to, float time, Action next)
    {
        PathMotion.Start(gameObject, [to], time, name: control);
        After(time, next);
    }
}
