namespace Crownmere;

public static partial class Game
{
    public static MainlineController Campaign => GlobalManager.main_actor.GetMainlineController();
}

public static partial class GameObjectComponentEx
{
    public static MainlineController GetMainlineController(this GameObject go) => go.GetComponent<MainlineController>()!;
}

/// <summary>The campaign: a chain of levels in chapters, each fought by a team of heroes against monsters.</summary>
public sealed partial class MainlineController : XActorBehaviour
{
    const string FirstLevel = "BR1_1";

    /// <summary>The levels of each chapter in their order.</summary>
    static readonly Dictionary<string, List<string>> s_chapterLevelMap = [];

    /// <summary>The chapter that the player is in.</summary>
    public string s_cur_chapter { get; set; } = "";

    /// <summary>Replaces the factors of all monsters while a developer tries levels out.</summary>
    public JsonTree levelDebugWaveFactor { get; } = [];

    JsonTree? m_mainlineProp => Player.GetSubJsonTree("dungeonView");

    public override void OnStart()
    {
        InitChapterLevelMap(ConfigManager.GetTable("barrier"));
        s_cur_chapter = m_mainlineProp?.GetString("chapter") ?? "";
        TakeTeam(Player.__GetJsonTree());
    }

    public static void InitChapterLevelMap(JsonTree barrierCfg)
    {
        s_chapterLevelMap.Clear();
        foreach (var (key, row) in barrierCfg.Rows)
        {
            var chapter = row.GetString("chapter");
            if (!s_chapterLevelMap.TryGetValue(chapter, out var levels))
                s_chapterLevelMap[chapter] = levels = [];
            levels.Add(key);
        }
    }

    /// <summary>A level's row; those of veteran chapters have a table of their own.</summary>
    public static JsonTree? GetLevelCfg(string levelID) => ConfigManager.GetConfig(IsElite(levelID) ? "barrier_elite" : "barrier", levelID);

    /// <summary>The last level that the player has won; empty before the first.</summary>
    public string GetCurrentLevel() => m_mainlineProp?.GetString("dungeon") ?? "";

    public static int GetSortByBarrierId(string barrierId) => GetLevelCfg(barrierId)?.GetInt("sort") ?? 0;

    /// <summary>The place of the last level won; -1 before the first.</summary>
    public int GetCurLevelSort() => GetCurrentLevel() is { Length: > 0 } last ? GetSortByBarrierId(last) : -1;

    public bool IsPassLevel(string levelID) =>
        IsElite(levelID)
            ? Player.GetInt("dungeonView.star." + levelID) > 0
            : GetCurrentLevel() != "" && GetCurLevelSort() >= GetSortByBarrierId(levelID);

    public bool IsChapterAllPass(string chapterID) =>
        s_chapterLevelMap.TryGetValue(chapterID, out var levels) && GetCurLevelSort() >= GetSortByBarrierId(levels[^1]);

    /// <summary>
    /// The level to fight next. Who still looks at an earlier chapter stays at the last level won, and after the last level
    /// of all there is no other.
    /// </summary>
    public string GetLatestLevel()
    {
        var last = GetCurrentLevel();
        if (GetLevelCfg(last) is not { } row)
            return FirstLevel;
        var next = row.GetString("next_id");
        return next == "" || s_cur_chapter != "" && GetLevelCfg(next)?.GetString("chapter") != s_cur_chapter ? last : next;
    }
}
