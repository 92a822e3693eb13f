/*
 * Draws the passing pictures of a building and enters them in the sprite book under fixed names.
 * Add gives the book a recipe for each name; Spoils and Gleam are handed the box to fill when
 * their picture is painted, and take their positions from it.
 */
using Material.Icons;
using SkiaSharp;

namespace Crownmere;

/// <summary>What appears at a building for a while: scaffolds, spoils, the gleam of diamonds.</summary>
sealed class CitySites : IRecipes
{
    const int Gleams = 6;

    public void Add(SpriteBook.Writer book)
    {
        book.Add("scaffold", Scaffold(84, 58, 140));
        book.Add("scaffold_wall", Scaffold(96, 50, 140));
        book.Add("scaffold_castle", Scaffold(168, 78, 312));
        book.Add("MiJing", 32, 28, Spoils);
        for (var i = 1; i <= Gleams; i++)
        {
            // Strength follows half a sine wave, sampled at the middle of each step, so that no
            // frame goes dark: about .59, .84, .98, .98, .84, .59 for i from 1 to 6. It sets both
            // the opacity of the glow and the length of the rays.
            var strength = .45f + .55f * MathF.Sin((i - .5f) / Gleams * MathF.PI);
            book.Add($"B12_effect_{i}", new(60, 60, margin: 0, (canvas, box) => Gleam(canvas, box, strength)));
        }
    }

    static SpriteRecipe Scaffold(float size, float height, float width) =>
        CityBuildings.Standing(new(width, 124), kit => kit.Scaffold(size, height));

    /// <summary>One of the many pieces of a heap.</summary>
    static void Spoils(SKCanvas canvas, SKRect box)
    {
        Icons.Pin(canvas, MaterialIconKind.Sack, Brush.Box(box.Left, box.Top, box.Height, box.Height), Finish.Cloth);
        Icons.Pin(canvas, MaterialIconKind.Coins, Brush.Box(box.MidX, box.MidY, box.Width / 2, box.Height / 2), Finish.Gold);
    }

    static void Gleam(SKCanvas canvas, SKRect box, float strength)
    {
        canvas.Glow(box.MidX, box.MidY, box.Width / 2, Palette.Sky.Tone(.6f).Fade(.6f * strength));
        var ray = box.Width * .42f * strength;
        canvas.Line(box.MidX - ray, box.MidY, box.MidX + ray, box.MidY, Palette.Vellum, 2);
        canvas.Line(box.MidX, box.MidY - ray, box.MidX, box.MidY + ray, Palette.Vellum, 2);
    }
}
