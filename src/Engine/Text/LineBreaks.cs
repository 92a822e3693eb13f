namespace Crownmere.Engine;

/// <summary>Where a line may end: at blanks and hyphens, between Chinese and Japanese letters, and before Thai syllables.</summary>
static class LineBreaks
{
    const string NeverFirst = "、。，．！？：；）］｝」』】》〉〕…‥ー々〻ぁぃぅぇぉっゃゅょゎァィゥェォッャュョヮヵヶ·～,.!?:;)]}%",
        NeverLast = "（［｛「『【《〈〔([{$￥＄";

    /// <summary>True if a new line may begin with the letter at the index.</summary>
    public static bool Before(string text, int index)
    {
        if (index <= 0 || index >= text.Length) return false;
        var (last, next) = (text[index - 1], text[index]);
        if (next is ' ' or '%' or '\u200B' || char.IsLowSurrogate(next)) return false;
        if (last is ' ' or '\u200B' or '\u3000') return !EndsInAmount(text.AsSpan(0, index - 1));
        if (last is '-' or '–' or '—') return index > 1 && char.IsLetter(text[index - 2]) && char.IsLetter(next);
        if (Ideographic(last) || Ideographic(next))
            return last != '\u00A0' && next != '\u00A0' && !NeverFirst.Contains(next) && !NeverLast.Contains(last);
        // Thai writes no blanks between words. A vowel that is written first always opens a syllable.
        return next is >= '\u0E40' and <= '\u0E44' && last is >= '\u0E01' and <= '\u0E4E' and not (>= '\u0E40' and <= '\u0E44');
    }

    /// <summary>What a name tells behind a colon stays together, as in "Hourglass: 8 Hours".</summary>
    static bool EndsInAmount(ReadOnlySpan<char> text)
    {
        var before = text.TrimEnd("0123456789");
        return before.Length < text.Length && before.EndsWith(": ");
    }

    static bool Ideographic(char c) =>
        c is >= '\u2E80' and <= '\u9FFF' or >= '\uF900' and <= '\uFAFF' or >= '\uFF01' and <= '\uFF60' or Markup.Picture
            or >= '\uD840' and <= '\uD87F';
}
