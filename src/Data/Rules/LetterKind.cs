namespace Crownmere;

/// <summary>To whom a letter goes, its "tp".</summary>
public static class LetterKind
{
    public const int Private = 1, ToAllies = 2;
}
