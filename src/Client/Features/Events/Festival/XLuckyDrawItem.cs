namespace Crownmere;

/// <summary>
/// A reel of a slot machine: things on an endless band behind a window. It turns a few times and stops with one of them in the middle.
/// </summary>
public sealed class XLuckyDrawItem : Component
{
    public enum ScrollType { UP, DOWN }

    public ScrollType scrollType;

    public float scrollTime = 3.5f;

    /// <summary>Whole turns before it looks for its place.</summary>
    public int loopNum = 2;

    List<string> m_itemIds = [];

    /// <summary>How far the band has moved up from its first thing; where it began to turn, and how far it turns.</summary>
    float m_place, m_start, m_way;

    float m_waited;
    bool m_isTurning;
    Action? m_finished;

    /// <summary>What stands in the middle, or will when the reel stops.</summary>
    public string centerId { get; set; } = "";

    XList Cells => gameObject.GetComponentInChildren<XList>(inactiveToo: true)!;

    float Step => Cells.m_element!.Height * Cells.m_scale + Cells.y_padding;

    float Loop => Step * m_itemIds.Count;

    /// <summary>Puts other things on the band.</summary>
    public void SetItem(List<string> itemIds, string centerId)
    {
        StopScroll(false);
        (m_itemIds, this.centerId) = (itemIds, centerId);
        Cells.Fill(itemIds, static (cell, id) =>
        {
            cell.Name = id;
            cell.GetWidget<Sprite>("icon").SetSpriteName(id switch
            {
                XLuckyDraw.King => "icon_guowang",
                XLuckyDraw.Queen => "icon_wanghou",
                _ => ZemItemController.GetItemIcon(id),
            });
        });
        Center();
    }

    /// <summary>Begins to turn after some seconds, and stops at a thing.</summary>
    public void StartScroll(string id, float delayTime, Action? finshCb) // sic
    {
        var turns = Loop * loopNum;
        (m_start, m_waited) = (m_place, -delayTime);
        m_way = scrollType == ScrollType.UP ? WayTo(id) + turns : WayTo(id) % Loop - Loop - turns;
        (centerId, m_finished, m_isTurning) = (id, finshCb, true);
    }

    /// <summary>Stops at once, with the right thing in the middle.</summary>
    /// <param name="complete">As if it had turned to the end.</param>
    public void Finish(bool complete)
    {
        StopScroll(complete);
        Center();
    }

    public void StopScroll(bool complete)
    {
        var finished = m_isTurning && complete ? m_finished : null;
        (m_isTurning, m_finished) = (false, null);
        finished?.Invoke();
    }

    protected override void OnDisable() => StopScroll(false);

    protected override void Update()
    {
        if (!m_isTurning)
            return;
        m_waited += Time.Delta;
        var left = 1 - Math.Clamp(m_waited / scrollTime, 0, 1);
        MoveTo(m_start + m_way * (1 - left * left * left));
        if (left == 0)
            Finish(true);
    }

    /// <summary>
    /// How far below the middle a thing is: one turn at most, and a whole one for what stands there or isn't on the band.
    /// </summary>
    float WayTo(string id)
    {
        var (from, to) = (m_itemIds.IndexOf(centerId), m_itemIds.IndexOf(id));
        return from < 0 || to < 0 ? Loop : to > from ? (to - from) * Step : (to - from) * Step + Loop;
    }

    void Center()
    {
        if (m_itemIds.IndexOf(centerId) is >= 0 and var at)
            MoveTo(at * Step);
    }

    /// <summary>What leaves the window on one side comes back on the other.</summary>
    void MoveTo(float place)
    {
        m_place = place;
        foreach (var (i, cell) in Cells.children.Index())
        {
            var y = place - i * Step;
            cell.gameObject.LocalPosition = new(0, y - MathF.Round(y / Loop) * Loop, 0);
        }
    }
}
