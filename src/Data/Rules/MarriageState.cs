namespace Crownmere;

/// <summary>How it stands with a grown child, its "Status".</summary>
public static class MarriageState
{
    public const int Free = 0, Proposing = 1, Married = 2;

    /// <summary>Whom a lord asks to marry his child.</summary>
    public const int ToAllLords = 0, ToAllies = 1;

    /// <summary>Whose children he looks at.</summary>
    public const int OfAllies = 0, OfAllLords = 1;
}
