/*
 * Gives the sprite book its recipes for the small map: a picture for each island, the sea, and the
 * pins and frames that lie on top. Area is the common measure: Add sizes an island's picture by
 * it, Paint works back from it to cells, and MiniMapScreen places the sprite by it, so these must
 * change together. Paint samples the land into an array of covers, lets Region turn each cover
 * into a soft shape, and has Dress strew trees and hills over the result.
 */
using System.Text.RegularExpressions;
using Material.Icons;
using SkiaSharp;

namespace Crownmere;

/// <summary>
/// The maps in small, drawn from the same land that the world map shows. Each island is a picture of its own, so that closed ones can turn
/// grey.
/// </summary>
sealed class MiniMapArt : IRecipes
{
    /// <summary>The side of a whole map. Both of its sides are alike, since cells are twice as wide as high.</summary>
    public const int Size = 1200;

    /// <summary>Rivers wander, so shores lie this far beyond the straight lines between islands, in cells.</summary>
    const int Wander = 22;

    const float TreeSize = .3f, RidgeSize = .36f, DriftSize = .3f;

    /// <summary>How much the outlines are smoothed. Woods, deserts and snow flow together, so that a few large areas are left.</summary>
    const float Shore = 2.2f, Calm = 14;

    /// <summary>
    /// Post n takes entry n - 1, so the first finish belongs to MiniMapR1 and the fifth to
    /// MiniMapR5. The length also sets how many pins Add makes.
    /// </summary>
    static readonly Finish[] s_posts = [Finish.Cream, Finish.Leaf, Finish.Water, Finish.Magic, Finish.Gold];

    /// <summary>What lies on an island, in the order in which it is painted: each cover with its border and its middle.</summary>
    static readonly (Cover Cover, SKColor Color, float Level)[] s_layers =
    [
        (Cover.Forest, Palette.Forest.Mix(Palette.Grass, .45f), .45f), (Cover.Mountain, Palette.Rock.Mix(Palette.Grass, .45f), .4f),
        (Cover.Desert, Palette.Dune.Mix(Palette.Grass, .5f), .38f), (Cover.Desert, Palette.Dune.Tone(.16f), .5f),
        (Cover.Snow, Palette.Slate.Mix(Palette.Snow, .55f), .4f), (Cover.Snow, Palette.Snow, .5f),
        (Cover.Province, Palette.Straw.Mix(Palette.Grass, .35f), .45f),
        (Cover.Lake, Palette.Dune.Mix(Palette.Grass, .2f), .36f), (Cover.Lake, Palette.Water.Tone(-.3f), .42f),
        (Cover.Lake, Palette.Water.Tone(.12f), .55f),
    ];

    /// <summary>The picture of an island.</summary>
    public static string NameOf(LandPlan plan, int island) => $"minimap_{LandPlan.All.ToList().IndexOf(plan)}_{island}";

    /// <summary>Where it lies on the map of <see cref="Size"/>, y down.</summary>
    public static SKRect Area(WorldLand land, int island)
    {
        var (x, y, width, height) = land.Box(island);
        // The box grows by Wander on each side but stays within the land: one that begins at x 100
        // begins at 78 here, and one that begins at 10 begins at 0.
        var area = new SKRect(Math.Max(0, x - Wander), Math.Max(0, y - Wander),
            Math.Min(2 * land.Plan.Columns, x + width + Wander), Math.Min(land.Plan.Rows, y + height + Wander));
        // x counts half columns and y counts rows. A land of 300 columns and 600 rows gets 1200 /
        // 2 / 300 = 2 pixels across and 1200 / 600 = 2 down.
        var (across, down) = (Size / 2f / land.Plan.Columns, (float)Size / land.Plan.Rows);
        return new(area.Left * across, area.Top * down, area.Right * across, area.Bottom * down);
    }

