namespace Crownmere;

/// <summary>What letters have to do with each other. The program runs without the system's culture data, which would know it.</summary>
public static class Letters
{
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

    /// <summary>Where a name stands in a list that people read: "anna", "Änne", "Bert".</summary>
    public static string PlaceOf(string name) =>
        string.Concat(name.ToUpperInvariant().Select(static letter => s_plain.GetValueOrDefault(letter) ?? $"{letter}"));
}
