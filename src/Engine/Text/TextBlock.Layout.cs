namespace Crownmere.Engine;

public sealed partial class TextBlock
{
    /// <summary>Text shrinks to this share before it is cut, so that the rows of a list stay alike.</summary>
    const float LeastShare = .8f;

    /// <summary>Finds the size and the lines that the room allows.</summary>
    (float Size, List<TextLine> Lines) Fit()
    {
        var size = m_settings.Size;
        var lines = Wrap(size, out var torn);
        if (m_settings.Overflow != Overflow.ShrinkContent) return (size, lines);
        var smallest = Math.Min(size, Math.Max(Smallest, size * LeastShare));
        while (size > smallest && (torn || !Fits(size, lines)))
        {
            size = Math.Max(smallest, MathF.Ceiling(size) - 1);
            lines = Wrap(size, out torn);
        }
        return (size, lines);
    }

    List<TextLine> Wrap(float size, out bool torn)
    {
        var wraps = m_settings.Width > 0 && m_settings.MaxLines != 1;
        return m_text.Lines(wraps ? (m_settings.Width + .5f) / size : float.MaxValue, out torn);
    }

    bool Fits(float size, List<TextLine> lines) => lines.Count <= RoomFor(size)
        && (m_settings.Width <= 0 || lines.All(line => m_text.Width(line.Start, line.End, line.Wrapped) * size <= m_settings.Width + .5f));

    /// <summary>How many lines the room holds: at least one, and the air above capitals need not fit.</summary>
    int RoomFor(float size)
    {
        var most = m_settings.MaxLines > 0 ? m_settings.MaxLines : int.MaxValue;
        if (m_settings.Height <= 0 || m_settings.Overflow is Overflow.ResizeFreely or Overflow.ResizeHeight) return most;
        return Math.Clamp(1 + (int)((m_settings.Height - size) / (size * LineStep)), 1, most);
    }

    /// <summary>Drops the lines that have no room. True if the last one that stays must say so.</summary>
    bool Cut()
    {
        var room = RoomFor(FittedSize);
        if (m_lines.Count > room)
        {
            m_lines.RemoveRange(room, m_lines.Count - room);
            var end = m_text.Text.IndexOf('\n', m_lines[^1].Start);
            m_lines[^1] = new(m_lines[^1].Start, end < 0 ? m_text.Text.Length : end, false);
            return true;
        }
        var last = m_lines[^1];
        return m_settings.Width > 0 && m_text.Width(last.Start, last.End, last.Wrapped) * FittedSize > m_settings.Width + 1;
    }

    /// <summary>Sets the pieces of a line side by side and returns its width.</summary>
    float Place(int index, bool cut)
    {
        var line = m_lines[index];
        var end = line.End;
        while (line.Wrapped && end > line.Start && m_text.Text[end - 1] == ' ') end--;
        ShapedRun? dots = null;
        if (cut)
        {
            dots = m_text.Ellipsis(m_text.Runs.FindLast(run => run.Start < end && run.End > line.Start));
            var room = m_settings.Width > 0 ? m_settings.Width / FittedSize - dots.Glyphs[0].Advance : float.MaxValue;
            end = m_text.Reach(line.Start, end, room);
            while (end > line.Start && m_text.Text[end - 1] is ' ' or ',' or '.') end--;
            m_lines[index] = line with { End = end, Wrapped = false };
        }

        var parts = new List<(ShapedRun Run, ArraySegment<Glyph> Glyphs)>();
        foreach (var run in m_text.Runs)
            if (run.Start < end && run.End > line.Start) parts.Add((run, Between(run.Glyphs, line.Start, end)));
        if (dots is not null) parts.Add((dots, dots.Glyphs));
        Reorder(parts);

        var x = 0f;
        foreach (var (run, glyphs) in parts)
        {
            var width = 0f;
            foreach (var glyph in glyphs) width += glyph.Advance * FittedSize;
            m_pieces.Add(new(run, glyphs, index, x, width));
            x += width;
        }
        return x;
    }

    /// <summary>The glyphs of these letters: they stand together, whichever way the run goes.</summary>
    static ArraySegment<Glyph> Between(Glyph[] glyphs, int start, int end)
    {
        var from = Array.FindIndex(glyphs, glyph => glyph.Letter >= start && glyph.Letter < end);
        if (from < 0) return [];
        var to = Array.FindLastIndex(glyphs, glyph => glyph.Letter >= start && glyph.Letter < end);
        return new(glyphs, from, to - from + 1);
    }

    /// <summary>From the order of the text to the order on the page: turns every stretch round that runs to the left.</summary>
    static void Reorder(List<(ShapedRun Run, ArraySegment<Glyph> Glyphs)> parts)
    {
        var highest = parts.Count == 0 ? 0 : parts.Max(part => part.Run.Level);
        for (var level = highest; level > 0; level--)
            for (var i = 0; i < parts.Count; i++)
            {
                var end = i;
                while (end < parts.Count && parts[end].Run.Level >= level) end++;
                if (end - i > 1) parts.Reverse(i, end - i);
                i = Math.Max(i, end - 1);
            }
    }
}
