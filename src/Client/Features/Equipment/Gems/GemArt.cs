/*
 * Draws the sprites of gems from their names: in "GEM3_7" the first digit picks the colour and the
 * second the level. Add hands both to Gem, whose recipe paints from the back to the front: gold
 * setting, outline, ring of facets, flat face and shine.
 */
using SkiaSharp;

namespace Crownmere;

/// <summary>Cut gems in the colours of their kinds. The higher the level, the more facets; the best ones are set in gold.</summary>
sealed class GemArt : IRecipes
{
    const float Side = 56;

    static readonly SKColor[] s_kinds = [Palette.Crimson, Palette.Leaf, Palette.Amber, Palette.Violet, Palette.Sky];

    /// <summary>
    /// Kinds count from 1 and s_kinds from 0, hence the '1'. The pattern admits as many kinds as
    /// there are colours; a wider one would index past the end.
    /// </summary>
    public void Add(SpriteBook.Writer book) => book.AddPattern("GEM([1-5])_([1-9])",
        static match => Gem(s_kinds[match.Groups[1].Value[0] - '1'], match.Groups[2].Value[0] - '0'));

    static SpriteRecipe Gem(SKColor color, int level) => new(Side, Side, (canvas, box) =>
    {
        canvas.Save();
        canvas.Translate(box.MidX, box.MidY);
        canvas.Scale(box.Width / Side);
        // Whole division adds two corners at every second level: 4 at levels 1 and 2, 6 at level
        // 3, 12 at level 9. The radius then is 24, and 27.5 with the setting, just within half of
        // Side.
        var (corners, radius) = (4 + (level - 1) / 2 * 2, 15 + level);
        if (level > 6)
        {
            using var setting = Polygon(corners, radius + 3.5f);
            Icons.Emboss(canvas, setting, Finish.Gold, .8f);
        }
        using var outline = Polygon(corners, radius);
        canvas.Line(outline, Palette.Ink, 4);
        var table = radius * .56f;
        for (var i = 0; i < corners; i++)
        {
            // The last facet ends at number corners, a full turn past corner 0. Wrapping it to 0
            // would spoil the mean angle used for the light.
            var (from, to) = (Corner(corners, i), Corner(corners, i + 1));
            using var facet = Brush.Poly(At(from, radius), At(to, radius), At(to, table), At(from, table));
            // The light comes from the upper left.
            canvas.Fill(facet, color.Tone(-.55f * MathF.Cos((from + to) / 2 - MathF.PI / 4)));
            canvas.Line(facet, color.Tone(.35f).Fade(.5f), .7f);
        }
        using var face = Polygon(corners, table);
        canvas.Fill(face, color.Tone(.6f), color.Tone(-.05f));
        using var shine = Brush.Poly(At(3.5f, table * .8f), At(4.6f, table * .8f), At(4.2f, table * .2f));
        canvas.Fill(shine, Palette.Snow.Fade(.75f));
        canvas.Restore();
    });

    /// <summary>
    /// The half step lays a square's corners at 45 degrees, so its sides stand upright.
    /// </summary>
    static float Corner(int corners, int number) => MathF.Tau * (number + .5f) / corners;

    static SKPoint At(float angle, float radius) => new(radius * MathF.Cos(angle), radius * MathF.Sin(angle));

    static SKPath Polygon(int corners, float radius) =>
        Brush.Poly([.. Enumerable.Range(0, corners).Select(number => At(Corner(corners, number), radius))]);
}
