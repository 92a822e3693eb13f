/*
 * Registers one pattern for the cart's pictures, whose number sets only the angle of the wheels;
 * CartItem plays numbers 1 to 4 in a loop. Draw works in fixed units with the origin on the ground
 * below the cart, and the recipe moves and scales the canvas to fit the box.
 */
using SkiaSharp;

namespace Crownmere;

/// <summary>Paints the cart with gifts in four pictures, in which its wheels turn.</summary>
sealed class GiftCart : IRecipes
{
    const int Pictures = 4, Spokes = 6;

    public void Add(SpriteBook.Writer book) => book.AddPattern(@"gift_cart_(\d)", match =>
    {
        // A wheel with six spokes looks the same after 60 degrees, so four pictures share that
        // angle: 15, 30, 45 and 60. Number 4 looks like 0 degrees, and number 1 follows it without
        // a jump.
        var turn = 360f / Spokes * int.Parse(match.Groups[1].Value) / Pictures;
        return new(110, 70, margin: 6, (canvas, box) =>
        {
            canvas.Save();
            canvas.Translate(box.MidX, box.Bottom - 6);
            canvas.Scale(box.Width / 110);
            // The minus turns the wheels anticlockwise, which fits a cart that rolls to the left.
            Draw(canvas, -turn);
            canvas.Restore();
        });
    });

    static void Draw(SKCanvas canvas, float turn)
    {
        canvas.Oval(4, 0, 52, 7, Palette.Ink.Fade(0.3f));
        canvas.Line(-50, -16, -22, -18, Palette.Wood, 3);
        using var box = Brush.Poly(new(-24, -34), new(40, -34), new(36, -12), new(-20, -12));
        foreach (var (x, size, color) in new[] { (-12f, 17f, Palette.Crimson), (8f, 22f, Palette.Teal), (27f, 16f, Palette.Violet) })
        {
            // Each gift reaches a fifth of its size below -33. The box is painted after the gifts
            // and begins at -34, so it hides their lower ends and they seem to lie in it.
            Frames.Plate(canvas, Brush.Box(x - size / 2, -33 - size * 0.8f, size, size),
                Skin.Enamel(color) with { Cut = 2, RimWidth = 1, Lip = 0, Drop = 0 });
            canvas.Line(x, -33 - size * 0.8f, x, -33, Palette.Glow, 3);
        }
        canvas.Line(box, Palette.Ink, 3);
        canvas.Fill(box, Palette.Wood.Tone(0.25f), Palette.Wood.Tone(-0.2f));
        foreach (var x in new[] { -12, 28 })
            Wheel(canvas, x, turn);
    }

    static void Wheel(SKCanvas canvas, float x, float turn)
    {
        canvas.Save();
        canvas.Translate(x, -11);
        canvas.RotateDegrees(turn);
        canvas.Dot(0, 0, 12.5f, Palette.Ink);
        canvas.Dot(0, 0, 11, Palette.Wood);
        canvas.Dot(0, 0, 8, Palette.Umber.Tone(-0.4f));
        for (var i = 0; i < Spokes; i++)
        {
            canvas.Line(0, 0, 0, -9, Palette.Wood.Tone(0.2f), 2);
            // Six turns of 60 degrees bring the canvas round once, with one spoke drawn upwards at
            // each stop.
            canvas.RotateDegrees(360f / Spokes);
        }
        canvas.Restore();
    }
}
