namespace Crownmere;

/// <summary>Fills lists and fits them into their scroll views.</summary>
public static partial class XListEx
{
    /// <summary>Gives the list an element for each item and lets the caller fill it.</summary>
    public static void Fill<T>(this XList? list, IEnumerable<T> items, Action<GameObject, T> show)
    {
        if (!list.IsAlive())
            return;
        var all = items as IReadOnlyList<T> ?? [.. items];
        list.Resize(all.Count);
        for (var i = 0; i < list.count; i++)
            show(list[i].gameObject, all[i]);
    }

    /// <summary>How high all lines of a list of equal elements are together.</summary>
    public static int HeightOfLines(this XList list)
    {
        var lines = list.m_columns < 1 ? Math.Min(1, list.count) : (list.count + list.m_columns - 1) / list.m_columns;
        return Math.Max(0, lines * ((list.m_element?.Height ?? 0) + list.y_padding) - list.y_padding);
    }

    /// <summary>Shows a reward of item ids and their counts in boxes, in the order of all screens.</summary>
    public static void UpdateReward(XList? list, JsonTree? reward)
    {
        list.Fill(Amount.Sort(reward?.GetKeys() ?? [], static id => id), (element, id) =>
        {
            if (element.GetComponent<XZemViewBox>() is not { } box)
                return;
            box.showCount = true;
            box.SetItem(id, reward!.GetInt64(id));
        });
        FitRow(list);
    }

    /// <summary>Shows rewards in boxes, in their own order. What isn't counted shows no number.</summary>
    public static void UpdateReward(XList? list, IEnumerable<ID_Count> reward)
    {
        list.Fill(reward, static (element, item) =>
        {
            var box = element.GetComponent<XZemViewBox>()!;
            box.showCount = item.count > 0;
            box.SetItem(item.id, item.count);
        });
        FitRow(list);
    }

    static void FitRow(XList? list) => list.Alive()?.gameObject.Parent?.GetComponent<PrizeRow>()?.Fit(list!);

    /// <summary>Lays the list's rectangle over the window of its scroll view and scrolls to the start.</summary>
    public static void AdjustScrollViewWithin(XList list)
    {
        if (list.gameObject.GetComponentInParent<ScrollView>() is not { } view || list.GetComponent<Widget>() is not { } widget)
            return;
        var clip = view.Panel.FinalClipRegion;
        list.gameObject.LocalPosition = new(clip.X, clip.Y, list.gameObject.LocalPosition.Z);
        (widget.Width, widget.Height) = ((int)clip.Z, (int)clip.W);
        view.ResetPosition();
    }

    /// <summary>Gives the list the size of the panel's window instead of that of its elements.</summary>
    public static void AdjustListWithin(XList list)
    {
        list.m_autoAdjustSize = false;
        if (list.gameObject.GetComponentInParent<Panel>() is { } panel && list.GetComponent<Widget>() is { } widget)
            (widget.Width, widget.Height) = ((int)panel.Width, (int)panel.Height);
    }
}
