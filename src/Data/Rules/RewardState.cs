namespace Crownmere;

/// <summary>How far a reward is that a player takes himself.</summary>
public static class RewardState
{
    public const int NotYet = 0, Ready = 1, Taken = 2;
}
