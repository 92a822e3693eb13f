namespace Crownmere;

/// <summary>Grids of boxes, in which things come first and empty places follow.</summary>
static class ItemGrid
{
    public static void FillGrid<T>(this XList list, int cells, IReadOnlyList<T> things, Action<XZemViewBox, T> show)
    {
        list.Resize(cells);
        for (var i = 0; i < cells; i++)
        {
            var box = list[i].GetComponent<XZemViewBox>()!;
            box.Clear();
            box.showCount = false;
            if (i < things.Count)
                show(box, things[i]);
            else
                box.SetBg("dent");
        }
    }
}
