namespace Crownmere;

/// <summary>Reads the effects of gems and equipment from their tables.</summary>
public static class Effects
{
    /// <summary>All effects of a row, each named after whom it helps and what it raises: "10_atk_a".</summary>
    /// <param name="factor">What strength and stars make of them.</param>
    public static JsonTree Sum(JsonTree? row, float factor = 1)
    {
        var sum = new JsonTree();
        foreach (var part in (row ?? JsonTree.Empty).ValuesList<JsonTree>())
            foreach (var effect in part?.GetSubJsonTree("effect")?.Keys ?? [])
                sum.AddFloat($"{part!.GetString("target_f")}_{effect}", part.GetFloat($"effect.{effect}") * factor);
        return sum;
    }
}
