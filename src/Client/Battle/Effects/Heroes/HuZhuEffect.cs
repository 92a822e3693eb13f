namespace Crownmere;

/// <summary>Sends blows from the sender to the enemies around its unit, again and again.</summary>
public sealed class HuZhuEffect(JsonTree prop) : PulseEffect(prop, prop.GetFloat("interval"))
{
    protected override void Pulse()
    {
        foreach (var enemy in FindAround(BodyPoint, TARGET_CAMP.ENEMY, prop.GetInt("num")))
            Send("hit_fx_id", sender, sender.Alive()?.Position ?? master.Position, enemy,
                _ => DoEffectDamage(enemy, prop.GetFloat("depth", 1), GetDamageType()));
    }
}
