namespace Crownmere;

/// <summary>Runs all attacks of the battle and keeps the ended ones for later use.</summary>
public sealed class AttackMgr : XBattleSmartBehaviour
{
    /// <summary>The kinds of attacks that skills name.</summary>
    static readonly Dictionary<string, Func<AttackController>> s_kinds = new()
    {
        ["general"] = static () => new GeneralAttackController(),
        ["fly"] = static () => new FlyAttackController(),
        ["fly_collider"] = static () => new FlyColliderAttackController(),
        ["fall"] = static () => new FallAttackController(),
        ["chain"] = static () => new ChainAttackController(),
    };

    readonly Dictionary<string, Stack<AttackController>> m_freeList = [];

    public static AttackMgr instance { get; private set; } = null!;

    /// <summary>The running attacks in the order in which they started.</summary>
    public List<AttackController> attackCtrls { get; } = [];

    protected override void Awake() => instance = this;

    public override void OnLogicFrameUpdate()
    {
        // An attack that ends takes itself off the list.
        for (var i = attackCtrls.Count - 1; i >= 0; i = Math.Min(i, attackCtrls.Count) - 1)
            attackCtrls[i].OnLogicFrameUpdate();
    }

    /// <summary>Starts an attack of the kind that the skill names.</summary>
    public AttackController? DoAttack(AttackContext cxt) => DoAttack(cxt, cxt.skillProp.GetString("attack_type"));

    public AttackController? DoAttack(AttackContext cxt, string attackType)
    {
        if (Alloc(attackType) is not { } attack)
            return null;
        attack.DoAttack(cxt);
        return attack;
    }

    /// <summary>Takes back an attack that has ended.</summary>
    public void Free(AttackController attack)
    {
        attackCtrls.Remove(attack);
        if (!m_freeList.TryGetValue(attack.attackType, out var free))
            m_freeList[attack.attackType] = free = [];
        free.Push(attack);
    }

    /// <summary>Ends all attacks with the battle.</summary>
    public void ClearAllAttackObjects()
    {
        for (var i = attackCtrls.Count - 1; i >= 0; i = Math.Min(i, attackCtrls.Count) - 1)
            attackCtrls[i].AttackEnd();
        attackCtrls.Clear();
        m_freeList.Clear();
    }

    AttackController? Alloc(string attackType)
    {
        if (!s_kinds.TryGetValue(attackType, out var create))
        {
            GlobalManager.LogError("unknown attack type, attack type :" + attackType);
            return null;
        }
        var attack = m_freeList.TryGetValue(attackType, out var free) && free.TryPop(out var used) ? used : create();
        attackCtrls.Add(attack);
        return attack;
    }
}
