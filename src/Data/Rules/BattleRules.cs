namespace Crownmere;

/// <summary>What client and server must agree on about the battles between alliances.</summary>
public static class BattleRules
{
    public const int BoxesOnPage = 3;

    /// <summary>The weeks of a season, and the days of each on which alliances raid each other and rest.</summary>
    public const int Weeks = 3, RaidDay = 6, RestDay = 7;

    /// <summary>What an alliance does just now: it collects points, raids its opponent, or has none and waits for the next week.</summary>
    public const int Plays = 0, Raids = 1, Waits = 2;

    /// <summary>Stands for every box that waits.</summary>
    public const int AllBoxes = 9999;

    /// <summary>The technologies that open the second page of boxes and the third one.</summary>
    static readonly string[] s_keys = ["", "UBT4", "UBT10"];

    /// <summary>The technology that a page of boxes waits for, the first page being 0; "" for none.</summary>
    public static string KeyOf(int page) => page >= 0 && page < s_keys.Length ? s_keys[page] : "";

    public static int PageOf(int box) => (box - 1) / BoxesOnPage;

    /// <summary>How much the technologies of a lord add to the points of a task.</summary>
    /// <param name="task">A row of the table "union_battle_task".</param>
    /// <param name="technologies">Those of the alliance battle, with their levels.</param>
    /// <param name="levelOf">The lord's level of each.</param>
    public static double BonusOf(JsonTree task, JsonTree? technologies, Func<string, int> levelOf) =>
        task.GetTree("tech_id").GetKeys().Where(id => levelOf(id) > 0)
            .Sum(id => technologies?.GetSubJsonTree($"{id}.{levelOf(id)}.buff_effect") is { Count: > 0 } effects
                ? effects.GetDouble(effects.GetKeys()[0]) : 0);
}
