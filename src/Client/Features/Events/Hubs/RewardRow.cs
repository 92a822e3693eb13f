namespace Crownmere;

/// <summary>Rows that grow when their rewards need a second line.</summary>
static class RewardRow
{
    /// <summary>Shows rewards in a list of a row, and makes both as high as it takes.</summary>
    public static void Wrap(GameObject row, string name, JsonTree? reward)
    {
        var list = row.GetWidget<XList>(name);
        XListEx.UpdateReward(list, reward);
        if (list.count == 0)
            return;
        var frame = row.GetComponent<Widget>()!;
        var box = list.GetComponent<Widget>()!;
        var lines = (list.count - 1) / Math.Max(1, list.m_columns) + 1;
        var grown = lines * ((int)MathF.Ceiling(list[0].Height * list[0].gameObject.LocalScale.Y) + list.y_padding) - list.y_padding - box.Height;
        (box.Height, frame.Height) = (box.Height + grown, frame.Height + grown);
        list.Layout(false);
    }

    /// <summary>What a range of places brings, in a row of the part "place_prize".</summary>
    public static void ShowPrize(GameObject row, int from, int to, JsonTree? reward)
    {
        PlaceMark.Show(row, "st", "st_lbl", from, to);
        Wrap(row, "RewardsList", reward);
    }
}
