/*
 * Puts two pictures into the sprite book: the back of a card, and a hall of rays. Add registers
 * both under their names with a size and a margin, and the drawing is a callback that gets the
 * canvas and the box to fill.
 */
using Material.Icons;
using SkiaSharp;

namespace Crownmere;

/// <summary>The pictures of the heroes' cards.</summary>
sealed class HeroFighterArt : IRecipes
{
    public void Add(SpriteBook.Writer book)
    {
        book.Add("fighter_back", new(100, 132, margin: 6, static (canvas, box) =>
        {
            Frames.Plate(canvas, box, Skin.Enamel(Palette.Violet.Tone(-.2f)));
            var side = box.Width * .6f;
            Icons.Pin(canvas, MaterialIconKind.HelpRhombus, Brush.Box(box.MidX - side / 2, box.MidY - side / 2, side, side), Finish.Gold);
        }));
        book.Add("fighter_hall", new(560, 380, margin: 2, Hall));
    }

    /// <summary>Rays from the middle, where the card appears.</summary>
    static void Hall(SKCanvas canvas, SKRect box)
    {
        const int Rays = 18;
        Frames.Scene(canvas, box, () =>
        {
            using var whole = Brush.Rect(box);
            canvas.Fill(whole, Palette.Grape, Palette.Plum);
            for (var i = 0; i < Rays; i++)
            {
                // A ray fills half of its step: 18 rays make steps of 20 degrees, so ray 1 goes
                // from 20 to 30 and the ground shows from 30 to 40.
                var from = i * MathF.Tau / Rays;
                var to = (i + .5f) * MathF.Tau / Rays;
                // A corner of the 560 by 380 box is about 338 from the middle, so a ray of 560
                // runs past the edge.
                var far = box.Width;
                using var ray = Brush.Poly(new(box.MidX, box.MidY), new(box.MidX + far * MathF.Cos(from), box.MidY + far * MathF.Sin(from)),
                    new(box.MidX + far * MathF.Cos(to), box.MidY + far * MathF.Sin(to)));
                canvas.Fill(ray, Palette.Violet.Fade(.28f));
            }
            canvas.Glow(box.MidX, box.MidY, box.Height * .75f, Palette.Glow.Fade(.6f));
        });
    }
}
