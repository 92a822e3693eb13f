namespace Crownmere;

/// <summary>One heal: from the values of both units to the hp that it gives. Heals can't miss.</summary>
public sealed class HealObject(GameObject target, in HealContext healCxt)
{
    readonly HealContext m_context = healCxt;

    public GameObject? source => m_context.Striker.attacker;

    public GameObject target { get; set; } = target;

    public JsonTree? skillProp { get; set; } = healCxt.Striker.skillProp;

    /// <summary>What was healed; 0 until <see cref="DoHeal(float)"/>.</summary>
    public int cureValue { get; set; }

    /// <summary>A heal of an attack.</summary>
    public static HealContext GetHealContext(AttackContext attackCxt) => new() { Striker = attackCxt.Striker };

    public void DoHeal() => DoHeal(1);

    /// <summary>Heals. <paramref name="depth"/> scales the healer's attack.</summary>
    public void DoHeal(float depth)
    {
        if (target.IsNullOrDead() || !GlobalManager.isBattleStart)
            return;
        var avatar = target.GetAvatarController();
        if (target.GetPropController().GetBool("can_not_be_heal"))
        {
            avatar.FlowTextByID("flow_can_not_be_heal", "");
            return;
        }
        cureValue = m_context.directHealValue >= 1 ? m_context.directHealValue : Calculate(depth);
        GiveHp(m_context.Striker.attackerUID, target, cureValue);
        avatar.FlowTextByID("flow_cure", $"+{cureValue}");
    }

    /// <summary>Gives hp to a unit in the name of a healer.</summary>
    internal static void GiveHp(string healerUID, GameObject unit, int hp)
    {
        CombatStatMgr.instance.PushCombatHeal(healerUID, hp);
        unit.GetCombatController().HealHP(hp);
        GlobalManager.playbackRecorder.RecordHeal(unit);
    }

    int Calculate(float depth)
    {
        var values = (m_context.Striker with { skillProp = skillProp }).SumValues();
        var output = DamageObject.GetHealOutputRate(values.GetFloat("heal_output"));
        var input = target.GetCombatController().GetCombatProps().GetFloat("heal_input");
        var factor = Math.Max((input + 1) * (output + 1), 0);
        var spread = GlobalManager.combatRandom.Range(0.99f, 1.01f);
        var hp = (values.GetFloat("attack") * depth + values.GetFloat("skill_heal_add")) * factor * spread;
        JsonTree.FreeJsonTree(values);
        return (int)hp;
    }
}
