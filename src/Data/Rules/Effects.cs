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
        {
            if (part?.GetSubJsonTree("effect") is not { } effects)
                continue;
            var whom = part.GetString("target_f");
            foreach (var (effect, _) in effects)
                sum.AddFloat($"{whom}_{effect}", effects.GetFloat(effect) * factor);
        }
        return sum;
    }
}
