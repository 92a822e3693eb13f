namespace Crownmere;

/// <summary>Lets a unit jump onto a place, slower on the way up, in replays.</summary>
public sealed class JumpAndAttackController : XBattleSmartBehaviour
{
    public void JumpAndAttack(Vector3 targetPos, float time, float fireAngle) => throw new NotImplementedException();
}
