namespace Crownmere;

/// <summary>Keeps a widget's distances from the edges of its parent when the parent is resized while the screen is open.</summary>
public sealed class Stretch : Component
{
    protected override void Awake()
    {
        if (GetComponent<Box>() is not { } box || gameObject.Parent?.GetComponent<Box>() is not { } parent)
            return;
        var (own, around, at) = (box.Sides, parent.Sides, gameObject.LocalPosition);
        box.SetAnchor(parent.gameObject, (int)(at.X + own.Left - around.Left), (int)(at.Y + own.Bottom - around.Bottom),
            (int)(at.X + own.Right - around.Right), (int)(at.Y + own.Top - around.Top));
    }
}
