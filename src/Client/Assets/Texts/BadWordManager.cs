/*
 * Judges a word in two steps: one publisher refuses empty words and those with a Chinese letter
 * outright, then some login channels test the word against a pattern from the bad_word table.
 */
using System.Text.RegularExpressions;

namespace Crownmere;

/// <summary>Refuses names and messages with words that a publisher doesn't allow.</summary>
public sealed partial class BadWordManager
{
    static readonly HashSet<string> s_strictPlatforms = ["dorn", "marlo", "yijie", "pellow"];

    Regex? m_filter;

    public static BadWordManager Instance { get; } = new();

    public bool isBadWord(string word)
    {
        if (UserPlatformMgr.instance.publisherName == "dorn" && (word == "" || ChineseLetter().IsMatch(word)))
            return true;
        var platform = UserPlatformMgr.instance.curLoginChannelID;
        // The && binds first: marlo is tested only in Chinese-S, the other listed channels in
        // every language.
        if (!s_strictPlatforms.Contains(platform) || platform == "marlo" && LocalizationMgr.language != "Chinese-S")
            return false;
        return Filter()?.IsMatch(word) ?? false;
    }

    /// <summary>None while the table has no pattern; then every word passes.</summary>
    Regex? Filter()
    {
        // A missing pattern isn't remembered, so the next call looks again.
        if (m_filter is null && ConfigManager.GetConfig("bad_word", "bad_word")?.GetString("words") is { Length: > 0 } words)
            m_filter = new(words, RegexOptions.IgnoreCase | RegexOptions.CultureInvariant);
        return m_filter;
    }

    [GeneratedRegex("[\u4e00-\u9fbb]")]
    private static partial Regex ChineseLetter();
}
