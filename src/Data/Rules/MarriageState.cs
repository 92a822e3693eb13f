namespace Crownmere;

/// <summary>How it stands with a grown child, its "Status".</summary>
public static class MarriageState
{
    public const int Free = 0, Proposing = 1, Married = 2;
}
