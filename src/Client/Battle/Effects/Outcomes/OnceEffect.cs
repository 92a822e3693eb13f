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

/// <summary>Puts effects on its unit if that has a certain one already.</summary>
public class XiangZhanEffect(JsonTree prop) : OnceEffect(prop)
{
    protected string Wanted => prop.GetString("condition_effect_id");

    protected override void Act()
    {
        if (master.GetEffectController().GetEffectCount(Wanted) > 0)
            OnFound();
    }

    protected virtual void OnFound() => AddEffects(master);
}

/// <summary>Puts effects on its unit if that has a certain one already, which it may use up.</summary>
public sealed class DoIfHasFlagEffect(JsonTree prop) : XiangZhanEffect(prop)
{
    protected override void OnFound()
    {
        base.OnFound();
        if (prop.GetBool("is_remove_flag"))
            master.GetEffectController().RemoveEffects(Wanted);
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
        FlowTip();
        DoDirectDamage(master, combat.GetHP(), GetDamageType());
    }
}
