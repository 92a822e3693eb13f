using System.Globalization;

namespace Crownmere.Engine;

/// <summary>
/// Which way each letter of a paragraph runs, by the Unicode rules for mixed directions (without their embedding marks).
/// Even levels run to the right, odd ones to the left.
/// </summary>
static class Bidi
{
    enum Kind : byte { Left, Right, Arabic, Number, ArabicNumber, Sign, Separator, Unit, Mark, Neutral }

    const string Opening = "([{«‹", Closing = ")]}»›";

    /// <summary>True if the text has letters that run to the left; all others need no further thought.</summary>
    public static bool Needed(ReadOnlySpan<char> text)
    {
        foreach (var c in text)
            if (Leftward(c)) return true;
        return false;
    }

    /// <summary>The level of every letter. The first letter with a direction decides which way the paragraph runs.</summary>
    public static void Levels(ReadOnlySpan<char> text, Span<byte> levels)
    {
        var kinds = new Kind[text.Length];
        for (var i = 0; i < text.Length; i++) kinds[i] = KindOf(text[i]);
        var first = Array.FindIndex(kinds, kind => kind <= Kind.Arabic);
        var way = first >= 0 && kinds[first] != Kind.Left ? Kind.Right : Kind.Left;

        Numbers(kinds, way);
        Brackets(text, kinds, way);
        Neutrals(kinds, way);
        for (var i = 0; i < kinds.Length; i++)
            levels[i] = (byte)(kinds[i] switch { Kind.Left => way == Kind.Left ? 0 : 2, Kind.Right => 1, _ => 2 });
        // Blanks at the end stay on the side where the paragraph ends.
        for (var i = text.Length - 1; i >= 0 && char.IsWhiteSpace(text[i]); i--) levels[i] = (byte)(way == Kind.Right ? 1 : 0);
    }

    /// <summary>Settles marks, digits and what belongs to digits. Afterwards only left, right, numbers and neutrals are left.</summary>
    static void Numbers(Kind[] kinds, Kind way)
    {
        var (before, strong) = (way, way);
        for (var i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] == Kind.Mark) kinds[i] = before;
            if (kinds[i] <= Kind.Arabic) strong = kinds[i];
            if (kinds[i] == Kind.Number && strong == Kind.Arabic) kinds[i] = Kind.ArabicNumber;
            before = kinds[i];
        }
        for (var i = 1; i < kinds.Length - 1; i++)
            if (kinds[i] is Kind.Separator or Kind.Sign && kinds[i - 1] == kinds[i + 1]
                && (kinds[i - 1] == Kind.Number || kinds[i - 1] == Kind.ArabicNumber && kinds[i] == Kind.Separator))
                kinds[i] = kinds[i - 1];
        // Currency and percent signs go with the number that they touch.
        for (var i = 1; i < kinds.Length; i++)
            if (kinds[i] == Kind.Unit && kinds[i - 1] == Kind.Number) kinds[i] = Kind.Number;
        for (var i = kinds.Length - 2; i >= 0; i--)
            if (kinds[i] == Kind.Unit && kinds[i + 1] == Kind.Number) kinds[i] = Kind.Number;
        strong = way;
        for (var i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] == Kind.Arabic) kinds[i] = Kind.Right;
            if (kinds[i] <= Kind.Right) strong = kinds[i];
            if (kinds[i] == Kind.Number && strong == Kind.Left) kinds[i] = Kind.Left;
            if (kinds[i] >= Kind.Sign) kinds[i] = Kind.Neutral;
        }
    }

    /// <summary>A pair of brackets runs the way of what it holds and of what stands before it.</summary>
    static void Brackets(ReadOnlySpan<char> text, Kind[] kinds, Kind way)
    {
        var open = new Stack<int>();
        for (var i = 0; i < text.Length; i++)
        {
            if (Opening.Contains(text[i])) open.Push(i);
            var pair = Closing.IndexOf(text[i]);
            if (pair < 0) continue;
            while (open.Count > 0 && text[open.Peek()] != Opening[pair]) open.Pop();
            if (!open.TryPop(out var start)) continue;
            var (same, other) = (false, false);
            for (var j = start + 1; j < i; j++)
                if (kinds[j] != Kind.Neutral && Direction(kinds[j]) == way) same = true;
                else if (kinds[j] != Kind.Neutral) other = true;
            if (!same && !other) continue;
            var before = start - 1;
            while (before >= 0 && kinds[before] == Kind.Neutral) before--;
            kinds[start] = kinds[i] = same || before < 0 ? way : Direction(kinds[before]);
        }
    }

    /// <summary>Neutrals between two letters of one direction join them, others follow the paragraph.</summary>
    static void Neutrals(Kind[] kinds, Kind way)
    {
        for (var i = 0; i < kinds.Length; i++)
        {
            if (kinds[i] != Kind.Neutral) continue;
            var end = i;
            while (end < kinds.Length && kinds[end] == Kind.Neutral) end++;
            var before = i > 0 ? Direction(kinds[i - 1]) : way;
            var after = end < kinds.Length ? Direction(kinds[end]) : way;
            Array.Fill(kinds, before == after ? before : way, i, end - i);
            i = end - 1;
        }
    }

    static Kind Direction(Kind kind) => kind == Kind.Left ? Kind.Left : Kind.Right;

    static bool Leftward(char c) =>
        c is >= '\u0590' and <= '\u08FF' or '\u200F' or >= '\uFB1D' and <= '\uFDFF' or >= '\uFE70' and <= '\uFEFC';

    static Kind KindOf(char c) => c switch
    {
        >= '0' and <= '9' => Kind.Number,
        >= '\u0660' and <= '\u0669' or '\u066B' or '\u066C' => Kind.ArabicNumber,
        >= '\u06F0' and <= '\u06F9' => Kind.Number,
        '+' or '-' => Kind.Sign,
        ',' or '.' or ':' or '/' or '\u00A0' => Kind.Separator,
        '#' or '%' or '$' or '€' or '£' or '¥' or '°' or '\u066A' => Kind.Unit,
        '\u200E' => Kind.Left,
        // The second half of a pair follows the first; the first halves of emoji are neutral, those of letters run right.
        _ when char.IsLowSurrogate(c) => Kind.Mark,
        >= '\uD83C' and <= '\uD83E' => Kind.Neutral,
        _ when char.IsHighSurrogate(c) => Kind.Left,
        _ => CharUnicodeInfo.GetUnicodeCategory(c) switch
        {
            UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark => Kind.Mark,
            _ when Leftward(c) && c is not ('\u060C' or '\u061B' or '\u061F') =>
                c is >= '\u0600' and <= '\u07BF' or >= '\uFB50' ? Kind.Arabic : Kind.Right,
            UnicodeCategory.UppercaseLetter or UnicodeCategory.LowercaseLetter or UnicodeCategory.TitlecaseLetter
                or UnicodeCategory.ModifierLetter
                or UnicodeCategory.OtherLetter or UnicodeCategory.SpacingCombiningMark or UnicodeCategory.LetterNumber => Kind.Left,
            _ => Kind.Neutral,
        },
    };
}
