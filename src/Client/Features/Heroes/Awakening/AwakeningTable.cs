namespace Crownmere;

/// <summary>What awakens in heroes, level by level.</summary>
public static class AwakeningTable
{
    /// <summary>The ids of an effect at different levels differ in so many signs at their end.</summary>
    const int Ending = 3;

    public static JsonTree Level(string awakeId, int level) => ConfigManager.GetRow("hero_gift_ur_lv", awakeId).GetTree($"{level}");

    public static JsonTree BuffsOf(string awakeId, int level) => Level(awakeId, level).GetTree("buff");

    public static JsonTree Buff(string id) => ConfigManager.GetRow("hero_gift_ur_buff", id);

    public static int GetAwakeMaxLevel(string awakeId) => ConfigManager.GetConfig("hero_gift_ur_lv", awakeId)?.Count ?? 0;

    /// <summary>The level that brings an effect; 0 when none does.</summary>
    public static int GetBuffAwakeLv(string awakeId, string buffId) =>
        Enumerable.Range(1, GetAwakeMaxLevel(awakeId)).FirstOrDefault(level => GetSimilarityBuffId(BuffsOf(awakeId, level), buffId) != "");

    /// <summary>The id that an effect has among others; "" when it isn't there.</summary>
    public static string GetSimilarityBuffId(JsonTree? nowLvBuff, string id) =>
        nowLvBuff?.GetKeys().Find(other => other.Contains(id[..^Math.Min(Ending, id.Length)], StringComparison.Ordinal)) ?? "";

    /// <summary>An effect as its lines say it: what it changes, and by how much.</summary>
    /// <param name="amount">Writes a value by its key.</param>
    public static string Describe(string buffId, Func<string, string> amount)
    {
        var row = Buff(buffId);
        var sign = row.GetInt("judge") == 1 ? " +" : " -";
        return string.Join('\n', row.GetTree("effect").GetKeys()
            .Select(key => Localization.Get($"buff_name_{row.GetString("target_f")}_{key}") + sign + amount(key)));
    }

    /// <summary>An effect's value, as a share.</summary>
    public static double Value(string buffId, string key, double factor) => factor * Buff(buffId).GetDouble("effect." + key);
}
