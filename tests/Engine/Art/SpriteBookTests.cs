/*
 * Paints sprites into Skia bitmaps and checks the pixels: pictures must not be blank, must come
 * out the same on several threads and must not touch the outermost pixels. Pixels paints for the
 * parallel test, with a bitmap and a canvas of its own for each call. Contact_sheet lays out the
 * sprites named in SPRITES and writes them to an image to be looked at; SheetFact skips it when
 * that variable is missing.
 */
using SkiaSharp;

namespace Crownmere.Tests;

public sealed class SpriteBookTests
{
    [Fact]
    public void Every_sprite_can_be_painted_on_any_thread()
    {
        Assert.Empty(SpriteBook.Twice);
        var names = SpriteBook.Names("").ToArray();
        // ToArray finishes all the painting in parallel before the first check. A pixel of 0 is
        // fully transparent, so one visible pixel is enough to pass.
        Assert.All(names.AsParallel().Select(name => (name, Pixels(name))).ToArray(), painted =>
            Assert.Contains(painted.Item2, pixel => pixel != 0));

        // The same picture again and again, side by side with others, comes out the same.
        foreach (var name in new[] { "button_teal", "item_sack_food", "portrait_aldric", "building_house", "toggle_on" })
        {
            // Painted before the parallel runs start, as the measure for all sixteen of them.
            var alone = Pixels(name);
            Assert.All(Enumerable.Range(0, 16).AsParallel().Select(_ => Pixels(name)).ToArray(), other => Assert.Equal(alone, other));
        }
    }

    [Theory]
    [InlineData("icon_Hammer", true)]
    [InlineData("icon_Hammer@steel", true)]
    [InlineData("icon_Hammer@cheese", false)]
    [InlineData("icon_Hamer", false)]
    [InlineData("item_Flask_Blood_Heart", true)]
    [InlineData("item_Sack_Cloth_Barley@Gold", true)]
    [InlineData("item_unheard_of", false)]
    [InlineData("portrait_anyone@3", true)]
    public void Names_that_fit_a_pattern_have_a_picture(string name, bool known) => Assert.Equal(known, SpriteBook.Has(name));

    [Fact]
    public void Large_icons_and_mountains_are_whole()
    {
        AssertWhole(new("icon_Shield", 150, 150));
        // Each pair is a first tile and a count: (10, 3) would cover 10, 11 and 12.
        foreach (var (first, count) in new[] { GrowthTile.Peaks, GrowthTile.SnowyPeaks })
            for (var tile = first; tile < first + count; tile++)
            {
                var recipe = SpriteBook.Find($"{tile}")!;
                AssertWhole(new($"{tile}", recipe.Width, recipe.Height));
            }

        static void AssertWhole(SpritePicture picture)
        {
            // The bitmap has room for the margin on all sides: a width of 150 with a margin of 8
            // makes 166.
            using var bitmap = new SKBitmap((int)(picture.Width + 2 * picture.Margin), (int)(picture.Height + 2 * picture.Margin));
            using (var canvas = new SKCanvas(bitmap))
            {
                canvas.Translate(picture.Margin, picture.Margin);
                picture.Paint(canvas);
            }
            // A picture that reaches the outermost rows or columns may have been cut off there, so
            // these must be fully transparent.
            Assert.All(Enumerable.Range(0, bitmap.Width), x => Assert.Equal((0, 0), (Alpha(x, 0), Alpha(x, bitmap.Height - 1))));
            Assert.All(Enumerable.Range(0, bitmap.Height), y => Assert.Equal((0, 0), (Alpha(0, y), Alpha(bitmap.Width - 1, y))));

            int Alpha(int x, int y) => bitmap.GetPixel(x, y).Alpha;
        }
    }

    /// <summary>SPRITES="button_* icon_Hammer@steel" dotnet test --filter Contact_sheet writes shots/sprites.png.</summary>
    [SheetFact]
    public void Contact_sheet()
    {
        var names = Environment.GetEnvironmentVariable("SPRITES")!.Split(' ')
            .SelectMany(name => name.EndsWith('*') ? SpriteBook.Names(name[..^1]) : [name]).ToArray();
        // The places are worked out before anything is painted, because the height of the bitmap
        // depends on how the rows break.
        var places = new List<SKRect>();
        var x = 16f;
        var y = 16f;
        var row = 0f;
        foreach (var recipe in names.Select(name => SpriteBook.Find(name) ?? SpriteBook.Placeholder(name)))
        {
            // Without the check for x > 16, a picture too wide for any row would leave an empty
            // row behind. The 30 between rows leave room for the label, which ends 20 below its
            // picture.
            if (x > 16 && x + recipe.Width > 900) (x, y, row) = (16, y + row + 30, 0);
            places.Add(Brush.Box(x, y, recipe.Width, recipe.Height));
            (x, row) = (x + Math.Max(recipe.Width, 80) + 16, Math.Max(row, recipe.Height));
        }
        using var bitmap = new SKBitmap(920, (int)(y + row + 30));
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(Palette.Heather.Mix(Palette.Parchment, .5f));
        foreach (var (name, box) in names.Zip(places))
        {
            (SpriteBook.Find(name) ?? SpriteBook.Placeholder(name)).Paint(canvas, box);
            canvas.Write(new(name, Voice.Sans, 11, Palette.Ink),
                new(box.Left, box.Bottom + 4, Math.Max(box.Right, box.Left + 80), box.Bottom + 20), 0);
        }
        // Climbs from the folder of the test binaries to the one with the solution file, which
        // must lie above it; otherwise Parent ends as null and the loop throws.
        var root = new DirectoryInfo(AppContext.BaseDirectory);
        while (!File.Exists(Path.Combine(root.FullName, "Crownmere.slnx"))) root = root.Parent!;
        using var file = File.Create(Path.Combine(root.CreateSubdirectory("shots").FullName, "sprites.png"));
        Assert.True(bitmap.Encode(file, SKEncodedImageFormat.Png, 100));
    }

    static uint[] Pixels(string name)
    {
        var recipe = SpriteBook.Find(name) ?? throw new InvalidOperationException($"\"{name}\" has no picture.");
        // Wide pictures shrink to 100 pixels across, 400 by 200 to 100 by 50; smaller ones keep
        // their size.
        var scale = Math.Min(1, 100 / recipe.Width);
        var picture = new SpritePicture(name, recipe.Width, recipe.Height);
        using var bitmap = new SKBitmap((int)MathF.Ceiling(recipe.Width * scale), (int)MathF.Ceiling(recipe.Height * scale));
        using var canvas = new SKCanvas(bitmap);
        canvas.Scale(scale);
        picture.Paint(canvas);
        // Copied, because the span points into memory that the bitmap releases on return.
        return System.Runtime.InteropServices.MemoryMarshal.Cast<byte, uint>(bitmap.GetPixelSpan()).ToArray();
    }

    sealed class SheetFact : FactAttribute
    {
        public SheetFact()
        {
            // xUnit skips a test whose Skip is set and shows the text as the reason. Contact_sheet
            // relies on this when it reads SPRITES without a null check.
            if (Environment.GetEnvironmentVariable("SPRITES") is null) Skip = "Name the sprites to draw in SPRITES.";
        }
    }
}
