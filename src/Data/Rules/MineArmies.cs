namespace Crownmere;

/// <summary>In the mine war heroes march alone and find their soldiers on the spot, of the best kinds that their lord can train.</summary>
public static class MineArmies
{
    const int Kinds = 5;

    static readonly string[] s_barracks = ["B7", "B8", "B9", "B10"];

    /// <summary>The level of a lord's barracks, by what stands in his city; 0 without any.</summary>
    public static int BarracksOf(JsonTree? buildings) => buildings?.Values.OfType<JsonTree>()
        .FirstOrDefault(static one => s_barracks.Contains(one.GetString("build_id")))?.GetInt("build_lv") ?? 0;

    /// <summary>Spreads an army over all kinds of soldiers.</summary>
    /// <param name="barracks">The level of the lord's barracks.</param>
    /// <param name="research">His levels of research.</param>
    /// <returns>How many of each, by their ids.</returns>
    public static JsonTree Spread(ITables tables, int barracks, JsonTree? research, int sum)
    {
        var (table, best) = (tables["soldier"], new Dictionary<int, string>());
        foreach (var id in table.GetKeys().Where(id => id.StartsWith('S') && table.GetInt(id + ".up_need_buildlv") <= barracks))
            if (!best.TryGetValue(table.GetInt(id + ".type"), out var known)
                || table.GetInt(id + ".up_need_buildlv") >= table.GetInt(known + ".up_need_buildlv") && IsStudied(id))
                best[table.GetInt(id + ".type")] = id;
        var army = new JsonTree();
        foreach (var (i, id) in best.Values.Index())
            if (sum / Kinds + (i < sum % Kinds ? 1 : 0) is > 0 and var count)
                army[id] = count;
        return army;

        bool IsStudied(string id) => table.GetString(id + ".need_tech") is not { Length: > 0 } study || table.GetInt(id + ".tech_lv") == 0
            || research?.GetInt(study) >= table.GetInt(id + ".tech_lv");
    }
}
