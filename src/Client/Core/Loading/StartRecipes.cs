/*
 * Registers the two pictures of the start with the sprite book: a crest drawn here in hundredths
 * of its box, and the landscape, whose size must match the one that StartLand composes for.
 */
using Material.Icons;
using SkiaSharp;

namespace Crownmere;

/// <summary>The pictures of the start: the crest of the game and the castle on its mere.</summary>
sealed class StartRecipes : IRecipes
{
    public void Add(SpriteBook.Writer book)
    {
        book.Add("crest", new SpriteRecipe(200, 200, margin: 16, Crest));
        book.Add("start_land", new SpriteRecipe(640, 1138, margin: 0, StartLand.Draw));
    }

    /// <summary>A crown over the waves of the mere.</summary>
    static void Crest(SKCanvas canvas, SKRect box)
    {
        var unit = box.Width / 100;
        var room = Frames.Plate(canvas, box, Skin.Enamel(Palette.Teal) with { Cut = 26 * unit, RimWidth = 5 * unit, Gloss = 0 });
        using var clip = Brush.Cut(room, 23 * unit);
        canvas.Inside(clip, () =>
        {
            for (var i = 0; i < 3; i++)
            {
                // Each wave is 120 units long, so the third, moved 10 to the left, still reaches
                // from -22 to 98. Later waves lie 9 units lower and are darker, and cover the foot
                // of those before.
                using var wave = Brush.Svg("M-12 0 Q-6 -5 0 0 T12 0 T24 0 T36 0 T48 0 T60 0 T72 0 T84 0 T96 0 T108 0 V40 H-12 Z");
                wave.Transform(SKMatrix.CreateScaleTranslation(unit, unit, box.Left - i * 5 * unit, box.Top + (66 + i * 9) * unit));
                canvas.Fill(wave, Palette.Water.Tone(0.35f - i * 0.3f));
            }
        });
        // Drawn outside the clip and after the waves, so the crown's box overlaps the first wave
        // line, at 66, by 2 units.
        Icons.Pin(canvas, MaterialIconKind.Crown, Brush.Box(box.Left + 23 * unit, box.Top + 14 * unit, 54 * unit, 54 * unit), Finish.Gold);
    }
}
