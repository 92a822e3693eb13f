namespace Crownmere;

/// <summary>What stands on the small map where armies have fought.</summary>
public static class BattleSign
{
    public const int Smoke = 1, Fire = 2;
}
