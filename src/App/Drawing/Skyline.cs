namespace Crownmere.App;

/// <summary>Finds room for rectangles on a page: each comes to lie as high up as the outline of those before it allows.</summary>
sealed class Skyline(int width, int height)
{
    /// <summary>Where a stretch of the outline starts, and how far down it is taken.</summary>
    readonly List<(int X, int Y)> m_steps = [(0, 0)];

    public bool TryAdd(int boxWidth, int boxHeight, out int x, out int y)
    {
        (x, y) = (0, int.MaxValue);
        var best = -1;
        for (var i = 0; i < m_steps.Count && m_steps[i].X + boxWidth <= width; i++)
        {
            var top = 0;
            for (var j = i; j < m_steps.Count && m_steps[j].X < m_steps[i].X + boxWidth; j++) top = Math.Max(top, m_steps[j].Y);
            if (top + boxHeight <= height && top < y) (best, x, y) = (i, m_steps[i].X, top);
        }
        if (best < 0) return false;
        Cover(best, x + boxWidth, y + boxHeight);
        return true;
    }

    void Cover(int first, int right, int bottom)
    {
        var start = m_steps[first].X;
        var last = first;
        while (last + 1 < m_steps.Count && m_steps[last + 1].X <= right) last++;
        var rest = m_steps[last].Y;
        var ends = last + 1 < m_steps.Count ? m_steps[last + 1].X : width;
        m_steps.RemoveRange(first, last - first + 1);
        if (right < ends) m_steps.Insert(first, (right, rest));
        m_steps.Insert(first, (start, bottom));
    }
}
