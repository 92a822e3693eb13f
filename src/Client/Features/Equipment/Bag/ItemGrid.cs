namespace Crownmere;

/// <summary>Grids of boxes, in which things come first and empty places follow.</summary>
static class ItemGrid
{
    /// <summary>What was chosen keeps its mark, also when it has moved.</summary>
    public static void FillGrid<T>(this XList list, int cells, IReadOnlyList<T> things, Action<XZemViewBox, T> show)
    {
        var chosen = XZemViewBox.s_current is { } marked && marked.gameObject.IsInside(list.gameObject) ? marked.ItemId : "";
        list.Resize(cells);
        for (var i = 0; i < cells; i++)
        {
            var box = list[i].GetComponent<XZemViewBox>()!;
            box.Clear();
            box.showCount = false;
            if (i < things.Count)
            {
                show(box, things[i]);
                if (chosen != "" && chosen == things[i] as string)
                    XZemViewBox.s_current = box;
            }
            else
                box.SetBg("dent");
        }
    }
}
