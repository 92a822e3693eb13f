namespace Crownmere;

/// <summary>How it stands with the boss that comes over a kingdom, his "fn".</summary>
public static class BossState
{
    public const int Awake = 1, Waiting = 2, Killed = 3, Escaped = 4;
}
