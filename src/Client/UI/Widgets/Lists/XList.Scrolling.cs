namespace Crownmere;

/// <remarks>What a list does inside a scroll view.</remarks>
public partial class XList
{
    /// <summary>An area that passes drags on to the scroll view; it covers the elements, or all of the view when they overflow.</summary>
    public DragArea? drag;

    /// <summary>How many elements fit into the window of a scroll view.</summary>
    public int GetMaxCountInView(ScrollView sv)
    {
        if (m_element is null)
            return 0;
        var clip = sv.Panel.FinalClipRegion;
        var across = sv.CanMoveHorizontally ? (int)(clip.Z + x_padding) / (x_padding + m_element.Width) : 0;
        var down = sv.CanMoveVertically ? (int)(clip.W + y_padding) / (y_padding + m_element.Height) : 0;
        return across < 1 ? down : down < 1 ? across : Math.Min(across, down);
    }

    public void ResetDrag()
    {
        if (!drag.IsAlive() || drag.View is not { Movement: ScrollMovement.Horizontal or ScrollMovement.Vertical } view)
            return;
        var fitting = GetMaxCountInView(view);
        drag.gameObject.SetActive(fitting > 0 && children.Count > 0);
        if (fitting <= 0 || drag.GetComponent<Widget>() is not { } area)
            return;
        area.SetAnchor(view.gameObject);
        if (children.Count > fitting)
            return;

        var upright = view.Movement == ScrollMovement.Vertical;
        var (size, gap) = upright ? (m_element!.Height, y_padding) : (m_element!.Width, x_padding);
        var extent = (int)(m_scale * children.Count * size + (children.Count - 1) * gap);
        var side = upright ? m_align.Offset().Y : m_align.Offset().X;
        var (from, to) = upright ? (area.BottomAnchor, area.TopAnchor) : (area.LeftAnchor, area.RightAnchor);
        from.Set(side, side == 0 ? 0 : side == 1 ? -extent : -extent / 2);
        to.Set(side, side == 0 ? extent : side == 1 ? 0 : extent / 2);
        area.UpdateAnchors();
    }

    public void UpdateScroll()
    {
        if (children.Count > 0 && m_scrollMode != AUTO_SCROLL_MODE.NONE)
            gameObject.GetComponentInParent<ScrollView>()
                .SetGameObjectOnView(children[m_scrollMode == AUTO_SCROLL_MODE.FIRST ? 0 : ^1].gameObject, true);
    }
}
