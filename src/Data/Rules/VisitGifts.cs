namespace Crownmere;

/// <summary>Gifts for a player who stays a while, who comes back, and who rises.</summary>
public static class VisitGifts
{
    /// <summary>How far one is, its "get".</summary>
    public const int Ready = 1, Awaited = 2, Had = 3;
}
