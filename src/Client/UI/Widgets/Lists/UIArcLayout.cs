namespace Crownmere;

/// <summary>Spreads the children of a container along an arc around a point.</summary>
public class UIArcLayout : Component
{
    /// <summary>How far two children, which stand at the ends of the arc, move apart.</summary>
    public const float GH1_2 = 0.707f;

    /// <summary>The middle of the circle, and the point of the arc around which the children gather.</summary>
    public Vector2 m_center_point, m_anchor_point;

    public float m_x_padding, m_y_padding;

    public void Repostion() => // sic
        Repostion(GetComponent<Widget>(), m_center_point, m_anchor_point, m_x_padding, m_y_padding);

    public static void Repostion(Widget? parent, Vector2 center, Vector2 anchor, float x_padding, float y_padding)
    {
        if (!parent.IsAlive())
            return;
        var shown = UIGridEx.ShownChildren(parent.gameObject);
        var points = GetLayoutPoint(center, anchor, shown.Count, x_padding, y_padding);
        for (var i = 0; i < shown.Count; i++)
            shown[i].gameObject.LocalPosition = new(points[i], 0);
    }

    public static List<Vector2> GetLayoutPoint(Vector2 center, Vector2 anchor, int count, float x_padding, float y_padding)
    {
        if (count < 2)
            return [.. Enumerable.Repeat(anchor, count)];
        var spread = new Vector2(x_padding, y_padding) * (count == 2 ? GH1_2 : count * 0.5f);
        var (from, to) = (anchor - spread - center, anchor + spread - center);
        var angle = MathF.Atan2(from.X * to.Y - from.Y * to.X, Vector2.Dot(from, to));
        return [.. Enumerable.Range(0, count).Select(i => center + Between((float)i / (count - 1)))];

        Vector2 Between(float share)
        {
            if (from == Vector2.Zero || to == Vector2.Zero)
                return Vector2.Lerp(from, to, share);
            var turned = Vector2.Transform(Vector2.Normalize(from), Matrix3x2.CreateRotation(angle * share));
            return turned * Maths.Lerp(from.Length(), to.Length(), share);
        }
    }
}
