using System.Globalization;

namespace Crownmere;

/// <summary>
/// Fills the places of texts. Of two forms, as in "{0:one day|# days}", it takes what fits the number, which is #. Whole numbers are
/// grouped as on every screen; "{0:D}" is for those that aren't: places on the map, and whatever a link leads to.
/// </summary>
/// <remarks>One, and all others: English and German need no more. A language with other rules brings them here.</remarks>
public sealed class NumberForms : IFormatProvider, ICustomFormatter
{
    static readonly NumberForms s_instance = new();

    public static string Fill(string text, params object?[] values) => string.Format(s_instance, text, values);

    public object? GetFormat(Type? formatType) =>
        formatType == typeof(ICustomFormatter) ? this : CultureInfo.CurrentCulture.GetFormat(formatType);

    public string Format(string? format, object? arg, IFormatProvider? formatProvider)
    {
        if (format == "D")
            return $"{arg}";
        // Numbers often come as finished text, and in a colour.
        var number = arg is int or long ? XUtil.ToFormatString(Convert.ToInt64(arg, CultureInfo.InvariantCulture), 1) : $"{arg}";
        if (format?.Split('|') is [var one, var many])
            return (Markup.Strip(number) == "1" ? one : many).Replace("#", number);
        return format is null || arg is not IFormattable value ? number : value.ToString(format, CultureInfo.CurrentCulture);
    }
}
