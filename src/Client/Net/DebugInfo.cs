using System.Globalization;

namespace Crownmere;

/// <summary>What the log and reports tell of the machine and of the line to the server.</summary>
public static partial class DebugInfo
{
    const double Minute = 60;

    static readonly Queue<(double Time, int Length)> s_received = [], s_sent = [];
    static int s_largest;

    /// <summary>Messages of the last minute.</summary>
    public static long socketLastMinuteNum => LastMinute(s_received).Count;

    /// <summary>Messages of the last minute that the game has sent.</summary>
    public static long socketLastMinuteSent => LastMinute(s_sent).Count;

    /// <summary>Their mean length in bytes.</summary>
    public static float socketLastMinuteAvgSize =>
        LastMinute(s_received) is { Count: > 0 } messages ? (float)messages.Average(static message => message.Length) : 0;

    /// <summary>The number of the largest message so far.</summary>
    public static int max_msgNo { get; private set; }

    public static string max_size => (s_largest / 1024).ToString("F2", CultureInfo.InvariantCulture);

    public static string GetHostInfo() => $"Crownmere {VersionNo.core_version_string} on {Device.Model}, .NET {Environment.Version}\n"
        + $"{Environment.ProcessorCount} cores, {Device.Megabytes} MB, language {DeviceLanguage.Code}";

    public static void AddMsgStat(bool send, int len, int msgNo)
    {
        LastMinute(send ? s_sent : s_received).Enqueue((Time.RealNow, len));
        if (!send && len > s_largest)
            (s_largest, max_msgNo) = (len, msgNo);
    }

    static Queue<(double Time, int Length)> LastMinute(Queue<(double Time, int Length)> messages)
    {
        while (messages.TryPeek(out var oldest) && oldest.Time < Time.RealNow - Minute)
            messages.Dequeue();
        return messages;
    }
}
