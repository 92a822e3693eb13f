/*
 * Runs one battle at a time for a game server and sends back what came out. OnInit reads the
 * settings and starts GetBattleDataLoop, which fetches a batch only while the queue is empty and
 * the status is Idle. OnRenderFrameUpdate takes a battle from the queue, and it ends in
 * OnBattleOver, GiveUp or SendVerNotMatch, which file an answer in battleResults under its
 * uni_key. CheckSendBattleResults posts the answers once the queue is empty, so a batch is
 * answered as a whole before the next is fetched.
 */
using System.Collections;

namespace Crownmere;

public enum enBattleServerStatus
{
    Idle,

    /// <summary>A battle runs.</summary>
    Busy,
}

/// <summary>
/// The game as a judge: asks a game server for battles that players report, fights each again without pictures, and answers who really
/// won.
/// </summary>
public sealed partial class BattleServerMgr : XSmartBehaviour
{
    /// <summary>
    /// Both are joined straight to httpUrl, so server_url must bring its own closing slash;
    /// m_queryNum follows the end of getUrl.
    /// </summary>
    const string getUrl = "proxy.php?method=ClientAction2.getAttackData&num=", setUrl = "proxy.php?method=ClientAction2.setAttackList";

    /// <summary>Fetched battles that wait for their turn.</summary>
    readonly Queue<JsonTree> m_battleData = new();

    JsonTree m_currentBattleData = JsonTree.Empty;

    string httpUrl = "", m_logFilePath = "";
    int m_queryNum, m_maxBattleTimes, m_battleTimes;
    float m_queryInterval = 1, m_battleMaxCostTime = 3;
    double m_nextGetDataTime, m_startBattleTime;

    /// <summary>Answers tell all about a battle, not only whether its result is true.</summary>
    public static bool isDebugMode { get; private set; }

    public static bool isLogReqDetail { get; private set; }

    public enBattleServerStatus status { get; private set; }

    /// <summary>Answers that wait to be sent, by the keys of their battles.</summary>
    public JsonTree battleResults { get; private set; } = new();

    static PlaybackRecorder Recorder => GlobalManager.playbackRecorder;

    /// <summary>Starts a program that does nothing else.</summary>
    public IEnumerator Begin()
    {
        yield return StartRoutine(ResourceManager.instance.ServerStartup(false));
        yield return StartRoutine(OnInit());
    }

    /// <summary>Takes up the settings and begins to ask for battles.</summary>
    public IEnumerator OnInit()
    {
        var config = ResourceManager.battleServerConfig;
        m_battleData.Clear();
        (httpUrl, m_queryNum) = (config.GetString("server_url"), config.GetInt("query_num"));
        m_queryInterval = config.GetInt("query_interval");
        m_battleMaxCostTime = config.GetFloat("battle_max_cost_time", 3);
        m_logFilePath = config.GetString("log_file_path");
        (m_maxBattleTimes, m_battleTimes) = (config.GetInt("max_battle_times"), 0);
        (isDebugMode, isLogReqDetail) = (config.GetBool("is_debug_mode"), config.GetBool("is_log_detail"));
        GlobalManager.defaultCacheClearInterval = config.GetInt("unload_unuse_res_interval");
        BattleMgr.instance.SetIsNoGraphics(true);
        // Done before the loop starts, so that no battle's time limit is spent on this loading.
        PreloadResources(!config.GetBool("is_close_preload_fx"));
        StartRoutine(GetBattleDataLoop());
        status = enBattleServerStatus.Idle;
        GlobalManager.Log("Battle Server Mode Start ok");
        yield break;
    }

    public IEnumerator GetBattleDataLoop()
    {
        GlobalManager.Log("GetBattleDataLoop start!");
        while (true)
        {
            if (Time.RealNow > m_nextGetDataTime)
            {
                // Set before the request, so the interval runs from its start and a failed fetch
                // isn't repeated in the very next frame. With an interval of 5 seconds and a reply
                // after 2, the next request may go out 3 seconds later.
                m_nextGetDataTime = Time.RealNow + m_queryInterval;
                if (m_battleData.Count == 0 && status == enBattleServerStatus.Idle)
                    yield return StartRoutine(Fetch());
            }
            yield return EndOfFrame.Instance;
        }
    }

