namespace Crownmere;

/// <summary>The parts of a season's theme that have rules of their own, by their numbers.</summary>
public static class ThemePart
{
    public const string Visits = "6", Pictures = "25", Fair = "27", Fate = "28", Pairs = "29", Days = "32";
}
