namespace Crownmere;

/// <summary>Reads the effects of gems and equipment from their tables.</summary>
static class Effects
{
    /// <summary>All effects of a row, each named after whom it helps and what it raises: "10_atk_a".</summary>
    public static JsonTree Sum(JsonTree? row)
    {
        var sum = new JsonTree();
        foreach (var (_, part) in row ?? JsonTree.Empty)
        {
            foreach (var (effect, _) in (part as JsonTree)?.GetSubJsonTree("effect") ?? JsonTree.Empty)
                sum.AddFloat($"{((JsonTree)part!).GetString("target_f")}_{effect}", ((JsonTree)part).GetFloat($"effect.{effect}"));
        }
        return sum;
    }
}
