/*
 * Turns the plain name of a table into the name of the variant that is to be read. GetScriptName
 * asks the war zone rows first; when they give no name, the fixed endings for platform and map
 * decide. Those rows stand in a table themselves, so they are fetched by the lookup that leaves
 * war zones out. They stay in warZoneDic until ClearScript empties it, and the next lookup reads
 * them again.
 */
namespace Crownmere;

/// <remarks>Some tables have variants for a platform, a world map or a war zone; callers name the plain one.</remarks>
public sealed partial class ConfigManager
{
    const string WarZones = "war_zone";

    static readonly Dictionary<string, string> cfgNameVK = WithEnding("_VK",
    [
        "cross_task_reward", "battle_pass_lv_reward", "theme_theme_shop", "ancient_expedition_reward", "ancient_holy_store",
        "festival_daily_reward", "festival_dragon", "festival_dragon_gift", "festival_dragon_rank", "festival_dragon_target",
        "festival_draw", "festival_target", "festival_task_daily", "festival_task_target", "festival_task", "festival_token",
        "national_flag", "score_store",
    ]);

    static readonly Dictionary<string, string> newCfgName = WithEnding("_new", ["tolvar_wonder_coordinate", "tolvar_kingdom_title"]);
    static readonly Dictionary<string, string> oldCfgName = WithEnding("_old", ["tolvar_buff_type"]);
    /// <summary>
    /// Looked up after the _new names, so one key already carries that ending: on a new map with
    /// MAP_ID 2, tolvar_wonder_coordinate becomes tolvar_wonder_coordinate_new and then
    /// tolvar_wonder_coordinate_new_58.
    /// </summary>
    static readonly Dictionary<string, string> cfgName58 = WithEnding("_58", ["map_coordinate", "tolvar_wonder_coordinate_new"]);

    /// <summary>
    /// The key is the name in a row's war1 column, the value the whole row with its other zones.
    /// </summary>
    static readonly Dictionary<string, JsonTree> warZoneDic = [];
    static PropController? _propCtrl;

    public static string GetScriptName(string scriptName)
    {
        // A reading that brought no rows leaves this empty, so the next call tries again.
        if (warZoneDic.Count == 0)
            ReadWarZones();
        return warZoneDic.TryGetValue(scriptName, out var row) && WarZoneTable(scriptName, row) is { } table
            ? table
            : GetScriptNameExcludeWarZone(scriptName);
    }

    public static string GetScriptNameExcludeWarZone(string scriptName)
    {
        // Returns before the other endings, so this table gets none of them.
        if (scriptName == "task_daily")
            return GlobalManager.IS_NEW_MAP ? scriptName : "task_daily1";
        if (GlobalManager.PLATFORM_NAME == GlobalManager.PLATFORM_NAME_VK)
            scriptName = cfgNameVK.GetValueOrDefault(scriptName, scriptName);
        scriptName = (GlobalManager.IS_NEW_MAP ? newCfgName : oldCfgName).GetValueOrDefault(scriptName, scriptName);
        return GlobalManager.MAP_ID == 2 ? cfgName58.GetValueOrDefault(scriptName, scriptName) : scriptName;
    }

    /// <summary>The table of the war zone that the player's kingdom belongs to.</summary>
    static string? WarZoneTable(string name, JsonTree row)
    {
        _propCtrl = _propCtrl.Alive() ?? GlobalManager.main_actor?.GetPropController();
        if (_propCtrl is null)
        {
            Report("PropController is null");
            return null;
        }
        var zone = _propCtrl.GetInt("cross_zone", -1);
        if (zone == -1)
        {
            Report("cross_zone is null");
            return null;
        }
        // Zone 3 reads the column war3.
        var column = "war" + zone;
        if (row.GetString(column) is { Length: > 0 } table)
            return table;
        Report($"cross_zone:{name} - {column} is null");
        return null;
    }

    /// <summary>
    /// GetConfig must not be used here: it goes through GetScriptName, which would call this method
    /// again without end while warZoneDic is empty.
    /// </summary>
    static void ReadWarZones()
    {
        if (GetConfigExcludeWarZone(WarZones) is not { Count: > 0 } zones)
        {
            GlobalManager.LogError("table'war_zone' is null");
            return;
        }
        foreach (var (_, value) in zones)
        {
            // Of two rows with the same war1 the first stays; the later one is only reported.
            if (value is not JsonTree row || row.GetString("war1") is not { Length: > 0 } name)
                Report("table<war_zone> have null elements");
            else if (!warZoneDic.TryAdd(name, row))
                Report("table<war_zone> have multiple identical elements:" + name);
        }
    }

    static void Report(string problem) => GlobalManager.LogException(new InvalidOperationException(problem));

    static Dictionary<string, string> WithEnding(string ending, string[] names) => names.ToDictionary(name => name, name => name + ending);
}
