namespace Crownmere;

/// <summary>The offer of two alliances to become one.</summary>
public static class MergerRules
{
    /// <summary>What was offered, in one word: whoever answers says so what he has read.</summary>
    /// <param name="leader">Who shall lead both.</param>
    /// <param name="name">The alliance whose name both shall have.</param>
    public static string Terms(string leader, string name) => $"{leader} {name}";
}
