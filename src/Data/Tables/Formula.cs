/*
 * Reads a formula's text once, in the constructor, and turns it into a delegate that Value can run
 * for any row. The reading methods go from the loosest binding to the tightest, Comparison, Sum,
 * Product, Power and Single, each taking its operands from the next; brackets and arguments lead
 * back to Comparison. They share the cursor m_position and return delegates, not numbers. So bad
 * syntax throws in the constructor, but a missing column only in Value, when the RowScope is asked
 * for it.
 */
using System.Globalization;

namespace Crownmere;

/// <summary>
/// A formula of a configuration table: numbers, + - * / ^, comparisons, brackets, a few functions, "n" for the number of
/// the row and the names of other columns.
/// </summary>
sealed class Formula
{
    /// <summary>
    /// Power counts its own nesting against this, so signs and exponents use it up as brackets do.
    /// The outermost operand is level 1 already: 49 brackets pass, the 50th throws.
    /// </summary>
    const int DeepestBrackets = 50;

    readonly string m_text;
    readonly Func<RowScope, double> m_value;
    int m_position;
    int m_depth;

    public Formula(string text)
    {
        m_text = text;
        m_value = Comparison();
        // Comparison stops at what it can't use, so a rest such as the second sign in "1 < 2 < 3"
        // is caught only here.
        if (Next() != '\0')
            throw Unexpected();
    }

    /// <summary>The result: a 64-bit integer when it is whole, else a double.</summary>
    public object Value(RowScope scope)
    {
        var value = m_value(scope);
        // Dividing doubles by zero throws nothing but gives infinity or NaN, which ends here.
        if (!double.IsFinite(value))
            throw new FormatException($"\"{m_text}\" has no finite result");
        // Below 1e15 a double holds whole numbers exactly, so the cast loses nothing: 6 / 2 gives
        // the integer 3, 7 / 2 the double 3.5.
        return value == Math.Floor(value) && Math.Abs(value) < 1e15 ? JsonReader.Box((long)value) : value;
    }

    /// <summary>Rounds to a number that people like to read: two digits and a half, as in 1250 or 64000.</summary>
    static double Tidy(double value)
    {
        if (Math.Abs(value) < 100)
            return Math.Round(value, MidpointRounding.AwayFromZero);
        // For 1234 the step is 10^(3 - 1) / 2 = 50; 24.68 steps become 25, thus 1250. Zero, which
        // has no logarithm, was dealt with above.
        var step = Math.Pow(10, Math.Floor(Math.Log10(Math.Abs(value))) - 1) / 2;
        return Math.Round(value / step, MidpointRounding.AwayFromZero) * step;
    }

    Func<RowScope, double> Comparison()
    {
        var left = Sum();
        if (Next() is not ('<' or '>' or '='))
            return left;

        var sign = m_text[m_position++];
        // Equality may be written "=" or "==".
        var orEqual = Take('=');
        var right = Sum();
        return (sign, orEqual) switch
        {
            ('<', false) => s => left(s) < right(s) ? 1 : 0,
            ('<', true) => s => left(s) <= right(s) ? 1 : 0,
            ('>', false) => s => left(s) > right(s) ? 1 : 0,
            ('>', true) => s => left(s) >= right(s) ? 1 : 0,
            _ => s => left(s) == right(s) ? 1 : 0,
        };
    }

    Func<RowScope, double> Sum()
    {
        var sum = Product();
        while (true)
        {
            // The lambdas need this copy: they capture variables, not values, and one that
            // captured "sum" would end up calling itself.
            var left = sum;
            if (Take('+') && Product() is { } added)
                sum = s => left(s) + added(s);
            else if (Take('-') && Product() is { } taken)
                sum = s => left(s) - taken(s);
            else
                return sum;
        }
    }

