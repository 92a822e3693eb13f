namespace Crownmere;

/// <summary>Looks up the research of alliances.</summary>
public static class UnionTechUtil
{
    /// <summary>A level of a field of research; none when it doesn't exist.</summary>
    public static JsonTree? GetTechItem(string techid, int lv) => (ConfigManager.GetConfig("union_technology") ?? JsonTree.Empty).Values
        .OfType<JsonTree>().FirstOrDefault(group => group.IsSubJsonTree(techid))?.GetSubJsonTree($"{techid}.{lv}");
}
