namespace Crownmere;

/// <summary>Gifts for a player who stays a while, who comes back, and who rises.</summary>
public static class VisitGifts
{
    /// <summary>The kinds, in this order.</summary>
    public const int Online = 1, Login = 2, Level = 3;

    /// <summary>How far one is, its "get".</summary>
    public const int Ready = 1, Awaited = 2, Had = 3;
}
