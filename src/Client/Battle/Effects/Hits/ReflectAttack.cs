namespace Crownmere;

/// <summary>Strikes back at whoever hits its unit, a moment later.</summary>
public class ReflectAttack(JsonTree prop) : HitEffect(prop)
{
    protected override void OnHit(DamageCalContext hit, GameObject? attacker)
    {
        if (!attacker.IsNullOrDead() && IsEnemyBlow(hit, attacker) && prop.GetIntList("thorn_damage_type").Contains((int)hit.damageType))
            StrikeBack(attacker);
    }

    protected virtual void StrikeBack(GameObject enemy) => enemy.GetEffectController().NextFrame(_ =>
    {
        DoEffectDamage(enemy, prop.GetFloat("depth"), GetDamageType(), isAnswer: true);
        Tell(master, "flow_reflect_dmg");
    });
}

/// <summary>Strikes back with something that flies to the enemy first.</summary>
public sealed class MoNengYongDongEffect(JsonTree prop) : ReflectAttack(prop)
{
    protected override void StrikeBack(GameObject enemy) =>
        Send("hit_fx_id", master, master.Position, enemy, _ => ReturnBlow(enemy));

    void ReturnBlow(GameObject enemy)
    {
        if (!enemy.IsNullOrDead())
            base.StrikeBack(enemy);
    }
}
