using System.Globalization;

namespace Crownmere;

/// <summary>
/// Puts mails into words. A line of a mail is the key of a text and what fills its places: keys again, or names and numbers.
/// </summary>
static class MailText
{
    /// <summary>The table that names what was bought.</summary>
    const string Packs = "payment_pc_h5";

    /// <summary>Letters that have no second line of their own.</summary>
    static readonly Dictionary<int, string> s_letters = new()
    {
        [3] = "mail_function_178", [4] = "mail_function_179", [5] = "mail_function_180", [6] = "mail_function_181",
    };

    public static string Key(JsonTree? line) => line?["key"] is string key ? key : line?.GetStringList("key").FirstOrDefault() ?? "";

    /// <summary>A text by its key. What is no key was written by somebody, and shows letter for letter.</summary>
    public static string Word(string key) => LocalizationMgr.Exists(key) ? LocalizationMgr.Get(key) : Markup.Escape(key);

    /// <summary>What fills the places of a line. "names" counts what stands there as it is; all else is a number or the key of a text.</summary>
    public static List<string> Words(JsonTree? line)
    {
        var names = line?.GetIntList("names") ?? [];
        return [.. (line?.GetStringList("replace") ?? []).Select((word, i) => names.Contains(i) ? Markup.Escape(word)
            : long.TryParse(word, out var number) ? XUtil.ToFormatString(number, 1) : Word(word))];
    }

    /// <summary>A text that leads somewhere.</summary>
    public static string Way(string text) => $"[u]{Tints.Link}{text}[-][/u]";

    /// <summary>A line with its places filled.</summary>
    public static string Line(JsonTree? line) => Line(line, Words(line));

    public static string Line(JsonTree? line, List<string> words) =>
        Key(line) is not { Length: > 0 } key ? "" : words.Count == 0 ? Localization.Get(key) : Localization.Get(key, [.. words]);

    /// <summary>What a mail is about, for its row in a list.</summary>
    public static string Title(JsonTree mail) => IsLetter(mail) ? Markup.Escape(Key(mail.GetSubJsonTree("preview1")))
        : Line(mail.GetSubJsonTree("preview1")) is { Length: > 0 } title ? title : Localization.Get("mail_function_1");

    /// <summary>The title of an open mail.</summary>
    public static string Heading(JsonTree mail) => Line(mail.GetSubJsonTree("preview1")) is { Length: > 0 } title ? title
        : Localization.Get(mail.GetInt("isKingMail") == 1 ? "mail_function_kingdom" : "mail_function_6");

    /// <summary>What an open letter is about: some kinds always say the same.</summary>
    public static string Subject(JsonTree letter) =>
        s_letters.TryGetValue(letter.GetInt("tp"), out var known) ? Localization.Get(known) : Subtitle(letter);

    public static string Subtitle(JsonTree mail)
    {
        var (line, kind) = (mail.GetSubJsonTree("preview2"), mail.GetInt("tp"));
        var (words, shown) = (line?.GetStringList("replace") ?? [], Words(line));
        return (Key(line), words) switch
        {
            (var text, _) when IsLetter(mail) => Markup.Escape(Markup.Strip(text)),
            ("", _) when mail.GetInt("type") == (int)EnumEmailType.OwnEmail && s_letters.TryGetValue(kind, out var known) =>
                Localization.Get(known),
            ("", _) => "",
            ("Maincity_1_96", [_, _]) => Line(line, [.. shown, Localization.Get("word_legion")]),
            (_, [_, var alliance, ..]) when mail.GetInt("content_arr.build_empty") == 1 =>
                Line(line, [(alliance.Length > 0 ? Markup.Escape($"[{alliance}]") : "") + shown[0]]),
            (_, [var pack, ..]) when MailKinds.Of(mail) == MailKind.Purchase => Line(line, [Pack(pack)]),
            ("Maincity_1_92", [var wonder, _]) => Line(line, [Wonder(wonder), shown[1]]),
            ("mail_Attack_lair8_1", [_]) => $"{Line(line, [])} {BuildingStars.Level(shown[0])}",
            _ => Line(line, shown),
        };
    }

    /// <summary>The third line. A single word in it is a name and no key.</summary>
    public static string Note(JsonTree mail) => mail.GetSubJsonTree("preview3") is not { } line ? ""
        : Line(line, line.GetStringList("replace") is [var name] ? [Markup.Escape(name)] : Words(line));

    /// <summary>The name of a pack that is sold for money.</summary>
    public static string Pack(string id) => ConfigManager.GetConfig(Packs, id) is { } pack ? Localization.Get(pack.GetString("name")) : "";

    public static string Wonder(string id) =>
        WorldController.GetWonderCfg(id) is { } row ? Localization.Get(row.GetString("name_key")) : Word(id);

    /// <summary>Lords write words and no keys.</summary>
    static bool IsLetter(JsonTree mail) => mail.GetInt("type") == (int)EnumEmailType.OwnEmail && mail.GetString("sender_name") != "";

    /// <summary>When a mail was sent, by the device's clock.</summary>
    public static string Date(JsonTree mail) =>
        XDateEx.UnixTimeStampToDateTime(mail.GetInt("date")).ToString("g", CultureInfo.CurrentCulture);
}