    public void Add(SpriteBook.Writer book)
    {
        // Reads back what NameOf writes: minimap_0_12 is island 12 of the first plan. The plan's
        // index has to stay a single digit to match.
        book.AddPattern(@"minimap_(\d)_(\d+)", static name =>
        {
            var land = MapMgr.instance.LandOf(LandPlan.All[Number(name, 1)]);
            var island = Number(name, 2);
            var area = Area(land, island);
            return new(area.Width, area.Height, margin: 0, (canvas, box) => Paint(canvas, box, land, island));
        });
        book.Add("minimap_sea", new SpriteRecipe(Size, Size, margin: 0, static (canvas, box) => PaintSea(canvas, box)));
        for (var post = 1; post <= s_posts.Length; post++)
        {
            var finish = s_posts[post - 1];
            book.Add($"MiniMapR{post}", 26, 26, (canvas, box) => Icons.Pin(canvas, MaterialIconKind.ChessPawn, box, finish));
        }
        book.Add("icon_lianmengziyuankuang", 34, 34,
            static (canvas, box) => Icons.Pin(canvas, MaterialIconKind.Pickaxe, box, Finish.Steel));
        // Plain white, because MiniMapLines passes each line's colour along with the quad.
        book.Add("minimap_line", new SpriteRecipe(8, 8, margin: 0, static (canvas, _) => canvas.Clear(SKColors.White)));
        book.Add("minimap_zone", new SpriteRecipe(140, 140, margin: 3, static (canvas, box) => PaintFrame(canvas, box)));
        book.Add("minimap_view", new SpriteRecipe(54, 64, margin: 3, static (canvas, box) => PaintFrame(canvas, box)));
    }

    static int Number(Match name, int group) => int.Parse(name.Groups[group].Value);

