namespace Crownmere;

/// <summary>Who can play in the cup, and which way its matches lead to the final.</summary>
public static class CupRules
{
    /// <summary>The ranking of the whole cup, beside those of its stages.</summary>
    public const string Overall = "99";

    /// <summary>The match for the third place, and the last one.</summary>
    public const int Third = 103, Final = 104;

    /// <summary>The matches of the first stage on both sides of the bracket, from top to bottom.</summary>
    public static readonly int[] LeftLeaves = [74, 77, 73, 75, 83, 84, 81, 82], RightLeaves = [76, 78, 79, 80, 86, 88, 85, 87];

    /// <summary>The countries, with the code that names each one's flag.</summary>
    public static readonly Dictionary<string, string> Flags = new()
    {
        ["algeria"] = "DZ", ["argentina"] = "AR", ["australia"] = "AU", ["austria"] = "AT", ["belgium"] = "BE",
        ["bosnia-and-herzegovina"] = "BA", ["brazil"] = "BR", ["canada"] = "CA", ["cape-verde"] = "CV", ["colombia"] = "CO",
        ["cote-divoire"] = "KT", ["croatia"] = "HR", ["curacao"] = "CW", ["czechia"] = "CZ", ["democratic-republic-of-the-congo"] = "CD",
        ["ecuador"] = "EC", ["egypt"] = "EG", ["england"] = "EN", ["france"] = "FR", ["germany"] = "DE", ["ghana"] = "GH",
        ["haiti"] = "HT", ["iran"] = "IR", ["iraq"] = "IQ", ["japan"] = "JP", ["jordan"] = "JO", ["mexico"] = "MX", ["morocco"] = "MA",
        ["netherlands"] = "NL", ["new-zealand"] = "NZ", ["norway"] = "NO", ["panama"] = "PA", ["paraguay"] = "PY", ["portugal"] = "PT",
        ["qatar"] = "QA", ["saudi-arabia"] = "SA", ["scotland"] = "SCT", ["senegal"] = "SN", ["south-africa"] = "ZA",
        ["south-korea"] = "KR", ["spain"] = "ES", ["sweden"] = "SE", ["switzerland"] = "CH", ["tunisia"] = "TN", ["turkiye"] = "TR",
        ["uruguay"] = "UY", ["usa"] = "US", ["uzbekistan"] = "UZ",
    };

    /// <summary>The match to which a match's winner goes.</summary>
    static readonly Dictionary<int, int> s_next = new()
    {
        [74] = 89, [77] = 89, [73] = 90, [75] = 90, [83] = 93, [84] = 93, [81] = 94, [82] = 94, [76] = 91, [78] = 91, [79] = 92, [80] = 92,
        [86] = 95, [88] = 95, [85] = 96, [87] = 96, [89] = 97, [90] = 97, [93] = 98, [94] = 98, [91] = 99, [92] = 99, [95] = 100,
        [96] = 100, [97] = 101, [98] = 101, [99] = 102, [100] = 102, [101] = Final, [102] = Final,
    };

    /// <summary>The match to which the winner goes; 0 when there is none.</summary>
    public static int NextOf(int match) => s_next.GetValueOrDefault(match);

    /// <summary>The matches whose winners meet in a match.</summary>
    public static List<int> Before(int match) => [.. s_next.Keys.Where(number => s_next[number] == match).Order()];
}
