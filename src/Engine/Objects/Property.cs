namespace Crownmere.Engine;

/// <summary>What properties do whose change has to be told.</summary>
static class Property
{
    /// <summary>Sets the value behind a property. True when it was another one before.</summary>
    public static bool Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return false;
        field = value;
        return true;
    }
}
