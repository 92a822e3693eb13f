/*
 * Looks a component up anew at each call; the "!" checks nothing at run time.
 */
namespace Crownmere;

public static partial class GameObjectComponentEx
{
    public static AnimationController GetAnimationController(this GameObject go) => go.GetComponent<AnimationController>()!;

    public static AvatarController GetAvatarController(this GameObject go) => go.GetComponent<AvatarController>()!;
}
