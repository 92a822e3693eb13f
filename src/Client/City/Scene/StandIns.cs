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
            var kind = SpriteBook.Find("building_" + s_buildings.GetValueOrDefault(match.Value, "cottage"))!;
            return kind with { Width = kind.Width * 1.5f, Height = kind.Height * 1.5f };
        });
        book.Add("city_menu_button", new(78, 78, static (canvas, box) => Frames.Plate(canvas, box, Skin.Enamel(Palette.Heather) with { Cut = 20 })) { Margin = 12 });
        book.AddPattern(@"city_\d+", _ => new(512, 512, static (canvas, box) => Ground.Meadow(canvas, box, 3)) { Margin = 0 });
        book.AddPattern(@"(btn|tb_|image|icon|png|Image)_\w+|\w_worker_\d+|MiJing|caodisuo|diaopaijiantou\w*|[WSIRG]|\w+_(worker|atk|effect)_\d+", _ =>
            new(30, 30, static (canvas, box) => Icons.Pin(canvas, MaterialIconKind.Star, box, Finish.Gold)));
    }
}
