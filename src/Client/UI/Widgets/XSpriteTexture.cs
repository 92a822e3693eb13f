namespace Crownmere;

/// <summary>Shows a sprite or a picture file. What derives from it may cut it to a shape.</summary>
public class XSpriteTexture : PictureBox
{
    /// <summary>The sprite that shows, or none when it is a picture file.</summary>
    public string m_name { get; private set; } = "";

    public override Texture? Texture
    {
        get => base.Texture;
        set
        {
            m_name = "";
            base.Texture = value;
            MarkChanged();
        }
    }

    /// <summary>How far the picture has run, in its own widths and heights; what leaves on one side comes back on the other.</summary>
    public Vector2 Scrolled
    {
        get;
        set
        {
            field = new(value.X - MathF.Floor(value.X), value.Y - MathF.Floor(value.Y));
            MarkChanged();
        }
    }

    /// <summary>What shows now, painted for the widget's size if it is a sprite.</summary>
    protected Picture? Shown => m_name != "" ? new SpritePicture(m_name, Width, Height) : Texture?.Picture;

    public void SetTextureBySpriteName(string? name) => SetTextureBySpriteName(XStyleMgr.GetAtlas(name), name, false);

    /// <summary>Shows a sprite; on request one side of the widget shrinks to the sprite's proportions.</summary>
    public void SetTextureBySpriteName(Atlas? atlas, string? name, bool adjust_size)
    {
        name ??= "";
        if (name == m_name || atlas is null)
            return;
        Texture = null;
        if (atlas.SizeOf(name) is not { } size)
            return;
        m_name = name;
        if (!adjust_size)
            return;
        var (shape, room) = (size.X / size.Y, (float)Width / Height);
        if (shape > room)
            Height = (int)(Width / shape);
        else if (shape < room)
            Width = (int)(shape * Height);
    }

    /// <summary>A sprite with writing on it: that of the player's language, else the English one.</summary>
    public void SetLangTextureBySpriteName(string name) => SetTextureBySpriteName(
        XStyleMgr.CheckSpriteName(name) ? name : name.Replace(LocalizationMgr.language, "") + LocalizationMgr.DEFAULT_LANGUAGE);

    /// <summary>Shows what a sprite shows.</summary>
    public void SetTexture(Sprite sprite) => SetTextureBySpriteName(sprite.Atlas, sprite.SpriteName, false);

    /// <summary>Shows a picture by its resource path; nothing when there is none.</summary>
    public void SetTexture(string name) => Texture = ResourceManager.LoadTexture(name);

    public void ClearTexture() => Texture = null;

    protected override void Fill(QuadMaker quads)
    {
        if (Shown is not { } picture || Bakery.Current?.Find(Dress(picture)) is not { } region)
            return;
        var (left, bottom, right, top) = Sides;
        if (Scrolled != Vector2.Zero)
            FillScrolled(quads, region);
        else if (m_name == "" && Part != new SkiaSharp.SKRect(0, 0, 1, 1))
            base.Fill(quads);
        else
            quads.Add(region, left, bottom, right, top, picture.Size.Width);
    }

    /// <summary>Up to four pieces, divided where the picture ends and begins again.</summary>
    void FillScrolled(QuadMaker quads, Region region)
    {
        var (left, bottom, _, _) = Sides;
        ReadOnlySpan<(float From, float To, float U)> across = [(0, 1 - Scrolled.X, Scrolled.X), (1 - Scrolled.X, 1, 0)];
        ReadOnlySpan<(float From, float To, float V)> up = [(0, 1 - Scrolled.Y, Scrolled.Y), (1 - Scrolled.Y, 1, 0)];
        foreach (var (x0, x1, u) in across)
        {
            foreach (var (y0, y1, v) in up)
            {
                if (x1 > x0 && y1 > y0)
                    quads.Add(region, left + x0 * Width, bottom + y0 * Height, left + x1 * Width, bottom + y1 * Height,
                        u, 1 - v - (y1 - y0), u + x1 - x0, 1 - v);
            }
        }
    }

    protected virtual Picture Dress(Picture picture) => picture;
}
