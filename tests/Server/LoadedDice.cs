namespace Crownmere.Tests.Server;

/// <summary>Dice that always fall the same way: 0 is the first of all chances, 0.999 the last.</summary>
public sealed class LoadedDice(double fall) : Random
{
    protected override double Sample() => fall;
}
