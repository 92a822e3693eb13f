using System.Globalization;
using System.Text;

namespace Crownmere.Server;

/// <summary>Judges the names that players choose. Two that the eye can't tell apart are the same.</summary>
static class Names
{
    /// <summary>What clients are told of a name.</summary>
    public const int Free = 0, Bad = 1, Taken = 2;

    /// <summary>Cyrillic and Greek capitals, and the Latin ones below that look like them.</summary>
    const string Foreign = "\u0410\u0412\u0415\u041A\u041C\u041D\u041E\u0420\u0421\u0422\u0423\u0425\u0406\u0408\u0405"
        + "\u0391\u0392\u0395\u0396\u0397\u0399\u039A\u039C\u039D\u039F\u03A1\u03A4\u03A5\u03A7",
        Latin = "ABEKMHOPCTYXIJS" + "ABEZHIKMNOPTYX";

    /// <summary>Blank signs that count as letters.</summary>
    const string Blank = "\u115F\u1160\u3164\uFFA0\u2800\u034F";

    /// <summary>The ASCII signs that have a wide twin, and how far away those are.</summary>
    const int FirstWide = 0xFF01, LastWide = 0xFF5E, ToWide = 0xFEE0;

    /// <param name="others">The names that are no longer free.</param>
    public static int Judge(string name, int shortest, int longest, IEnumerable<string> others)
    {
        // Brackets would begin a colour or a link wherever the name is shown.
        if (name.Trim().Length < shortest || name.Length > longest || name.Any(static sign => char.IsControl(sign) || sign is '[' or ']')
            || Seen(name) is not { Length: > 0 } seen)
            return Bad;
        return others.Any(other => Seen(other) == seen) ? Taken : Free;
    }

    /// <summary>What a name looks like: the same for all that look alike.</summary>
    public static string Seen(string name)
    {
        var seen = new StringBuilder();
        foreach (var letter in name.EnumerateRunes().Where(static letter => !IsInvisible(letter)))
            seen.Append(Rune.IsWhiteSpace(letter) ? new(' ') : Rune.ToUpperInvariant(
                letter.Value is >= FirstWide and <= LastWide ? new(letter.Value - ToWide) : letter));
        for (var i = 0; i < Foreign.Length; i++)
            seen.Replace(Foreign[i], Latin[i]);
        foreach (var (accent, letters, accented) in Letters.Accents)
            for (var i = 0; i < letters.Length; i++)
                seen.Replace($"{letters[i]}{accent}", $"{accented[i]}");
        return string.Join(' ', seen.ToString().Split(' ', StringSplitOptions.RemoveEmptyEntries));
    }

    static bool IsInvisible(Rune letter) => Rune.GetUnicodeCategory(letter) is UnicodeCategory.Format
        || letter.Value is >= 0xFE00 and <= 0xFE0F || letter.IsBmp && Blank.Contains((char)letter.Value);
}
