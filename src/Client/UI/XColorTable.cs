namespace Crownmere;

/// <summary>The game's colours by name, by quality and by military level, also as tags for label texts.</summary>
public static class XColorTable
{
    static readonly Dictionary<string, Color> s_clrTable = new()
    {
        ["blue"] = Hex("0000FF"), ["red"] = Hex("BB0303"), ["black"] = Hex("000000"), ["white"] = Hex("FFE5C4"),
        ["cyan"] = Hex("00FFFF"), ["yellow"] = Hex("FFEB04"), ["green"] = Hex("00FF00"), ["purple"] = Hex("A349A4"),
        ["gray"] = Hex("A1A1A0"), ["orange"] = Hex("FF8040"), ["magenta"] = Hex("FF00FF"), ["pink"] = Hex("DA60A4"),
    };

    static readonly string[] s_quality_letters = ["D", "C", "B", "A", "S"];

    /// <summary>The item quality that matches each quality of equipment, from 1.</summary>
    static readonly int[] s_equipQualities = [1, 2, 3, 3, 4, 4, 5, 5, 6, 6];

    /// <summary>A name of the table, or three or four numbers up to 255 with dots between; black for anything else.</summary>
    public static Color NameToColor(string name)
    {
        if (s_clrTable.TryGetValue(name, out var color))
            return color;
        var parts = name.Split('.');
        return parts.Length is 3 or 4 ? new(Part(0), Part(1), Part(2), parts.Length == 4 ? Part(3) : 1) : Color.Black;

        float Part(int index) => int.Parse(parts[index]) / 255f;
    }

    /// <summary>The colour of the six digits at the start of a text.</summary>
    public static Color BBCodeToColor(string bbcode) => bbcode.Length >= 6 ? Color.Parse(bbcode.AsSpan(0, 6)) : Color.White;

    public static string ColorToBBCode(Color clr) => $"[{clr.ToHex()}]";

    public static string NameToBBCode(string name) => ColorToBBCode(NameToColor(name));

    /// <summary>The colour of a quality from 1: that of its frame. Texts turn it lighter or darker, as their ground asks for.</summary>
    public static Color QualityToColor(int q) => q < 1 ? Color.White : Palette.Quality(q);

    public static Color ItemQualityToColor(int q) => QualityToColor(q);

    public static string ItemQualityToBBCode(int q) => ColorToBBCode(ItemQualityToColor(q));

    /// <summary>Equipment has ten qualities, items fewer.</summary>
    public static int EquipToItemQuality(int q) => s_equipQualities[Math.Clamp(q, 1, s_equipQualities.Length) - 1];

    public static Color EquipQualityToColor(int q) => ItemQualityToColor(EquipToItemQuality(q));

    public static string EquipQualityToBBColor(int q) => ColorToBBCode(EquipQualityToColor(q));

    public static Color HeroQualityToColor(int q) => QualityToColor(Math.Max(q, 1));

    public static string HeroQualityToBBCode(int q) => ColorToBBCode(HeroQualityToColor(q));

    public static string HeroQualityToLetter(int q) => q >= 1 && q <= s_quality_letters.Length ? s_quality_letters[q - 1] : "D";

    public static Color MonsterQualityToColor(int q) => QualityToColor(q switch { < 2 => 0, < 4 => 1, < 7 => 2, < 11 => 3, _ => 4 });

    public static string QualityToName(int q) => Localization.Get($"s_quality_{Math.Clamp(q, 1, 6)}");

    public static string GetHeroMilitaryLvToColor(int military_lv) => military_lv switch
    {
        1 => "[71583A]",
        >= 2 and <= 4 => "[38B427]",
        >= 5 and <= 7 => "[5DA99E]",
        >= 8 and <= 11 => "[D365E3]",
        _ => "[EA773A]",
    };

    public static Color GetRandomColor() => s_clrTable[GetRandomColorName()];

    public static string GetRandomColorName() => s_clrTable.Keys.ElementAt(GlobalManager.random.Next(s_clrTable.Count));

    static Color Hex(string digits) => Color.Parse(digits);
}
