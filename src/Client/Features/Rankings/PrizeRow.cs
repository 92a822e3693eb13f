namespace Crownmere;

/// <summary>
/// A row with the prizes of a place. The first three stand out as on a podium: higher, on gold, silver and bronze, with larger boxes.
/// Where there are many prizes, the boxes are smaller.
/// </summary>
public sealed class PrizeRow : Component
{
    const float Larger = 1.18f, Smallest = 0.8f;
    const int Higher = 18;

    int m_height;
    float m_scale;

    /// <summary>From 1 to 3, or 0 for all others.</summary>
    public int Podium { get; set; }

    /// <summary>Lays the prizes out, which are in the list already.</summary>
    public void Fit(XList prizes)
    {
        var (frame, room) = (GetComponent<Sprite>()!, prizes.GetComponent<Widget>()!.Width);
        if (m_height == 0)
            (m_height, m_scale) = (frame.Height, prizes.m_scale);
        var boxes = prizes.m_columns > 0 ? Math.Min(prizes.m_columns, prizes.count) : prizes.count;
        var wide = boxes * ((prizes.m_element?.Width ?? 0) * m_scale + prizes.x_padding);
        prizes.m_scale = m_scale * Math.Clamp(room / Math.Max(1, wide), Smallest, Podium > 0 ? Larger : 1);
        foreach (var box in prizes)
            box.gameObject.LocalScale = new(prizes.m_scale);
        prizes.Layout(false);
        frame.SpriteName = Podium > 0 ? $"row_{Podium}" : "row";
        var height = m_height + (Podium > 0 ? Higher : 0);
        if (frame.Height == height)
            return;
        frame.Height = height;
        gameObject.Parent?.GetComponent<XList>()?.Layout(false);
    }
}
