/*
 * Picks a cell before or behind the unit, slides it there and leaves when the slide is over.
 */
namespace Crownmere;

/// <summary>The unit is pushed along its column, away from the blow.</summary>
public sealed class XHitBackState(string control, BehaviorController ctrl) : XCompatibleState(control, ctrl)
{
    public override void Start(JsonTree cfg)
    {
        m_animCtrl.Play("Idle");
        var distance = Param.GetInt("distance");
        // Both facing the same way means that the blow came from behind and pushes the unit
        // forward. Facing each other, or with no sender, it goes backward.
        var isFromBehind = Param.GetGameObject("sender") is { } sender && Vector3.Dot(sender.Forward, gameObject.Forward) >= 0;
        if ((isFromBehind ? gameObject.GetFrontGridPosition(distance) : gameObject.GetRearGridPosition(distance)) is not { } to)
        {
            // With no cell to go to the unit stays where it is, and nothing is recorded.
            After(0, Leave);
            return;
        }
        var time = Param.GetFloat("keep_time");
        PathMotion.Start(gameObject, [to], time, Pace.OutExpo);
        GlobalManager.playbackRecorder.RecordHitBack(gameObject, to, time);
        After(time, Leave);
    }
}
