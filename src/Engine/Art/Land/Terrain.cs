/*
 * Paints the ground of the map and picks what stands on it. Draw sorts the tile centres of an area
 * by land once, then paints the lands other than grass through Region in a fixed order, later ones
 * over earlier ones. Dress works apart from that and adds the standing pieces of one tile to a
 * Landscape. Nothing is kept between calls: chance and uneven edges come from a tile's position,
 * so a repaint gives the same picture.
 */
namespace Crownmere.Engine;

public enum Land { Grass, Forest, Mountain, Water, Desert, Snow }

/// <summary>
/// The world map. Tiles are diamonds; each kind of land is drawn as one soft region: all its diamonds are blurred
/// together and cut off at a threshold. Several thresholds of the same region give banks, beaches and deep water.
/// </summary>
public static class Terrain
{
    public const float HalfWidth = 42, HalfHeight = 25;

    public static SKPoint Center(int x, int y) => new((x - y) * HalfWidth, (x + y) * HalfHeight);

    /// <summary>All tiles that touch the area.</summary>
    public static IEnumerable<(int X, int Y, SKPoint At)> Tiles(SKRect area)
    {
        // Walks a grid of half tiles where column = x - y and row = x + y, the inverse of Center.
        // Only pairs with an even sum are tiles: row 3, column 1 gives x = 2, y = 1 at (42, 75).
        // The spare rows and columns take in diamonds whose middle lies outside the area but whose
        // edge reaches in.
        for (var row = (int)(area.Top / HalfHeight) - 2; row < area.Bottom / HalfHeight + 3; row++)
            for (var column = (int)(area.Left / HalfWidth) - 2; column < area.Right / HalfWidth + 3; column++)
                if (((row + column) & 1) == 0)
                    yield return ((row + column) / 2, (row - column) / 2, new(column * HalfWidth, row * HalfHeight));
    }

    /// <summary>Fills the tiles as one region. A low threshold swells it over its border, a high one shrinks it.</summary>
    public static void Region(SKCanvas canvas, IEnumerable<SKPoint> tiles, SKColor color, float threshold = .5f, float softness = 11)
    {
        using var blur = SKImageFilter.CreateBlur(softness, softness * .7f);
        using var cut = Brush.Threshold(threshold, 9);
        // The blur is the input of the cut and so runs first; the other way round, edges would
        // stay soft.
        using var filter = SKImageFilter.CreateColorFilter(cut, blur);
        using var layer = new SKPaint { ImageFilter = filter };
        // The filter works on the whole layer at Restore, so neighbours melt together instead of
        // each getting its own edge.
        canvas.SaveLayer(layer);
        foreach (var p in tiles)
        {
            // Half sizes run from 36 to 50 and from 21 to 31 by position alone, so repeated passes
            // over the same tiles share one uneven outline.
            var (w, h) = (HalfWidth + 1 + MathF.Sin(p.X * 1.7f + p.Y) * 7, HalfHeight + 1 + MathF.Cos(p.X + p.Y * 1.3f) * 5);
            using var diamond = Brush.Poly(new(p.X, p.Y - h), new(p.X + w, p.Y), new(p.X, p.Y + h), new(p.X - w, p.Y));
            canvas.Fill(diamond, color);
        }
        canvas.Restore();
    }

