namespace Crownmere;

/// <summary>A red dot that is as wide as the number on it. It grows to the left, so that it stays on its button.</summary>
public sealed class NumberDot : Component
{
    /// <summary>Beside the number, as a share of the height.</summary>
    const float Air = 0.38f;

    string m_shown = "";

    protected override void LateUpdate()
    {
        var (dot, label) = (GetComponent<Widget>(), gameObject.GetComponentInChildren<Label>());
        if (dot is null || label is null || label.Text == m_shown)
            return;
        m_shown = label.Text;
        var width = Math.Max(dot.Height, (int)MathF.Ceiling(label.Block.Width + Air * dot.Height));
        if (dot.LeftAnchor.Target is not null)
        {
            dot.LeftAnchor.Absolute = dot.RightAnchor.Absolute - width;
            dot.UpdateAnchors();
            return;
        }
        gameObject.LocalPosition -= new Vector3((width - dot.Width) / 2f, 0, 0);
        dot.Width = width;
    }
}
