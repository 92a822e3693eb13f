namespace Crownmere;

/// <remarks>The line to the servers.</remarks>
public sealed partial class GlobalManager
{
    public static HttpController http { get; set; } = null!;

    public static ZemBridge requestMgr { get; set; } = null!;

    /// <summary>The account that logs in: "login_platform_id", "userID", "userPW" and so on.</summary>
    public static JsonTree userInfo { get; set; } = new();

    /// <summary>The version of Android, which no desktop has.</summary>
    public static int GetSDKInt() => 0;

    /// <summary>The game is out of sight; its socket rests.</summary>
    public static bool isApplicationPause { get; set; }

    /// <summary>The player is paying in an outside browser.</summary>
    public static bool browser_paying { get; set; }

    /// <summary>How long the last heartbeat was on its way there and back, in milliseconds.</summary>
    public static int lastTcpPing { get; set; }

    public static long lastSendTime { get; set; }

    /// <summary>The way to the server alone, as far as both clocks agree.</summary>
    public static int lastC2s { get; set; }

    public static int lastS2c { get; set; }

    /// <summary>The mean of the last three heartbeats, in milliseconds.</summary>
    public static int averageTcpPing { get; set; }
}
