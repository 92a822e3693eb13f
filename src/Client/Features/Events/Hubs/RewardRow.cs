namespace Crownmere;

/// <summary>Rows that grow when their rewards need a second line.</summary>
static class RewardRow
{
    /// <summary>Shows rewards in a list of a row, and makes both as high as it takes.</summary>
    public static void Wrap(GameObject row, string name, JsonTree? reward)
    {
        var list = row.GetWidget<XList>(name);
        var (frame, box) = (row.GetComponent<Widget>()!, list.GetComponent<Widget>()!);
        var margin = frame.Height - box.Height;
        XListEx.UpdateReward(list, reward);
        if (list.count == 0)
            return;
        var lines = (list.count - 1) / Math.Max(1, list.m_columns) + 1;
        var line = (int)MathF.Ceiling(list[0].Height * list[0].gameObject.LocalScale.Y) + list.y_padding;
        var height = lines * line - list.y_padding + margin;
        // A prize row has just gone back to the height of its place, and is never lower.
        frame.Height = row.GetComponent<PrizeRow>() is null ? height : Math.Max(height, frame.Height);
        box.Height = frame.Height - margin;
        list.Layout(false);
    }

    /// <summary>What a range of places brings, in a row of the part "place_prize".</summary>
    public static void ShowPrize(GameObject row, int from, int to, JsonTree? reward)
    {
        PlaceMark.Show(row, "st", "st_lbl", from, to);
        Wrap(row, "RewardsList", reward);
    }
}
