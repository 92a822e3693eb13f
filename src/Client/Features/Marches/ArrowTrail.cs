namespace Crownmere;

/// <summary>A way made of arrows that creep towards its end: repeats one picture along its width.</summary>
public sealed class ArrowTrail : PictureBox
{
    /// <summary>Units a second.</summary>
    public const float Speed = 14;

    /// <summary>How much of the way lies before what is drawn, so that the arrows stay where they are when the map moves.</summary>
    public double Before { get; set; }

    /// <summary>How large the arrows are. They lie on the land, but don't grow with it when the player comes near.</summary>
    public float Size { get; set; } = 1;

    protected override void Update() => MarkChanged();

    protected override void Fill(QuadMaker quads)
    {
        if (Texture is null || quads.Find(Texture.Picture) is not { } region)
            return;
        var (left, bottom, right, top) = Sides;
        var arrow = Texture.Width * Size;
        (bottom, top) = (bottom * Size, top * Size);
        for (var at = left - arrow + (float)((Time.Now * Speed - Before % arrow + arrow) % arrow); at < right; at += arrow)
        {
            var (from, to) = (Math.Max(at, left), Math.Min(at + arrow, right));
            if (to > from)
                quads.Add(region, from, bottom, to, top, (from - at) / arrow, 0, (to - at) / arrow, 1);
        }
    }
}
