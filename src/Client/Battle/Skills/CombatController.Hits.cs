/*
 * Applies a blow or heal to a unit and shows it. DoDamage and DoHeal skip the dead, play the
 * skill's hit effects through ShowHit, then let a DamageObject or HealObject settle the amount.
 * __DamageHP writes a settled hit's loss to the hp property and floats the number.
 */
namespace Crownmere;

/// <remarks>Blows and heals that reach the unit.</remarks>
public sealed partial class CombatController
{
    /// <summary>Strikes a unit once; <paramref name="depth"/> scales the blow.</summary>
    public static DamageCalResult DoDamage(GameObject? target, in DamageContext dmgCxt, float depth)
    {
        // A delayed strike can find that its target has died since it was queued.
        if (target.IsNullOrDead())
            return DamageCalResult.EMPTY;
        ShowHit(target, dmgCxt.Striker.attacker, dmgCxt.Striker.skillProp, "damage_fx_id", "damage_shake_fx_id");
        target.GetAvatarController().Flinch();
        var damage = DamageObject.AllocateDamage(target, dmgCxt);
        var result = damage.DoDamage(depth);
        // The damage object is given back here, so nothing may use it afterwards.
        DamageObject.FreeDamage(damage);
        return result;
    }

    public static HealObject? DoHeal(GameObject? target, in HealContext healCxt, float depth) =>
        target.IsNullOrDead() ? null : DoHeal(new HealObject(target, healCxt), depth);

    /// <summary>
    /// A skill with several hit times reuses one HealObject, so each strike checks the target
    /// again.
    /// </summary>
    public static HealObject? DoHeal(HealObject heal, float depth)
    {
        if (heal.target.IsNullOrDead())
            return null;
        ShowHit(heal.target, heal.source, heal.skillProp, "heal_fx_id", "heal_shake_fx_id");
        heal.DoHeal(depth);
        return heal;
    }

    /// <summary>Takes the damage of a settled hit from the hp and returns what is left.</summary>
    public int __DamageHP(DamageCalContext r)
    {
        var hp = GetHP();
        // Overkill doesn't count: with hp 30 and value 50, left is 0 and final_dmg_hp is 30.
        var left = Math.Max(hp - r.value, 0);
        r.final_dmg_hp = hp - left;
        if (left == hp)
            return left;
        m_propCtrl.SetInt("hp", left, true);
        var kind = r.damageType == DAMAGE_TYPE.PHYSICAL_ATTACK ? "physical" : "magical";
        // A critical physical hit gives flow_physical_critical_dmg_to_enemy; results other than
        // normal and critical drop the middle part, as in flow_physical_to_me.
        var strength = r.type switch { DMG_RESULT.NORMAL => "_dmg", DMG_RESULT.CRITICAL => "_critical_dmg", _ => "" };
        gameObject.GetAvatarController().FlowTextByID($"flow_{kind}{strength}_to_{(isMainPlayer ? "me" : "enemy")}", $"-{r.final_dmg_hp}");
        return left;
    }

    static void ShowHit(GameObject target, GameObject? source, JsonTree? skill, string fxKey, string shakeKey)
    {
        var avatar = target.GetAvatarController();
        if (skill?.GetString(fxKey) is { Length: > 0 } fx)
            avatar.AddFX(source, fx);
        if (CombatFreezeManager.instance.IsCombatFreezeState())
            avatar.ShowBeHitFlash();
        if (skill?.GetString(shakeKey) is { Length: > 0 } shake)
            ObjectBuilder.CreateFxEffect(JsonTree.Create("fx_id", shake));
    }
}
