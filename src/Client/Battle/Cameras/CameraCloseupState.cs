/*
 * Moves the camera in an arc to a point before the winner. Start works out the goal, the point to
 * look at and the centre of the arc, and slows the time; each late render frame then goes a share
 * of the way. Arrive, called when near enough or from End, restores the time and reports
 * completion, once per start.
 */
namespace Crownmere;

/// <summary>Swings round to the face of a winner, in slow motion until it is there.</summary>
public sealed class CameraCloseupState(string name, CameraController camCtrl) : CameraState(name, camCtrl)
{
    const float m_speed = 1.3f, SlowMotion = 0.7f, Highest = 1.8f, Nearest = 4.4f;

    Vector3 m_cam_target_pos, m_cam_target_lookat_pos, m_cam_rotate_origin;
    bool m_triggered;

    bool canTransfer => m_statePs?.GetBool("can_transfer", true) ?? true;

    CsCallbackFunc? complete_handler => m_statePs?.GetEventCallback("on_complete");

    /// <summary>
    /// Only a shake can be turned away here, when the state was started with "can_transfer" false.
    /// </summary>
    public override bool CanTransferTo(string new_state, JsonTree ps) => new_state != "Shake" || canTransfer;

    public override void Start(JsonTree cfg)
    {
        var hero = cfg.GetGameObject("target")!;
        var side = hero.GetPropController().__GetJsonTree().GetGameObject("actor")!.GetFormationController();
        // A last survivor is filmed from 5 away; otherwise a "front_x_distance" of 0 gives 6, 1
        // gives 8, and 2 or more gives 9.
        var away = side.GetCurLivingHeroCount() == 1 ? 5 : cfg.GetInt("front_x_distance") switch { 0 => 6, < 2 => 8, _ => 9 };
        var (at, ahead) = (hero.Position, GridManager.instance.GetForwardDirection(hero));
        var body = hero.GetAnimationController();
        // Between him and his side, but never so far behind one who has leapt ahead that the camera comes too near to him.
        var behind = MathF.Min((at.Z - side.GetFormationMidZ()) / 2 * ahead.Z, away - Nearest);
        // With ahead.Z 1, the hero at Z 20, his side's middle at 10 and away 6, behind is min(5,
        // 1.6) = 1.6. The middle is then 18.4 and the camera stands at 24.4, just 4.4 before him.
        var middle = at.Z - behind * ahead.Z;

        m_cam_target_pos = new(at.X + away * ahead.X, MathF.Min(body.attach_top!.Position.Y + 1, Highest), middle + away * ahead.Z);
        m_cam_target_lookat_pos = body.attach_hitpoint!.Position with { Z = middle };
        m_cam_rotate_origin = new(at.X, 0, middle);
        // No terrain below this point means that the camera may be under the ground, so it is
        // raised.
        if (GlobalManager.RaycastTerrain(new(m_cam_target_pos - Vector3.UnitY * 0.5f, -Vector3.UnitY), out _) is null)
            m_cam_target_pos.Y += 2;
        m_triggered = false;
        Time.Scale *= SlowMotion;
    }

    public override void End() => Arrive();

    public override void OnLateRenderFrameUpdate()
    {
        var (at, to, centre) = (m_camTransform.Position, m_cam_target_pos, m_cam_rotate_origin);
        var share = Share(m_speed);
        // Only the horizontal part swings round the centre; the height is interpolated by itself.
        var swung = Maths.Slerp((at - centre) with { Y = 0 }, (to - centre) with { Y = 0 }, share);
        m_camTransform.Position = at = (centre + swung) with { Y = Maths.Lerp(at.Y, to.Y, share) };
        m_camTransform.LookAt(m_cam_target_lookat_pos);
        if (Vector3.DistanceSquared(at, to) < 0.5f)
            Arrive();
    }

    void Arrive()
    {
        if (m_triggered)
            return;
        m_triggered = true;
        // Divides by the factor that Start multiplied by, so changes that others made to the scale
        // meanwhile are kept. The flag keeps this from happening twice.
        Time.Scale /= SlowMotion;
        complete_handler?.Invoke(XEvent.Empty);
    }
}