    /// <summary>Starts the next battle, and gives up one that takes too long.</summary>
    public override void OnRenderFrameUpdate()
    {
        if (status == enBattleServerStatus.Busy)
        {
            // Real seconds, not battle ticks: with the default of 3, a battle begun at 100 is
            // given up in the first frame past 103.
            if (Time.RealNow - m_startBattleTime > m_battleMaxCostTime)
            {
                WriteLog("battle_time_out", JsonTree.Create("battle_data", m_currentBattleData));
                GiveUp("timeout");
            }
            return;
        }
        if (!m_battleData.TryDequeue(out var battle))
            return;
        m_currentBattleData = battle;
        if (!CanJudge(battle))
        {
            SendVerNotMatch(battle.GetString("uni_key"));
            // A refused battle can be the last of its batch, so sending is checked here too;
            // otherwise the answers of the others would lie until TakeBattles replaces
            // battleResults.
            CheckSendBattleResults();
            return;
        }
        (status, m_startBattleTime) = (enBattleServerStatus.Busy, Time.RealNow);
        // A battle that throws while it starts still gets an answer, and GiveUp sets the status
        // back to Idle, so the next frame goes on with the queue.
        try
        {
            // Each battle ends with pictures.
            BattleMgr.instance.SetIsNoGraphics(true);
            PlaybackMgr.instance.StartPlaybackBatteByPKData(battle, OnBattleOver);
        }
        catch (Exception ex)
        {
            WriteLog("start_battle_error", JsonTree.Create("e", ex.ToString()));
            GiveUp("start_battle_error");
        }
    }

    /// <summary>
    /// The count goes up and the answer is filed before CheckSendBattleResults runs: it compares
    /// the count with the limit, and it would send the batch without its last battle if the answer
    /// came later.
    /// </summary>
    public void OnBattleOver(XEvent e)
    {
        status = enBattleServerStatus.Idle;
        m_battleTimes++;
        var result = e.ps.GetString("result");
        LogDetail("battle finish:result" + result);
        Answer(isDebugMode ? Details(e.ps, result == "success") : JsonTree.Create("error", result == "success" ? "ok" : "error"));
        CheckSendBattleResults();
    }

    /// <summary>Sends all answers when no battle waits any more.</summary>
    public void CheckSendBattleResults()
    {
        if (m_battleData.Count > 0 || battleResults.IsEmpty())
            return;
        // A limit of zero means none. Only OnBattleOver counts, and only an empty queue gets this
        // far: with a limit of 10 and batches of 4 finished battles, the program ends after 12.
        var isLast = m_maxBattleTimes > 0 && m_battleTimes >= m_maxBattleTimes;
        LogDetail("send url:" + httpUrl + setUrl);
        var answer = JsonTree.Create("ver", BattleCodeVersionNo.core_version_string, "map", battleResults);
        // Quitting waits for the reply, whatever its error, so that the last answers aren't cut
        // off.
        SendMsg(JsonTree.Create("list", answer), (_, _, error, text) =>
        {
            LogDetail($"send battle result res:{text} error:{error}");
            if (isLast)
                GlobalManager.instance.Quit();
        });
        LogDetail("send battle result:" + battleResults.Count);
        // A new tree instead of a cleared one, as the request just posted may still hold the old.
        battleResults = new();
        if (isLast)
            GlobalManager.Log($"max battle times:{m_battleTimes}, wait for quit");
    }

    public void SendMsg(JsonTree data, Action<string, JsonTree, string, string?> handler) =>
        GlobalManager.http.Post(httpUrl + setUrl, data, handler, new Dictionary<string, string>());

    /// <summary>Other rules of battle, or a level that isn't known here, would give another result.</summary>
    public void SendVerNotMatch(string key) => battleResults.SetObject(key,
        JsonTree.Create("error", "ver_not_match", "ver", BattleCodeVersionNo.core_version_string), onekey: true);

