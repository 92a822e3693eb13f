using System.Buffers;
using System.Globalization;
using System.Text;

namespace Crownmere;

/// <summary>Reads one JSON text. Every object becomes a tree, every array a list typed by its first element.</summary>
/// <remarks>Commas are optional, as the game's servers write them loosely. Damage is a <see cref="FormatException"/>.</remarks>
ref struct JsonReader(ReadOnlySpan<char> json)
{
    /// <summary>Deeper texts are refused; reading them would overflow the stack.</summary>
    public const int MaxDepth = 256;

    static readonly SearchValues<char> s_numberChars = SearchValues.Create("0123456789+-.eE");

    readonly ReadOnlySpan<char> m_json = json;
    int m_position;
    int m_depth;

    public object? Read()
    {
        var start = Peek();
        switch (start)
        {
            case '{':
                return ReadObject();
            case '[':
                return ReadArray();
            case '"':
                return ReadString();
            case '-' or (>= '0' and <= '9'):
                return ReadNumber();
            case 't' when Take("true"):
                return true;
            case 'f' when Take("false"):
                return false;
            case 'n' when Take("null"):
                return null;
            default:
                throw Damaged();
        }
    }

    JsonTree ReadObject()
    {
        Enter();
        var tree = Tovrin.newJsonObject();
        while (PeekPastCommas() != '}')
        {
            var key = ReadString();
            if (Peek() != ':')
                throw Damaged();
            m_position++;
            tree[key] = Read();
        }
        Leave();
        return tree;
    }

    object ReadArray()
    {
        Enter();
        var start = m_position;
        switch (Peek())
        {
            case '"':
                return ReadTexts();
            case '-' or (>= '0' and <= '9'):
                if (ReadNumbers() is { } numbers)
                    return numbers;
                m_position = start;
                break;
        }
        var values = new JsonArray();
        while (PeekPastCommas() != ']')
            values.Add(Read());
        Leave();
        return values;
    }

    List<string> ReadTexts()
    {
        var texts = new List<string>();
        while (PeekPastCommas() != ']')
            texts.Add(JsonTree.ToText(Read() ?? throw new FormatException("A list of texts holds nothing at one place.")));
        Leave();
        return texts;
    }

    /// <summary>A list of 32-bit whole numbers, or of fractions when one has any; null when something else is among them.</summary>
    object? ReadNumbers()
    {
        var integers = new List<int>();
        List<float>? fractions = null;
        for (var next = PeekPastCommas(); next != ']'; next = PeekPastCommas())
        {
            if (next != '-' && !char.IsAsciiDigit(next))
                return null;
            var run = TakeNumber(out var isFraction);
            if (isFraction)
            {
                if (!DoubleParser.TryParse(run, 0, run.Length, out var fraction))
                    return null;
                fractions ??= [.. integers.Select(number => (float)number)];
                fractions.Add((float)fraction);
            }
            else
            {
                if (!LongParser.TryParse(run, 0, run.Length, out var number))
                    return null;
                if (fractions is null)
                    integers.Add(unchecked((int)number));
                else
                    fractions.Add(unchecked((int)number));
            }
        }
        Leave();
        return fractions ?? (object)integers;
    }

    object ReadNumber()
    {
        var run = TakeNumber(out var isFraction);
        if (isFraction)
            return DoubleParser.TryParse(run, 0, run.Length, out var fraction) ? fraction : throw Damaged();
        return LongParser.TryParse(run, 0, run.Length, out var number) ? number : throw Damaged();
    }

    ReadOnlySpan<char> TakeNumber(out bool isFraction)
    {
        var rest = m_json[m_position..];
        var length = rest.IndexOfAnyExcept(s_numberChars);
        var run = length < 0 ? rest : rest[..length];
        m_position += run.Length;
        isFraction = run.IndexOfAny('.', 'e', 'E') >= 0;
        return run;
    }

    string ReadString()
    {
        if (Peek() != '"')
            throw Damaged();
        var rest = m_json[++m_position..];
        var end = rest.IndexOfAny('"', '\\');
        if (end < 0)
            throw Damaged();
        m_position += end + 1;
        return rest[end] == '"' ? rest[..end].ToString() : ReadEscaped(rest[..end]);
    }

    /// <summary>The rest of a text from its first backslash on, which was just taken.</summary>
    string ReadEscaped(ReadOnlySpan<char> before)
    {
        var text = new StringBuilder(before.Length + 64).Append(before);
        while (true)
        {
            AppendEscape(text);
            var rest = m_json[m_position..];
            var end = rest.IndexOfAny('"', '\\');
            if (end < 0)
                throw Damaged();
            text.Append(rest[..end]);
            m_position += end + 1;
            if (rest[end] == '"')
                return text.ToString();
        }
    }

    void AppendEscape(StringBuilder text)
    {
        if (m_position >= m_json.Length)
            throw Damaged();
        var kind = m_json[m_position++];
        switch (kind)
        {
            case '"' or '\\' or '/':
                text.Append(kind);
                break;
            case 'b':
                text.Append('\b');
                break;
            case 'f':
                text.Append('\f');
                break;
            case 'n':
                text.Append('\n');
                break;
            case 'r':
                text.Append('\r');
                break;
            case 't':
                text.Append('\t');
                break;
            case 'u':
                var unit = TakeHex();
                if (char.IsLowSurrogate(unit))
                    throw new FormatException("The argument must not be in surrogate pair range.");
                text.Append(unit);
                if (char.IsHighSurrogate(unit))
                {
                    if (!Take("\\u") || TakeHex() is var low && !char.IsLowSurrogate(low))
                        throw Damaged();
                    text.Append(low);
                }
                break;
        }
    }

    char TakeHex()
    {
        if (m_position + 4 > m_json.Length
            || !ushort.TryParse(m_json.Slice(m_position, 4), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var code))
            throw Damaged();
        m_position += 4;
        return (char)code;
    }

    bool Take(string word)
    {
        if (!m_json[m_position..].StartsWith(word))
            return false;
        m_position += word.Length;
        return true;
    }

    void Enter()
    {
        m_position++;
        if (++m_depth > MaxDepth)
            throw new FormatException("The JSON text is nested too deeply.");
    }

    void Leave()
    {
        m_position++;
        m_depth--;
    }

    /// <summary>The next character that is not white space; it stays to be taken. 0 at the end.</summary>
    char Peek()
    {
        while (m_position < m_json.Length)
        {
            var next = m_json[m_position];
            if (next is not (' ' or '\t' or '\n' or '\r' or '\b' or '\f'))
                return next;
            m_position++;
        }
        return '\0';
    }

    char PeekPastCommas()
    {
        var next = Peek();
        while (next == ',')
        {
            m_position++;
            next = Peek();
        }
        return next;
    }

    readonly FormatException Damaged() => new($"The JSON text is damaged at character {m_position}.");
}
