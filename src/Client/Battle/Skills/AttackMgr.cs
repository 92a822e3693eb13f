namespace Crownmere;

/// <summary>Runs all attacks of the battle and keeps the ended ones for later use.</summary>
public sealed class AttackMgr : XBattleSmartBehaviour
{
    public static AttackMgr instance { get; private set; } = null!;

    /// <summary>The running attacks in the order in which they started.</summary>
    public List<AttackController> attackCtrls { get; } = [];

    protected override void Awake() => instance = this;

    /// <summary>Starts an attack of the kind that the skill names.</summary>
    public AttackController? DoAttack(AttackContext cxt) => throw new NotImplementedException();

    public AttackController? DoAttack(AttackContext cxt, string attackType) => throw new NotImplementedException();

    public void ClearAllAttackObjects() => throw new NotImplementedException();
}
