using System.Globalization;
using System.Text;

namespace Crownmere.Server;

/// <summary>Judges the names that players choose. Two that the eye can't tell apart are the same.</summary>
static class Names
{
    /// <summary>
    /// Signs of two names that are easily taken for each other, or are the other case. The first stands in the name that is wanted:
    /// "Max1" is none too many beside "Maxi", but nobody called "Max1" keeps others from being called "Maxi".
    /// </summary>
    static readonly string[] s_twins = ["iI", "Ii", "Il", "lI", "lL", "Ll", "1I", "I1", "1l", "l1", "0O", "O0", "1i", "5S", "8B"];

    /// <summary>What a glance at a name makes of its signs. The game's own names are protected that far.</summary>
    static readonly (string Sign, string Glance)[] s_glances =
        [("RN", "M"), ("VV", "W"), ("0", "O"), ("1", "I"), ("L", "I"), ("3", "E"), ("4", "A"), ("5", "S"), ("8", "B"), ("$", "S")];

    /// <summary>
    /// Where a lord or an alliance notes the names that were given up, and how long nobody else gets them: friends would take him for the
    /// one whom they know.
    /// </summary>
    const string Former = "former_names";
    const int Kept = 30 * Span.Day;

    /// <param name="others">The names that are no longer free.</param>
    public static int Judge(string name, int shortest, int longest, IEnumerable<string> others)
    {
        // Brackets would begin a colour, a link or a picture wherever the name is shown.
        if (name.Trim().Length < shortest || name.Length > longest
            || name.Any(static sign => char.IsControl(sign) || sign is '[' or ']' or '{' or '}')
            || name.EnumerateRunes().Any(Letters.IsDeviceEmoji) || Seen(name) is not { Length: > 0 } seen)
            return NameRules.Bad;
        return others.Any(other => AreAlike(seen, Seen(other))) ? NameRules.Taken : NameRules.Free;
    }

    /// <summary>The names that a lord or an alliance had until lately. Of alliances that have ended, the realm keeps them.</summary>
    /// <param name="but">Leaves out those of alliances to which this player belonged.</param>
    public static IEnumerable<string> FormerOf(Record owner, long now, string but = "") =>
        Lately(owner, now).Where(name => !name.GetStringList("of").Contains(but)).Select(static name => name.GetString("name"));

    /// <summary>A lord or an alliance gives up a name.</summary>
    /// <param name="of">Those who may use it again at once.</param>
    public static void GiveUp(Record owner, string name, long now, params List<string> of) =>
        owner.Notes.SetSubJsonTreeList(Former, [.. Lately(owner, now), JsonTree.Create("name", name, "time", now, "of", of)]);

    static List<JsonTree> Lately(Record owner, long now) =>
        owner.Notes.GetSubJsonTreeList(Former).FindAll(name => name.GetInt64("time") + Kept > now);

    /// <summary>Whether the eye can't tell a name that is wanted from another one. Both are as <see cref="Seen"/> gives them.</summary>
    public static bool AreAlike(string wanted, string other) => wanted.Length == other.Length
        && wanted.Zip(other).All(static pair => pair.First == pair.Second || s_twins.Contains($"{pair.First}{pair.Second}"));

    /// <summary>What a name looks like, in capitals but for the thin letters. Blanks and points count only without letters.</summary>
    public static string Seen(string name)
    {
        var seen = new StringBuilder();
        foreach (var letter in name.EnumerateRunes().Where(static letter => !Letters.IsBlank(letter)).Select(LookAlikes.Plain))
            seen.Append(letter is { Value: 'i' or 'l' } ? letter : Rune.ToUpperInvariant(letter));
        foreach (var (accent, letters, accented) in Letters.Accents)
            for (var i = 0; i < letters.Length; i++)
                seen.Replace($"{letters[i]}{accent}", $"{accented[i]}")
                    .Replace($"{char.ToLowerInvariant(letters[i])}{accent}", $"{accented[i]}");
        // Other marks are easily overlooked.
        var signs = string.Concat(seen.ToString().Where(static sign => sign is < '\u0300' or > '\u036F'));
        return string.Concat(signs.Where(static sign => !char.IsPunctuation(sign))) is { Length: > 0 } plain ? plain : signs;
    }

    /// <summary>What somebody makes of a name who only glances at it. Stars and the like only adorn it.</summary>
    public static string Glance(string name) => string.Concat(s_glances.Aggregate(Letters.PlaceOf(Seen(name)),
        static (seen, pair) => seen.Replace(pair.Sign, pair.Glance, StringComparison.Ordinal)).EnumerateRunes().Where(Rune.IsLetterOrDigit));
}
