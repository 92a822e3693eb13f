namespace Crownmere;

/// <summary>Lets its unit take part of the damage meant for the sender.</summary>
public sealed class DamageTransferEffect(JsonTree prop) : HitEffect(prop)
{
    protected override GameObject? Fighter => sender.Alive();

    protected override void OnHit(DamageCalContext hit, GameObject? attacker)
    {
        if (master.IsNullOrDead())
            return;
        var taken = (int)MathF.Floor(Math.Min(hit.value, LevelValue * hit.value));
        hit.value -= taken;
        if (taken > 0)
            master.GetEffectController().NextFrame(_ => DoDirectDamage(master, taken, GetDamageType()));
    }
}
