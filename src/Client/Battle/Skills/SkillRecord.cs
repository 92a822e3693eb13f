namespace Crownmere;

/// <summary>Reads the lists of trees in a skill's row, such as its visual effects.</summary>
public static class SkillRecord
{
    /// <summary>The trees under a key, in their order.</summary>
    public static IEnumerable<JsonTree> GetEntries(this JsonTree? skill, string key)
    {
        foreach (var (_, value) in skill?.GetSubJsonTree(key) ?? JsonTree.Empty)
            if (value is JsonTree entry)
                yield return entry;
    }
}
