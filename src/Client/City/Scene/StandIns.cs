/*
 * Registers drawn recipes for city pictures by name pattern: buildings, scaffolds, meadow tiles
 * and small star pins. Add hands the patterns to the book, and each recipe is built from the
 * matched name.
 */
using Material.Icons;
using SkiaSharp;

namespace Crownmere;

/// <summary>Stands in for pictures of the city that are still being painted.</summary>
sealed class StandIns : IRecipes
{
    static readonly Dictionary<string, string> s_buildings = new()
    {
        ["B1"] = "castle", ["B2"] = "gate", ["B3"] = "sawmill", ["B4"] = "quarry", ["B5"] = "ironmine", ["B6"] = "farm", ["B7"] = "barracks", ["B8"] = "barracks",
        ["B9"] = "barracks", ["B10"] = "barracks", ["B11"] = "house", ["B13"] = "watchtower", ["B15"] = "tavern", ["B17"] = "hospital", ["B18"] = "embassy",
        ["B19"] = "institute", ["B30"] = "gate", ["B40"] = "dragonlair", ["B0"] = "plot", ["plot_locked"] = "plot",
    };

    public void Add(SpriteBook.Writer book)
    {
        book.AddPattern(@"B\d+|plot_locked", match =>
        {
            // A name missing from the table, such as B12, becomes "building_cottage". The result
            // is used at once, so each kind in the table needs a "building_" picture in the book.
            var kind = SpriteBook.Find("building_" + s_buildings.GetValueOrDefault(match.Value, "cottage"))!;
            return kind with { Width = kind.Width * 1.5f, Height = kind.Height * 1.5f };
        });
        book.AddPattern("scaffold(_wall|_castle)?", match =>
        {
            // Only "scaffold_castle" gets size 150. Plain "scaffold" leaves the group unmatched,
            // so its value is empty, and like "scaffold_wall" it gets 72.
            var (size, scale) = (match.Groups[1].Value == "_castle" ? 150 : 72, 1.5f);
            return new(150, 150, (canvas, box) =>
            {
                var scene = new Landscape();
                scene.Add(box.MidX, box.Bottom - 46, scale, kit => kit.Scaffold(size, 58));
                scene.Draw(canvas);
            }) { Margin = 120 };
        });
        book.AddPattern(@"city_\d+", _ => new(512, 512, static (canvas, box) => Ground.Meadow(canvas, box, 3)) { Margin = 0 });
        book.AddPattern(@"MiJing|B12_effect_\d", _ =>
            new(30, 30, static (canvas, box) => Icons.Pin(canvas, MaterialIconKind.Star, box, Finish.Gold)));
    }
}
