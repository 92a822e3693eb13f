namespace Crownmere;

/// <summary>How far a reward is that a player takes himself.</summary>
public static class RewardState
{
    /// <summary>What a player names in place of one reward who takes all that wait.</summary>
    public const string All = "9999";

    public const int NotYet = 0, Ready = 1, Taken = 2;
}
