namespace Crownmere;

/// <summary>
/// The ground of a cell: a diamond, cut from a picture that may go on beyond it. Neighbours meet without a seam, and nothing is drawn
/// outside the cell.
/// </summary>
public sealed class GroundSprite : Sprite
{
    /// <summary>Neighbours overlap by a hair, or their common edge would flicker while the map moves.</summary>
    const float Overlap = .6f;

    const float HalfWidth = XMapBlock.BLOCK_WIDTH / 2f, HalfHeight = XMapBlock.BLOCK_HEIGHT / 2f;

    SpritePicture? m_picture;
    Vector2 m_place;

    /// <param name="name">The picture.</param>
    /// <param name="x">The cell: a picture larger than one shows another part at each.</param>
    /// <param name="y">The cell.</param>
    public void Show(string name, int x, int y)
    {
        SpriteName = name;
        var place = new Vector2(x * HalfWidth, y * HalfHeight);
        if (m_place == place)
            return;
        m_place = place;
        MarkChanged();
    }

    protected override void Fill(QuadMaker quads)
    {
        if (SpriteBook.Find(SpriteName) is not { } recipe)
            return;
        if (m_picture?.Name != SpriteName)
            m_picture = new(SpriteName, recipe.Width, recipe.Height);
        if (quads.Find(m_picture) is not { } region)
            return;
        var (size, margin) = (new Vector2(recipe.Width, recipe.Height), new Vector2(recipe.Margin));
        var middle = size.X > XMapBlock.BLOCK_WIDTH ? new(m_place.X % size.X, m_place.Y % size.Y) : size / 2;
        var corner = new Vector2(-middle.X - margin.X, middle.Y + margin.Y - size.Y - 2 * margin.Y);
        // What the meadow shines through would be seen twice where it overlaps.
        var (right, top) = region.Solid.IsEmpty ? (HalfWidth, HalfHeight) : (HalfWidth + 2 * Overlap, HalfHeight + Overlap);
        quads.AddPatch(region, new(0, top), new(right, 0), new(0, -top), new(-right, 0), corner, size + 2 * margin);
    }
}
