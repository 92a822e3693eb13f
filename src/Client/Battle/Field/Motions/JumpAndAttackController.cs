namespace Crownmere;

/// <summary>Lets a unit jump onto a place, slower on the way up, in replays. A blow on the way ends the jump.</summary>
public sealed class JumpAndAttackController : XBattleSmartBehaviour
{
    public void JumpAndAttack(Vector3 targetPos, float time, float fireAngle)
    {
        var top = Leap.Top(gameObject.Position, targetPos, fireAngle);
        gameObject.LookAtGroundPosition(targetPos);
        PathMotion.Start(gameObject, [top], time * 2 / 3, onEnd: () => PathMotion.Start(gameObject, [top, targetPos], time / 3));
    }
}
