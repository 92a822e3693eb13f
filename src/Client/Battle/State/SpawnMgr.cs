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

/// <summary>The waves of monsters that each encounter brings.</summary>
public sealed class SpawnMgr
{
    public static SpawnMgr instance { get; } = new();

    public void Init() => throw new NotImplementedException();

    public int GetWaveCount(string spawn_id) => throw new NotImplementedException();

    public WaveConfig? GetSpawnList(string spawn_id, int wave_index) => throw new NotImplementedException();

    public int GetHeroCount(string spawn_id) => throw new NotImplementedException();

    public int GetWaveDistHeadGridZ(string spawn_id, int wave_index) => throw new NotImplementedException();

    public static bool IsSpawnNotConfigOrNull(string spawnID) => throw new NotImplementedException();

    /// <summary>How many of each monster all waves hold together.</summary>
    public static Dictionary<string, int> GetSpawnMonsterIDCountList(string spawnID) => throw new NotImplementedException();
}
