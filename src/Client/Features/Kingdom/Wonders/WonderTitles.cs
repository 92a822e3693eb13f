using System.Globalization;

namespace Crownmere;

/// <summary>What wonders give to those who hold them, in lines.</summary>
static class WonderTitles
{
    /// <summary>The gains of a wonder, each with the key of its name. An alliance that holds all of a kind gains more.</summary>
    /// <param name="id">The wonder.</param>
    /// <param name="isAlone">The alliance holds all of its kind.</param>
    /// <param name="kind">1 what it gives in any case, 2 what it gives when their land reaches it; 0 for both.</param>
    /// <param name="format">How a share is written: "0%" or "0.00%".</param>
    public static List<(string Key, string Line)> Gains(string id, bool isAlone, int kind = 0, string format = "0.00%")
    {
        var more = isAlone ? Math.Max(0, WorldController.GetWonderCfg(id)?.GetFloat("monopoly_effect") ?? 0) : 0;
        return [.. (WorldController.GetWonderTitleCfg(id) ?? JsonTree.Empty).Values.OfType<JsonTree>()
            .Where(entry => entry.GetInt("judge") == 1 && (kind == 0 || entry.GetInt("buff_effect", 1) == kind))
            .SelectMany(static entry => EffectLine.Of(entry).Take(1))
            .Select(line => (line.Key, $"{line.Name} +{(Convert.ToSingle(line.Value, CultureInfo.InvariantCulture) * (1 + more)).ToString(format, CultureInfo.CurrentCulture)}"))];
    }
}