    Func<RowScope, double> Product()
    {
        var product = Power();
        while (true)
        {
            var left = product;
            if (Take('*') && Power() is { } factor)
                product = s => left(s) * factor(s);
            else if (Take('/') && Power() is { } divisor)
                product = s => left(s) / divisor(s);
            else
                return product;
        }
    }

    /// <summary>
    /// A sign binds looser than a power, so -2^2 is -4. The exponent is read by Power again, which
    /// allows 2^-1 and makes 2^3^2 mean 2^9.
    /// </summary>
    Func<RowScope, double> Power()
    {
        if (++m_depth > DeepestBrackets)
            throw new FormatException($"\"{m_text}\" has too many brackets");

        Func<RowScope, double> result;
        if (Take('-'))
        {
            var value = Power();
            result = s => -value(s);
        }
        else
        {
            result = Single();
            if (Take('^'))
            {
                var (power, exponent) = (result, Power());
                result = s => Math.Pow(power(s), exponent(s));
            }
        }
        m_depth--;
        return result;
    }

    Func<RowScope, double> Single()
    {
        if (Take('('))
        {
            var inner = Comparison();
            Need(')');
            return inner;
        }

        var first = Next();
        var word = Word();
        if (char.IsAsciiDigit(first) && double.TryParse(word, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out var number))
            return _ => number;
        // A name can't begin with a digit, and a number has neither exponent nor underscore: "3x"
        // and "1e5" both throw.
        if (word.Length == 0 || char.IsAsciiDigit(first))
            throw Unexpected();
        if (Take('('))
            return Call(word);
        return word == "n" ? Number : s => Column(s, word);
    }

    Func<RowScope, double> Call(string name)
    {
        var a = Comparison();
        var b = Take(',') ? Comparison() : null;
        var c = Take(',') ? Comparison() : null;
        Need(')');
        // Name and number of arguments are checked while reading. "if" runs only the chosen
        // branch, so if(n > 1, 6 / (n - 1), 0) never divides by zero.
        return (name, b, c) switch
        {
            ("round", null, null) => s => Math.Round(a(s), MidpointRounding.AwayFromZero),
            ("floor", null, null) => s => Math.Floor(a(s)),
            ("tidy", null, null) => s => Tidy(a(s)),
            ("min", not null, null) => s => Math.Min(a(s), b(s)),
            ("max", not null, null) => s => Math.Max(a(s), b(s)),
            ("if", not null, not null) => s => a(s) != 0 ? b(s) : c(s),
            _ => throw new FormatException($"there is no function \"{name}\" with so many values"),
        };
    }

    static double Number(RowScope scope) => scope.Number
        ?? throw new FormatException("\"n\" is the number of a row that has none; a range of keys gives it one, as in \"A1..9\"");

    static double Column(RowScope scope, string name) => scope.Find(name) switch
    {
        long value => value,
        double value => value,
        null => throw new FormatException($"there is no column \"{name}\""),
        _ => throw new FormatException($"the column \"{name}\" is no number"),
    };

    /// <summary>
    /// Skips no spaces itself; Single calls Next first for that.
    /// </summary>
    string Word()
    {
        var start = m_position;
        while (m_position < m_text.Length && (char.IsAsciiLetterOrDigit(m_text[m_position]) || m_text[m_position] is '_' or '.'))
            m_position++;
        return m_text[start..m_position];
    }

    char Next()
    {
        while (m_position < m_text.Length && m_text[m_position] == ' ')
            m_position++;
        return m_position < m_text.Length ? m_text[m_position] : '\0';
    }

    /// <summary>
    /// Moves on only when the sign matches, so callers can try one sign after another.
    /// </summary>
    bool Take(char sign)
    {
        if (Next() != sign)
            return false;
        m_position++;
        return true;
    }

    void Need(char sign)
    {
        if (!Take(sign))
            throw Unexpected();
    }

    FormatException Unexpected() => new($"\"{m_text}\" can't be read from character {m_position + 1} on");
}
