namespace Crownmere;

/// <summary>All that is known about a hit before it lands.</summary>
public readonly record struct DamageContext()
{
    public Striker Striker { get; init; } = new();

    public DAMAGE_TYPE damageType { get; init; }

    /// <summary>A fixed damage. From 1 on it takes the place of the reckoned one.</summary>
    public int directDmgValue { get; init; }

    /// <summary>Damage added before anything multiplies it.</summary>
    public int addDmgValue { get; init; }

    /// <summary>
    /// Somebody strikes. What sits on its victim, such as poison, and what flies back at whoever has struck only hurts: nothing answers it.
    /// </summary>
    public bool isBlow { get; init; } = true;
}
