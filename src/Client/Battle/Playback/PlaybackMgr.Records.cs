namespace Crownmere;

/// <remarks>Shows again what was seen of a battle.</remarks>
public sealed partial class PlaybackMgr
{
    string m_viewPlaybackType = "";
    JsonTree? m_viewPlaybackData;

    JsonTree? SeenDeeds => m_viewPlaybackData?.GetSubJsonTree("playback_seq.stat");

    /// <param name="type">The game's state for it.</param>
    /// <param name="report">Holds the record as "playback_seq".</param>
    public void StartPlayback(string type, JsonTree report)
    {
        if (report.GetSubJsonTree("playback_seq") is not { } record)
        {
            UIMgr.instance.ShowMessage(NoRecord);
            return;
        }
        (m_viewPlaybackType, m_viewPlaybackData) = (type, report);
        // A tick lasts as long as it did in the battle, or the units would come late everywhere.
        var speeds = record.GetSubJsonTree("battle_scale") ?? JsonTree.Create("1", GameValue.Time_Scale_1);
        Start(type, Side(record, "1"), Side(record, "2"), Arena, record, new(OnPlaybackOver),
            JsonTree.Create("battle_scale", speeds), record: record);
    }

    public void PlaybackAgain() => StartPlayback(m_viewPlaybackType, m_viewPlaybackData ?? []);

    public void TestPlaybackArena() => ShowFile("arenaBattleSeq.txt");

    public void TestPlaybackMainline() => ShowFile("mainlineBattleSeq.txt");

    void ShowFile(string name)
    {
        var file = AppContext.BaseDirectory + "/src/battle_report_test/" + name;
        StartPlayback(GlobalManager.SN_PLAYBACK,
            !File.Exists(file) ? [] : JsonTree.Create("playback_seq", JsonTree.Parse(File.ReadAllText(file))));
    }

    /// <summary>A side with the units that it began with: the record tells of each, and the side's own data where it stood.</summary>
    static JsonTree Side(JsonTree record, string id)
    {
        var (side, units) = (new JsonTree(), new JsonTree());
        side.Merge(record.GetTree(id));
        // Models load in any order; the uids count up in the order of the line-up.
        foreach (var unit in Starters(record, id)
            .OrderBy(static unit => unit.GetString("uid").Length).ThenBy(static unit => unit.GetString("uid")))
        {
            unit.SetInt("lv", unit.GetInt("level"));
            // The strongest monster stands for its side.
            if (ConfigManager.GetConfig("monster", unit.GetString("id")) is not null)
                ObjectBuilder.CalMonsterProp(unit);
            foreach (var key in (ReadOnlySpan<string>)["hero_pos", "skin_id"])
                if (side.GetSubJsonTree($"{BattleConst.Heros}.{unit.GetString("id")}") is { } hero && hero.HaveOwnValue(key))
                    unit.SetInt(key, hero.GetInt(key));
            units.SetObject(unit.GetString("uid"), unit, onekey: true);
        }
        side.SetSubJsonTree(BattleConst.Heros, units);
        return side;
    }

    /// <summary>Copies of the units that came before the first tick. Those that are called later appear at a place of their own.</summary>
    static IEnumerable<JsonTree> Starters(JsonTree record, string side) =>
        record.GetSubJsonTreeList("seq").Select(PlaybackRecorder.Decode)
            .TakeWhile(static entry => entry.GetInt("tick") == 0)
            .Where(entry => entry.GetString("record_type") == "xobject" && entry.GetString("master") == side
                && entry.GetFloatList("pos").All(static at => at == 0))
            .Select(static entry => entry.GetSubJsonTree("ps")!.Clone());
}