    static void Paint(SKCanvas canvas, SKRect box, WorldLand land, int island)
    {
        var (across, down) = (Size / 2f / land.Plan.Columns, (float)Size / land.Plan.Rows);
        var area = Area(land, island);
        // Turns Area's pixels back into cells. Rounding removes the float error, so these are the
        // whole numbers that Area started from.
        var (left, top) = ((int)MathF.Round(area.Left / across), (int)MathF.Round(area.Top / down));
        var (width, height) = ((int)MathF.Round(area.Width / across), (int)MathF.Round(area.Height / down));
        // One entry for each place, row by row; null means that the place isn't part of this
        // island's ground.
        var covers = new Cover?[width * height];
        for (var i = 0; i < covers.Length; i++)
        {
            // Only places with an even x + y are cells. An odd one reads its left neighbour, or
            // the right one at the edge: (5, 4) reads (4, 4), and (0, 3) reads (1, 3).
            var (x, y) = (left + i % width, top + i / width);
            // Between two cells of a row lies half of each.
            x += (x + y & 1) == 0 ? 0 : x > 0 ? -1 : 1;
            // Rivers, boundaries and other islands stay null and so fall outside the outline. A
            // tile with fewer than two bits set in Corners counts as grass, which has no layer of
            // its own.
            if (land.Island(x, y) == island && land.Ground(x, y) is { Cover: not (Cover.River or Cover.Boundary) } tile)
                covers[i] = BitOperations.PopCount((uint)tile.Corners) >= 2 ? tile.Cover : Cover.Grass;
        }

        canvas.Save();
        canvas.Translate(box.Left, box.Top);
        // From here on all is measured in pixels of the whole map, whatever size the box has.
        canvas.Scale(box.Width / area.Width, box.Height / area.Height);
        var whole = SKRect.Create(area.Width, area.Height);
        using (var ground = Mask(static cover => cover is not null))
        {
            // Three cuts through the same mask: a higher level leaves a smaller shape, so the
            // water at .34 shows around the sand at .52, and the sand around the meadow at .68.
            Region(canvas, whole, ground, Palette.Water.Tone(.3f), .34f, 3);
            Region(canvas, whole, ground, Palette.Dune.Mix(Palette.Grass, .2f), .52f);
            Region(canvas, whole, ground, Palette.Meadow.Mix(Palette.Grass, .5f), .68f);
        }
        foreach (var (cover, color, level) in s_layers)
        {
            using var mask = Mask(found => found == cover);
            // A wide blur can thin a small shape below its level until it vanishes, so lakes get 3
            // * 2.2 = 6.6 where the other covers get 14.
            Region(canvas, whole, mask, color, level, cover == Cover.Lake ? 3 * Shore : Calm);
        }
        var scene = new Landscape();
        Dress(scene, covers, width, across, down, land, left, top);
        scene.Draw(canvas, .5f);
        canvas.Restore();

        // Makes an image with one alpha byte for each place, 255 where the test holds. Rows of a
        // bitmap may be padded, so the index goes by RowBytes and not by width.
        SKImage Mask(Func<Cover?, bool> has)
        {
            using var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Alpha8, SKAlphaType.Premul));
            var pixels = bitmap.GetPixelSpan();
            for (var i = 0; i < covers.Length; i++)
                pixels[i / width * bitmap.RowBytes + i % width] = has(covers[i]) ? byte.MaxValue : (byte)0;
            return SKImage.FromBitmap(bitmap);
        }
    }

    /// <summary>One soft shape out of many cells: blurred together and cut off at a level.</summary>
    static void Region(SKCanvas canvas, SKRect whole, SKImage mask, SKColor color, float level, float softness = Shore)
    {
        using var blur = SKImageFilter.CreateBlur(softness, softness);
        using var cut = Brush.Threshold(level, 2.3f * softness);
        // The blur is the input of the cut, so the mask is softened first and cut afterwards.
        using var filter = SKImageFilter.CreateColorFilter(cut, blur);
        using var layer = new SKPaint { ImageFilter = filter };
        using var paint = new SKPaint { Color = color };
        // The filter hangs on the layer and takes effect when Restore puts the layer on the
        // canvas.
        canvas.SaveLayer(layer);
        // An alpha image has no colour of its own and takes that of the paint. Its single pixel
        // for each place is stretched over the whole area.
        canvas.DrawImage(mask, whole, new SKSamplingOptions(SKFilterMode.Linear), paint);
        canvas.Restore();
    }

    /// <summary>Small woods, ridges and cacti, as on a map that somebody drew by hand.</summary>
    static void Dress(Landscape scene, Cover?[] covers, int width, float across, float down, WorldLand land, int left, int top)
    {
        const int StepX = 8, StepY = 13;
        for (var row = 0; row * StepY < covers.Length / width; row++)
            for (var column = 0; column * StepX < width; column++)
            {
                // Odd rows are shifted by half a step: row 1, column 2 gives x 20, y 13. The shift
                // can pass the right edge, where the index would run into the next row, hence the
                // check below.
                var (x, y) = (column * StepX + row % 2 * StepX / 2, row * StepY);
                if (x >= width || covers[y * width + x] is not { } cover)
                    continue;
                var dice = land.Dice(9, left + x, top + y);
                // A dice of 7 moves the thing by 7 % 3 = 1 place across and 7 / 3 % 5 = 2 down.
                // The same 7 % 3 makes it a pine if the place is forest.
                var (px, py) = ((x + dice % 3) * across, (y + dice / 3 % 5) * down);
                // Rolls without a case leave the place bare. On snow, 0 and 1 of 7 give a drift, 3
                // gives a pine, and the others nothing.
                switch (cover)
                {
                    case Cover.Forest when dice % 3 == 0: scene.Add(px, py, TreeSize, static kit => kit.Tree(0, 0, .9f)); break;
                    case Cover.Forest when dice % 3 == 1: scene.Add(px, py, TreeSize, static kit => kit.Pine(0, 0)); break;
                    case Cover.Mountain when dice % 5 == 0: scene.Add(px, py, RidgeSize, static kit => kit.Mountain(0, 0)); break;
                    case Cover.Snow when dice % 7 < 2: scene.Add(px, py, DriftSize, static kit => kit.Drift(0, 0, Palette.Snow)); break;
                    case Cover.Desert when dice % 9 < 3: scene.Add(px, py, DriftSize, static kit => kit.Drift(0, 0, Palette.Dune)); break;
                    case Cover.Snow when dice % 7 == 3: scene.Add(px, py, TreeSize, static kit => kit.Pine(0, 0, snow: true)); break;
                    case Cover.Desert when dice % 9 == 3: scene.Add(px, py, TreeSize, static kit => kit.Cactus(0, 0)); break;
                }
            }
    }

    static void PaintSea(SKCanvas canvas, SKRect box)
    {
        canvas.Clear(Palette.Water.Tone(-.12f));
        // The fixed seed puts the waves in the same places at each painting.
        var random = new Random(4);
        for (var i = 0; i < 420; i++)
        {
            var (x, y) = (random.NextSingle() * box.Width, random.NextSingle() * box.Height);
            canvas.Line(x, y, x + 12, y, Palette.Snow.Fade(.2f), 1.3f);
            canvas.Line(x + 5, y + 4, x + 14, y + 4, Palette.Snow.Fade(.12f), 1.3f);
        }
    }

    static void PaintFrame(SKCanvas canvas, SKRect box)
    {
        using var frame = Brush.Cut(box.Inset(3), 7);
        canvas.Fill(frame, Palette.Glow.Fade(.12f));
        // The wide dark line goes first, so that (5 - 2.6) / 2 = 1.2 of it shows on either side of
        // the bright one.
        canvas.Line(frame, Palette.Ink.Fade(.6f), 5);
        canvas.Line(frame, Palette.Glow, 2.6f);
    }
}
