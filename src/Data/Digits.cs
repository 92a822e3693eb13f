using System.Globalization;

namespace Crownmere;

/// <summary>Texts that are whole numbers: nothing but digits, as in ids, keys and fields where only a number can be typed.</summary>
public static class Digits
{
    /// <returns>Null for any other text, and for a number that is too large.</returns>
    public static int? ToInt(this ReadOnlySpan<char> text) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : null;

    /// <inheritdoc cref="ToInt"/>
    public static long? ToInt64(this ReadOnlySpan<char> text) =>
        long.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : null;
}
