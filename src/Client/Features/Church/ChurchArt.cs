/*
 * Registers three layers of one ball under their own names: the gold rim with its dark inside, the
 * water, and the shine. All are painted in the coordinates of a square of 120 units, and Draw maps
 * that square onto the box that the book gives.
 */
using SkiaSharp;

namespace Crownmere;

/// <summary>Holy water in a ball of glass that shows how much there is.</summary>
sealed class ChurchArt : IRecipes
{
    const float Side = 120, Middle = Side / 2, Radius = 50;

    public void Add(SpriteBook.Writer book)
    {
        book.Add("orb_glass", Side, Side, static (canvas, box) => Draw(canvas, box, static canvas =>
        {
            // The gold ball is 5 units wider than the inside painted over it, which leaves a ring.
            // The water has the same radius as the inside and so fills it up to the ring.
            using var ball = Brush.Ellipse(Middle, Middle, Radius + 5, Radius + 5);
            canvas.Shadow(ball, 5, 8);
            Icons.Emboss(canvas, ball, Finish.Gold, 1.5f);
            using var inside = Brush.Ellipse(Middle, Middle, Radius, Radius);
            canvas.Fill(inside, Palette.Plum, Palette.Ink);
        }));
        book.Add("orb_water", Side, Side, static (canvas, box) => Draw(canvas, box, static canvas =>
        {
            using var ball = Brush.Ellipse(Middle, Middle, Radius, Radius);
            canvas.Fill(ball, Palette.Sky.Tone(.35f), Palette.Sky.Tone(-.45f));
            // Scatters 16 bubbles without chance, so each drawing is the same. For i = 2 the
            // centre is 22 + 74 = 96 and 30 + 40 = 70, and the radius 3.5.
            for (var i = 0; i < 16; i++)
                canvas.Dot(22 + i * 37 % 76, 30 + i * 53 % 66, 1.5f + i % 3, Palette.Snow.Fade(.4f));
            canvas.Glow(Middle, 88, 40, Palette.Snow.Fade(.35f), .5f);
        }));
        book.Add("orb_shine", Side, Side, static (canvas, box) => Draw(canvas, box, static canvas =>
        {
            canvas.Oval(42, 34, 15, 9, Palette.Snow.Fade(.5f));
            canvas.Dot(27, 52, 4, Palette.Snow.Fade(.4f));
        }));
    }

    static void Draw(SKCanvas canvas, SKRect box, Action<SKCanvas> paint)
    {
        canvas.Save();
        canvas.Translate(box.Left, box.Top);
        // One factor for both axes keeps the ball round; a box 60 wide halves every length.
        canvas.Scale(box.Width / Side);
        paint(canvas);
        canvas.Restore();
    }
}
