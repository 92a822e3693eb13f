namespace Crownmere;

/// <summary>How it stands with a cart that brings minerals, its "status".</summary>
public static class MineralCart
{
    public const int Waiting = 1, OnItsWay = 2;

    /// <summary>What a player names in place of one cart who empties all.</summary>
    public const string All = "99";

    /// <summary>How many there can be.</summary>
    public const int Most = 4;
}
