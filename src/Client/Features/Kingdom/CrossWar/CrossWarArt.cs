/*
 * Paints a field with two castles and one with three. Add registers both recipes, and Field keeps
 * the castles' positions until Paint gathers buildings and trees in a landscape and draws it over
 * the ground.
 */
using SkiaSharp;
using B = Crownmere.Engine.BuildingKind;

namespace Crownmere;

/// <summary>Kingdoms that face each other, each with a castle in its own colour.</summary>
sealed class CrossWarArt : IRecipes
{
    const float Width = 580, Height = 282;

    /// <summary>
    /// Taken by the castle's index, so a field can have at most three castles.
    /// </summary>
    static readonly SKColor[] s_liveries = [Palette.Sky, Palette.Crimson, Palette.Violet];

    public void Add(SpriteBook.Writer book)
    {
        book.Add("image_liangguokaizhan", Field(115, 465));
        book.Add("image_sanguokaizhan", Field(106, 290, 474));
    }

    /// <param name="castles">Where they stand.</param>
    static SpriteRecipe Field(params float[] castles) => new(Width, Height, margin: 0, (canvas, box) => Paint(canvas, box, castles));

    static void Paint(SKCanvas canvas, SKRect box, float[] castles)
    {
        var scene = new Landscape();
        for (var i = 0; i < castles.Length; i++)
        {
            var livery = s_liveries[i];
            scene.Add(castles[i], 150, 0.95f, kit => kit.Build(B.Castle, livery));
            scene.Add(castles[i] - 50, 214, 0.6f, kit => kit.Build(B.Tent, livery));
            scene.Add(castles[i] + 46, 220, 0.6f, kit => kit.Build(B.WarCart, livery));
        }
        var area = Brush.Box(0, 0, Width, Height);
        // The same limit of 60 picks the forest ground below, so change both together.
        foreach (var (_, _, tile) in Terrain.Tiles(area))
            if (tile.Y < 60)
                Terrain.Dress(scene, tile, Land.Forest);
        Frames.Scene(canvas, box, () =>
        {
            canvas.Translate(box.MidX, box.MidY);
            // The larger ratio fills the box and lets the rest overhang: 580 by 564 gives max(1,
            // 2) = 2, so 290 stick out on the left and right.
            canvas.Scale(Math.Max(box.Width / Width, box.Height / Height));
            canvas.Translate(-Width / 2, -Height / 2);
            Terrain.Draw(canvas, area, static tile => tile.Y < 60 ? Land.Forest : Land.Grass);
            scene.Draw(canvas);
            canvas.Glow(Width / 2, 60, 300, Palette.Amber.Fade(0.3f));
        });
    }
}