    public static void Draw(SKCanvas canvas, SKRect area, Func<SKPoint, Land> landAt)
    {
        Ground.Meadow(canvas, area, 11);
        // A land without tiles gives an empty group, so no pass below needs a check.
        var tiles = Tiles(area).Select(t => t.At).ToLookup(landAt);
        Region(canvas, tiles[Land.Forest], Palette.Forest.Mix(Palette.Grass, .45f), .42f);
        Region(canvas, tiles[Land.Mountain], Palette.Rock.Mix(Palette.Grass, .5f).Tone(.05f), .42f);
        Region(canvas, tiles[Land.Desert], Palette.Dune.Mix(Palette.Grass, .5f), .36f);
        Region(canvas, tiles[Land.Desert], Palette.Dune.Tone(.16f), .5f);
        Region(canvas, tiles[Land.Snow], Palette.Slate.Mix(Palette.Snow, .55f), .38f);
        Region(canvas, tiles[Land.Snow], Palette.Snow, .47f);
        // From here the thresholds rise from .28 to .84, so each pass over the water shrinks and
        // leaves a band of the one before.
        Region(canvas, tiles[Land.Water], Palette.Dune.Mix(Palette.Grass, .2f), .28f);
        Region(canvas, tiles[Land.Water], Palette.Water.Tone(-.38f), .42f);
        canvas.Save();
        canvas.Translate(0, 3);
        Region(canvas, tiles[Land.Water], Palette.Water.Tone(.45f), .46f);
        Region(canvas, tiles[Land.Water], Palette.Water.Tone(.12f), .56f);
        Region(canvas, tiles[Land.Water], Palette.Water.Tone(-.08f), .84f);
        foreach (var p in tiles[Land.Water])
            for (var (i, x) = (0, p.X + MathF.Sin(p.Y) * 14); i < 3; i++, x += 9)
                canvas.Line(x - 10, p.Y - 5 + i * 5, x + 2, p.Y - 5 + i * 5, Palette.Snow.Fade(.42f), 1.3f);
        canvas.Restore();
    }

    /// <summary>The things that stand on a tile: the same tile always gets the same ones.</summary>
    public static void Dress(Landscape scene, SKPoint tile, Land land)
    {
        // The position is the seed: (42, 75) gives 2577. Each draw moves the sequence on, so
        // adding or moving one changes what follows on that tile.
        var random = new Random((int)(tile.X * 31 + tile.Y * 17));
        var (x, y) = (tile.X, tile.Y);
        float Off(float range) => (random.NextSingle() * 2 - 1) * range;
        switch (land)
        {
            case Land.Forest:
                for (var i = 0; i < 4; i++)
                {
                    var (size, broad) = (.85f + random.NextSingle() * .4f, random.Next(3) == 0);
                    scene.Add(x + Off(30), y + Off(15), size, kit => { if (broad) kit.Tree(0, 0, .9f); else kit.Pine(0, 0); });
                }
                break;
            case Land.Mountain: scene.Add(x + Off(8), y + Off(5), .9f + random.NextSingle() * .5f, kit => kit.Mountain(0, 0)); break;
            // Guards are tried in turn, each with a new draw, so later ones share what is left: a
            // pine on 1/2 of the snow tiles, a mountain on 1/8, a drift on 3/16.
            case Land.Snow when random.Next(2) == 0: scene.Add(x + Off(24), y + Off(12), .9f, kit => kit.Pine(0, 0, snow: true)); break;
            case Land.Snow when random.Next(4) == 0: scene.Add(x, y, 1.1f, kit => kit.Mountain(0, 0, snow: 1)); break;
            case Land.Snow when random.Next(2) == 0:
                scene.Add(x + Off(20), y + Off(10), 1, kit => kit.Drift(0, 0, Palette.Snow.Mix(Palette.Slate, .2f)));
                break;
            case Land.Desert when random.Next(3) == 0:
                scene.Add(x + Off(20), y + Off(10), 1.1f, kit => kit.Drift(0, 0, Palette.Dune));
                break;
            case Land.Desert when random.Next(4) == 0:
                scene.Add(x + Off(24), y + Off(12), 1, kit => kit.Rock(0, 0, .8f, Palette.Tile.Mix(Palette.Dune, .6f)));
                break;
            case Land.Desert when random.Next(3) == 0: scene.Add(x + Off(24), y + Off(12), 1, kit => kit.Cactus(0, 0)); break;
            case Land.Grass when random.Next(7) == 0:
                scene.Add(x + Off(24), y + Off(12), .9f, kit => kit.Tree(0, 0, 1, Palette.Forest.Mix(Palette.Grass, .4f)));
                break;
        }
    }
}
