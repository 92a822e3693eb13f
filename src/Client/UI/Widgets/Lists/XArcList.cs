/*
 * Lays out the shown elements through UIArcLayout, after adjusting depths if asked.
 */
namespace Crownmere;

/// <summary>A list whose elements stand on an arc.</summary>
public sealed class XArcList : XList
{
    public Vector2 m_center_point, m_anchor_point;

    public override void Layout(bool isDepthRecursive)
    {
        if (isDepthRecursive)
            UIMgr.AdjustDepthRecursive(gameObject, isAdjustWidget);
        // The paddings set the arc's ends: for four elements, the anchor minus and plus twice the
        // paddings.
        UIArcLayout.Repostion(GetComponent<Widget>(), m_center_point, m_anchor_point, x_padding, y_padding);
    }
}
