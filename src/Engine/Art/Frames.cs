namespace Crownmere.Engine;

/// <summary>
/// How a plate looks: its face from top to bottom, its metal rim, its cut corners, its thickness (lip) and shadow (drop).
/// Gloss is how far down the facet of light on enamel reaches. Quiet plates lie on a page and have no ink outline.
/// </summary>
public readonly record struct Skin(SKColor Top, SKColor Bottom, SKColor Rim, float RimWidth = 2.5f, float Cut = 9,
    float Lip = 0, float Drop = 3, float Gloss = 0, bool Quiet = false)
{
    public static readonly Skin
        Cover = new(Palette.Grape, Palette.Plum, Palette.Brass, 4, 20, Drop: 8),
        Panel = new(Palette.Grape, Palette.Plum, Palette.Brass, 2.5f, 10),
        Page = new(Palette.Vellum, Palette.Parchment, Palette.Sand, 1.5f, 12, Drop: 0),
        Row = new(Palette.Vellum.Tone(.4f), Palette.Vellum, Palette.Sand, 1.5f, 7, Drop: 1.5f, Quiet: true),
        Well = new(Palette.Ink, Palette.Plum, Palette.Heather, 1.5f, 7, Drop: 0),
        Dent = new(Palette.Sand.Tone(.1f), Palette.Parchment, Palette.Sand.Tone(-.2f), 1.5f, 7, Drop: 0, Quiet: true);

    public static Skin Enamel(SKColor color) => new(color.Tone(.16f), color.Tone(-.2f), Palette.Brass, 2.5f, 9, 4, 3, .46f);

    /// <summary>How far its shadow and outline reach beyond the box.</summary>
    public float Margin => 2 + Drop * 3.2f;

    public Skin Faded(float alpha) => this with { Top = Top.Fade(alpha), Bottom = Bottom.Fade(alpha) };
}

/// <summary>All frames are one routine, <see cref="Plate"/>, with different skins.</summary>
public static class Frames
{
    /// <summary>Draws a place behind a thin frame of brass.</summary>
    public static void Scene(SKCanvas canvas, SKRect box, Action draw)
    {
        using var frame = Brush.Round(box, 10);
        // Where wall and floor meet within a pixel, neither fills it, and the page would shine through.
        canvas.Fill(frame, Palette.Ink);
        canvas.Inside(frame, draw);
        canvas.Line(frame, Palette.Brass, 2.5f);
    }

    /// <summary>
    /// Draws behind a thin frame of brass a place that is drawn from 0, 0 and has a size of its own, however large it shows.
    /// </summary>
    public static void Scene(SKCanvas canvas, SKRect box, float width, float height, Action draw) => Scene(canvas, box, () =>
    {
        canvas.Translate(box.Left, box.Top);
        canvas.Scale(box.Width / width, box.Height / height);
        draw();
    });

    /// <summary>Draws a plate and returns the room inside its rim.</summary>
    public static SKRect Plate(SKCanvas canvas, SKRect box, Skin skin)
    {
        using var outer = Brush.Cut(box, skin.Cut);
        if (skin.Drop > 0) canvas.Shadow(outer, skin.Drop, skin.Drop * .9f);
        canvas.Line(outer, skin.Quiet ? Palette.Umber.Fade(.55f) : Palette.Ink, skin.Quiet ? 1.2f : 2);
        var inside = box.Inset(skin.RimWidth);
        var cut = Math.Max(1, skin.Cut - skin.RimWidth * .6f);
        using var face = Brush.Cut(inside, cut);
        using var rim = new SKPath(outer) { FillType = SKPathFillType.EvenOdd };
        rim.AddPath(face);
        canvas.Fill(rim, skin.Rim.Tone(.45f), skin.Rim.Tone(-.3f));
        canvas.Fill(face, skin.Bottom.Tone(-.45f));
        using var top = Brush.Cut(new(inside.Left, inside.Top, inside.Right, inside.Bottom - skin.Lip), cut);
        canvas.Fill(top, skin.Top, skin.Bottom);
        if (skin.Gloss > 0)
            canvas.Inside(top, () =>
            {
                var depth = inside.Height * skin.Gloss;
                using var facet = Brush.Poly(inside.Location, new(inside.Right, inside.Top),
                    new(inside.Right, inside.Top + depth * .65f), new(inside.Left, inside.Top + depth));
                canvas.Fill(facet, skin.Top.Tone(.5f).Fade(.34f));
            });
        canvas.Line(face, Palette.Ink.Fade(skin.Quiet ? .18f : .55f), 1);
        return inside;
    }

