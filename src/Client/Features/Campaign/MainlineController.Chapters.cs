namespace Crownmere;

/// <remarks>Chapters and levels by the tables, and what the player has of them.</remarks>
public sealed partial class MainlineController
{
    /// <summary>The "type" of ordinary chapters.</summary>
    public const int Normal = 1;

    const int BossRewardTaken = 2;

    /// <summary>The level that was won last, until the city has shown what that changed there.</summary>
    readonly HashSet<string> m_barrierPassRecently = [];

    /// <summary>The player let the last level begin by itself, and the next one shall do so too.</summary>
    public bool is_auto_battle { get; set; }

    static JsonTree Levels => ConfigManager.GetTable("barrier");

    public static int GetLevelSort(JsonTree levelCfg) => levelCfg.GetInt("sort");

    public static string? GetBarrierIdBySort(int sort) => Levels.GetKeys().Find(id => GetSortByBarrierId(id) == sort);

    public int GetLastLevelSort() => GetSortByBarrierId(GetLatestLevel());

    /// <summary>The first chapter that isn't done, as "id" and its row "chapter"; the last one when all are.</summary>
    public JsonTree GetLatestChapter()
    {
        var chapters = JudgeMode(Normal);
        var id = chapters.GetKeys().Find(chapter => !IsChapterAllPass(chapter)) ?? chapters.GetKeys()[^1];
        return JsonTree.Create("chapter", chapters.GetSubJsonTree(id), "id", id);
    }

    /// <summary>The chapters of a kind; 1 are the ordinary ones.</summary>
    public static JsonTree JudgeMode(int type)
    {
        var chapters = new JsonTree();
        foreach (var (id, chapter) in ConfigManager.GetTable("barrier_chapter").Rows)
            if (chapter.GetInt("type") == type)
                chapters[id] = chapter;
        return chapters;
    }

    public static string GetChapterType(string chapterID) => IsElite(chapterID) ? "elite" : "normal";

    /// <summary>Whether this is a chapter for veterans, or a level of one.</summary>
    public static bool IsElite(string id) => id.StartsWith("CPE") || id.StartsWith("BRE");

    public static List<string> GetLevelIDs(string chapterID) => [.. s_chapterLevelMap.GetValueOrDefault(chapterID, [])];

    /// <summary>
    /// Whether the player can fight a level: one that he has won, or his next one. A veterans' level opens when he has won the one that
    /// it needs.
    /// </summary>
    public bool IsLevelActive(string levelID) => GetLevelCfg(levelID) is { } level
        && (IsElite(levelID) ? IsPassLevel(level.GetString("need")) : GetLevelSort(level) <= Math.Max(0, GetCurLevelSort()) + 1);

    /// <summary>The puzzle that follows a level.</summary>
    public static JsonTree? GetJieMiCfg(string levelIndex) => ConfigManager.GetConfig("jiemi_reward", JieMiKey(levelIndex) ?? "");

    public static string? GetJieMiUIName(string levelIndex) => JieMiKey(levelIndex) is { } key ? $"PhyGame_{key}UI" : null;

    public bool IsBarrierPassRecently(string barrierID) => m_barrierPassRecently.Contains(barrierID);

    public void ClearBarrierPassRecently() => m_barrierPassRecently.Clear();

    /// <summary>Notes a level of the chain as won.</summary>
    public void SetLevelPassData(string levelID)
    {
        if (IsElite(levelID) || IsPassLevel(levelID))
            return;
        Player.UpdatePropertySet(new() { ["dungeonView.dungeon"] = levelID });
        FunnelManager.PassBarrier(levelID);
    }

    /// <summary>Notes how well a level has been won, if it never went better.</summary>
    void SetLevelStar(string levelID, int star)
    {
        if (star > Player.GetInt($"dungeonView.star.{levelID}"))
            Player.UpdatePropertySet(new() { [$"dungeonView.star.{levelID}"] = star });
    }

    /// <summary>Counts victories in a level that was won before. There are only so many a day.</summary>
    void CountVictories(string levelID, int times) => Player.UpdatePropertySet(new()
    {
        [$"dungeonView.dayoff.no_.{levelID}.num"] = Player.GetInt($"dungeonView.dayoff.no_.{levelID}.num") + times,
    });

    /// <summary>Notes the box that a chapter gives for a number of stars as taken.</summary>
    public void SetDungeonRewardData(string chapterID, int star) => Player.UpdatePropertySet(new()
    {
        [$"dungeonView.box.{(IsElite(chapterID) ? "el_" : "no_")}.{chapterID}.{star}"] = 1,
    });

    /// <summary>Whether the present for a level's boss waits to be taken.</summary>
    public bool HasBossReward(string levelID) =>
        IsPassLevel(levelID) && Player.GetInt($"dungeonView.boss_reward.{levelID}") != BossRewardTaken
            && ConfigManager.GetConfig("barrier_reward", levelID)?.IsSubJsonTree("boss_reward") == true;

    /// <summary>Notes the present for a level's boss as taken.</summary>
    public void SetDungeonRewardBossData(string levelID) =>
        Player.UpdatePropertySet(new() { [$"dungeonView.boss_reward.{levelID}"] = BossRewardTaken });

    public int GetPlayerResigterTime() => Player.GetInt("reg_time"); // sic

    public bool isFirstLogin() => Player.GetInt("isFirstLogin") == 1;

    static string? JieMiKey(string level) => level == "" ? null
        : ConfigManager.GetTable("jiemi_reward").FirstOrDefault(row =>
            ((JsonTree)row.Value!).GetString("trigger") == level).Key;
}
