/*
 * Strikes around a point at each pulse and sums up the results, which OnStop turns into a number
 * for later effects.
 */
namespace Crownmere;

/// <summary>Hurts or heals everyone around its unit several times. The effects that follow it may turn the damage into hp.</summary>
public sealed class DamageGenerateEffect(JsonTree prop) : PulseEffect(prop)
{
    Vector3? m_bonePos;
    int m_totalDamage;

    Vector3 Position => m_bonePos ?? master.Position;

    protected override void OnStart()
    {
        // A given offset is turned and scaled with the unit and then stays fixed; without one the
        // point follows the unit.
        if (prop.GetFloatList("bone_pos") is [var x, var y, var z])
            m_bonePos = master.Position + Vector3.Transform(new(x, y, z), master.Rotation) * master.LocalScale.X;
    }

    protected override void Pulse()
    {
        var units = FindAround(Position, prop.GetEnum<TARGET_CAMP>("target_camp"), prop.GetInt("num"));
        if (prop.GetInt("exclude_selft") == 1)
            units.Remove(master);
        ShowAt(Position, "hit_fx_id", sender);
        foreach (var unit in units)
            m_totalDamage += HurtOrHeal(unit, prop.GetFloat("depth", 1), ExtraDamage) ?? 0;
        // A second pass, so that everyone is struck before any effect is added.
        foreach (var unit in units)
            AddEffects(unit, "cast_effect");
    }

    protected override void OnStop()
    {
        var share = prop.GetFloat("percent");
        // HealEffect looks this key up through "last_effect_ctx": 0.5 of 301 gives 150.
        if (share > 0)
            prop.SetInt("heal_val", (int)(share * m_totalDamage));
    }
}
