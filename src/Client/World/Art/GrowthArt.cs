/*
 * Registers pictures of woods, mountains, cacti and rocks, one for each tile id, with the id as
 * its name. Add picks a height and a planting method for each kind, and Several turns every id of
 * that kind into a recipe. When a recipe is drawn, it plants a new Landscape around the middle of
 * the cell, using random numbers seeded with the id. The same id therefore gets the same
 * arrangement at each drawing, while its neighbours differ.
 */
using System.Globalization;
using SkiaSharp;

namespace Crownmere;

/// <summary>
/// What grows on a free cell of the world maps, a picture for each <see cref="GrowthTile"/>. The cell is the lower part of the picture, and
/// what stands there may reach out of it.
/// </summary>
sealed class GrowthArt : IRecipes
{
    /// <summary>
    /// Wood multiplies TreeSize by .85 to 1.2, so its plants are scaled between about 1.49 and 2.1.
    /// </summary>
    const float Margin = 44, TreeSize = 1.75f;

    public void Add(SpriteBook.Writer book)
    {
        // The dice run from 0 to 99, so about a quarter of these are broad trees and the rest
        // pines.
        Several(book, GrowthTile.Firs, 210, static (scene, random) => Wood(scene, random, 8, static (kit, dice) =>
            Fir(kit, dice % 4 == 0, snow: false)));
        Several(book, GrowthTile.Trees, 200, static (scene, random) => Wood(scene, random, 5, static (kit, dice) =>
            kit.Tree(0, 0, 1, dice % 3 == 0 ? Palette.Forest.Mix(Palette.Grass, .4f) : null)));
        Several(book, GrowthTile.SnowyFirs, 200, static (scene, random) => Wood(scene, random, 4, static (kit, _) => Fir(kit, broad: false, snow: true)));
        Several(book, GrowthTile.Peaks, 230, static (scene, random) => Range(scene, random, .4f));
        Several(book, GrowthTile.SnowyPeak, 230, static (scene, random) => Range(scene, random, 1));
        Several(book, GrowthTile.Cacti, 150, static (scene, random) => Wood(scene, random, 3, static (kit, dice) =>
        {
            if (dice % 4 == 0) kit.Rock(0, 0, .6f, Palette.Tile.Mix(Palette.Dune, .6f));
            else kit.Cactus(0, 0);
        }));
        Several(book, GrowthTile.Rock, 130, static (scene, random) => Rocks(scene, random, Palette.Rock));
        Several(book, GrowthTile.DesertRock, 130, static (scene, random) => Rocks(scene, random, Palette.Tile.Mix(Palette.Dune, .6f)));
        Several(book, GrowthTile.SnowyRock, 130, static (scene, random) => Rocks(scene, random, Palette.Snow.Mix(Palette.Slate, .35f)));
    }

    static void Several(SpriteBook.Writer book, (int First, int Count) kind, float height, Action<Landscape, Random> plant)
    {
        for (var id = kind.First; id < kind.First + kind.Count; id++)
        {
            // A for loop has a single id variable that all its lambdas would share; without this
            // copy, recipes drawn after the loop would be seeded with its final value.
            var seed = id;
            book.Add(id.ToString(CultureInfo.InvariantCulture), new(GroundArt.Width, height, (canvas, box) =>
            {
                canvas.Save();
                // Puts the origin in the middle of the cell, half a cell above the bottom edge, so
                // planting coordinates don't depend on the picture's height.
                canvas.Translate(box.MidX, box.Bottom - GroundArt.Height / 2f);
                var scene = new Landscape();
                plant(scene, new(seed));
                scene.Draw(canvas, 1.6f);
                canvas.Restore();
            }) { Margin = Margin });
        }
    }

    /// <summary>Plants spread over the cell, with room between them.</summary>
    static void Wood(Landscape scene, Random random, int count, Action<Kit, int> plant)
    {
        for (var i = 0; i < count; i++)
        {
            // A number for each spot on a slanted grid: no two of them lie close together.
            var (u, v) = ((i * .618f + random.NextSingle() * .12f) % 1 - .5f, (i + .5f) / count - .5f);
            // Drawn here and not inside the lambda, so the result doesn't depend on when the plant
            // is painted. Another draw, or a different order, would change the later plants of
            // every wood.
            var (size, dice) = (TreeSize * (.85f + random.NextSingle() * .35f), random.Next(100));
            // Turns the square of u and v into the cell's diamond. For i = 1 of 8 with a random
            // part of 0, u is .118 and v is -.3125, which gives x = .19 of the width and y = -.09
            // of the height.
            scene.Add((u - v) * GroundArt.Width * .44f, (u + v) * GroundArt.Height * .44f, size, kit => plant(kit, dice), new(-20, -50, 34, 10));
        }
    }

    /// <summary>
    /// Snow only affects the pine; a broad tree ignores it.
    /// </summary>
    static void Fir(Kit kit, bool broad, bool snow)
    {
        if (broad) kit.Tree(0, 0, .9f);
        else kit.Pine(0, 0, snow: snow);
    }

    static void Range(Landscape scene, Random random, float snow)
    {
        // Places are fixed but for a shift in x of -12 to 11, and sizes vary by .9 to 1.15, so the
        // largest peak lies between 2.16 and 2.76.
        foreach (var (x, y, size) in new[] { (-44f, -16f, 1.9f), (48f, -8f, 1.7f), (0f, 14f, 2.4f) })
            scene.Add(x + random.Next(-12, 12), y, size * (.9f + random.NextSingle() * .25f), kit => kit.Mountain(0, 0, snow: snow));
    }

    static void Rocks(Landscape scene, Random random, SKColor color)
    {
        // Only x varies, by -14 to 13; the first rock thus lands between -40 and -13.
        foreach (var (x, y, size) in new[] { (-26f, 4f, 1.5f), (6f, 16f, 1f), (24f, -6f, 1.9f) })
            scene.Add(x + random.Next(-14, 14), y, size, kit => kit.Rock(0, 0, 1, color));
    }
}
