namespace Crownmere;

/// <summary>Heals its unit several times, spread over its time.</summary>
public sealed class HealEffect(JsonTree prop) : PulseEffect(prop)
{
    protected override void Pulse() =>
        DoEffectHeal(master, prop.GetFloat("depth", 1), GetIntInContext("heal_val") + (int)MathF.Round(LevelValue));

    /// <summary>A number of this effect or of the nearest one that led to it.</summary>
    int GetIntInContext(string key)
    {
        for (var context = prop; context is not null; context = context.GetSubJsonTree("last_effect_ctx"))
            if (context.ContainsKey(key))
                return context.GetInt(key);
        return 0;
    }
}
