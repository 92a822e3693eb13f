using HarfBuzzSharp;
using Buffer = HarfBuzzSharp.Buffer;

namespace Crownmere.Engine;

/// <summary>A stretch of letters with one typeface, direction and style. Its glyphs stand in the order in which they are seen.</summary>
sealed record ShapedRun(int Start, int End, byte Level, SKTypeface Typeface, LetterStyle Style, Glyph[] Glyphs)
{
    public bool Leftward => (Level & 1) == 1;
}

/// <summary>One drawn sign: which letter it stands for, how far the next one is, and its own offset, all at size 1.</summary>
readonly record struct Glyph(ushort Id, int Letter, float Advance, float X, float Y);

/// <summary>
/// A text cut into runs and shaped at size 1. This is the slow half of the work and the half that does not depend on
/// size and room, so that finding the right size is mere arithmetic.
/// </summary>
sealed class ShapedText
{
    /// <summary>How wide and high a picture among letters is, for size 1.</summary>
    public const float PictureWidth = 1.35f;

    [ThreadStatic]
    static Buffer? t_buffer;

    readonly Voice m_voice;
    readonly float[] m_advances;

    public string Text { get; }

    /// <summary>In the order of the text.</summary>
    public List<ShapedRun> Runs { get; } = [];

    public ShapedText(string text, Voice voice, LetterStyle style, bool markup)
    {
        m_voice = voice;
        var styles = new List<LetterStyle>(text.Length);
        Text = text.Contains('\r') ? text.Replace("\r", "") : text;
        if (markup && Markup.IsIn(Text)) Text = Markup.Parse(Text, style, styles);
        else if (!markup && Markup.HasPacked(Text))
        {
            styles.AddRange(Text.Select(letter => style with { Picture = Markup.PackedPicture(letter) }));
            Text = string.Concat(Text.Select(static letter => Markup.PackedPicture(letter) is null ? letter : Markup.Picture));
        }
        else styles.AddRange(Enumerable.Repeat(style, Text.Length));
        m_advances = new float[Text.Length];

        var levels = new byte[Text.Length];
        if (Bidi.Needed(Text))
            for (var (start, end) = (0, 0); start < Text.Length; start = end + 1)
            {
                end = Text.IndexOf('\n', start) is >= 0 and var found ? found : Text.Length;
                Bidi.Levels(Text.AsSpan(start, end - start), levels.AsSpan(start, end - start));
            }
        Cut(levels, styles);
    }

    /// <summary>Puts a run of its own behind the text that is cut off.</summary>
    public ShapedRun Ellipsis(ShapedRun? last)
    {
        var face = Typefaces.For(m_voice, '…');
        return new(int.MaxValue, int.MaxValue, last?.Level ?? 0, face.Typeface, last?.Style ?? default, Shape("…", 0, 1, face, false));
    }

    /// <summary>Cuts the text into lines no wider than the limit. Tells whether a word had to be torn.</summary>
    public List<TextLine> Lines(float limit, out bool torn)
    {
        var lines = new List<TextLine>();
        var (start, chance, width) = (0, 0, 0f);
        torn = false;
        for (var i = 0; i < Text.Length; i++)
        {
            if (Text[i] == '\n')
            {
                lines.Add(new(start, i, false));
                (start, chance, width) = (i + 1, i + 1, 0);
                continue;
            }
            if (i > start && LineBreaks.Before(Text, i)) chance = i;
            width += m_advances[i];
            if (width <= limit || i == start || m_advances[i] == 0 || Text[i] == ' ') continue;
            torn |= chance <= start;
            var end = chance > start ? chance : i;
            lines.Add(new(start, end, true));
            (start, chance, width) = (end, end, 0);
            i = end - 1;
        }
        lines.Add(new(start, Text.Length, false));
        return lines;
    }

    /// <summary>Width of a part of the text. Blanks where a line was wrapped don't count.</summary>
    public float Width(int start, int end, bool wrapped)
    {
        while (wrapped && end > start && Text[end - 1] == ' ') end--;
        var width = 0f;
        for (var i = start; i < end; i++) width += m_advances[i];
        return width;
    }

    /// <summary>How far one gets from the start before the room is full.</summary>
    public int Reach(int start, int end, float room)
    {
        for (var i = start; i < end; i++)
            if ((room -= m_advances[i]) < 0) return i;
        return end;
    }

    void Cut(byte[] levels, List<LetterStyle> styles)
    {
        var (start, length) = (0, 0);
        ShapingFace? face = null;
        for (var i = 0; i < Text.Length; i += length)
        {
            var letter = char.IsSurrogatePair(Text, i) ? char.ConvertToUtf32(Text, i) : Text[i];
            length = letter > 0xFFFF ? 2 : 1;
            var next = Joins(letter) && face?.Typeface.ContainsGlyph(letter) == true && i > start ? face : Typefaces.For(m_voice, letter);
            if (i > start && (next != face || levels[i] != levels[start] || styles[i] != styles[start]
                || letter == '\n' || Text[i - 1] == '\n'))
            {
                Add(start, i);
                start = i;
            }
            face = next;
        }
        if (start < Text.Length) Add(start, Text.Length);

        void Add(int from, int to)
        {
            if (Text[from] == '\n') return;
            var glyphs = styles[from].Picture is null ? Shape(Text, from, to - from, face!, (levels[from] & 1) == 1)
                : [.. Enumerable.Range(from, to - from).Select(static letter => new Glyph(0, letter, PictureWidth, 0, 0))];
            foreach (var glyph in glyphs) m_advances[glyph.Letter] += glyph.Advance;
            Runs.Add(new(from, to, levels[from], face!.Typeface, styles[from], glyphs));
        }
    }

    /// <summary>Blanks and marks stay in the typeface of the letters around them.</summary>
    static bool Joins(int letter) =>
        letter is ' ' or Markup.Picture or >= 0x300 and < 0x370 or >= 0x200C and <= 0x200F or >= 0xFE00 and <= 0xFE0F
            || letter < 0x10000 && char.GetUnicodeCategory((char)letter) is System.Globalization.UnicodeCategory.NonSpacingMark;

    static Glyph[] Shape(string text, int start, int length, ShapingFace face, bool leftward)
    {
        var buffer = t_buffer ??= new Buffer();
        buffer.ClearContents();
        buffer.AddUtf16(text.AsSpan(), start, length);
        buffer.GuessSegmentProperties();
        buffer.Direction = leftward ? Direction.RightToLeft : Direction.LeftToRight;
        face.Font.Shape(buffer);
        var infos = buffer.GetGlyphInfoSpan();
        var places = buffer.GetGlyphPositionSpan();
        var glyphs = new Glyph[infos.Length];
        for (var i = 0; i < glyphs.Length; i++)
            glyphs[i] = new((ushort)infos[i].Codepoint, (int)infos[i].Cluster, places[i].XAdvance / (float)ShapingFace.Unit,
                places[i].XOffset / (float)ShapingFace.Unit, -places[i].YOffset / (float)ShapingFace.Unit);
        return glyphs;
    }
}

/// <summary>A line from one letter to another. A wrapped one goes on below; others end where the writer ended them.</summary>
readonly record struct TextLine(int Start, int End, bool Wrapped);
