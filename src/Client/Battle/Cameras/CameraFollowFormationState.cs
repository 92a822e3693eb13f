/*
 * Gives the shared following camera its targets: the rear hero of the player's side, one object to
 * pan to, or the object of a background battle. Each state calls the base Start first and then
 * sets its own values over it. GetCameraTarget names whom to follow, and two of the states add a
 * step after the base has updated the camera. FindRearHero also serves CameraEndlessState.
 */
namespace Crownmere;

/// <summary>The camera of a battle: follows the player's side at its rear.</summary>
public sealed class CameraFollowFormationState(string name, CameraController camCtrl) : CameraFollowState(name, camCtrl)
{
    const float Slant = 1.5f;

    protected override bool Snaps => true;

    public override void Start(JsonTree cfg)
    {
        base.Start(cfg);
        // Must stay after base.Start, so that this offset is the one that holds.
        m_targetOffset = new(0, 0, -1);
    }

    /// <summary>Turns the camera beyond its bounds if need be.</summary>
    public void TransformYaw(float angle) => m_to.yaw.val += angle;

    /// <summary>
    /// Changes the distance, not an angle, and like TransformYaw it doesn't clamp the result.
    /// </summary>
    public void TransformPitch(float delta) => m_to.distance.val += delta;

    protected override GameObject? GetCameraTarget() => FindRearHero();

    /// <summary>The living hero furthest back.</summary>
    internal static GameObject? FindRearHero(bool withGuards = true)
    {
        // Stays null without a battle, a formation or a hero who counts; callers must expect that.
        GameObject? rear = null;
        var least = float.PositiveInfinity;
        var attack = GlobalManager.GetAttackDirection();
        foreach (var hero in GlobalManager.currentBattleState?.aPlayerFormation?.m_heros ?? [])
        {
            if (hero.IsNullOrDead() || hero.IsSummonMonster() || hero.IsCaptive()
                || !withGuards && hero.GetPropController().GetBool("guardHero"))
                continue;
            // The position measured along the direction of attack; the smallest is furthest back.
            // With attack along +Z, heroes at Z 4 and 6 give the one at 4. On a tie the first in
            // the list stays.
            var along = Vector3.Dot(attack, hero.Position);
            if (along < least)
                (rear, least) = (hero, along);
        }
        return rear;
    }

    /// <summary>
    /// Adds one cell depth for each row of the target: a hero of row 2 moves the point ahead by two
    /// cells. So the view needn't jump back when the rear hero changes to one of another row.
    /// </summary>
    protected override float Ahead(GameObject target) =>
        base.Ahead(target) + target.GetPropController().GetInt("formation_row") * GridManagerBase.GRID_SIZE_Z;

    protected override void UpdateCameraTransform(GameObject target)
    {
        base.UpdateCameraTransform(target);
        // Seen from the side, the last row reaches far to the left.
        var left = 1 + Slant * MathF.Max(0, MathF.Cos(m_cur.yaw * MathF.PI / 180));
        // Shifts along the camera's own X axis, whichever way it is turned. Yaw 0 gives 2.5, yaw
        // 60 gives 1.75, and from 90 to 270 it stays 1.
        m_camTransform.Position -= Vector3.Transform(Vector3.UnitX * left, m_camTransform.Rotation);
    }
}

/// <summary>Pans to one object and tells when it has arrived.</summary>
public sealed class CameraFollowObjectState(string name, CameraController camCtrl) : CameraFollowState(name, camCtrl)
{
    GameObject? m_go;
    bool m_triggered;

    CsCallbackFunc? complete_handler => m_statePs?.GetEventCallback("on_complete");

    public override void Start(JsonTree cfg)
    {
        base.Start(cfg);
        (m_triggered, m_followSpeed, m_go) = (false, 1.5f, cfg.GetGameObject("target"));
    }

    protected override GameObject? GetCameraTarget() => m_go.Alive();

    protected override void UpdateCameraTransform(GameObject target)
    {
        base.UpdateCameraTransform(target);
        // Compares squares, so arrival means within about 0.22. The base update runs before this
        // check, so the camera goes on following after it has reported.
        if (m_triggered || Vector3.DistanceSquared(m_lookat_pos, m_targetPos) >= 0.05f)
            return;
        m_triggered = true;
        complete_handler?.Invoke(XEvent.Empty);
    }
}

/// <summary>Watches the battle that goes on by itself behind the city's screens.</summary>
public sealed class CameraGuaJiState(string name, CameraController camCtrl) : CameraFollowState(name, camCtrl)
{
    GameObject? m_go;

    public override void Start(JsonTree cfg)
    {
        base.Start(cfg);
        (m_targetOffset, m_go) = (new(2, 6, 0), cfg.GetGameObject("target"));
    }

    /// <summary>
    /// A destroyed object gives null, so the base gets no target.
    /// </summary>
    protected override GameObject? GetCameraTarget() => m_go.Alive();
}
