namespace Crownmere.Server;

/// <summary>Prizes of which one is drawn, each as likely as its "odds" say.</summary>
public static class Lots
{
    /// <param name="prizes">One at least.</param>
    public static JsonTree Draw(IReadOnlyList<JsonTree> prizes, Random chance) =>
        Draw(prizes, static prize => prize.GetDouble("odds"), chance);

    /// <summary>Draws one of whatever has odds.</summary>
    public static T Draw<T>(IReadOnlyList<T> prizes, Func<T, double> oddsOf, Random chance) where T : class
    {
        var place = chance.NextDouble() * prizes.Sum(oddsOf);
        return prizes.FirstOrDefault(prize => (place -= oddsOf(prize)) < 0) ?? prizes[^1];
    }
}
