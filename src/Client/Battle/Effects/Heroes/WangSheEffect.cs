/*
 * Each pulse hits one random target and adds the damage to that target's sum in m_damage. After
 * the last pulse every target still alive sends its share back to the sender, and Finish counts
 * the returns until the effect can stop.
 */
namespace Crownmere;

/// <summary>Strikes targets of its attack at random. Then something flies back from each of them and heals the sender.</summary>
public sealed class WangSheEffect(JsonTree prop) : PulseEffect(prop)
{
    readonly List<GameObject> m_targets = prop.GetObject("targets") as List<GameObject> ?? [];
    readonly Dictionary<GameObject, int> m_damage = [];
    int m_finishCount;

    protected override void OnUpdate()
    {
        // Without targets there is nothing to draw from, and Finish would never be called to end
        // the effect.
        if (m_targets.Count == 0)
            Stop();
        else
            base.OnUpdate();
    }

    protected override void Pulse()
    {
        ShowAt(BodyPoint, "hit_fx_id", sender);
        var enemy = m_targets[GlobalManager.combatRandom.GetRangedInt(0, m_targets.Count - 1)];
        if (enemy.IsNullOrDead())
            return;
        var damage = DoEffectDamage(enemy, prop.GetFloat("depth", 1), GetDamageType()).value;
        m_damage[enemy] = m_damage.GetValueOrDefault(enemy) + damage;
        AddEffects(enemy);
    }

    /// <summary>The effect lasts until everything has flown back.</summary>
    protected override void OnLastPulse()
    {
        foreach (var enemy in m_targets)
        {
            // Dead targets send nothing back but must still be counted, or the effect would never
            // stop.
            if (enemy.IsNullOrDead())
                Finish();
            else
                Send("complete_fx_id", sender, enemy.Position, sender, _ => ComeBack(enemy));
        }
    }

    void ComeBack(GameObject enemy)
    {
        // Hits of 100 and 50 with "percent" 0.5 heal 75; a target never struck gives 0.
        var hp = (int)MathF.Round(prop.GetFloat("percent") * m_damage.GetValueOrDefault(enemy));
        if (hp > 0 && !sender.IsNullOrDead())
        {
            HealObject.GiveHp(SenderUID, sender, hp);
            Tell(sender, "flow_wangshe_heal_hp", $"{hp}");
        }
        Finish();
    }

    void Finish()
    {
        if (++m_finishCount == m_targets.Count)
            Stop();
    }
}