    /// <summary>The house pattern, a fine lattice, that keeps large dark areas from looking empty.</summary>
    public static void Lattice(SKCanvas canvas, SKRect box, float cut, SKColor color)
    {
        using var clip = Brush.Cut(box, cut);
        canvas.Inside(clip, () =>
        {
            for (var x = box.Left - box.Height; x < box.Right; x += 16)
            {
                canvas.Line(x, box.Top, x + box.Height, box.Bottom, color, .8f);
                canvas.Line(x + box.Height, box.Top, x, box.Bottom, color, .8f);
            }
        });
    }

    /// <summary>The dark cover of a window, with its pattern and brass corners.</summary>
    public static void Cover(SKCanvas canvas, SKRect box)
    {
        var inside = Plate(canvas, box, Skin.Cover);
        Lattice(canvas, inside, 18, Palette.Heather.Fade(.22f));
        foreach (var (x, y, turn) in new[] { (box.Left, box.Top, 0), (box.Right, box.Top, 90), (box.Right, box.Bottom, 180),
            (box.Left, box.Bottom, 270) })
            Corner(canvas, x, y, turn);
    }

    /// <summary>The enamelled plaque of a title, with a gem at each end.</summary>
    public static void Plaque(SKCanvas canvas, SKRect box)
    {
        Plate(canvas, box, Skin.Enamel(Palette.Teal.Tone(-.25f)) with { Cut = 16, RimWidth = 3, Lip = 0 });
        Gem(canvas, box.Left + 20, box.MidY, 6, Palette.Amber);
        Gem(canvas, box.Right - 20, box.MidY, 6, Palette.Amber);
    }

    /// <summary>A small cut stone: the mark of quality, and the full stop of every ornament.</summary>
    public static void Gem(SKCanvas canvas, float x, float y, float r, SKColor color)
    {
        using var stone = Brush.Poly(new(x, y - r), new(x + r, y), new(x, y + r), new(x - r, y));
        using var light = Brush.Poly(new(x, y - r), new(x, y), new(x - r, y));
        using var dark = Brush.Poly(new(x, y + r), new(x, y), new(x + r, y));
        canvas.Line(stone, Palette.Ink, r * .7f);
        canvas.Fill(stone, color.Tone(.12f));
        canvas.Fill(light, color.Tone(.6f));
        canvas.Fill(dark, color.Tone(-.35f));
    }

    static void Corner(SKCanvas canvas, float x, float y, float turn)
    {
        canvas.Save();
        canvas.Translate(x, y);
        canvas.RotateDegrees(turn);
        using var plate = Brush.Poly(new(20, -2), new(56, -2), new(48, 7), new(27, 7), new(7, 27), new(7, 48), new(-2, 56), new(-2, 20));
        canvas.Line(plate, Palette.Ink, 2);
        canvas.Fill(plate, Palette.BrassLight, Palette.Brass.Tone(-.2f));
        canvas.Restore();
        var inward = turn switch { 0 => (1, 1), 90 => (-1, 1), 180 => (-1, -1), _ => (1, -1) };
        Gem(canvas, x + inward.Item1 * 14, y + inward.Item2 * 14, 5, Palette.Crimson);
    }

    /// <summary>A hairline with a gem in the middle, between two groups of a page.</summary>
    public static void Divider(SKCanvas canvas, float left, float right, float y)
    {
        canvas.Line(left, y, right, y, Palette.Sand, 1.4f);
        Gem(canvas, (left + right) / 2, y, 4, Palette.Brass);
    }

    /// <summary>The frame of everything that has a quality (items, heroes): colour and number of gems say the same.</summary>
    public static void Quality(SKCanvas canvas, SKRect box, int quality) => Quality(canvas, box, Palette.Quality(quality), quality);

    public static void Quality(SKCanvas canvas, SKRect box, SKColor color, int gems)
    {
        var room = Plate(canvas, box, new Skin(color.Tone(-.12f), color.Tone(-.62f), color.Tone(.12f), 3.5f, 9, Drop: 2.5f));
        canvas.Glow(room.MidX, room.MidY, room.Width * .6f, color.Tone(.45f).Fade(.55f));
        for (var i = 0; i < gems; i++) Gem(canvas, box.MidX + (i - (gems - 1) / 2f) * 9, box.Bottom - 1.5f, 3.6f, color);
    }
}
