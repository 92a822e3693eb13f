namespace Crownmere;

/// <summary>How far the game of pairs is, its "status".</summary>
public static class PairGame
{
    public const int Choosing = 0, Ready = 1, Playing = 2, Over = 3;
}
