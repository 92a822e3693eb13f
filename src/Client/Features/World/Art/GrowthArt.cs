using SkiaSharp;

namespace Crownmere;

/// <summary>
/// What grows on a free cell of the world maps, a picture for each <see cref="GrowthTile"/>. Forests and mountains fill whole views, so no
/// picture is larger than what it shows.
/// </summary>
sealed class GrowthArt : IRecipes
{
    const float TreeSize = 1.75f;

    /// <summary>What the pictures show, from the middle of the cell.</summary>
    static readonly SKRect s_wood = new(-136, -146, 164, 66), s_range = new(-138, -118, 158, 54), s_rocks = new(-62, -42, 78, 24);

    /// <summary>What a single tree takes, from its foot.</summary>
    static readonly SKRect s_tree = new(-20, -50, 34, 10);

    static SKRect BoxOf(int tile) => tile switch
    {
        _ when IsOne(GrowthTile.Peaks, tile) || IsOne(GrowthTile.SnowyPeaks, tile) => s_range,
        _ when IsOne(GrowthTile.Rock, tile) || IsOne(GrowthTile.DesertRock, tile) || IsOne(GrowthTile.SnowyRock, tile) => s_rocks,
        _ => s_wood,
    };

    static bool IsOne((int First, int Count) kind, int tile) => tile >= kind.First && tile < kind.First + kind.Count;

    /// <summary>Where the lower left corner of a picture lies, from the middle of its cell; y grows upwards.</summary>
    public static Vector2 CornerOf(int tile)
    {
        var box = BoxOf(tile);
        return new(box.Left, -box.Bottom);
    }

    public void Add(SpriteBook.Writer book)
    {
        Several(book, GrowthTile.Firs, static (scene, random) => Wood(scene, random, 8, static (kit, dice) =>
            Fir(kit, dice % 4 == 0, snow: false)));
        Several(book, GrowthTile.Trees, static (scene, random) => Wood(scene, random, 5, static (kit, dice) =>
            kit.Tree(0, 0, 1, dice % 3 == 0 ? Palette.Forest.Mix(Palette.Grass, .4f) : null)));
        Several(book, GrowthTile.SnowyFirs, static (scene, random) =>
            Wood(scene, random, 4, static (kit, _) => Fir(kit, broad: false, snow: true)));
        Several(book, GrowthTile.Peaks, static (scene, random) => Range(scene, random, 1.3f));
        Several(book, GrowthTile.SnowyPeaks, static (scene, random) => Range(scene, random, 0));
        Several(book, GrowthTile.Cacti, static (scene, random) => Wood(scene, random, 3, static (kit, dice) =>
        {
            if (dice % 4 == 0) kit.Rock(0, 0, .6f, Palette.Tile.Mix(Palette.Dune, .6f));
            else kit.Cactus(0, 0);
        }));
        Several(book, GrowthTile.Rock, static (scene, random) => Rocks(scene, random, Palette.Rock));
        Several(book, GrowthTile.DesertRock, static (scene, random) => Rocks(scene, random, Palette.Tile.Mix(Palette.Dune, .6f)));
        Several(book, GrowthTile.SnowyRock, static (scene, random) => Rocks(scene, random, Palette.Snow.Mix(Palette.Slate, .35f)));
    }

    static void Several(SpriteBook.Writer book, (int First, int Count) kind, Action<Landscape, Random> plant)
    {
        for (var id = kind.First; id < kind.First + kind.Count; id++)
        {
            var (seed, room) = (id, BoxOf(id));
            book.Add(id.ToString(), new(room.Width, room.Height, margin: 1, (canvas, box) =>
            {
                canvas.Save();
                canvas.Translate(box.Left - room.Left, box.Top - room.Top);
                var scene = new Landscape();
                plant(scene, new(seed));
                scene.Draw(canvas, 1.6f);
                canvas.Restore();
            }));
        }
    }

    /// <summary>Plants spread over the cell, with room between them.</summary>
    static void Wood(Landscape scene, Random random, int count, Action<Kit, int> plant)
    {
        // Each picture begins elsewhere, or the trees of a forest would stand in rows.
        var start = random.NextSingle();
        for (var i = 0; i < count; i++)
        {
            // A number for each spot on a slanted grid: no two of them lie close together.
            var u = (start + i * .618f + random.NextSingle() * .12f) % 1 - .5f;
            var v = (i + .5f) / count - .5f;
            var (size, dice) = (TreeSize * (.85f + random.NextSingle() * .35f), random.Next(100));
            scene.Add((u - v) * GroundArt.Width * .44f, (u + v) * GroundArt.Height * .44f, size,
                kit => plant(kit, dice), s_tree);
        }
    }

    static void Fir(Kit kit, bool broad, bool snow)
    {
        if (broad) kit.Tree(0, 0, .9f);
        else kit.Pine(0, 0, snow: snow);
    }

    /// <summary>A summit among lower mountains, with firs along its foot.</summary>
    /// <param name="bare">The size of a mountain that snow doesn't reach: all of them are white from the same height on.</param>
    static void Range(Landscape scene, Random random, float bare)
    {
        var side = random.Next(2) == 0 ? -1 : 1;
        var summit = Rise(6, 0, 2.1f);
        Rise(54, -14, 1.5f);
        if (random.Next(3) > 0) Rise(-52, -8, 1.4f);
        if (random.Next(3) > 0) Rise(-30, 20, .9f);

        // The foot of a mountain runs down to its middle from both sides.
        var last = random.Next(-30, 32);
        for (float along = random.Next(-34, 20); along < last; along += random.Next(3, 20))
            scene.Add(summit.X + along * summit.Size, summit.Y + (17 - Math.Abs(along) / 5) * summit.Size,
                .7f + random.NextSingle() * .5f, kit => kit.Pine(0, 0, snow: bare == 0), s_tree);

        (float X, float Y, float Size) Rise(float x, float y, float size)
        {
            x = side * x + random.Next(-14, 14);
            y += random.Next(-6, 6);
            size *= .7f + random.NextSingle() * .45f;
            var shape = random.Next(Nature.Mountains);
            scene.Add(x, y, size, kit => kit.Mountain(0, 0, snow: 1 - bare / size, shape: shape));
            return (x, y, size);
        }
    }

    static void Rocks(Landscape scene, Random random, SKColor color)
    {
        foreach (var (x, y, size) in new[] { (-26f, 4f, 1.5f), (6f, 16f, 1f), (24f, -6f, 1.9f) })
            scene.Add(x + random.Next(-14, 14), y, size, kit => kit.Rock(0, 0, 1, color));
    }
}
