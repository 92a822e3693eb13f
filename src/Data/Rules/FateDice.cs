namespace Crownmere;

/// <summary>What three dice say together: the name of a row in the table "fate_dice".</summary>
public static class FateDice
{
    public static string Read(IReadOnlyCollection<int> dice) => dice.Distinct().Count() switch
    {
        1 => "three",
        2 => "pair",
        _ => dice.Max() - dice.Min() == 2 ? "straight" : "any",
    };
}
