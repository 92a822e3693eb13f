namespace Crownmere;

/// <summary>All that is known about a heal before it is given.</summary>
public readonly record struct HealContext()
{
    public Striker Striker { get; init; } = new();

    /// <summary>A fixed heal. From 1 on it takes the place of the reckoned one.</summary>
    public int directHealValue { get; init; }
}
