using System.Globalization;
using System.Text;

namespace Crownmere.Server;

/// <summary>Judges the names that players choose. Two that the eye can't tell apart are the same.</summary>
static class Names
{
    /// <summary>What clients are told of a name.</summary>
    public const int Free = 0, Bad = 1, Taken = 2;

    /// <summary>Each of them looks like the one beside it, or is its other case.</summary>
    const string Thin = "iIlL";

    /// <summary>
    /// Cyrillic and Greek capitals, letters with a mark below, those of mathematics that stand apart, and the Latin ones that look like them.
    /// </summary>
    const string Foreign = "\u0410\u0412\u0415\u041A\u041C\u041D\u041E\u0420\u0421\u0422\u0423\u0425\u0406\u0408\u0405"
        + "\u0391\u0392\u0395\u0396\u0397\u0399\u039A\u039C\u039D\u039F\u03A1\u03A4\u03A5\u03A7"
        + "ẠḄḌẸḤỊḲḶṂṆỌṚṢṬỤṾẈỴẒ" + "ḆḎḴḺṈṞṮẔ"
        + "ℂℊℋℌℍℎℐℑℒℓℕℙℚℛℜℝℤℨℬℭℯℰℱℳℴ" + "|\u0130\u0131\u2160\u216C",
        Latin = "ABEKMHOPCTYXIJS" + "ABEZHIKMNOPTYX" + "ABDEHIKLMNORSTUVWYZ" + "BDKLNRTZ" + "CGHHHHIILLNPQRRRZZBCEEFMO" + "IIIIL";

    /// <summary>Blank signs that count as letters.</summary>
    const string Blank = "\u115F\u1160\u3164\uFFA0\u2800\u034F";

    /// <summary>The ASCII signs that have a wide twin, and how far away those are.</summary>
    const int FirstWide = 0xFF01, LastWide = 0xFF5E, ToWide = 0xFEE0;

    /// <summary>The alphabets of mathematics, each with capitals and small letters.</summary>
    const int FirstOfMaths = 0x1D400, LastOfMaths = 0x1D6A3, Alphabet = 26;

    /// <param name="others">The names that are no longer free.</param>
    public static int Judge(string name, int shortest, int longest, IEnumerable<string> others)
    {
        // Brackets would begin a colour, a link or a picture wherever the name is shown.
        if (name.Trim().Length < shortest || name.Length > longest
            || name.Any(static sign => char.IsControl(sign) || sign is '[' or ']' or '{' or '}')
            || name.EnumerateRunes().Any(Letters.IsDeviceEmoji) || Seen(name) is not { Length: > 0 } seen)
            return Bad;
        return others.Any(other => AreAlike(Seen(other), seen)) ? Taken : Free;
    }

    /// <summary>Whether the eye can't tell two names apart.</summary>
    /// <param name="one">As <see cref="Seen"/> gives it, like the other.</param>
    public static bool AreAlike(string one, string other) => one.Length == other.Length && one.Zip(other).All(static pair =>
        pair.First == pair.Second || Thin.IndexOf(pair.First) is >= 0 and var first && Thin.IndexOf(pair.Second) is >= 0 and var second
            && Math.Abs(first - second) == 1);

    /// <summary>Whether somebody who only glances at a name takes it for another one, whatever blanks and points stand in it.</summary>
    public static bool PassesFor(string name, string other)
    {
        return AreAlike(Letters(name), Letters(other));

        static string Letters(string name) => string.Concat(Seen(name).Where(char.IsLetterOrDigit));
    }

    /// <summary>What a name looks like, in capitals but for the thin letters.</summary>
    public static string Seen(string name)
    {
        var seen = new StringBuilder();
        foreach (var letter in name.EnumerateRunes().Where(static letter => !IsInvisible(letter)))
            seen.Append(Rune.IsWhiteSpace(letter) ? new(' ') : Plain(letter) is { Value: 'i' or 'l' } thin ? thin
                : Rune.ToUpperInvariant(Plain(letter)));
        for (var i = 0; i < Foreign.Length; i++)
            seen.Replace(Foreign[i], Latin[i]);
        foreach (var (accent, letters, accented) in Letters.Accents)
            for (var i = 0; i < letters.Length; i++)
                seen.Replace($"{letters[i]}{accent}", $"{accented[i]}")
                    .Replace($"{char.ToLowerInvariant(letters[i])}{accent}", $"{accented[i]}");
        // Other marks are easily overlooked.
        return string.Join(' ', string.Concat(seen.ToString().Where(static sign => sign is < '\u0300' or > '\u036F'))
            .Split(' ', StringSplitOptions.RemoveEmptyEntries));
    }

    /// <summary>The letter as a keyboard has it.</summary>
    static Rune Plain(Rune letter) => letter.Value switch
    {
        >= FirstWide and <= LastWide => new(letter.Value - ToWide),
        >= FirstOfMaths and <= LastOfMaths and var sign => new((sign - FirstOfMaths) % (2 * Alphabet) is < Alphabet and var place
            ? 'A' + place : 'a' + (sign - FirstOfMaths) % Alphabet),
        _ => letter,
    };

    static bool IsInvisible(Rune letter) => Rune.GetUnicodeCategory(letter) is UnicodeCategory.Format
        || letter.Value is >= 0xFE00 and <= 0xFE0F || letter.IsBmp && Blank.Contains((char)letter.Value);
}
