namespace Crownmere;

/// <summary>How it stands with a cart that brings minerals, its "status".</summary>
public static class MineralCart
{
    public const int Waiting = 1, OnItsWay = 2;

    /// <summary>What a player names in place of one cart who empties all.</summary>
    public const string All = "99";

    /// <summary>How many there can be.</summary>
    public const int Most = 4;

    /// <summary>How long a cart still needs.</summary>
    /// <param name="way">How long it needs at all.</param>
    public static long SecondsLeft(JsonTree cart, long way, long now) => cart.GetInt("status") switch
    {
        Waiting => way,
        OnItsWay => Math.Max(0, cart.GetInt64("end_time") - now),
        _ => 0,
    };

    /// <summary>The seals that save so many seconds: one for each hour that has begun.</summary>
    public static int Seals(long seconds) => (int)((Math.Max(0, seconds) + Span.Hour - 1) / Span.Hour);
}
