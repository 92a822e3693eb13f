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
    static readonly SKRect s_wood = new(-136, -146, 164, 66), s_range = new(-158, -134, 186, 56), s_rocks = new(-62, -42, 78, 24);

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
        Several(book, GrowthTile.Peaks, static (scene, random) => Range(scene, random, .4f));
        Several(book, GrowthTile.SnowyPeaks, static (scene, random) => Range(scene, random, 1));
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
                kit => plant(kit, dice), new(-20, -50, 34, 10));
        }
    }

    static void Fir(Kit kit, bool broad, bool snow)
    {
        if (broad) kit.Tree(0, 0, .9f);
        else kit.Pine(0, 0, snow: snow);
    }

    /// <summary>A summit among lower ones. Where it stands differs, and so does what fills the valley before it.</summary>
    static void Range(Landscape scene, Random random, float snow)
    {
        var side = random.Next(2) == 0 ? -1 : 1;
        Rise(side * random.Next(-14, 22), random.Next(-6, 8), 1.9f + random.NextSingle() * .75f, snow);
        Rise(side * random.Next(46, 64), random.Next(-22, -8), 1.2f + random.NextSingle() * .6f, snow - .06f);
        if (random.Next(3) > 0) Rise(-side * random.Next(40, 62), random.Next(-20, 4), 1.1f + random.NextSingle() * .5f, snow - .1f);
        if (random.Next(3) > 0) Rise(-side * random.Next(14, 40), random.Next(18, 26), .7f + random.NextSingle() * .4f, snow - .2f);
        for (var left = random.Next(4); left > 0; left--)
            scene.Add(random.Next(-64, 64), random.Next(16, 30), TreeSize * .62f, kit => kit.Pine(0, 0, snow: snow >= 1), new(-20, -50, 34, 10));

        void Rise(float x, float y, float size, float snowline)
        {
            var shape = random.Next(Nature.Mountains);
            scene.Add(x, y, size, kit => kit.Mountain(0, 0, snow: snowline, shape: shape));
        }
    }

    static void Rocks(Landscape scene, Random random, SKColor color)
    {
        foreach (var (x, y, size) in new[] { (-26f, 4f, 1.5f), (6f, 16f, 1f), (24f, -6f, 1.9f) })
            scene.Add(x + random.Next(-14, 14), y, size, kit => kit.Rock(0, 0, 1, color));
    }
}
