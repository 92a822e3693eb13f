/*
 * Turns a stretch of text into a double. TryParse gathers all digits into one value and counts the
 * decimals; the exponent shifts that count, and a single multiplication from the tables puts the
 * point in its place.
 */
namespace Crownmere;

/// <summary>Reads fractions by table instead of exact rounding: quick, and the same on every machine.</summary>
public static class DoubleParser
{
    const int MaxScale = 62;

    /// <summary>
    /// The first table holds 10 to the power of -i, the second 10 to the power of i.
    /// </summary>
    static readonly double[] pow10CacheD = new double[MaxScale + 1];
    static readonly double[] pow10CacheM = new double[MaxScale + 1];

    static DoubleParser()
    {
        var part = 1.0;
        for (var i = 0; i <= MaxScale; i++, part /= 10)
        {
            pow10CacheD[i] = part;
            pow10CacheM[i] = double.Parse($"1e{i}", System.Globalization.CultureInfo.InvariantCulture);
        }
    }

    /// <summary>
    /// Reads from index up to, but not including, last. On failure the number is NaN.
    /// </summary>
    public static bool TryParse(ReadOnlySpan<char> json, int index, int last, out double number)
    {
        number = double.NaN;
        if (index >= last)
            return false;
        var negative = json[index] == '-';
        if (negative || json[index] == '+')
            index++;
        var value = 0.0;
        var scale = 0;
        var inFraction = false;
        for (; index < last; index++)
        {
            var c = json[index];
            if (char.IsAsciiDigit(c))
            {
                value = value * 10 + (c - '0');
                scale += inFraction ? 1 : 0;
            }
            else if (c is '.' or ',' && !inFraction)
            {
                // A comma serves as the point too. A second separator falls through to the
                // refusal, so "1,234.5" is not read.
                inFraction = true;
            }
            else if (c is 'e' or 'E')
            {
                if (!TryParseExponent(json[(index + 1)..last], out var exponent))
                    return false;
                scale -= exponent;
                // The exponent took everything up to last, so nothing is left to read.
                break;
            }
            else
            {
                return false;
            }
        }
        // Refuses what the tables don't cover, which also keeps the index below within them.
        if (Math.Abs(scale) > MaxScale)
            return false;
        // For "-12.5e3" the value is 125 and the scale 1 - 3 = -2, so 125 * 100 = 12500, and the
        // sign follows.
        value *= scale >= 0 ? pow10CacheD[scale] : pow10CacheM[-scale];
        number = negative ? -value : value;
        return true;
    }

    /// <summary>The digits after "e"; none at all count as 0.</summary>
    internal static bool TryParseExponent(ReadOnlySpan<char> digits, out int exponent)
    {
        exponent = 0;
        if (digits.IsEmpty)
            return true;
        var negative = digits[0] == '-';
        if (negative || digits[0] == '+')
            digits = digits[1..];
        foreach (var c in digits)
        {
            if (!char.IsAsciiDigit(c))
                return false;
            // Everything beyond the tables is refused anyway; stopping there keeps long exponents from wrapping round.
            exponent = Math.Min(exponent * 10 + (c - '0'), 100_000);
        }
        exponent = negative ? -exponent : exponent;
        // The sign has been cut off by now, so "e+" is refused although a bare "e" passes.
        return digits.Length > 0;
    }
}
