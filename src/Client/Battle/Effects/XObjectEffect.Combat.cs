namespace Crownmere;

/// <remarks>What an effect does to units in the name of its sender: blows, heals and further effects.</remarks>
public partial class XObjectEffect
{
    /// <summary>The values with which the sender fights now, or its own ones when it is gone.</summary>
    protected JsonTree SenderValues => sender.Alive()?.GetCombatController().GetCombatProps() ?? prop.GetTree("attacker_naked_ncp");

    /// <summary>The sender with the values that he had then.</summary>
    Striker Sender => Striker.Behind(prop) with { skillProp = skillProp };

    protected string SenderUID => prop.GetString("attacker_uid");

    /// <summary>The kind that the effect's row names, else that of its skill.</summary>
    protected DAMAGE_TYPE GetDamageType()
    {
        if (prop.GetEnum<DAMAGE_TYPE>("damage_type") is not 0 and var own)
            return own;
        if (!skillProp.isEmpty)
            return skillProp.GetEnum<DAMAGE_TYPE>("damage_type");
        GlobalManager.LogError("bad damage type " + effectID);
        return DAMAGE_TYPE.PHYSICAL_ATTACK;
    }

    /// <summary>A blow with the sender's attack, scaled by <paramref name="depth"/>.</summary>
    protected DamageCalResult DoEffectDamage(
        GameObject? target, float depth, DAMAGE_TYPE dmg_type, int extra_dmg = 0, bool isAnswer = false) =>
        CombatController.DoDamage(target, new()
        {
            Striker = Sender, damageType = dmg_type, addDmgValue = extra_dmg, isBlow = target != master && !isAnswer,
        }, depth);

    /// <summary>A blow of a fixed size.</summary>
    protected void DoDirectDamage(GameObject? target, int directDmg, DAMAGE_TYPE dmg_type)
    {
        // One of no size would be reckoned from the sender's attack.
        if (directDmg >= 1)
            CombatController.DoDamage(target,
                new() { Striker = Sender, damageType = dmg_type, directDmgValue = directDmg, isBlow = target != master }, 1);
    }

    /// <summary>A blow of a fixed size, as if the unit had struck itself, so that it can't throw the blow back once more.</summary>
    protected void DoReflectDirectDamage(GameObject? target, int directDmg, DAMAGE_TYPE dmg_type)
    {
        if (directDmg >= 1)
            CombatController.DoDamage(target,
                new() { Striker = Sender with { attacker = target }, damageType = dmg_type, directDmgValue = directDmg }, 1);
    }

    /// <summary>Hurts an enemy of the sender or heals a friend, as far as the kind of damage allows. Gives the damage, if any.</summary>
    protected int? HurtOrHeal(GameObject unit, float depth, int extra_dmg = 0)
    {
        var kind = GetDamageType();
        if (kind == DAMAGE_TYPE.NONE)
            return null;
        if (unit.GetCombatController().camp != camp)
            return kind == DAMAGE_TYPE.HEAL ? null : DoEffectDamage(unit, depth, kind, extra_dmg).value;
        if (kind is not (DAMAGE_TYPE.PHYSICAL_ATTACK or DAMAGE_TYPE.MAGICAL_ATTACK))
            DoEffectHeal(unit, depth);
        return null;
    }

    protected void DoEffectHeal(GameObject? target, float depth, int direct_heal = 0) =>
        CombatController.DoHeal(target, new() { Striker = Sender, directHealValue = direct_heal }, depth);

    /// <summary>Damage that the skill's level adds to the sender's attack.</summary>
    protected int ExtraDamage => skillProp.isEmpty ? 0 : (int)MathF.Round(GetAddValue(prop, skillProp.GetInt("level")));

    /// <summary>Gives back hp that a unit has lost, and tells so.</summary>
    protected void Restore(GameObject unit, int hp, string tip, string text)
    {
        var combat = unit.GetCombatController();
        HealObject.GiveHp(SenderUID, unit, Math.Min(combat.GetMaxHP() - combat.GetHP(), hp));
        Tell(unit, tip, text);
    }

    /// <summary>Puts another effect on a unit, caused by the same sender. Gives its uid, or "" when there is none.</summary>
    protected string AddObjectEffectTo(GameObject? target, string effect_id)
    {
        if (target.IsNullOrDead())
            return "";
        var skill = ConfigManager.GetConfig("effect", effect_id)?.GetString("skill_id") is { Length: > 0 } skillID
            ? sender.Alive()?.GetCombatController().GetSkillProp(skillID) : null;
        return EffectBuilder.AddXObjectEffect(Sender with { skillProp = skill ?? skillProp }, target, effect_id, prop);
    }

    /// <summary>Puts all effects of a list in this effect's row on a unit.</summary>
    protected void AddEffects(GameObject? target, string key = "attach_effect_id")
    {
        foreach (var id in prop.GetStringList(key))
            AddObjectEffectTo(target, id);
    }
}
