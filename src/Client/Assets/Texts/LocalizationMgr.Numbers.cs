using System.Globalization;
using System.Text;

namespace Crownmere;

/// <remarks>Writes large numbers with the unit words of the language, and hours.</remarks>
public sealed partial class LocalizationMgr
{
    const int Units = 3;

    /// <summary>1234567 as "1M234.5K".</summary>
    public static string FormatNumber(double n) => Format(n, Units, AddRest);

    /// <summary>1234567 as "1234.5K".</summary>
    public static string FormatNumberOnlyThousand(double n) => Format(n, 1, AddRest);

    /// <summary>Like <see cref="FormatNumber"/>, but 1050 is "1.05K" and what is below the precision is left out.</summary>
    public static string FormatNumberByResource(double n) => Format(n, Units, (text, rest, unit, format) =>
    {
        var precision = format.GetInt("precision", 100);
        if (rest < precision || precision < 1)
            return;
        text.Append(CultureInfo.CurrentCulture.NumberFormat.NumberDecimalSeparator);
        for (var digit = unit / 10; rest < digit; digit /= 10)
            text.Append('0');
        text.Append(rest / precision);
    });

    /// <summary>1234567 as "1.2M".</summary>
    /// <param name="isBrief">Three digits say enough: 123456 is "123K".</param>
    public static string FormatNumberByResource2(double n, bool isBrief = false)
    {
        const int Hundred = 100;
        var number = (long)Math.Round(n);
        var format = NumberFormat();
        if (number < UnitValue(format, 1))
            return $"{number}";
        for (var unit = Units; unit > 0; unit--)
            if (UnitWord(format, unit) is { Length: > 0 } word && UnitValue(format, unit) is > 0 and var value && number >= value)
            {
                var shown = isBrief && number / value >= Hundred ? number / value : number * 10 / value / 10.0;
                return shown.ToString("0.#", CultureInfo.CurrentCulture) + word;
            }
        return $"{number}";
    }

    public static string FormatHours(List<DateTime> hours) => string.Join(',', hours.Select(XDateEx.ToShortTimeString));

    /// <summary>Hours of the server's day, as the device's clock will show them today.</summary>
    public static string FormatServerHours(List<int> hours) => FormatHours(hours.ConvertAll(hour =>
        TimeMgr.instance.ServerHoursToLocalHours(GlobalManager.serverUTCTime.Date.AddHours(hour))));

    public static void Test() => GlobalManager.Log(FormatServerHours([8, 12, 21]));

    /// <summary>Writes how often each unit fits, the largest first, and what follows the point of the smallest.</summary>
    static string Format(double n, int largest, Action<StringBuilder, long, long, JsonTree> addDecimals)
    {
        var number = (long)Math.Round(n);
        var format = NumberFormat();
        if (number <= UnitValue(format, 1))
            return $"{number}";

        var text = new StringBuilder();
        var rest = number;
        for (var unit = largest; unit > 0; unit--)
        {
            var (word, value) = (UnitWord(format, unit), UnitValue(format, unit));
            if (word == "" || value < 1 || rest < value)
                continue;
            text.Append(rest / value);
            rest %= value;
            if (unit == 1)
                addDecimals(text, rest, value, format);
            text.Append(word);
        }
        return text.Length > 0 ? text.ToString() : $"{number}";
    }

    static void AddRest(StringBuilder text, long rest, long unit, JsonTree format)
    {
        if (rest > 0 && format.GetInt("precision") is >= 1 and var precision)
            text.Append(CultureInfo.CurrentCulture.NumberFormat.NumberDecimalSeparator).Append(rest / precision);
    }

    static JsonTree NumberFormat() =>
        ConfigManager.GetConfig("locale_num", language) ?? ConfigManager.GetRow("locale_num", DEFAULT_LANGUAGE);

    static long UnitValue(JsonTree format, int unit) => format.GetInt64($"unit_{unit}_val");

    static string UnitWord(JsonTree format, int unit) => format.GetString($"unit_{unit}");
}
