namespace Crownmere.Engine;

/// <summary>An image of its own size: painted by code or decoded from a file.</summary>
public sealed class Texture(string name, Picture picture)
{
    public string Name => name;

    public Picture Picture => picture;

    public int Width => (int)picture.Size.Width;

    public int Height => (int)picture.Size.Height;

    /// <summary>Reads PNG, JPEG or WebP bytes; null when they hold no image.</summary>
    public static Texture? Decode(string name, byte[] bytes)
    {
        using var codec = SKCodec.Create(new MemoryStream(bytes));
        if (codec is null || codec.Info.Width is 0 or > 8192 || codec.Info.Height is 0 or > 8192) return null;
        return SKImage.FromEncodedData(bytes) is { } image ? Of(name, image) : null;
    }

    /// <summary>An image that is in memory already.</summary>
    public static Texture Of(string name, SKImage image) => new(name, new DecodedPicture(name, image));

    sealed record DecodedPicture(string Name, SKImage Image) : Picture
    {
        public override SKSize Size => new(Image.Width, Image.Height);

        public override void Paint(SKCanvas canvas) =>
            canvas.DrawImage(Image, 0, 0, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
    }
}

/// <summary>Shows a texture or a part of it.</summary>
public class PictureBox : Widget
{
    Texture? m_texture;
    SKRect m_part = new(0, 0, 1, 1);

    public virtual Texture? Texture
    {
        get => m_texture;
        set { if (Change(ref m_texture, value)) MarkChanged(); }
    }

    /// <summary>The part that shows, from 0 to 1 on both axes, y up as in texture space.</summary>
    public SKRect Part
    {
        get => m_part;
        set { m_part = value; MarkChanged(); }
    }

    public override void MakePixelPerfect()
    {
        if (m_texture is null) return;
        Width = m_texture.Width;
        Height = m_texture.Height;
    }

    protected internal override void Fill(QuadMaker quads)
    {
        if (m_texture is null || quads.Find(m_texture.Picture) is not { } region) return;
        var (left, bottom, right, top) = Sides;
        quads.Add(region, left, bottom, right, top, m_part.Left, 1 - m_part.Bottom, m_part.Right, 1 - m_part.Top);
    }
}

/// <summary>Shows whatever draws itself, such as a scene with figures, at this widget's place in the order.</summary>
public class SpecialBox : Widget
{
    /// <summary>Makes what is drawn; called again whenever the widget changes, with its rectangle in the window.</summary>
    public Func<SKRect, object?>? Make { get; set; }

    protected internal override void Fill(QuadMaker quads)
    {
        if (Make?.Invoke(quads.WindowBox()) is { } special) quads.AddSpecial(special);
    }
}
