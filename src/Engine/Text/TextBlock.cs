namespace Crownmere.Engine;

/// <summary>
/// A text that is shaped, wrapped and fitted, ready to be measured, pointed at and painted. It never changes, so threads
/// may share it. All numbers are design units from the upper left corner of the text's own box.
/// </summary>
public sealed partial class TextBlock
{
    /// <summary>Height of a line and distance between lines, for size 1.</summary>
    const float LineBox = 1.2f, LineStep = 1.35f;

    /// <summary>Half of the height of capitals: lines are centred on these.</summary>
    const float HalfCapital = .345f;

    /// <summary>Nothing below this is readable.</summary>
    const float Smallest = 11;

    static readonly RecentValues<TextSettings, TextBlock> Recent = new(settings => new TextBlock(settings), 4000);

    readonly TextSettings m_settings;
    readonly ShapedText m_text;
    readonly List<TextLine> m_lines;
    readonly List<Piece> m_pieces = [];
    readonly float m_step;

    public float Width { get; }

    public float Height { get; }

    /// <summary>The size after shrinking.</summary>
    public float FittedSize { get; }

    public int LineCount => m_lines.Count;

    /// <summary>The room was too small for the whole text.</summary>
    public bool IsCut { get; }

    /// <summary>A part of a run that stands on one line, and where it begins.</summary>
    readonly record struct Piece(ShapedRun Run, ArraySegment<Glyph> Glyphs, int Line, float X, float Width);

    TextBlock(in TextSettings settings)
    {
        m_settings = settings;
        m_text = new(settings.Text ?? "", settings.Voice, new LetterStyle(), settings.Markup);
        (FittedSize, m_lines) = Fit();
        m_step = FittedSize * LineStep;
        IsCut = Cut();
        Height = FittedSize * LineBox + (m_lines.Count - 1) * m_step;
        var widths = new float[m_lines.Count];
        for (var i = 0; i < m_lines.Count; i++) widths[i] = Place(i, IsCut && i == m_lines.Count - 1);
        Width = widths.Max();
        for (var i = 0; i < m_pieces.Count; i++)
            m_pieces[i] = m_pieces[i] with { X = m_pieces[i].X + (Width - widths[m_pieces[i].Line]) * settings.Align };
    }

    /// <summary>Shapes a text, or finds it among those shaped before.</summary>
    public static TextBlock Shape(in TextSettings settings) => Recent.Get(settings);

    /// <summary>What the link at this point leads to, if there is one.</summary>
    public string? LinkAt(float x, float y) => m_pieces
        .FirstOrDefault(piece => piece.Run.Style.Link is not null && piece.Line == LineAt(y) && x >= piece.X && x <= piece.X + piece.Width)
        .Run?.Style.Link;

    /// <summary>How far from the left the letter at the index begins.</summary>
    public float CaretX(int index)
    {
        var line = LineOf(index);
        // Before a letter: its leading edge. At the end of a line: behind the last letter.
        foreach (var piece in m_pieces)
            if (piece.Line == line && index >= piece.Run.Start && index < piece.Run.End) return Edge(piece, index);
        foreach (var piece in m_pieces)
            if (piece.Line == line && index == piece.Run.End) return piece.Run.Leftward ? piece.X : piece.X + piece.Width;
        return Width * m_settings.Align;
    }

    /// <summary>Where the caret stands before the letter at the index: a box without width.</summary>
    public SKRect Caret(int index)
    {
        var (x, y) = (CaretX(index), LineOf(index) * m_step);
        return new(x, y, x, y + FittedSize * LineBox);
    }

    /// <summary>The place in the text that is nearest to a point.</summary>
    public int IndexAt(float x, float y)
    {
        var (best, last) = LineAround(m_lines[LineAt(y)].Start);
        for (var i = best; i <= last; i++)
            if ((i == m_text.Text.Length || !char.IsLowSurrogate(m_text.Text[i])) && MathF.Abs(CaretX(i) - x) < MathF.Abs(CaretX(best) - x)) best = i;
        return best;
    }

    /// <summary>The first and the last place for a caret on the line where the letter at the index stands.</summary>
    public (int First, int Last) LineAround(int index)
    {
        var line = m_lines[LineOf(index)];
        return (line.Start, line.End - (line.Wrapped ? 1 : 0));
    }

    /// <summary>The place that many lines further down, as near as can be below or above this one.</summary>
    public int IndexBelow(int index, int lines) => IndexAt(CaretX(index), (LineOf(index) + lines + .5f) * m_step);

    /// <summary>The boxes that cover a part of the text: one for each line and direction of reading.</summary>
    public IEnumerable<SKRect> Cover(int from, int to)
    {
        foreach (var piece in m_pieces)
        {
            var line = m_lines[piece.Line];
            var first = Math.Max(piece.Run.Start, line.Start);
            var last = Math.Min(piece.Run.End, line.End);
            if (Math.Max(from, first) >= Math.Min(to, last)) continue;
            var a = Edge(piece, Math.Max(from, first));
            var b = to < last ? Edge(piece, to) : piece.Run.Leftward ? piece.X : piece.X + piece.Width;
            yield return new(Math.Min(a, b), piece.Line * m_step, Math.Max(a, b), piece.Line * m_step + FittedSize * LineBox);
        }
    }

    int LineAt(float y) => Math.Clamp((int)(y / m_step), 0, m_lines.Count - 1);

    int LineOf(int index)
    {
        var line = m_lines.FindLastIndex(line => line.Start <= index);
        return Math.Max(0, line);
    }

    float Edge(Piece piece, int index)
    {
        // A glyph may stand for several letters; the caret divides it evenly.
        var x = piece.X;
        foreach (var glyph in piece.Glyphs)
        {
            var after = piece.Run.End;
            foreach (var other in piece.Glyphs)
                if (other.Letter > glyph.Letter && other.Letter < after) after = other.Letter;
            var width = glyph.Advance * FittedSize;
            if (index >= glyph.Letter && index < after && width > 0)
            {
                var share = (index - glyph.Letter) / (float)(after - glyph.Letter);
                return x + width * (piece.Run.Leftward ? 1 - share : share);
            }
            x += width;
        }
        return x;
    }
}
