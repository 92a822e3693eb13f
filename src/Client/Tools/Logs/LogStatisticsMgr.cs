using System.Collections.Concurrent;
using Google.Protobuf;
using Google.Protobuf.Reflection;

namespace Crownmere;

/// <summary>
/// Counts what goes to the server, and times the requests that the table "log_statistics" names. Slow answers get a line in the log.
/// </summary>
public static class LogStatisticsMgr
{
    /// <summary>The sender's clock in a message, which comes back with its answer.</summary>
    const string Stamp = "cqid";

    const string SentAt = "record_time";

    static readonly ConcurrentDictionary<string, Use> s_uses = [];

    /// <summary>The table is read when the player is at home; until then nothing is timed.</summary>
    static volatile Watch s_watch = new([], [], 0);

    public static int Milliseconds => (int)(Time.RealNow * 1000 % int.MaxValue);

    static bool IsOnMap => UIMgr.instance.Alive()?.IsUIActive("WorldMapUI") == true;

    public static void Init()
    {
        var table = ConfigManager.GetTable("log_statistics");
        var answers = table.GetTree("TcpResponseDic");
        s_watch = new([.. table.GetStringList("HttpRequest")],
            answers.GetKeys().ToDictionary(short.Parse, answer => (short)answers.GetInt(answer)), table.GetInt("pingLimit", 200));
    }

    public static bool IsHttpRecordRequest(string method) => s_watch.Actions.Contains(method);

    /// <summary>Notes when a request leaves, if its time counts.</summary>
    public static void StampRequest(string method, JsonTree postdata)
    {
        if (IsHttpRecordRequest(method))
            postdata[SentAt] = Milliseconds;
    }

    public static void AddHttpCount(string method) => UseOf(method).Count++;

    /// <param name="method">The action that was answered.</param>
    /// <param name="postdata">What was sent.</param>
    public static void SetHttpRequestInfo(string method, JsonTree postdata)
    {
        if (IsHttpRecordRequest(method))
            Note("http", method, Milliseconds - postdata.GetInt(SentAt));
    }

    public static bool IsTcpRecordRequest(short sendId) => s_watch.Answers.ContainsValue(sendId) && IsOnMap;

    public static void StampMessage(short sendId, JsonTree data)
    {
        if (IsTcpRecordRequest(sendId))
            data[Stamp] = Milliseconds;
    }

    public static void StampMessage(short sendId, IMessage message)
    {
        if (IsTcpRecordRequest(sendId))
            StampOf(message)?.Accessor.SetValue(message, Milliseconds);
    }

    public static void AddTcpCount(short msgNo) => UseOf(NameOf(msgNo)).Count++;

    /// <summary>Takes in an answer, which other threads read.</summary>
    public static void SetTcpResponseInfo(short recvId, JsonTree data, int recvTime)
    {
        if (!s_watch.Answers.ContainsKey(recvId))
            return;
        var sent = data["info"] is IMessage message ? StampOf(message)?.Accessor.GetValue(message) as int? ?? 0 : data.GetInt(Stamp);
        if (sent > 0)
            Note("tcp", NameOf(recvId), recvTime - sent);
    }

    /// <summary>What was used most comes first.</summary>
    public static List<string> Summary() => [.. s_uses.OrderByDescending(static use => use.Value.Count)
        .Select(static use => $"{use.Value.Count} × {use.Key}"
            + (use.Value.Timed == 0 ? "" : $", {use.Value.Total / use.Value.Timed} ms"))];

    static string NameOf(short msgNo) => MessageRegistry.NameOf(msgNo) is { Length: > 0 } name ? name : $"{msgNo}";

    static FieldDescriptor? StampOf(IMessage message) =>
        message.Descriptor.FindFieldByName(Stamp) is { IsRepeated: false, FieldType: FieldType.Int32 } field ? field : null;

    static Use UseOf(string name) => s_uses.GetOrAdd(name, static _ => new());

    static void Note(string line, string name, int elapsed)
    {
        var use = UseOf(name);
        (use.Timed, use.Total) = (use.Timed + 1, use.Total + elapsed);
        if (elapsed >= s_watch.Limit)
            GlobalManager.Log($"{line}: {TimeMgr.instance.GetTimeStamp()} {name} {elapsed}ms");
    }

    /// <param name="Actions">The requests that are timed.</param>
    /// <param name="Answers">The numbers of messages that are timed, each with that of its request.</param>
    /// <param name="Limit">Milliseconds from which on an answer is slow.</param>
    sealed record Watch(HashSet<string> Actions, Dictionary<short, short> Answers, int Limit);

    sealed class Use
    {
        public int Count { get; set; }

        public int Timed { get; set; }

        public long Total { get; set; }
    }
}
