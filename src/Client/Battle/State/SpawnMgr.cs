/*
 * Reads the waves of an encounter from its row in the table "spawn" and answers questions about
 * them. The instance methods go through Waves, which builds an encounter's list on first use and
 * keeps it in m_spawns until Init clears it. The static methods read the table anew each time and
 * touch neither that store nor the grid.
 */
namespace Crownmere;

/// <summary>One wave of monsters.</summary>
public sealed class WaveConfig
{
    /// <summary>The cell of the field around which they line up.</summary>
    public int head_grid { get; set; } = -1;

    public List<ID_Count> hero_ids { get; init; } = [];

    /// <summary>Multiplies the growth of each monster.</summary>
    public JsonTree? monster_factor { get; init; }
}

/// <summary>The waves of monsters that each encounter of the table "spawn" brings.</summary>
public sealed class SpawnMgr
{
    /// <summary>
    /// Callers get these very lists and WaveConfig objects, so a head_grid set on one is seen by
    /// all later readers.
    /// </summary>
    readonly Dictionary<string, List<WaveConfig>> m_spawns = [];

    public static SpawnMgr instance { get; } = new();

    /// <summary>
    /// Head cells are worked out from the grid's reference position at first use, so a changed
    /// position only counts after this call.
    /// </summary>
    public void Init() => m_spawns.Clear();

    public int GetWaveCount(string spawn_id) => Waves(spawn_id).Count;

    /// <summary>One wave, counted from 0; one that doesn't exist is reported.</summary>
    public WaveConfig? GetSpawnList(string spawn_id, int wave_index)
    {
        var waves = Waves(spawn_id);
        if (wave_index >= 0 && wave_index < waves.Count)
            return waves[wave_index];
        GlobalManager.LogException(new ArgumentOutOfRangeException(nameof(wave_index), $"SpawnMgr GetSpawnList error spawn_id: {spawn_id}"),
            JsonTree.Create("spawn_id", spawn_id, "wave_index", wave_index, "lw", waves.Count));
        return null;
    }

    public int GetHeroCount(string spawn_id) => Waves(spawn_id).Sum(static wave => wave.hero_ids.Sum(static kind => kind.count));

    /// <summary>
    /// Needs an index from 0 to GetWaveCount - 1; unlike in GetSpawnList, any other throws.
    /// </summary>
    public int GetWaveDistHeadGridZ(string spawn_id, int wave_index)
    {
        GridManager.instance.GetGridXZ(Waves(spawn_id)[wave_index].head_grid, out _, out var z);
        return z;
    }

    public static bool IsSpawnNotConfigOrNull(string spawnID) =>
        ConfigManager.GetConfig("spawn", spawnID) is not { } row || Monsters(row, 1).Count == 0;

    /// <summary>How many of each monster all waves hold together.</summary>
    public static Dictionary<string, int> GetSpawnMonsterIDCountList(string spawnID)
    {
        var total = new Dictionary<string, int>();
        if (ConfigManager.GetConfig("spawn", spawnID) is not { } row)
            return total;
        // Stops at the first wave without monsters, or after nine. With 3 of a kind in wave 1 and
        // 2 in wave 2, its total is 5.
        for (var n = 1; n <= 9 && Monsters(row, n) is { Count: > 0 } wave; n++)
            foreach (var (id, count) in wave)
                total[id] = total.GetValueOrDefault(id) + count;
        return total;
    }

    static List<ID_Count> Monsters(JsonTree row, int wave) =>
        JsonTree.ToID_CountArray(JsonTree.ToStringArray(row.GetString($"wave_{wave}_heros")));

    List<WaveConfig> Waves(string spawn_id)
    {
        if (m_spawns.TryGetValue(spawn_id, out var known))
            return known;
        var waves = m_spawns[spawn_id] = [];
        var (row, grid) = (ConfigManager.GetRow("spawn", spawn_id), GridManager.instance);
        // A distance of 0, not an empty monster list, ends the waves. With the reference row at
        // 20, a distance of 12 puts the head cell in row 32 of the same column.
        for (var n = 1; row.GetInt($"wave_{n}_dist") is not 0 and var dist; n++)
            waves.Add(new()
            {
                head_grid = grid.ComposeGridID(grid.GetRefPosGX(), grid.GetRefPosGZ() + dist),
                hero_ids = Monsters(row, n),
                monster_factor = row.GetSubJsonTree($"wave_{n}_monster_factor"),
            });
        return waves;
    }
}
