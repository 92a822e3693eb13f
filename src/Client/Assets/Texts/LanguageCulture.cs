using System.Globalization;

namespace Crownmere;

/// <summary>How each language writes numbers and dates.</summary>
/// <remarks>The program runs without the culture data of the system, so what a language needs stands here.</remarks>
public static class LanguageCulture
{
    const string DayOfYear = "MM/dd";

    static readonly CultureInfo s_english = English(), s_german = German();

    /// <summary>However a whole day is asked for, it reads the same.</summary>
    static readonly string[] s_days = ["yyyy-MM-dd", "yyyy/MM/dd", "MM/dd/yyyy", "yy-MM-dd"];

    public static CultureInfo Of(string language) => language == "German" ? s_german : s_english;

    /// <summary>Writes a date for the player. The pattern is the English one.</summary>
    public static string Write(DateTime date, string pattern)
    {
        var isGerman = CultureInfo.CurrentCulture == s_german;
        if (Array.Find(s_days, pattern.Contains) is { } day)
            pattern = pattern.Replace(day, isGerman ? "dd.MM.yyyy" : "yyyy/MM/dd");
        else if (isGerman)
            pattern = pattern.Replace(DayOfYear, "dd.MM.");
        return date.ToString(pattern, CultureInfo.InvariantCulture);
    }

    /// <summary>A day without its year.</summary>
    public static string WriteDay(DateTime date) => Write(date, DayOfYear);

    static CultureInfo English()
    {
        const int WithoutBlank = 1;
        var culture = (CultureInfo)CultureInfo.InvariantCulture.Clone();
        culture.NumberFormat.PercentPositivePattern = culture.NumberFormat.PercentNegativePattern = WithoutBlank;
        culture.DateTimeFormat.ShortDatePattern = "yyyy/MM/dd";
        return culture;
    }

    static CultureInfo German()
    {
        var culture = English();
        var (numbers, dates) = (culture.NumberFormat, culture.DateTimeFormat);
        numbers.NumberGroupSeparator = numbers.PercentGroupSeparator = ".";
        numbers.NumberDecimalSeparator = numbers.PercentDecimalSeparator = ",";
        dates.DateSeparator = ".";
        dates.ShortDatePattern = "dd.MM.yyyy";
        return culture;
    }
}
