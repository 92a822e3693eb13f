using System.Reflection;
using System.Text.RegularExpressions;
using Google.Protobuf.Reflection;

namespace Crownmere;

/// <summary>Small helpers for numbers, texts, choices, ciphers and plane geometry.</summary>
public static partial class XUtil
{
    public static void Log(string str) => GlobalManager.Log($"{Time.Now:F2}-{str}");

    /// <summary>The device's Unix time in whole seconds, for addresses that must not be answered from a cache.</summary>
    public static long GetUnixTimeStamp() => (long)(DeviceClock.UtcNow - DateTime.UnixEpoch).TotalSeconds;

    public static string GetGUI(string text) => GuidPattern().Match(text).Groups[1].Value;

    /// <summary>The name that the protocol gives a value of one of its enumerations, or "" for an unknown value.</summary>
    public static string GetProtoEnumOriginalName(Enum val) =>
        val.GetType().GetField(val.ToString())?.GetCustomAttribute<OriginalNameAttribute>()?.Name ?? "";

    /// <summary>What servers call this kind of client. They know the desktop by the name of the phones.</summary>
    public static string GetRefPlatform() => "U3D_APP_ANDROID";

    /// <summary>Says of another player that he is here, or when he was last, if that may be shown.</summary>
    public static string GetOnlineDesc(bool isOnline, int lastLoginTime, bool showDetailTime) =>
        isOnline ? $"{Tints.Better}{Localization.Get("word_onLine")}[-]"
        : lastLoginTime == 0 || !showDetailTime ? Localization.Get("word_offLine")
        : ZemUnionController.GetTimeStr(lastLoginTime);

    [GeneratedRegex(@"guid: (\w+)")]
    private static partial Regex GuidPattern();
}
