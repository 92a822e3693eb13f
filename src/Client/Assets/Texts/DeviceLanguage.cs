using System.Runtime.InteropServices;
using System.Text;

namespace Crownmere;

/// <summary>The language that this device speaks.</summary>
public static partial class DeviceLanguage
{
    public const string Unknown = "Unknown";

    const string MacFoundation = "/System/Library/Frameworks/CoreFoundation.framework/CoreFoundation";
    const uint Utf8 = 0x08000100;

    /// <summary>Names of system languages and the codes under which the servers know them.</summary>
    static readonly Dictionary<string, string> s_codes = new()
    {
        ["Afrikaans"] = "af", ["Arabic"] = "ar", ["Basque"] = "eu", ["Belarusian"] = "be", ["Bulgarian"] = "bg", ["Catalan"] = "ca",
        ["Chinese"] = "zh", ["Czech"] = "cs", ["Danish"] = "da", ["Dutch"] = "nl", ["English"] = "en", ["Estonian"] = "et",
        ["Faroese"] = "fo", ["Finnish"] = "fi", ["French"] = "fr", ["German"] = "de", ["Greek"] = "el", ["Hebrew"] = "he",
        ["Hungarian"] = "hu", ["Icelandic"] = "is", ["Indonesian"] = "id", ["Italian"] = "it", ["Japanese"] = "ja", ["Korean"] = "ko",
        ["Latvian"] = "lv", ["Lithuanian"] = "lt", ["Norwegian"] = "nn", ["Polish"] = "pl", ["Portuguese"] = "pt", ["Romanian"] = "ro",
        ["Russian"] = "ru", ["SerboCroatian"] = "sr", ["Slovak"] = "sk", ["Slovenian"] = "sl", ["Spanish"] = "es", ["Swedish"] = "sv",
        ["Thai"] = "th", ["Turkish"] = "tr", ["Ukrainian"] = "uk", ["Vietnamese"] = "vi", ["ChineseSimplified"] = "zh",
        ["ChineseTraditional"] = "zh_tw",
    };

    /// <summary>Other codes that systems use.</summary>
    static readonly Dictionary<string, string> s_aliases = new()
    {
        ["zh"] = "ChineseSimplified", ["nb"] = "Norwegian", ["no"] = "Norwegian", ["hr"] = "SerboCroatian", ["bs"] = "SerboCroatian",
        ["iw"] = "Hebrew", ["in"] = "Indonesian",
    };

    static string? s_code;

    /// <summary>The system's own code, such as "de_AT". A test sets what it needs.</summary>
    public static string Code
    {
        get => s_code ??= Ask();
        set => s_code = value;
    }

    /// <summary>"German", "ChineseTraditional" or <see cref="Unknown"/>.</summary>
    public static string Name
    {
        get
        {
            var parts = Code.Split('_', '-', '.', '@');
            if (parts[0] == "zh" && parts.Any(part => part is "TW" or "HK" or "MO" or "Hant"))
                return "ChineseTraditional";
            return s_aliases.GetValueOrDefault(parts[0])
                ?? s_codes.FirstOrDefault(language => language.Value == parts[0]).Key
                ?? Unknown;
        }
    }

    /// <summary>The servers' code for a system language; "" for one they don't know.</summary>
    public static string ShortCode(string name) => s_codes.GetValueOrDefault(name, "");

    // The program runs without the culture data of the system, so the runtime doesn't know it. Windows and macOS are asked in which language
    // they show their own windows: dates may be written in the way of another land.
    static string Ask()
    {
        if (OperatingSystem.IsWindows())
        {
            Span<char> name = stackalloc char[85];
            return new(name[..Math.Max(0, LCIDToLocaleName(GetUserDefaultUILanguage(), ref name[0], name.Length, 0) - 1)]);
        }
        if (OperatingSystem.IsMacOS())
        {
            var name = new byte[85];
            var wishes = CFLocaleCopyPreferredLanguages();
            return CFArrayGetCount(wishes) > 0 && CFStringGetCString(CFArrayGetValueAtIndex(wishes, 0), name, name.Length, Utf8) != 0
                ? Encoding.UTF8.GetString(name).TrimEnd('\0') : "en";
        }
        foreach (var setting in (ReadOnlySpan<string>)["LC_ALL", "LC_MESSAGES", "LANG"])
            if (Environment.GetEnvironmentVariable(setting) is { Length: > 0 } code)
                return code is "C" or "POSIX" || code.StartsWith("C.", StringComparison.Ordinal) ? "en" : code;
        return "en";
    }

    [LibraryImport("kernel32")]
    private static partial ushort GetUserDefaultUILanguage();

    [LibraryImport("kernel32", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int LCIDToLocaleName(uint language, ref char name, int length, uint form);

    [LibraryImport(MacFoundation)]
    private static partial nint CFLocaleCopyPreferredLanguages();

    [LibraryImport(MacFoundation)]
    private static partial nint CFArrayGetCount(nint array);

    [LibraryImport(MacFoundation)]
    private static partial nint CFArrayGetValueAtIndex(nint array, nint index);

    [LibraryImport(MacFoundation)]
    private static partial byte CFStringGetCString(nint text, byte[] buffer, nint length, uint encoding);
}
