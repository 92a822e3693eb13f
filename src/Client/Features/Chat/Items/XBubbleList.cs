namespace Crownmere;

/// <summary>
/// The lines of a talk, each as high as it needs, the newest at the bottom of a scroll view. Only what is in sight is switched on, so a
/// long talk scrolls as easily as a short one: <c>list.Add(template, isNewest: true)</c>, fill the line, then <see cref="Stack"/>.
/// </summary>
public sealed class XBubbleList : Component
{
    const int Gap = 10;

    /// <summary>Whoever sees the end of the last line but for so much reads along.</summary>
    const float Slack = 40;

    readonly List<Widget> m_lines = [];
    Widget? m_room;
    bool m_isStale;

    /// <summary>The lines in sight: the first one, and the one behind the last.</summary>
    int m_first, m_end;

    /// <summary>The upper edge of the oldest line and the lower edge of the newest. Lines stay in place when others come.</summary>
    float m_top, m_bottom;

    public int Count => m_lines.Count;

    public IEnumerable<GameObject> Lines => m_lines.Select(static line => line.gameObject);

    /// <summary>The player has scrolled up, so nothing may move under his eyes.</summary>
    public bool ReadsOlder => View.CanScroll && Sight().Low > m_bottom + Slack;

    ScrollView View => gameObject.GetComponentInParent<ScrollView>()!;

    protected override void LateUpdate()
    {
        if (!m_isStale)
            return;
        var readsAlong = !ReadsOlder;
        Stack();
        if (readsAlong)
            ShowEnd();
    }

    public GameObject Add(Template template, bool isNewest)
    {
        var line = template.Build(gameObject).GetComponent<Widget>()!;
        m_lines.Insert(isNewest ? m_lines.Count : 0, line);
        return line.gameObject;
    }

    /// <summary>A line has another height now. The others make room before the next picture.</summary>
    public void StackSoon() => m_isStale = true;

    /// <summary>Gives each line its place, after some have come or changed their height.</summary>
    /// <param name="older">So many were added at the top.</param>
    public void Stack(int older = 0)
    {
        m_isStale = false;
        m_top += m_lines.Take(older).Sum(static line => line.Height + Gap);
        m_bottom = m_top;
        foreach (var line in m_lines)
        {
            line.gameObject.LocalPosition = new(0, m_bottom, 0);
            m_bottom -= line.Height + Gap;
        }
        // The view measures what it can scroll by what is switched on.
        m_room = m_room.Alive() ?? new GameObject("room", gameObject).AddComponent<Widget>();
        m_room.Pivot = Pivot.Top;
        m_room.Width = GetComponent<Widget>()!.Width;
        m_room.Height = (int)(m_top - m_bottom);
        m_room.gameObject.LocalPosition = new(0, m_top, 0);
        View.InvalidateBounds();
        View.Panel.OnClipMove = _ => ShowInSight();
        (m_first, m_end) = (0, m_lines.Count);
        ShowInSight();
    }

    public void ShowEnd()
    {
        View.Begin();
        View.ResetPosition();
        ShowInSight();
    }

    public void Clear()
    {
        gameObject.DiscardChildren();
        m_lines.Clear();
        (m_room, m_top, m_bottom, m_first, m_end) = (null, 0, 0, 0, 0);
    }

    void ShowInSight()
    {
        var (low, high) = Sight();
        var first = First(line => line.gameObject.LocalPosition.Y - line.Height < high);
        var end = First(line => line.gameObject.LocalPosition.Y <= low);
        for (var i = Math.Min(first, m_first); i < Math.Max(end, m_end); i++)
            m_lines[i].gameObject.SetActive(i >= first && i < end);
        (m_first, m_end) = (first, end);
    }

    /// <summary>The first line for which something is so that holds for all below it too.</summary>
    int First(Predicate<Widget> isSo)
    {
        var (from, to) = (0, m_lines.Count);
        while (from < to)
        {
            var middle = (from + to) / 2;
            (from, to) = isSo(m_lines[middle]) ? (from, middle) : (middle + 1, to);
        }
        return from;
    }

    (float Low, float High) Sight()
    {
        var corners = View.Panel.WorldCorners;
        return (gameObject.ToLocal(corners[0]).Y, gameObject.ToLocal(corners[2]).Y);
    }
}
