/*
 * Builds JSON text in one pooled buffer that grows as needed. Write picks the form by the value's
 * type; objects and lists pass through WriteNested, which counts the depth, and call Write for
 * what they hold. When the strategy refuses a value, false travels up and half a text stays in the
 * buffer, so ToString is of use only after Write gave true. Dispose gives the buffer back and must
 * come last, once. Copies of the struct would share the buffer but not its length, so keep to one.
 */
using System.Buffers;
using System.Collections;
using System.Globalization;

namespace Crownmere;

/// <summary>Writes trees, lists and values as compact JSON text.</summary>
ref struct JsonWriter(IJsonSerializerStrategy strategy) : IDisposable
{
    /// <summary>
    /// A sign added here needs its letter in WriteString's switch too, or it is written as itself
    /// behind the backslash.
    /// </summary>
    static readonly SearchValues<char> s_escaped = SearchValues.Create("\"\\\b\t\n\f\r");

    readonly IJsonSerializerStrategy m_strategy = strategy;
    char[] m_text = ArrayPool<char>.Shared.Rent(2000);
    int m_length;
    int m_depth;

    public readonly void Dispose() => ArrayPool<char>.Shared.Return(m_text);

    public readonly override string ToString() => ToString(null);

    /// <summary>What was written. A text that is known already isn't made anew, since the runtime has much work with long ones.</summary>
    public readonly string ToString(string? known) =>
        known is not null && m_text.AsSpan(0, m_length).SequenceEqual(known) ? known : new(m_text, 0, m_length);

    /// <summary>Writes any value; false when the strategy refuses one.</summary>
    public bool Write(object? value)
    {
        switch (value)
        {
            case null:
                Append("null");
                return true;
            // Strings come before IEnumerable, which they also are; otherwise they would be
            // written as lists of characters.
            case string text:
                WriteString(text);
                return true;
            case JsonTree:
                return WriteNested(value);
            case bool flag:
                Append(flag ? "true" : "false");
                return true;
            case long or int or uint or ulong or decimal:
                WriteNumber((ISpanFormattable)value, default);
                return true;
            case float number:
                // Seven digits give 0.1 for 0.1f; "R" would show the double it becomes,
                // 0.10000000149011612.
                WriteFraction(number, "G7");
                return true;
            case double or short or ushort or byte or sbyte:
                WriteFraction(Convert.ToDouble(value, CultureInfo.InvariantCulture), "R");
                return true;
            case IEnumerable:
                return WriteNested(value);
            default:
                return m_strategy.TrySerializeNonPrimitiveObject(value, out var output) && Write(output);
        }
    }

    bool WriteNested(object value)
    {
        // Also what a tree that holds itself runs into.
        if (++m_depth > JsonReader.MaxDepth)
            throw new InvalidOperationException("The tree is nested too deeply to be written as JSON text.");
        // Maps must be asked for before the last case, as they are IEnumerable too and would come
        // out as lists of pairs.
        var written = value switch
        {
            JsonTree tree => WriteTree(tree),
            // Those of other kinds cost more to tell apart.
            JsonArray list => WriteList(list),
            IDictionary<string, object?> map => WriteMap(map),
            IDictionary<string, string> map => WriteMap(map),
            _ => WriteList((IEnumerable)value),
        };
        m_depth--;
        return written;
    }

    bool WriteTree(JsonTree tree)
    {
        // Only without a prototype are the places in Members read directly; those without a key
        // are passed over.
        if (tree.prototype is not null)
            return WriteMap(tree);
        var (members, open) = (tree.Members, '{');
        for (var place = 0; place < members.Used; place++)
        {
            if (members.KeyAt(place) is { } key && !WriteMember(ref open, key, members.ValueAt(place)))
                return false;
        }
        Close(open, '{', '}');
        return true;
    }

    bool WriteMap<T>(IDictionary<string, T> map)
    {
        var open = '{';
        foreach (var (key, value) in map)
        {
            if (!WriteMember(ref open, key, value))
                return false;
        }
        Close(open, '{', '}');
        return true;
    }

    /// <summary>
    /// The separator starts as the opening bracket and becomes a comma once that is written, so the
    /// first member opens the object.
    /// </summary>
    bool WriteMember(ref char separator, string key, object? value)
    {
        Append(separator);
        separator = ',';
        WriteString(key);
        Append(':');
        return Write(value);
    }

    bool WriteList(IEnumerable list)
    {
        var separator = '[';
        foreach (var value in list)
        {
            Append(separator);
            separator = ',';
            if (!Write(value))
                return false;
        }
        Close(separator, '[', ']');
        return true;
    }

    void Close(char separator, char open, char close)
    {
        // A separator that is still the opening bracket means that nothing was written, so an
        // empty list gives [].
        if (separator == open)
            Append(open);
        Append(close);
    }

    void WriteString(ReadOnlySpan<char> text)
    {
        Append('"');
        // Each turn writes the plain run, then a backslash and one letter: a"b gives a, then \",
        // and the last Append adds b.
        for (var special = text.IndexOfAny(s_escaped); special >= 0; special = text.IndexOfAny(s_escaped))
        {
            Append(text[..special]);
            Append('\\');
            Append(text[special] switch { '\b' => 'b', '\t' => 't', '\n' => 'n', '\f' => 'f', '\r' => 'r', var same => same });
            text = text[(special + 1)..];
        }
        Append(text);
        Append('"');
    }

    /// <summary>No JSON text can carry "not a number" or infinity; written as nothing they don't spoil the rest.</summary>
    void WriteFraction(double number, string format)
    {
        if (double.IsFinite(number))
            WriteNumber(number, format);
        else
            Append("null");
    }

    void WriteNumber<T>(T number, ReadOnlySpan<char> format) where T : ISpanFormattable
    {
        int written;
        // A failed try means too little room. The span is taken anew each time, as Grow replaces
        // m_text.
        while (!number.TryFormat(m_text.AsSpan(m_length), out written, format, CultureInfo.InvariantCulture))
            Grow(32);
        m_length += written;
    }

    void Append(char c)
    {
        if (m_length == m_text.Length)
            Grow(1);
        m_text[m_length++] = c;
    }

    void Append(ReadOnlySpan<char> text)
    {
        if (m_length + text.Length > m_text.Length)
            Grow(text.Length);
        text.CopyTo(m_text.AsSpan(m_length));
        m_length += text.Length;
    }

    /// <summary>
    /// The need counts from m_length: with 2000 of 2048 used and 5000 more needed, at least 7000
    /// are rented, since doubling gives only 4096. The old array goes back after the copy, as
    /// another renter may overwrite it at once.
    /// </summary>
    void Grow(int needed)
    {
        var larger = ArrayPool<char>.Shared.Rent(Math.Max(m_text.Length * 2, m_length + needed));
        m_text.AsSpan(0, m_length).CopyTo(larger);
        ArrayPool<char>.Shared.Return(m_text);
        m_text = larger;
    }
}
