/*
 * Turns the summed values of both units into a pooled DamageCalContext, which DoDamage passes to
 * Land and then frees. A fixed damage skips the reckoning; otherwise the miss is settled first,
 * then the critical hit, then a small random spread. Adding, dropping or moving a draw from
 * combatRandom shifts all later ones.
 */
namespace Crownmere;

/// <remarks>What a hit is worth before effects change it. Chance is drawn in a fixed order, so that battles can be repeated.</remarks>
public sealed partial class DamageObject
{
    /// <summary>However strong the armour, this share gets through.</summary>
    const float LeastDefenceFactor = 0.05f;

    /// <summary>The share of a blow that a defence lets through.</summary>
    public static float ShareThrough(float attack, float defence)
    {
        // With a factor of 0.1, attack 1000 against defence 300 gives 100 / (100 + 300), so a
        // quarter gets through.
        var force = (ConfigManager.formula?.GetFloat("atk_c_factor", 0.1f) ?? 0.1f) * attack;
        var share = force / (force + defence);
        // Written so that nothing against nothing counts as the least, too.
        return share > LeastDefenceFactor ? share : LeastDefenceFactor;
    }

    DamageCalContext? Calculate(JsonTree s_cp, JsonTree t_cp, float depth)
    {
        // Attacks pass -1 here and so go on to the reckoning.
        if (m_context.directDmgValue >= 1)
            return DoDirectDamage();
        switch (dmg_type)
        {
            case DAMAGE_TYPE.PHYSICAL_ATTACK or DAMAGE_TYPE.PHYSICAL_AND_HEAL:
                return DoDamageCal(s_cp, t_cp, depth, phy: true);
            case DAMAGE_TYPE.MAGICAL_ATTACK or DAMAGE_TYPE.MAGICAL_AND_HEAL:
                return DoDamageCal(s_cp, t_cp, depth, phy: false);
            default:
                GlobalManager.LogError($"bad damage type {skillProp}");
                // On null DoDamage returns EMPTY, and nothing lands.
                return null;
        }
    }

    /// <summary>A fixed damage draws no chance: it neither misses nor strikes hard.</summary>
    DamageCalContext DoDirectDamage()
    {
        var hit = DamageCalContext.Allocate();
        hit.damageType = dmg_type;
        if (target.GetBehaviorController().isNoDirectDmg)
            Tell(target, "flow_no_direct_dmg");
        else
            hit.value = m_context.directDmgValue;
        return hit;
    }

    DamageCalContext DoDamageCal(JsonTree s_cp, JsonTree t_cp, float depth, bool phy)
    {
        var hit = DamageCalContext.Allocate();
        hit.damageType = dmg_type;
        if (IsMissed(s_cp, t_cp))
        {
            hit.type = DMG_RESULT.MISS;
            return hit;
        }
        var attack = s_cp.GetFloat("attack");
        var through = phy
            ? s_cp.GetFloat("physical_through") - t_cp.GetFloat("re_physical_through")
            : s_cp.GetFloat("magical_through") - t_cp.GetFloat("re_magical_through");
        // The clamp keeps resistance from raising defence above its own value: 0.5 against 0.2
        // leaves 0.3, which turns 300 into 210.
        var defence = t_cp.GetFloat(phy ? "physical_defense" : "magical_defense") * (1 - Math.Clamp(through, 0, 1));
        var factor = ShareThrough(attack, defence);

        var strength = 1f;
        if (IsCritical(s_cp, t_cp))
        {
            hit.type = DMG_RESULT.CRITICAL;
            // The value comes on top of a doubled hit: 0.5 makes it 2.5 times.
            strength = s_cp.GetFloat("critical_mult") + 2;
            CombatStatMgr.instance.PushCritNum(Striker.attackerUID, skillProp?.GetString("id") ?? "");
        }
        var spread = GlobalManager.combatRandom.Range(0.99f, 1.01f);
        // Depth scales only the attack, not the flat additions nor the share that gets through.
        var sum = attack * depth + s_cp.GetFloat("skill_damage_add") + m_context.addDmgValue;
        // A share of 0.25, a sum of 1100 and a strength of 2 make 550 before the spread.
        hit.value = (int)MathF.Round(factor * (sum * strength) * spread);
        return hit;
    }

    bool IsMissed(JsonTree s_cp, JsonTree t_cp)
    {
        var rate = GetMissRate(Math.Max(t_cp.GetFloat("miss") - s_cp.GetFloat("hit"), 0));
        // A unit with noMiss ends the test before the draw, so no random number is used.
        return !target.GetBehaviorController().noMiss && rate >= GlobalManager.combatRandom.value;
    }

    bool IsCritical(JsonTree s_cp, JsonTree t_cp)
    {
        var chance = DamageCrit.Allocate();
        (chance.crit, chance.skillProp) = (GetCriticalRate(s_cp.GetFloat("critical_attack") - t_cp.GetFloat("re_crit")), skillProp);
        // Listeners change the chance in place, so it is read back afterwards, and before Free
        // returns the object to the pool.
        Fire(target, "crit_modify", "damage_crit", chance, "attacker", source);
        var crit = chance.crit;
        DamageCrit.Free(chance);
        // A chance of 0 or less draws nothing.
        return crit > 0 && crit >= GlobalManager.combatRandom.value;
    }
}
