/*
 * Paints the ground tiles and the meadow beneath them. Add registers the meadow at once and each
 * tile through a function, which picks the recipe by cover and corners. Whole covers become a
 * repeating picture with details from Scatter, while partly covered cells are computed pixel by
 * pixel: Height01 tells how deep a point lies inside the cover, and ColorAt turns that into a
 * colour. Random numbers start from fixed seeds within each painting, so painting again gives the
 * same picture.
 */
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Crownmere;

/// <summary>
/// The ground of the world maps, a picture for each <see cref="GroundTile"/>. What covers all corners of a cell has a larger picture that
/// repeats over the land, so that neighbours differ; what ends within the cell has a shore, and lets the meadow below shine through.
/// </summary>
sealed class GroundArt : IRecipes
{
    /// <summary>
    /// The size of one cell's picture. The cell itself is the diamond between the middles of its
    /// four sides, with its top at (127, 0) and its right corner at (254, 64).
    /// </summary>
    public const int Width = 254, Height = 128;

    /// <summary>The grass below everything; it repeats too.</summary>
    public const string Meadow = "ground_meadow";

    /// <summary>Half a cell at least, so that any cell of a repeating picture is whole.</summary>
    const int Around = 130;

    /// <summary>
    /// How many cells the repeating picture of a whole cover spans: 2 by 3, or 508 by 384.
    /// PaintWhole passes the same numbers to Scatter, whose details would otherwise not fit
    /// together at the edges.
    /// </summary>
    const int Columns = 2, Rows = 3;

    /// <summary>How wide the edge between two colours is: as a share of the way from one corner to the next.</summary>
    const float Sharpness = 85;

    /// <summary>What covers the ground, as bands from its shore inwards: where each begins, from 0 to 1, and its colour.</summary>
    static readonly Dictionary<Cover, (float From, SKColor Color)[]> s_covers = new()
    {
        [Cover.Forest] = [(.4f, Palette.Forest.Mix(Palette.Grass, .62f)), (.5f, Palette.Forest.Mix(Palette.Grass, .46f))],
        [Cover.Desert] = [(.38f, Palette.Dune.Mix(Palette.Grass, .5f)), (.47f, Palette.Dune.Tone(.16f))],
        [Cover.Snow] = [(.4f, Palette.Slate.Mix(Palette.Snow, .55f)), (.46f, Palette.Snow)],
        [Cover.Mountain] = [(.38f, Palette.Rock.Mix(Palette.Grass, .7f)), (.48f, Palette.Rock.Mix(Palette.Grass, .5f).Tone(.05f))],
        [Cover.Lake] = Water(0),
        [Cover.River] = Water(.06f),
        [Cover.Province] = [(.42f, Palette.Straw.Fade(.75f)), (.46f, Palette.BrassLight.Fade(.22f))],
        [Cover.Boundary] = [(.3f, Palette.Dune.Mix(Palette.Grass, .2f)), (.42f, Palette.Snow), (.47f, Palette.Water.Tone(-.1f)),
            (.62f, Palette.Water.Tone(-.3f)), (.86f, Palette.Water.Tone(-.46f))],
    };

    /// <summary>
    /// Only the two innermost bands take the light, so a lake and a river share the same shore and
    /// differ in their open water.
    /// </summary>
    static (float, SKColor)[] Water(float light) =>
    [
        (.29f, Palette.Dune.Mix(Palette.Grass, .2f)), (.42f, Palette.Water.Tone(-.38f)), (.455f, Palette.Water.Tone(.45f)),
        (.53f, Palette.Water.Tone(.12f + light)), (.84f, Palette.Water.Tone(-.08f + light)),
    ];

    /// <summary>Whether nothing but the meadow shows.</summary>
    public static bool IsMeadow(int tile) => Find(tile) is { Cover: Cover.Grass };

    /// <summary>Whether nothing of the meadow shows.</summary>
    public static bool IsCovered(int tile) =>
        Find(tile) is { Corners: GroundTile.Whole, Cover: not (Cover.Grass or Cover.Province or Cover.SafeArea) };

    /// <summary>
    /// An id out of range gives null, which matches neither pattern above, so such a tile counts
    /// neither as meadow nor as covered.
    /// </summary>
    static GroundTile? Find(int tile) => tile is >= GroundTile.FirstId and <= GroundTile.LastId ? GroundTile.Of(tile) : null;

    public void Add(SpriteBook.Writer book)
    {
        book.Add(Meadow, Repeating(4, 8, PaintMeadow));
        foreach (var tile in GroundTile.All)
            book.AddLater(tile.Id.ToString(), () => RecipeOf(tile));
    }

