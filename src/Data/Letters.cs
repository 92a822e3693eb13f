using System.Globalization;
using System.Text;

namespace Crownmere;

/// <summary>What letters have to do with each other. The program runs without the system's culture data, which would know it.</summary>
public static class Letters
{
    /// <summary>Blank signs that count as letters.</summary>
    const string Fillers = "\u115F\u1160\u3164\uFFA0\u2800\u034F";

    /// <summary>Accents that may be a sign of their own, and the capitals that have them built in.</summary>
    public static IReadOnlyList<(char Accent, string Letters, string Accented)> Accents { get; } =
    [
        ('\u0300', "AEINOUWY", "ÀÈÌǸÒÙẀỲ"), ('\u0301', "ACEGIKLMNOPRSUWYZ", "ÁĆÉǴÍḰĹḾŃÓṔŔŚÚẂÝŹ"),
        ('\u0302', "ACEGHIJOSUWYZ", "ÂĈÊĜĤÎĴÔŜÛŴŶẐ"), ('\u0303', "AEINOUVY", "ÃẼĨÑÕŨṼỸ"), ('\u0308', "AEHIOUWXY", "ÄËḦÏÖÜẄẌŸ"),
        ('\u030A', "AU", "ÅŮ"), ('\u030C', "ACDEGHIKLNORSTUZ", "ǍČĎĚǦȞǏǨĽŇǑŘŠŤǓŽ"), ('\u0327', "CEGHKLNRST", "ÇȨĢḨĶĻŅŖŞŢ"),
    ];

    /// <summary>What letters stand beside. An accent by itself changes no place.</summary>
    static readonly Dictionary<char, string> s_plain = Accents
        .SelectMany(static row => row.Accented.Zip(row.Letters, static (accented, letter) => (accented, $"{letter}"))
            .Append((row.Accent, "")))
        .Concat([('Æ', "AE"), ('Đ', "D"), ('Ł', "L"), ('Ø', "O"), ('Œ', "OE"), ('ß', "SS"), ('Þ', "TH")])
        .ToDictionary();

    /// <summary>Whether a sign is one that each device draws in its own colours, if at all, or a part of such signs.</summary>
    public static bool IsDeviceEmoji(Rune sign) => sign.Value is >= 0x2702 and <= 0x27B0 or >= 0x1F000 and <= 0x1FAFF
        // Clocks, arrows of players, balls, tents and ships, squares, the yellow star and the red ring.
        or 0x231A or 0x231B or >= 0x23E9 and <= 0x23FA or >= 0x26BD and <= 0x26FF or 0x2B1B or 0x2B1C or 0x2B50 or 0x2B55
        or 0x200D or >= 0xFE00 and <= 0xFE0F or 0x20E3 or >= 0xE0000 and <= 0xE0FFF
        || Rune.GetUnicodeCategory(sign) is UnicodeCategory.PrivateUse or UnicodeCategory.OtherNotAssigned;

    /// <summary>Whether a sign shows nothing, whatever it counts as.</summary>
    public static bool IsBlank(Rune sign) => Rune.IsWhiteSpace(sign) || sign.Value is >= 0xFE00 and <= 0xFE0F
        || sign.IsBmp && Fillers.Contains((char)sign.Value) || Rune.GetUnicodeCategory(sign) is UnicodeCategory.Format or UnicodeCategory.Control;

    /// <summary>Where a name stands in a list that people read: "anna", "Änne", "Bert".</summary>
    public static string PlaceOf(string name) =>
        string.Concat(name.ToUpperInvariant().Select(static letter => s_plain.GetValueOrDefault(letter) ?? $"{letter}"));
}
