/*
 * Paints the city's pictures without running the game and checks them by their pixels, and checks
 * the plan of the land by its places and things. Piece and IsCut draw into bitmaps of their own,
 * which Difference and the look at the edges then read.
 */
using SkiaSharp;

namespace Crownmere.Tests;

public sealed class CityArtTests
{
    /// <summary>Where two pieces meet, the picture changes hardly more than between any two columns.</summary>
    [Theory]
    [InlineData(8, 9)]
    [InlineData(13, 14)]
    public void Pieces_of_the_land_fit_together_without_a_seam(int left, int right)
    {
        var pieces = new[] { left, right }.AsParallel().AsOrdered().Select(Piece).ToArray();
        // Measures how much neighbouring columns differ anyway, over the 31 pairs from 480 and 481
        // to 510 and 511 of the left piece. The seam between its column 511 and column 0 of the
        // right piece may differ three times as much. AsOrdered above keeps left and right in
        // their places.
        var usual = Enumerable.Range(480, 31).Average(x => Difference(pieces[0], x, pieces[0], x + 1));
        Assert.InRange(Difference(pieces[0], 511, pieces[1], 0), 0, usual * 3);
    }

    /// <summary>
    /// Room tells the floating things apart: with 0 all the ground must be water, with any other
    /// value some of it must be land.
    /// </summary>
    [Fact]
    public void Nothing_but_boats_and_jetties_stands_in_the_water()
    {
        const int gate = 2, harbour = 4;
        var places = CityTextures.Places();
        var land = new CityLand(places);
        Assert.DoesNotContain(places, place => place.Place is not (gate or harbour) && land.IsWater(place.At));
        Assert.DoesNotContain(land.Things, thing => !thing.IsAfloat && thing.Ground.Any(land.IsWater));
        // Boats need only water, a jetty needs both.
        Assert.DoesNotContain(land.Things, thing => thing.IsAfloat && thing.Ground.All(land.IsWater) != (thing.Room == 0));
        // What is planned where it can't stand would be missing.
        Assert.Equal(CityScenery.Things.Length, land.Things.Length);
    }

    [Fact]
    public void No_building_is_cut_off_at_the_edge_of_its_picture()
    {
        var names = Enumerable.Range(0, 42).SelectMany(static kind =>
            Enumerable.Range(1, 5).Select(look => $"B{kind}_{look}").Append($"B{kind}"));
        // Icons keep the room for their outline too, but are too small for this look.
        var onTheMap = SpriteBook.Names("").Where(static name => SpriteBook.Find(name) is { ScalesMargin: true, Width: > 48 });
        var cut = names.Append("scaffold_castle").Concat(onTheMap).AsParallel().Where(IsCut).Order().ToArray();
        Assert.Empty(cut);
    }

    /// <summary>
    /// Paints the sprite with its margin at a quarter of its size and looks along the four edges.
    /// Anything there with an alpha above 20 counts as cut off. A sprite 200 wide with a margin of
    /// 20 gives a bitmap 60 wide.
    /// </summary>
    static bool IsCut(string name)
    {
        var recipe = SpriteBook.Find(name)!;
        const float scale = .25f;
        var (width, height) = (recipe.Width + 2 * recipe.Margin, recipe.Height + 2 * recipe.Margin);
        using var bitmap = new SKBitmap((int)(width * scale), (int)(height * scale));
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Scale(scale);
            recipe.Paint(canvas, Brush.Box(recipe.Margin, recipe.Margin, recipe.Width, recipe.Height));
        }
        // A shadow may fade out at the edge.
        return Enumerable.Range(0, bitmap.Width).Any(x => Shows(x, 0) || Shows(x, bitmap.Height - 1))
            || Enumerable.Range(0, bitmap.Height).Any(y => Shows(0, y) || Shows(bitmap.Width - 1, y));

        bool Shows(int x, int y) => bitmap.GetPixel(x, y).Alpha > 20;
    }

    /// <summary>
    /// The canvas is closed here, while the bitmap passes to the caller.
    /// </summary>
    static SKBitmap Piece(int number)
    {
        var bitmap = new SKBitmap(512, 512);
        using var canvas = new SKCanvas(bitmap);
        BuiltIn.Find<Texture>($"texture/city/city_{number}")!.Picture.Paint(canvas);
        return bitmap;
    }

    /// <summary>
    /// Adds up the differences of red, green and blue for each row and takes the average of the 512
    /// rows. Columns that differ by 2 in each colour give 6. Alpha is left out.
    /// </summary>
    static double Difference(SKBitmap a, int x, SKBitmap b, int otherX) => Enumerable.Range(0, 512).Average(y =>
    {
        var (one, other) = (a.GetPixel(x, y), b.GetPixel(otherX, y));
        return Math.Abs(one.Red - other.Red) + Math.Abs(one.Green - other.Green) + Math.Abs(one.Blue - other.Blue);
    });
}
