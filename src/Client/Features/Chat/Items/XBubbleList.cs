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

    /// <summary>The upper edge of the oldest line and the lower edge of the newest one. Lines stay where they are when others come.</summary>
    float m_top, m_bottom;

    public int Count => m_lines.Count;

    public IEnumerable<GameObject> Lines => m_lines.Select(static line => line.gameObject);

    /// <summary>The player has scrolled up, so nothing may move under his eyes.</summary>
    public bool ReadsOlder => View.CanScroll && Sight().Low > m_bottom + Slack;

    ScrollView View => gameObject.GetComponentInParent<ScrollView>()!;

    public GameObject Add(Template template, bool isNewest)
    {
        var line = template.Build(gameObject).GetComponent<Widget>()!;
        m_lines.Insert(isNewest ? m_lines.Count : 0, line);
        return line.gameObject;
    }

    /// <summary>Gives each line its place, after some have come or changed their height.</summary>
    /// <param name="older">So many were added at the top.</param>
    public void Stack(int older = 0)
    {
        m_top += m_lines.Take(older).Sum(static line => line.Height + Gap);
        m_bottom = m_top;
        foreach (var line in m_lines)
        {
            line.gameObject.LocalPosition = new(0, m_bottom, 0);
            m_bottom -= line.Height + Gap;
        }
        // The view measures what it can scroll by what is switched on.
        m_room = m_room.Alive() ?? new GameObject("room", gameObject).AddComponent<Widget>();
        (m_room.Pivot, m_room.Width, m_room.Height) = (Pivot.Top, GetComponent<Widget>()!.Width, (int)(m_top - m_bottom));
        m_room.gameObject.LocalPosition = new(0, m_top, 0);
        View.InvalidateBounds();
        View.Panel.OnClipMove = _ => ShowInSight();
        ShowInSight();
    }

    public void ShowEnd()
    {
        View.ResetPosition();
        ShowInSight();
    }

    public void Clear()
    {
        gameObject.DiscardChildren();
        m_lines.Clear();
        (m_room, m_top, m_bottom) = (null, 0, 0);
    }

    void ShowInSight()
    {
        var (low, high) = Sight();
        foreach (var line in m_lines)
        {
            var top = line.gameObject.LocalPosition.Y;
            line.gameObject.SetActive(top > low && top - line.Height < high);
        }
    }

    (float Low, float High) Sight()
    {
        var corners = View.Panel.WorldCorners;
        return (gameObject.ToLocal(corners[0]).Y, gameObject.ToLocal(corners[2]).Y);
    }
}
