using Material.Icons;
using SkiaSharp;
using B = Crownmere.Engine.BuildingKind;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>The looks of the season's themes: for each a picture under a garland, a colour, and what its coins are.</summary>
sealed class ThemeArt : IRecipes
{
    const float Width = 560, Height = 190;

    static readonly Theme[] s_themes =
    [
        new("EASTER", "leaf", Land.Grass, Palette.Glow, [B.RoseGarden, B.Cottage, B.Windmill, B.House, B.Farm],
            [(K.EggEaster, Finish.Blood), (K.FlowerTulip, Finish.Gold), (K.EggEaster, Finish.Water), (K.FlowerTulip, Finish.Magic)], 0),
        new("HEARTS", "tile", Land.Grass, Palette.Tile, [B.Tavern, B.RoseGarden, B.Manor, B.House, B.Church],
            [(K.Heart, Finish.Blood), (K.FlowerTulip, Finish.Cream), (K.Heart, Finish.Copper)], 0),
        new("LANTERNS", "violet", Land.Forest, Palette.Amber, [B.Church, B.House, B.StarTower, B.Cottage, B.Tavern],
            [(K.Candle, Finish.Gold), (K.Candle, Finish.Blood), (K.Candle, Finish.Cream)], 0.55f),
        new("HARVEST", "amber", Land.Desert, Palette.Amber, [B.Windmill, B.Farm, B.Warehouse, B.Stables, B.Farm],
            [(K.LeafMaple, Finish.Copper), (K.Barley, Finish.Gold), (K.LeafMaple, Finish.Blood), (K.FruitGrapes, Finish.Magic)], 0),
    ];

    static readonly (string Name, string Kit)[] s_same =
    [
        ("SPRING_FLOWER", "item_None_Magic_FlowerTulip"), ("GINGER_HEART", "item_None_Copper_Heart"),
        ("PAPER_LANTERN", "item_None_Gold_Candle"), ("GOLDEN_SHEAF", "item_None_Gold_Barley"), ("FAIR_RIBBON", "item_None_Blood_TagHeart"),
        ("bg_theme", "bg_HEARTS"), ("btn_jianmiediren", "btn_zhanzheng"),
        ("button_langmanmeigui", "btn_langmanmeigui"), ("button_jiangyuliangcai", "btn_jiuguan"),
    ];

    /// <param name="Color">That of its buttons.</param>
    /// <param name="Garland">What hangs over the picture, from left to right and again.</param>
    /// <param name="Night">How dark it is there, from 0 to 1.</param>
    sealed record Theme(string Id, string Color, Land Land, SKColor Light, B[] Buildings, (K Glyph, Finish Finish)[] Garland, float Night);

    public static string ColorOf(string theme) => Array.Find(s_themes, one => one.Id == theme)?.Color ?? "teal";

    public void Add(SpriteBook.Writer book)
    {
        foreach (var theme in s_themes)
            book.Add("bg_" + theme.Id, new SpriteRecipe(Width, Height, (canvas, box) => Paint(canvas, box, theme)) { Margin = 0 });
        book.Add("SpecialEvents_1",
            EventPictures.Scene(Land.Forest, Palette.Leaf, [B.DragonLair, B.Tent, B.Watchtower, B.Stables, B.Tent]));
        book.Add("SpecialEvents_2", EventPictures.Scene(Land.Desert, Palette.Amber, [B.WarCart, B.Quarry, B.Farm, B.Sawmill, B.Warehouse]));
        book.Add("image_ziyuandafangsong",
            EventPictures.Scene(Land.Grass, Palette.Glow, [B.Warehouse, B.Farm, B.Sawmill, B.Quarry, B.IronMine]));
        foreach (var (name, kit) in s_same)
            book.AddLater(name, () => SpriteBook.Find(kit)!);
    }

    static void Paint(SKCanvas canvas, SKRect box, Theme theme)
    {
        const int Pieces = 11;
        EventPictures.Scene(theme.Land, theme.Light, theme.Buildings).Paint(canvas, box);
        var scale = box.Width / Width;
        using var frame = Brush.Round(box, 10);
        canvas.Inside(frame, () =>
        {
            using var night = new SKPaint { Color = Palette.Ink.Fade(theme.Night) };
            canvas.DrawRect(box, night);
            using var rope = new SKPath();
            rope.MoveTo(box.Left, box.Top + 8 * scale);
            for (var i = 0; i < Pieces; i++)
                rope.QuadTo(PlaceOf(i).X, box.Top + 34 * scale, PlaceOf(i + 0.5f).X, box.Top + 8 * scale);
            canvas.Line(rope, Palette.Ink, 4 * scale);
            canvas.Line(rope, Palette.Brass, 2 * scale);
            for (var i = 0; i < Pieces; i++)
            {
                var ((glyph, finish), (x, y), size) = (theme.Garland[i % theme.Garland.Length], PlaceOf(i), 34 * scale);
                if (theme.Night > 0)
                    canvas.Glow(x, y, 1.3f * size, Palette.Glow.Fade(0.45f));
                Icons.Pin(canvas, glyph, SKRect.Create(x - size / 2, y - size / 2, size, size), finish);
            }
        });
        canvas.Line(frame, Palette.Brass, 2.5f);

        (float X, float Y) PlaceOf(float piece) => (box.Left + (piece + 0.5f) * box.Width / Pieces, box.Top + 32 * scale);
    }
}
