/*
 * Times one cold reading of texts and tables, then hands small lookups to Meter for their time and
 * allocated bytes. The cold part can be measured just once per process, so it has to come first,
 * before anything else asks for a table or text.
 */
using System.Diagnostics;

namespace Crownmere.Bench;

/// <summary>Configuration tables: their first reading, as a player waits for it, and looking up rows afterwards.</summary>
public sealed class TableFigures : IFigures
{
    /// <summary>What is read between the start and the first city.</summary>
    static readonly string[] s_startTables =
    [
        "script_fix", "war_zone", "world_map", "ancient_monster", "effect_flow_tip", "misc", "css", "Atlas", "tolvar_rule",
        "f_funtion_unlock_h5", "building", "building_pos", "item", "hero", "soldier", "task_growth", "task_daily", "locale_num",
        "scene_camera",
    ];

    public IEnumerable<Figure> Measure()
    {
        GlobalManager.LogWriter = (_, _) => { };
        // Comes before the clock starts, so that what a first load sets up isn't counted as
        // reading texts.
        ResourceManager.Load<ZipText>("none");
        var start = Stopwatch.GetTimestamp();
        LocalizationMgr.LoadDictionary("English");
        Localization.Get("build_name_B1");
        var texts = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        foreach (var name in s_startTables)
            ConfigManager.GetConfig(name);
        // Runs on the same clock as the texts and includes them: 30 ms for texts and 70 ms for
        // tables show as 100.
        var all = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        yield return new("all English texts", texts, 50, "ms");
        yield return new("texts and tables of the start, first reading", all, 150, "ms");

        yield return new("looking up a table row", Meter.Nanoseconds(() => ConfigManager.GetConfig("building", "B1")), 200, "ns");
        yield return new("looking up a table row", Meter.AllocatedBytes(() => ConfigManager.GetConfig("tolvar_buff_type", "10_spd_march")),
            0, "bytes");
        yield return new("a text by its key", Meter.AllocatedBytes(() => Localization.Get("build_name_B1")), 0, "bytes");
    }
}
