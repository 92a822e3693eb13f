namespace Crownmere.Server;

/// <summary>Prizes of which one is drawn, each as likely as its "odds" say.</summary>
public static class Lots
{
    /// <param name="prizes">One at least.</param>
    public static JsonTree Draw(IReadOnlyList<JsonTree> prizes, Random chance)
    {
        var place = chance.NextDouble() * prizes.Sum(static prize => prize.GetDouble("odds"));
        return prizes.FirstOrDefault(prize => (place -= prize.GetDouble("odds")) < 0) ?? prizes[^1];
    }
}
