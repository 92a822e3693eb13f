/*
 * Parses a span of characters by recursive descent. Read looks at the next character and hands
 * over to the method for that kind of value; those for objects and arrays call Read again for what
 * they hold. They share m_position, the next character not yet taken, and leave it just past what
 * they took. Members and elements gather in m_memory, above the value of Used noted at the start,
 * until TakeTree or TakeList makes the result. Damage throws and ends the whole read, so depth and
 * position aren't restored then.
 */
using System.Globalization;
using System.Text;

namespace Crownmere;

/// <summary>Reads one JSON text. Every object becomes a tree, every array a list typed by its first element.</summary>
/// <remarks>Commas are optional, as the game's servers write them loosely. Damage is a <see cref="FormatException"/>.</remarks>
ref struct JsonReader
{
    /// <summary>Deeper texts are refused; reading them would overflow the stack.</summary>
    public const int MaxDepth = 256;

    // Most values are among these; sharing them saves making an object for each.
    static readonly object s_true = true;
    static readonly object s_false = false;
    static readonly object[] s_smallNumbers = MakeSmallNumbers();

    readonly ReadOnlySpan<char> m_json;
    readonly JsonMemory m_memory;
    int m_position;
    int m_depth;

    JsonReader(ReadOnlySpan<char> json, JsonMemory memory)
    {
        m_json = json;
        m_memory = memory;
    }

    /// <summary>Reads one value from the start of a text.</summary>
    public static object? Read(ReadOnlySpan<char> json)
    {
        var memory = JsonMemory.OfThread;
        try
        {
            return new JsonReader(json, memory).Read();
        }
        finally
        {
            memory.Release();
        }
    }

    /// <summary>
    /// The cast turns a negative number into a huge one, so one comparison checks both ends: 1023
    /// is shared, while 1024 and -1 get objects of their own.
    /// </summary>
    public static object Box(long number) => (ulong)number < (ulong)s_smallNumbers.Length ? s_smallNumbers[number] : number;

    static object[] MakeSmallNumbers()
    {
        var numbers = new object[1024];
        // Without the cast these would be boxed as int, and unboxing a small number as long would
        // throw while a larger one worked.
        for (var i = 0; i < numbers.Length; i++)
            numbers[i] = (long)i;
        return numbers;
    }

    object? Read()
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
                return s_true;
            case 'f' when Take("false"):
                return s_false;
            case 'n' when Take("null"):
                return null;
            default:
                throw Damaged();
        }
    }

    JsonTree ReadObject()
    {
        Enter();
        var start = m_memory.Used;
        // The keys guessed from the object's first one. The guess holds while each further key
        // comes in the same order; the first that differs drops it for good, as only count 0 asks
        // for one.
        KeySet? expected = null;
        var count = 0;
        // At the end of the text Peek gives '\0', which isn't '}', so an unclosed object goes on
        // to ReadKey and throws there.
        for (; PeekPastCommas() != '}'; count++)
        {
            string key;
            int hash;
            if (expected is not null && count < expected.Used && TakeKey(expected.KeyAt(count)!))
            {
                (key, hash) = (expected.KeyAt(count)!, expected.HashAt(count));
            }
            else
            {
                key = ReadKey(out hash);
                expected = count == 0 ? m_memory.KeysAfter(key, hash) : null;
            }
            if (Peek() != ':')
                throw Damaged();
            m_position++;
            m_memory.Add(key, hash, Read());
        }
        Leave();
        // Only a guess met in full is passed on: with three keys expected and two read, TakeTree
        // gets null.
        return m_memory.TakeTree(start, expected?.Used == count ? expected : null);
    }

    /// <summary>Passes over the next key when it is the given one.</summary>
    bool TakeKey(string key)
    {
        // Where the closing quote must stand: 3 for "id". Checking it first turns down "ids"
        // without comparing letters, and since nothing moves on failure, ReadKey can start at the
        // same place.
        var end = key.Length + 1;
        var rest = m_json[m_position..];
        if (rest.Length <= end || rest[0] != '"' || rest[end] != '"' || !rest[1..].StartsWith(key))
            return false;
        m_position += key.Length + 2;
        return true;
    }

    string ReadKey(out int hash)
    {
        if (TakePlainText(out var plain))
        {
            hash = KeySet.Hash(plain);
            return m_memory.Text(plain, hash);
        }
        var key = ReadEscaped(plain);
        hash = KeySet.Hash(key);
        return key;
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
                // Another kind of value turned up, as in [1,"a"]. ReadNumbers left the depth
                // alone, so going back to the first element is enough to read the array anew; a
                // malformed number throws there.
                m_position = start;
                break;
        }
        start = m_memory.Used;
        while (PeekPastCommas() != ']')
            m_memory.Add(null, 0, Read());
        Leave();
        return m_memory.TakeList(start);
    }

    List<string> ReadTexts()
    {
        var texts = new List<string>();
        // There is no way back here as there is for numbers: in ["a",1] the 1 goes through ToText,
        // and a null is refused.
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
                // At the first fraction the integers so far move over, once: [1,2.5,3] becomes the
                // floats 1, 2.5 and 3, while [1,3] stays a list of int.
                fractions ??= [.. integers.Select(number => (float)number)];
                fractions.Add((float)fraction);
            }
            else
            {
                if (!LongParser.TryParse(run, 0, run.Length, out var number))
                    return null;
                // Only the low 32 bits are kept, so 4294967297 becomes 1. The fractions get the
                // same cast, so that a number means the same before and after the first fraction.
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
        if (!LongParser.TryParse(run, 0, run.Length, out var number))
            throw Damaged();
        return Box(number);
    }

    /// <summary>Takes the longest run of characters that can stand in a number.</summary>
    ReadOnlySpan<char> TakeNumber(out bool isFraction)
    {
        isFraction = false;
        var rest = m_json[m_position..];
        var length = 0;
        // Order isn't checked here: "1-2" is taken whole and left for the parser to refuse. An
        // exponent alone makes a fraction, so 1e3 goes to DoubleParser.
        for (; length < rest.Length; length++)
        {
            var c = rest[length];
            if (char.IsAsciiDigit(c) || c is '-' or '+')
                continue;
            if (c is not ('.' or 'e' or 'E'))
                break;
            isFraction = true;
        }
        m_position += length;
        return rest[..length];
    }

    string ReadString() => TakePlainText(out var plain) ? m_memory.Text(plain) : ReadEscaped(plain);

    /// <summary>Takes a text up to its end, or up to its first backslash, when it is false.</summary>
    bool TakePlainText(out ReadOnlySpan<char> plain)
    {
        if (Peek() != '"')
            throw Damaged();
        var rest = m_json[++m_position..];
        var end = rest.IndexOfAny('"', '\\');
        if (end < 0)
            throw Damaged();
        // Past the quote or the backslash alike. For a\nb it stops at the n, where AppendEscape
        // begins.
        m_position += end + 1;
        plain = rest[..end];
        return rest[end] == '"';
    }

    /// <summary>The rest of a text from its first backslash on, which was just taken.</summary>
    string ReadEscaped(ReadOnlySpan<char> before)
    {
        var text = m_memory.Builder.Clear().Append(before);
        while (true)
        {
            // Takes the escaped character itself, so the search below doesn't mistake the quote of
            // \" for the end.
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
                    var low = Take("\\u") ? TakeHex() : throw Damaged();
                    text.Append(char.IsLowSurrogate(low) ? low : throw Damaged());
                }
                break;
        }
    }

    char TakeHex()
    {
        // The length is checked first because Slice would throw something other than a
        // FormatException, which callers that catch only that would miss. AllowHexSpecifier lets
        // no sign or blank pass as a digit.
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

    /// <summary>
    /// Takes the opening bracket as Leave takes the closing one, so both need the bracket at
    /// m_position. Depth 256 passes, 257 throws.
    /// </summary>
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
            if (next > ' ' || next is not (' ' or '\t' or '\n' or '\r' or '\b' or '\f'))
                return next;
            m_position++;
        }
        // No caller takes '\0' for the start or end of anything, so a text that breaks off ends in
        // Damaged.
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
