/*
 * Gathers the digits as an unsigned value capped at a limit that depends on the sign, turns an
 * exponent from 0 to 62 into that many zeros, and applies the sign last.
 */
namespace Crownmere;

/// <summary>Reads whole numbers; those beyond 64 bits become the nearest end of the range.</summary>
public static class LongParser
{
    const int MaxExponent = 62;

    public static bool TryParse(ReadOnlySpan<char> json, int index, int last, out long number)
    {
        number = 0;
        if (index >= last)
            return false;
        var negative = json[index] == '-';
        if (negative || json[index] == '+')
            index++;
        // One more than the largest number stands for the smallest negative one.
        var limit = (ulong)long.MaxValue + (negative ? 1u : 0u);
        var value = 0ul;
        for (; index < last; index++)
        {
            var c = json[index];
            if (char.IsAsciiDigit(c))
            {
                value = Append(value, (uint)(c - '0'), limit);
                continue;
            }
            if (c is not ('e' or 'E') || !DoubleParser.TryParseExponent(json[(index + 1)..last], out var exponent)
                || exponent is < 0 or > MaxExponent)
                return false;
            for (; exponent > 0; exponent--)
                value = Append(value, 0, limit);
            break;
        }
        // For the smallest number the cast already gives long.MinValue, and negating that
        // unchecked leaves it as it is.
        number = unchecked(negative ? -(long)value : (long)value);
        return true;
    }

    /// <summary>
    /// Compares before multiplying, so nothing overflows: after 922337203685477580 a 7 still fits
    /// the positive limit, and an 8 gives the limit. Once reached, the limit stays.
    /// </summary>
    static ulong Append(ulong value, uint digit, ulong limit) =>
        value > (limit - digit) / 10 ? limit : value * 10 + digit;
}
