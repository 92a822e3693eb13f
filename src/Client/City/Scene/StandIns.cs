using Material.Icons;

namespace Crownmere;

/// <summary>Stands in for pictures of the city that are still being painted.</summary>
sealed class StandIns : IRecipes
{
    public void Add(SpriteBook.Writer book)
    {
        book.AddPattern("scaffold(_wall|_castle)?", match =>
        {
            var (size, scale) = (match.Groups[1].Value == "_castle" ? 150 : 72, 1.55f);
            return new(150, 150, (canvas, box) =>
            {
                var scene = new Landscape();
                scene.Add(box.MidX, box.Bottom - 46, scale, kit => kit.Scaffold(size, 58));
                scene.Draw(canvas);
            }) { Margin = 120 };
        });
        book.AddPattern(@"MiJing|B12_effect_\d", _ =>
            new(30, 30, static (canvas, box) => Icons.Pin(canvas, MaterialIconKind.Star, box, Finish.Gold)));
    }
}
