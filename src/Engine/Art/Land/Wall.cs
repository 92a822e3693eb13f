/*
 * Draws the openings and hangings of one building face straight onto its canvas, with y growing
 * downward from the top edge. Windows, doors and gates get their outlines from Arch, a larger one
 * for the frame and a smaller one for the opening, painted in that order. Doors and gates stand on
 * the lower edge at Height, while windows and banners are placed freely. The wall's Tone is added
 * to the shade of most materials, so that fittings darken or lighten with their face.
 */
namespace Crownmere.Engine;

/// <summary>One upright face of a building, seen as a flat sheet of paper: 0,0 is its upper left corner.</summary>
public readonly record struct Wall(SKCanvas Canvas, float Width, float Height, float Tone)
{
    static readonly SKColor Hole = Palette.Ink.Mix(Palette.Umber, .35f);

    /// <summary>
    /// Here x and y are the middle of the pane, not a corner. Light and glass ignore the wall's
    /// Tone; frame and sill follow it.
    /// </summary>
    public void Window(float x, float y, float width = 7, float height = 11, bool lit = true)
    {
        using var frame = Arch(x, y, width + 3, height + 3);
        using var pane = Arch(x, y + .5f, width, height);
        Canvas.Fill(frame, Palette.Wood.Tone(Tone - .35f));
        Canvas.Fill(pane, lit ? Palette.Glow : Hole, lit ? Palette.Amber.Tone(-.1f) : Hole);
        Canvas.Line(x, y - height / 2, x, y + height / 2, Palette.Umber, 1);
        Canvas.Line(x - width / 2 - 2, y + height / 2 + 1.8f, x + width / 2 + 2, y + height / 2 + 1.8f,
            Palette.Stone.Tone(Tone + .2f), 1.8f);
    }

    /// <summary>A row of equal windows, spread evenly over the wall.</summary>
    public void Windows(int count, float y, float width = 7, float height = 11)
    {
        // Each window sits in the middle of its equal share: three on a wall 60 wide stand at 10,
        // 30 and 50. A count of 0 draws none.
        for (var i = 0; i < count; i++) Window(Width * (i + .5f) / count, y, width, height);
    }

    public void Door(float x, float width = 13, float height = 20, SKColor? color = null)
    {
        using var frame = Arch(x, Height - height / 2 - 1, width + 5, height + 3);
        using var leaf = Arch(x, Height - height / 2, width, height);
        Canvas.Fill(frame, Palette.Stone.Tone(Tone - .2f));
        Canvas.Fill(leaf, (color ?? Palette.Wood).Tone(Tone - .2f), (color ?? Palette.Wood).Tone(Tone - .45f));
        Canvas.Line(x, Height - height, x, Height, Palette.Ink.Fade(.5f), 1);
        Canvas.Dot(x + width * .22f, Height - height * .42f, 1.1f, Palette.BrassLight);
    }

    /// <summary>An open passage with a portcullis.</summary>
    public void Gate(float x, float width, float height)
    {
        // A lambda in a struct can't use the struct's own members, so canvas and bottom are copied
        // to locals first.
        var canvas = Canvas;
        using var frame = Arch(x, Height - height / 2 - 2, width + 8, height + 4);
        using var hole = Arch(x, Height - height / 2, width, height);
        canvas.Fill(frame, Palette.Stone.Tone(Tone + .15f));
        canvas.Fill(hole, Palette.Ink, Hole);
        var bottom = Height;
        canvas.Inside(hole, () =>
        {
            // The bars start at the top of the wall and rely on the clip to end at the arch. They
            // stop at 55% of the height, which leaves the passage open below.
            for (var i = -2; i <= 2; i++)
                canvas.Line(x + i * width / 5, 0, x + i * width / 5, bottom - height * .55f, Palette.Iron.Tone(-.3f), 1.6f);
            canvas.Line(x - width, bottom - height * .68f, x + width, bottom - height * .68f, Palette.Iron.Tone(-.3f), 1.6f);
        });
    }

    /// <summary>A hanging cloth with a swallowtail and an emblem.</summary>
    public void Banner(float x, float y, float width, float height, SKColor color, MaterialIconKind? emblem = null)
    {
        using var cloth = Brush.Poly(new(x - width / 2, y), new(x + width / 2, y), new(x + width / 2, y + height),
            new(x, y + height - width * .4f), new(x - width / 2, y + height));
        Canvas.Fill(cloth, color.Tone(Tone + .05f), color.Tone(Tone - .2f));
        Canvas.Line(cloth, Palette.BrassLight.Tone(Tone), .9f);
        Canvas.Line(x - width / 2 - 1.5f, y, x + width / 2 + 1.5f, y, Palette.Brass, 2);
        if (emblem is { } kind)
            Icons.Glyph(Canvas, kind, Brush.Box(x - width * .38f, y + height * .16f, width * .76f, width * .76f), Palette.BrassLight);
    }

    /// <summary>
    /// Takes the middle of the shape and rounds only the two upper corners, by half the width: 7 by
    /// 11 gets a radius of 3.5 and straight sides of 7.5. The caller must dispose the path.
    /// </summary>
    static SKPath Arch(float x, float y, float width, float height)
    {
        var path = new SKPath();
        var box = Brush.Box(x - width / 2, y - height / 2, width, height);
        using var shape = new SKRoundRect();
        var round = new SKPoint(width / 2, width / 2);
        shape.SetRectRadii(box, [round, round, default, default]);
        path.AddRoundRect(shape);
        return path;
    }
}
