using System.Globalization;
using System.Text.RegularExpressions;

namespace Crownmere;

/// <summary>Knows the game's languages, the one that the player chose, and its texts.</summary>
public sealed partial class LocalizationMgr
{
    public const string DEFAULT_LANGUAGE = "English";
    public const string DEFAULT_LANGUAGE_SHORT_CODE = "en";

    const string Preference = "Language";

    static readonly Dictionary<string, string> m_languageShortCodeDictionary = ShortCodes();

    static readonly JsonTree s_langs = new();
    static readonly TextBook s_texts = new();
    static string m_curLang = DEFAULT_LANGUAGE;
    static string m_lang_device = "";

    public static LocalizationMgr instance { get; } = new();

    /// <summary>The present language. Setting it remembers it; its texts come with <see cref="LoadDictionary"/>.</summary>
    public static string language
    {
        get => m_curLang;
        set
        {
            m_curLang = value;
            CultureInfo.CurrentCulture = LanguageCulture.Of(value);
            XUtil.ReadsPlainNumbers = value is "Arabic" or "Persian";
            PlayerPrefs.SetString(Preference, value);
        }
    }

    public static string languageShortCode => GetLanguageShortCode(m_curLang);

    /// <summary>The name of the device's language.</summary>
    public static string os_lang => DeviceLanguage.Name;

    /// <summary>The device's language as the servers know it.</summary>
    public static string os_lang_short
    {
        get
        {
            if (m_lang_device == "")
                CheckAndSetUserLanguage();
            return m_lang_device;
        }
    }

    public static string Get(string key)
    {
        if (s_texts.Find(key) is { } text)
            return text;
        if (!s_texts.IsEmpty && Key().IsMatch(key))
            Misses.Note("text", key);
        return key;
    }

    public static bool Exists(string key) => s_texts.Find(key) is not null;

    public static string GetLanguageShortCode(string l) => m_languageShortCodeDictionary.GetValueOrDefault(l, "");

    public static string GetZemLangID(string name) => GetLanguageShortCode(name).Replace('-', '_');

    /// <summary>The device's language as a language of the game, which the game may still lack.</summary>
    public static string GetSystemCurrentLanguage() => DeviceLanguage.Name switch
    {
        "Chinese" or "ChineseSimplified" => "Chinese-S",
        "ChineseTraditional" => "Chinese-T",
        DeviceLanguage.Unknown when GetDeviceLangCode().StartsWith("fa", StringComparison.Ordinal) => "Persian",
        var name => name,
    };

    public static string GetDeviceLangCode()
    {
        var isKnown = DeviceLanguage.Name != DeviceLanguage.Unknown;
        var code = isKnown ? GetLanguageShortCode(DeviceLanguage.Name) : DeviceLanguage.Code;
        GlobalManager.Log((isKnown ? "device lang code:" : "device lang code 2 :") + code);
        return code;
    }

    public static List<JsonTree> GetSupportedLanguageList() => [.. s_langs.Values.OfType<JsonTree>().Where(row => row.GetBool("support"))];

    public static bool IsSupportLanguage(string lang) => GetSupportedLanguageList().Exists(row => row.GetString("lang") == lang);

    /// <summary>Settles the language by the server's settings, the player's last choice and the device, and reads its texts.</summary>
    public static void Start()
    {
        foreach (var (name, _) in GameLanguages.All)
            s_langs[name] = JsonTree.Create("lang", name, "name", "s_" + name, "support", true);
        var supported = ResourceManager.serverConfig.GetStringList("support_langs");
        var refused = ResourceManager.serverConfig.GetStringList("not_support_langs");
        foreach (var name in s_langs.GetKeysArray())
            if (supported.Count > 0 ? !supported.Contains(name) : refused.Contains(name))
                s_langs.SetBool(name + ".support", false);

        SelectLanguage();
        LoadDictionary(language);
        UIFontMgr.SelectUIFont();
    }

    public static void LateStart() => LoadDictionary(language);

    /// <summary>Reads the texts of a language in place of the present ones. What it lacks is said in the standard language.</summary>
    public static void LoadDictionary(string lang)
    {
        s_texts.Read(lang == DEFAULT_LANGUAGE ? [lang] : [DEFAULT_LANGUAGE, lang]);
        if (s_texts.IsEmpty)
            GlobalManager.LogError("There are no texts in " + lang);
    }

    static Dictionary<string, string> ShortCodes()
    {
        var codes = new Dictionary<string, string> { ["Chinese"] = "zh" };
        foreach (var (name, code) in GameLanguages.All)
            codes.Add(name, code);
        return codes;
    }

    static void SelectLanguage()
    {
        var supported = GetSupportedLanguageList().ConvertAll(row => row.GetString("lang"));
        string?[] wishes = [PlayerPrefs.GetString(Preference), GetSystemCurrentLanguage(), DEFAULT_LANGUAGE];
        language = Array.Find(wishes, wish => supported.Contains(wish!)) ?? supported.FirstOrDefault(DEFAULT_LANGUAGE);
    }

    static void CheckAndSetUserLanguage()
    {
        var code = DeviceLanguage.Name == DeviceLanguage.Unknown ? GetDeviceLangCode() : DeviceLanguage.ShortCode(DeviceLanguage.Name);
        m_lang_device = code == "" ? DEFAULT_LANGUAGE_SHORT_CODE : code;
    }

    /// <summary>Many callers pass finished texts through here; a key is one word with a line or a capital in its middle.</summary>
    [GeneratedRegex(@"^\S*(_|[a-z][A-Z])\S*$")]
    private static partial Regex Key();
}
