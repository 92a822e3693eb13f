/*
 * Extension methods that fetch a side's formation or a movement or hit controller from a game
 * object by component type, asking GetComponent anew on each call. The ! only quiets the compiler
 * and checks nothing at run time, so a null result would go on to the caller.
 */
namespace Crownmere;

public static partial class GameObjectComponentEx
{
    /// <summary>
    /// Meant for the object that stands for a whole side, such as m_aPlayer, and not for the units
    /// on its list.
    /// </summary>
    public static FormationController GetFormationController(this GameObject go) => go.GetComponent<FormationController>()!;

    public static MoveController GetMoveController(this GameObject go) => go.GetComponent<MoveController>()!;

    public static BounceController GetBounceController(this GameObject go) => go.GetComponent<BounceController>()!;

    public static ChargeController GetChargeController(this GameObject go) => go.GetComponent<ChargeController>()!;

    /// <summary>
    /// The lookup goes by the type CircleController; the method's name alone has the word Move.
    /// </summary>
    public static CircleController GetCircleMoveController(this GameObject go) => go.GetComponent<CircleController>()!;

    public static FrozenController GetFrozenController(this GameObject go) => go.GetComponent<FrozenController>()!;

    public static HiddenController GetHiddenController(this GameObject go) => go.GetComponent<HiddenController>()!;

    public static HitBackController GetHitBackController(this GameObject go) => go.GetComponent<HitBackController>()!;

    public static HitFlyController GetHitFlyController(this GameObject go) => go.GetComponent<HitFlyController>()!;

    public static JumpAndAttackController GetJumpAndAttackController(this GameObject go) => go.GetComponent<JumpAndAttackController>()!;

    public static LineController GetLineMoveController(this GameObject go) => go.GetComponent<LineController>()!;
}