    /// <summary>
    /// The order matters: the first four covers have no bands in s_covers, so they must be taken
    /// before the test for whole corners. A new cover needs either its own case here or an entry
    /// there, or the lookup throws, and only once the picture is painted.
    /// </summary>
    static SpriteRecipe RecipeOf(GroundTile tile) => tile.Cover switch
    {
        Cover.Grass => Repeating(4, 8, PaintMeadow),
        Cover.SafeArea => new(Width, Height, static (canvas, _) => Scatter(canvas, 5, 1, 1, Flower)),
        Cover.WonderLand => new(Width, Height, static (canvas, _) => Pave(canvas, Palette.Plaster.Mix(Palette.Stone, .6f), 0)),
        Cover.Bridge => new(Width, Height, margin: 8, (canvas, _) => PaintBridge(canvas, (GroundTile.Rail)tile.Variant)),
        _ when tile.Corners == GroundTile.Whole => Repeating(Columns, Rows, canvas => PaintWhole(canvas, tile.Cover)),
        _ => new(Width, Height, margin: 2, (canvas, _) => PaintShore(canvas, s_covers[tile.Cover], tile.Corners)),
    };

    /// <summary>A picture whose opposite edges fit together, with enough around it for a cell at any place.</summary>
    static SpriteRecipe Repeating(int columns, int rows, Action<SKCanvas> paint) =>
        new(columns * Width, rows * Height, margin: Around, (canvas, _) => paint(canvas));

    static void PaintMeadow(SKCanvas canvas)
    {
        // These must match the 4 columns and 8 rows given to Repeating, or the copies drawn by
        // Repeat would miss the opposite edge.
        const int width = 4 * Width, height = 8 * Height;
        canvas.Clear(Palette.Grass.Tone(.04f));
        var random = new Random(11);
        for (var i = 0; i < 90; i++)
        {
            var x = random.NextSingle() * width;
            var y = random.NextSingle() * height;
            var size = 60 + random.NextSingle() * 100;
            var color = (i % 2 == 0 ? Palette.Meadow.Tone(.16f) : Palette.Forest.Tone(.1f)).Fade(.26f);
            Repeat(x, y, size, (px, py) => canvas.Glow(px, py, size, color, .55f));
        }
        // For 1016 by 1024 this makes 693 plants, about one in ten of them a flower.
        for (var i = 0; i < width * height / 1500; i++)
        {
            var (x, y) = (random.NextSingle() * width, random.NextSingle() * height);
            var kind = random.Next(10);
            Repeat(x, y, 8, (px, py) =>
            {
                if (kind == 0) Flower(canvas, px, py, random.Next(2));
                else Tuft(canvas, px, py, kind % 2 == 0 ? Palette.Forest.Tone(.05f) : Palette.Meadow.Tone(.35f));
            });
        }

        static void Repeat(float x, float y, float reach, Action<float, float> draw)
        {
            // What crosses an edge has to come in again at the opposite one, so it is tried in
            // nine places, a whole picture apart, and drawn where it reaches the picture or its
            // margin. A glow at x = 10 with a reach of 100 is also drawn at 1026, which is below
            // 1246, but not at -1006, which is beyond -230.
            for (var column = -1; column <= 1; column++)
                for (var row = -1; row <= 1; row++)
                {
                    var (px, py) = (x + column * width, y + row * height);
                    if (px > -Around - reach && px < width + Around + reach && py > -Around - reach && py < height + Around + reach)
                        draw(px, py);
                }
        }
    }

    /// <summary>Cells that are covered wholly. Their details lie well inside each cell, since any of them may border on a shore.</summary>
    static void PaintWhole(SKCanvas canvas, Cover cover)
    {
        // The innermost band is also what ColorAt gives at a height of 1, so whole cells join the
        // shore pictures without a seam.
        canvas.Clear(s_covers[cover][^1].Color);
        // The cover's own number is the seed, so each cover has its own arrangement. Among the
        // covers with bands, only the province falls through to flowers.
        Scatter(canvas, (int)cover, Columns, Rows, cover switch
        {
            Cover.Forest => static (c, x, y, kind) => Tuft(c, x, y, Palette.Forest.Tone(kind % 2 == 0 ? -.1f : .25f)),
            Cover.Desert => static (c, x, y, kind) => Ripple(c, x, y, kind, Palette.Dune.Tone(-.1f), 1.6f),
            Cover.Snow => static (c, x, y, kind) => Ripple(c, x, y, kind, Palette.Snow.Mix(Palette.Slate, .25f), 2),
            Cover.Mountain =>
                static (c, x, y, kind) =>
                    c.Oval(x, y, 3 + kind, 1.6f + kind * .5f, Palette.Rock.Tone(kind % 2 == 0 ? .2f : -.2f).Fade(.6f)),
            Cover.Lake or Cover.River => static (c, x, y, kind) => c.Line(x - 9 - kind, y, x + 9 + kind, y, Palette.Snow.Fade(.4f), 2),
            Cover.Boundary => static (c, x, y, kind) => Ripple(c, x, y, kind, Palette.Water.Tone(-.22f), 2.6f),
            _ => Flower,
        });
    }

