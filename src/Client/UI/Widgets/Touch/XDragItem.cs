namespace Crownmere;

/// <summary>
/// Something that the finger can carry to another of its group, such as a hero in a line-up. It goes back to its place; who wants to
/// exchange the two hears an event named after the group.
/// </summary>
public sealed class XDragItem : Component, ITouched
{
    public enum DragGroup { None, TeamDrag, TeamOrder, Defence, Puzzle }

    /// <summary>Carried things lie in front of all others of their panel.</summary>
    const int InFront = 1000;

    public DragGroup group;

    public Action<GameObject>? startDrag, endDrag;

    Vector3 m_localPos;
    bool m_isCarried;

    /// <summary>Nobody hears of the end of a drag when the screen has closed under the finger.</summary>
    protected override void OnDisable()
    {
        if (m_isCarried)
            PutBack();
    }

    public void OnDragStart()
    {
        m_localPos = gameObject.LocalPosition;
        Carry(true);
        startDrag?.Invoke(gameObject);
    }

    public void OnDrag(Vector2 delta)
    {
        if (m_isCarried)
            gameObject.LocalPosition += new Vector3(delta, 0);
    }

    public void OnDragEnd()
    {
        if (!m_isCarried)
            return;
        var surface = Touches.Current.Hovered.Alive();
        endDrag?.Invoke(gameObject);
        PutBack();
        if (surface is not null && surface != gameObject && surface.GetComponent<XDragItem>()?.group == group)
            GlobalManager.main_actor.Alive()?.FireEvent(group.ToString(), JsonTree.Create("srcObj", gameObject, "tarObj", surface));
    }

    void PutBack()
    {
        Carry(false);
        gameObject.LocalPosition = m_localPos;
    }

    /// <summary>While it is carried, what lies under it must feel the finger.</summary>
    void Carry(bool isCarried)
    {
        m_isCarried = isCarried;
        Widget.ShiftDepths(gameObject, isCarried ? InFront : -InFront);
        if (GetComponent<Collider>() is { } area)
            area.Enabled = !isCarried;
    }
}