    /// <summary>Adds a line to the log of the day.</summary>
    public void WriteLog(string errorCode, JsonTree? data)
    {
        var (now, line) = (DeviceClock.Now, JsonTree.Create("error", errorCode));
        if (data is not null)
            line.SetSubJsonTree("data", data);
        line.SetString("time", now.ToLongTimeString());
        // The path is put straight before the name, so a folder must end with its separator. Month
        // and day have no leading zeros.
        File.AppendAllText($"{m_logFilePath}battle_log_{now.Year}_{now.Month}_{now.Day}.log", line + Environment.NewLine);
    }

    IEnumerator Fetch()
    {
        var address = httpUrl + getUrl + m_queryNum;
        LogDetail($" req {address} {m_battleData.Count} {status}");
        var reply = this.StartCoroutine<GetResult>(GlobalManager.http.GetAsync(address));
        yield return reply.coroutine;
        if (reply.Value is { error: HttpController.Ok } got)
            TakeBattles(got.text);
        else
            GlobalManager.Log(reply.Value?.error ?? "");
    }

    /// <summary>
    /// A reply without info.pk_data changes nothing; one that can't be parsed is logged whole. An
    /// entry that is no tree is queued with its key alone; CanJudge refuses it for want of player
    /// data, so the server still gets an answer for it.
    /// </summary>
    void TakeBattles(string reply)
    {
        try
        {
            if (JsonTree.Parse(reply)?.GetSubJsonTree("info.pk_data") is not { } battles)
                return;
            battleResults = new();
            foreach (var (key, battle) in battles)
                m_battleData.Enqueue(battle as JsonTree ?? JsonTree.Create("uni_key", key));
            if (battles.Count > 0)
                LogDetail($"received data:{battles.Count} -> {m_battleData.Count}");
        }
        catch (Exception ex)
        {
            WriteLog("parse_data_error", JsonTree.Create("resData", reply, "e", ex.ToString()));
        }
    }

    /// <summary>
    /// A record needs the same core version and its player data. A Mainline battle also needs its
    /// level in the barrier table; other kinds skip that check. Each refusal is answered as
    /// "ver_not_match".
    /// </summary>
    static bool CanJudge(JsonTree battle) =>
        BattleCodeVersionNo.StringToInt(battle.GetString("replay.ver")) == BattleCodeVersionNo.core_version
        && battle.GetSubJsonTree("replay.playerdata") is not null
        && (battle.GetInt("pk_type") != (int)BattleMgr.enPkType.Mainline
            || ConfigManager.GetConfig("barrier", PlaybackMgr.LevelOf(battle)) is not null);

    /// <summary>Answers for a battle that has no result.</summary>
    void GiveUp(string error)
    {
        status = enBattleServerStatus.Idle;
        Answer(JsonTree.Create("error", error));
        CheckSendBattleResults();
    }

    void Answer(JsonTree result) => battleResults.SetObject(m_currentBattleData.GetString("uni_key"), result, onekey: true);

    /// <summary>
    /// Here "error" is "ok" even for a lost battle, unlike in the short answer: "winner", 1 or 2,
    /// and "result" tell how it ended. The current battle, its clock and the recorder are read, so
    /// this must run before the next battle starts.
    /// </summary>
    JsonTree Details(JsonTree over, bool isWon)
    {
        var battle = GlobalManager.currentBattleState!;
        return JsonTree.Create("error", "ok", "key", m_currentBattleData.GetString("uni_key"), "winner", isWon ? 1 : 2,
            "result", over.GetString("result"), "seed_count", over.GetObject("seed_count"), "battle_use_time", battle.useBattleTimeF,
            "frame_count", GlobalManager.battleTimeMgr.m_frameCount, "cost_time", Time.RealNow - m_startBattleTime,
            "battleLog", battle.GetBattleDebugInfo(), "loop_time", Time.RealNow, "playback_seq", Recorder.GetSeqList());
    }

    static void LogDetail(string line)
    {
        if (isLogReqDetail)
            GlobalManager.Log(line);
    }
}