    static void PaintShore(SKCanvas canvas, (float From, SKColor Color)[] bands, int corners)
    {
        // The bitmap is made in the canvas's own pixels, so the shore stays sharp at any scale. At
        // a scale of 2 it is 516 by 264, with 2 units of room on each side.
        var scale = canvas.TotalMatrix.ScaleX;
        const int room = 2;
        using var bitmap = new SKBitmap(new SKImageInfo((int)MathF.Ceiling((Width + 2 * room) * scale),
            (int)MathF.Ceiling((Height + 2 * room) * scale),
            SKColorType.Rgba8888, SKAlphaType.Unpremul));
        var pixels = MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan());
        for (var row = 0; row < bitmap.Height; row++)
            for (var column = 0; column < bitmap.Width; column++)
            {
                // The middle of the pixel, taken back to the cell's units: at a scale of 2 the
                // first column lies at -1.75.
                var (x, y) = ((column + .5f) / scale - room, (row + .5f) / scale - room);
                pixels[row * bitmap.Width + column] = ColorAt(bands, Height01(corners, x, y));
            }
        // Undoes the scale of the canvas, so that one pixel of the bitmap falls on one of the
        // canvas, and moves the room outside the cell.
        canvas.Save();
        canvas.Translate(-room, -room);
        canvas.Scale(1 / scale);
        canvas.DrawBitmap(bitmap, 0, 0);
        canvas.Restore();
    }

    /// <summary>
    /// How deep inside the cover a point of the cell lies, from 0 to 1. On an edge that depends on its two corners alone.
    /// </summary>
    static float Height01(int corners, float x, float y)
    {
        var (across, down) = (x / Width - .5f, y / Height - .5f);
        // Turns the picture's axes into those of the diamond: u runs from the top corner to the
        // right one, v from the top to the left. The bits of corners go clockwise from the top, so
        // 3 means top and right, which gives .5 in the middle of the cell before the shore
        // wanders.
        var (u, v) = (across + down + .5f, down - across + .5f);
        var (right, left) = (Soft(Math.Clamp(u, 0, 1)), Soft(Math.Clamp(v, 0, 1)));
        var value = (Corner(0) * (1 - right) + Corner(1) * right) * (1 - left) + (Corner(3) * (1 - right) + Corner(2) * right) * left;
        // The shore wanders, alike in all cells, and most where it runs.
        var wander = MathF.Sin(MathF.Tau * (u + 2 * v)) * .5f + MathF.Sin(MathF.Tau * (2 * u - v) + 1) * .5f
            + MathF.Sin(MathF.Tau * (3 * u + 2 * v) + 2) * .35f
            + MathF.Sin(MathF.Tau * (4 * v - 3 * u) + 4) * .25f;
        // The waves have whole numbers of turns along u and v, so neighbours agree on their common
        // edge. The last factors are 0 at heights 0 and 1 and greatest at .5, where the shore
        // moves by at most .12; the result thus stays between 0 and 1.
        return value + wander * .3f * value * (1 - value);

        float Corner(int which) => corners >> which & 1;
        static float Soft(float t) => t * t * (3 - 2 * t);
    }

    /// <summary>
    /// The bands must be sorted by where they begin, since the loop stops at the first that isn't
    /// reached yet. Below the first band the result is transparent. Each edge is 1/85 wide: a band
    /// from .42 starts to show at about .414 and is full at about .426.
    /// </summary>
    static uint ColorAt((float From, SKColor Color)[] bands, float value)
    {
        var (color, alpha) = (bands[0].Color, Share(value, bands[0].From));
        for (var i = 1; i < bands.Length && value > bands[i].From - 1 / Sharpness; i++)
        {
            var (next, share) = (bands[i].Color, Share(value, bands[i].From));
            color = color.Mix(next, share).WithAlpha((byte)(color.Alpha + (next.Alpha - color.Alpha) * share));
        }
        // Red goes into the lowest byte, which comes first in little-endian memory, as Rgba8888
        // wants. The colours aren't multiplied by alpha, in line with the bitmap's Unpremul.
        return (uint)(alpha * color.Alpha) << 24 | (uint)color.Blue << 16 | (uint)color.Green << 8 | color.Red;

        static float Share(float value, float from) => Math.Clamp((value - from) * Sharpness + .5f, 0, 1);
    }

    /// <summary>Draws something here and there in each cell of a picture, and in those around it.</summary>
    static void Scatter(SKCanvas canvas, int seed, int columns, int rows, Action<SKCanvas, float, float, int> draw)
    {
        // Rows and columns count half cells, and begin and end outside the picture so that its
        // margin is filled too.
        for (var row = -2; row <= 2 * rows + 2; row++)
            for (var column = -2; column <= 2 * columns + 2; column++)
            {
                // Middles of cells lie only where row and column are both even or both odd; the
                // rest are corners.
                if ((row + column & 1) != 0)
                    continue;
                // The place is wrapped to the size of the picture before it becomes a seed, so a
                // cell and its copy beyond the edge get the same details. With 3 rows, -2 and 4
                // both give 4.
                var random = new Random(seed + (row + 2 * rows) % (2 * rows) * 31 + (column + 2 * columns) % (2 * columns) * 7);
                for (var i = 0; i < 6; i++)
                {
                    // Each detail keeps within .35 of the middle along both axes, where the cell's
                    // edge is at .5, so its starting point is well away from the neighbours.
                    var (u, v) = (random.NextSingle() * .7f - .35f, random.NextSingle() * .7f - .35f);
                    draw(canvas, (column + 1 + u - v) * Width / 2, (row + 1 + u + v) * Height / 2, random.Next(4));
                }
            }
    }

    static void Tuft(SKCanvas canvas, float x, float y, SKColor color)
    {
        canvas.Line(x, y, x - 3, y - 6, color.Fade(.6f), 1.8f);
        canvas.Line(x + 1, y, x + 4, y - 7, color.Fade(.6f), 1.8f);
    }

    static void Flower(SKCanvas canvas, float x, float y, int kind) =>
        canvas.Dot(x, y, 2.4f, kind % 2 == 0 ? Palette.Vellum : Palette.Glow);

    static void Ripple(SKCanvas canvas, float x, float y, int kind, SKColor color, float width)
    {
        using var line = new SKPath();
        line.MoveTo(x - 16 - kind * 2, y);
        line.QuadTo(x - 4, y - 7, x + 12 + kind * 2, y + 1);
        canvas.Line(line, color.Fade(.7f), width);
    }

    /// <summary>Slabs in rows along both edges of the cell.</summary>
    static void Pave(SKCanvas canvas, SKColor color, int seed)
    {
        const int slabs = 4;
        canvas.Save();
        // Lets the slabs be drawn as a plain 4 by 4 square: (0, 0) lands on the top corner of the
        // cell, (4, 0) on the right, (0, 4) on the left and (4, 4) on the bottom.
        canvas.Concat(new SKMatrix(Width / 2f / slabs, -Width / 2f / slabs, Width / 2f, Height / 2f / slabs,
            Height / 2f / slabs, 0, 0, 0, 1));
        // Reaches a little over the edge, so that no gap opens to the next paved cell; it also
        // shows as the joints between the slabs.
        using var ground = Brush.Rect(new(-.1f, -.1f, slabs + .1f, slabs + .1f));
        canvas.Fill(ground, color.Tone(-.16f));
        var random = new Random(seed);
        for (var row = 0; row < slabs; row++)
            for (var column = 0; column < slabs; column++)
            {
                using var slab = Brush.Round(Brush.Box(column + .05f, row + .05f, .9f, .9f), .12f);
                canvas.Fill(slab, color.Tone(random.NextSingle() * .24f - .08f));
            }
        canvas.Restore();
    }

    static void PaintBridge(SKCanvas canvas, GroundTile.Rail rail)
    {
        Pave(canvas, Palette.Stone.Mix(Palette.Earth, .3f), 3);
        SKPoint top = new(Width / 2f, 0), right = new(Width, Height / 2f), bottom = new(Width / 2f, Height), left = new(0, Height / 2f);
        var (from, to) = rail switch
        {
            GroundTile.Rail.UpperRight => (top, right),
            GroundTile.Rail.LowerLeft => (left, bottom),
            GroundTile.Rail.UpperLeft => (left, top),
            GroundTile.Rail.LowerRight => (bottom, right),
            _ => default,
        };
        // Any other variant leaves both ends at (0, 0) and gets the paving without a rail.
        if (from == to)
            return;
        // Half of the width of 15 lies outside the cell, which is why the recipe has a margin of
        // 8.
        canvas.Line(from.X, from.Y, to.X, to.Y, Palette.Stone.Tone(-.5f), 15);
        canvas.Line(from.X, from.Y - 3, to.X, to.Y - 3, Palette.Stone.Tone(.24f), 9);
    }
}
