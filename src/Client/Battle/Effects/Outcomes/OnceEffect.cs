namespace Crownmere;

/// <summary>An effect that does one thing on its first step and is over.</summary>
public abstract class OnceEffect(JsonTree prop) : XObjectEffect(prop)
{
    protected abstract void Act();

    protected override void OnUpdate()
    {
        if (!master.IsNullOrDead())
            Act();
        Stop();
    }
}

/// <summary>Several effects in one, for its unit and for the sender.</summary>
public sealed class CompositeEffect(JsonTree prop) : OnceEffect(prop)
{
    protected override void Act()
    {
        AddEffects(master);
        AddEffects(sender, "attacker_attach_effect_id");
    }
}

/// <summary>Puts effects on its unit if that has a certain one already, which may be used up.</summary>
public sealed class DoIfHasFlagEffect(JsonTree prop) : OnceEffect(prop)
{
    protected override void Act()
    {
        var wanted = prop.GetString("condition_effect_id");
        var effects = master.GetEffectController();
        if (effects.GetEffectCount(wanted) == 0)
            return;
        AddEffects(master);
        if (prop.GetBool("is_remove_flag"))
            effects.RemoveEffects(wanted);
    }
}

/// <summary>Puts effects on its unit if that has less hp than the sender.</summary>
public sealed class WeiHeEffect(JsonTree prop) : OnceEffect(prop)
{
    protected override void Act()
    {
        if (!sender.IsNullOrDead() && master.GetCombatController().GetHP() < sender.GetCombatController().GetHP())
            AddEffects(master);
    }
}

/// <summary>Kills its unit if little of its hp is left.</summary>
public sealed class KillPercentEffect(JsonTree prop) : OnceEffect(prop)
{
    protected override void Act()
    {
        var combat = master.GetCombatController();
        if (sender.IsNullOrDead() || prop.GetFloat("percent") <= (float)combat.GetHP() / combat.GetMaxHP())
            return;
        base.FlowTip();
        DoDirectDamage(master, combat.GetHP(), GetDamageType());
    }

    // Only tells when it strikes.
    protected override void FlowTip() { }
}
