namespace Crownmere;

/// <summary>Which children a training for all means: those who grow, the unmarried knights or the married ones.</summary>
public static class ChildKind
{
    public const int Growing = 1, Single = 2, Married = 3;
}
