namespace Crownmere;

/// <remarks>Elements that come and go before the player's eyes.</remarks>
public partial class XList
{
    const float GrowSeconds = 0.2f;

    public float tweenerTime = 0.2f, DurationMoveTime = 0.2f;

    /// <summary>Pushes the elements on and lets a new one grow at the head of the list, though it is the last by number.</summary>
    public Widget? AddElementTween(float time)
    {
        tweenerTime = time;
        var step = Step();
        if (step == Vector3.Zero)
            return AddElement(true);

        if (GetComponent<TweenValue>() is { IsPlaying: true } running)
            running.Finish();
        if (children.Count > 0)
        {
            var places = children.ConvertAll(static element => (element.gameObject, element.gameObject.LocalPosition));
            TweenValue.Begin(gameObject, time, 0, 1, share =>
            {
                foreach (var (element, place) in places)
                    element.LocalPosition = place + step * share;
            }).Ease = Ease.EaseOut;
        }
        if (Create(m_element) is not { } added)
            return null;
        Layout(isAdjustDepth, [added], isAdjustDepthOnlyPanel);
        added.gameObject.LocalScale = Vector3.Zero;
        TweenScale.Begin(added.gameObject, GrowSeconds, new(m_scale));
        return added;
    }

    /// <summary>
    /// Removes an element; those below it move up. Both callbacks get the list's alignment and the size of the element, the first
    /// before the others move, the second when they stand.
    /// </summary>
    public void RemoveElementByGameObjectWithTwwenMoveTop(GameObject? g, UIEventCallback? cbMovePre = null, // sic
        UIEventCallback? cbMoveLater = null)
    {
        if (!g.IsAlive() || g.GetComponent<Widget>() is not { } removed)
            return;
        var height = removed.Height;
        var data = JsonTree.Create("align", (int)m_align, "w", removed.Width, "h", height);
        var first = Math.Max(0, children.IndexOf(removed));
        TakeOut(g);
        UpdateScroll();
        cbMovePre?.Invoke(data);

        var moving = m_align == Pivot.Top ? children[Math.Min(first, children.Count)..] : [];
        var left = moving.Count;
        if (left == 0)
            Settle();
        foreach (var element in moving)
        {
            var place = element.gameObject.LocalPosition + new Vector3(0, height, 0);
            TweenPosition.Begin(element.gameObject, DurationMoveTime, place).SetOnFinished(() =>
            {
                if (--left == 0)
                    Settle();
            });
        }

        void Settle()
        {
            Layout(isAdjustDepth);
            cbMoveLater?.Invoke(data);
        }
    }

    /// <summary>From one element to the next, away from the side at which the list begins; none for lists that begin in a corner.</summary>
    Vector3 Step()
    {
        var (width, height) = (m_scale * (m_element?.Width ?? 0) + x_padding, m_scale * (m_element?.Height ?? 0) + y_padding);
        return m_align switch
        {
            Pivot.Top => new(0, -height, 0),
            Pivot.Bottom => new(0, height, 0),
            Pivot.Left => new(width, 0, 0),
            Pivot.Right => new(-width, 0, 0),
            _ => default,
        };
    }
}
