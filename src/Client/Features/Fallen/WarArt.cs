/*
 * Registers the sprite "war_goddess", whose callback paints sky, glow, poles with flags and the
 * round portrait in that order, so that later shapes cover earlier ones.
 */
using Crownmere.Engine.Figures;
using SkiaSharp;

namespace Crownmere;

/// <summary>The goddess of war above a field after the battle.</summary>
sealed class WarArt : IRecipes
{
    const float Width = 560, Height = 230;

    static readonly SpriteRecipe s_goddess = FigureBust.Portrait(new("war_goddess", Body.Winged,
        new(Dyes.Fair, Palette.Straw, Palette.Amber, Dyes.Gold, Dyes.Steel, Dyes.Azure), Face.Calm, Hair.Long, Hat.Halo, Outfit.Plate,
        Back: Back.FeatherWings, Bulk: 0.9f), Palette.Amber);

    public void Add(SpriteBook.Writer book) => book.Add("war_goddess", Width, Height, static (canvas, box) =>
    {
        Frames.Scene(canvas, box, Width, Height, () =>
        {
            using var sky = Brush.Rect(Brush.Box(0, 0, Width, Height));
            canvas.Fill(sky, Palette.Violet.Tone(-.3f), Palette.Amber.Tone(.1f));
            canvas.Glow(Width / 2, 86, 230, Palette.Glow.Fade(.8f));
            for (var i = 0; i < 9; i++)
            {
                // The remainders vary spacing, height and lean without chance, so the picture
                // comes out alike each time. For i = 5, x is 14 + 340 + 18 = 372, the pole's top
                // is at 104 - 9 = 95 and its foot leans to 378.
                var x = 14 + i * 68 + i % 3 * 9;
                canvas.Line(x, 104 - i % 4 * 9, x + i % 3 * 6 - 6, Height, Palette.Ink, 4);
                using var flag = Brush.Svg($"M{x} {104 - i % 4 * 9} L{x + 26} {111 - i % 4 * 9} L{x} {122 - i % 4 * 9} Z");
                canvas.Fill(flag, i % 2 == 0 ? Palette.Crimson.Tone(-.2f) : Palette.Teal.Tone(-.2f));
            }
            var face = Brush.Box(Width / 2 - 72, 14, 144, 144);
            using var halo = Brush.Ellipse(face.MidX, face.MidY, 72, 72);
            canvas.Inside(halo, () => s_goddess.Paint(canvas, face));
            // Drawn after the portrait, the ring covers the edge where it is cut off.
            canvas.Line(halo, Palette.Amber, 4);
        });
    });
}
