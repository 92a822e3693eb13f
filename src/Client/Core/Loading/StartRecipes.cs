using Material.Icons;
using SkiaSharp;

namespace Crownmere;

/// <summary>The pictures of the start: the crest of the game and the castle on its mere.</summary>
sealed class StartRecipes : IRecipes
{
    public void Add(SpriteBook.Writer book)
    {
        book.Add("crest", 200, 200, Crest);
        book.Add("start_land", new SpriteRecipe(640, 1138, Land) { Margin = 0 });
    }

    static void Crest(SKCanvas canvas, SKRect box) => Icons.Pin(canvas, MaterialIconKind.Crown, box, Finish.Gold);

    static void Land(SKCanvas canvas, SKRect box)
    {
        Ground.Meadow(canvas, box, 4);
        Ground.Atmosphere(canvas, box);
    }
}
