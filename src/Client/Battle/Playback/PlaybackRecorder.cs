using System.Text;

namespace Crownmere;

/// <summary>
/// Writes down all that is to be seen in a battle, tick by tick, so that it can be shown again; and packs what it takes to fight
/// the same battle again.
/// </summary>
public sealed partial class PlaybackRecorder : XSmartBehaviour
{
    /// <summary>Set when the time was up before anybody had won.</summary>
    internal const string Late = "late";

    /// <summary>The end shows only after the last blow has been seen.</summary>
    const int TicksBeforeResult = 15;

    List<JsonTree> m_recordSeqList = [];
    JsonTree m_playerData = new();
    JsonTree m_uidToKey = new();
    JsonTree m_keyToUid = new();

    static BattleState? Battle => GlobalManager.currentBattleState;

    public static string encodeKey(string key) => RecordKeys.Number(key);

    public static JsonTree Encode(JsonTree jt) => RecordKeys.Encode(jt);

    public static JsonTree Decode(JsonTree jt) => RecordKeys.Decode(jt);

    /// <summary>Begins a new record. One that was handed out keeps what it has.</summary>
    public void Clear() => (m_recordSeqList, m_playerData, m_uidToKey, m_keyToUid) = ([], new(), new(), new());

    public JsonTree GetPlayerData() => m_playerData;

    /// <summary>The battle to be shown again.</summary>
    public JsonTree GetSeqList()
    {
        var record = JsonTree.Create("seq", m_recordSeqList, "uids", m_keyToUid, "stat", CombatStatMgr.instance.GetCombatStat(),
            "scene", Battle!.context?.sceneName, "t", Battle.maxBattleTime, "seed", Battle.context?.randomSeed ?? 0,
            "battle_scale", BattleMgr.instance.battleUserInputMgr.userInput.GetSubJsonTree("battle_scale"));
        record.Merge(m_playerData);
        return record;
    }

    /// <summary>The battle to be fought again.</summary>
    public JsonTree GetPlaybackBattleData()
    {
        var context = Battle!.context!;
        return JsonTree.Create("user_input", BattleMgr.instance.battleUserInputMgr.userInput, "seed", context.randomSeed,
            "a_formation", string.Join(',', context.saveFormation ?? []), "playerdata", m_playerData, "t", context.maxBattleTime,
            "scene", context.sceneName, Late, Battle.IsTimeUp ? 1 : 0, "ver", BattleCodeVersionNo.core_version_string,
            "c_ver", VersionNo.core_version_string, "is_mb", 1);
    }

    /// <summary>All entries as text, to look at.</summary>
    public string GetStr() => m_recordSeqList.Aggregate(new StringBuilder(), (text, entry) => text.Append(entry)).ToString();

    /// <summary>Keeps who fought on a side, with heroes by their ids.</summary>
    public void RecordPlayerData(GameObject player)
    {
        var data = player.GetPropController().__GetJsonTree();
        var heroes = data.GetSubJsonTree("heros", JsonTree.Empty)!;
        var records = new JsonTree();
        foreach (var hero in heroes.ValuesList<JsonTree>())
            records.SetObject(hero!.GetString("id"), HeroRecord(hero), onekey: true);
        data.SetStringList("heros_sort", heroes.GetKeys());
        data.SetSubJsonTree("heros", records);
        m_playerData.SetSubJsonTree(GetMasterID(player), data);
    }

    static JsonTree HeroRecord(JsonTree hero) => JsonTree.Create("id", hero.GetString("id"), "hero_pos", hero.GetObject("hero_pos"),
        "quality", hero.GetInt("quality"), "star", hero.GetInt("star"), "awake_lv", hero.GetInt("awake_lv"),
        "guard_hero_effect", hero.GetSubJsonTree("guard_hero_effect"), "military_lv", hero.GetInt("military_lv"),
        "military", GetMilitaryData(hero.GetSubJsonTree("military")), "lv", hero.GetInt("lv"),
        "guard", hero.GetInt("guard"), "skin_id", hero.GetInt("skin_id"), "skills", hero.GetSubJsonTree("skills"));

    /// <summary>A hero's gear, without what only screens need.</summary>
    public static JsonTree? GetMilitaryData(JsonTree? military) => GetMilitaryData(military, "exp", "lv", "military_lv", "quality");

    internal static JsonTree? GetMilitaryData(JsonTree? military, params ReadOnlySpan<string> numbers)
    {
        if (military is null)
            return null;
        var kept = new JsonTree();
        foreach (var (key, value) in military)
        {
            if (value is not JsonTree piece)
                continue;
            var copy = JsonTree.Create("id", piece.GetString("id"), "unid", piece.GetString("unid"));
            foreach (var number in numbers)
                copy.SetInt(number, piece.GetInt(number));
            kept.SetObject(key, copy, onekey: true);
        }
        return kept;
    }

    /// <summary>Writes an entry down, except where a battle has no end or is a replay itself.</summary>
    public void RecordAction(string recordType, JsonTree jt)
    {
        if (Battle?.isNeedRecord == false)
            return;
        jt.SetString("record_type", recordType);
        jt.SetInt("tick", (Battle?.tickCount ?? 0) + (recordType == "result" ? TicksBeforeResult : 0));
        m_recordSeqList.Add(RecordKeys.Encode(jt));
    }
}
