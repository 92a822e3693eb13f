/*
 * Checks how pictures are packed on a page, stored on disk, named there and measured for their
 * clear margins. Bake.For makes room for a picture at a scale, Paint fills it, and PictureCache
 * saves and loads it under a name such as PictureKey gives. The small records at the end are
 * pictures made to differ in one respect each.
 */
using Crownmere.App;
using SkiaSharp;

namespace Crownmere.Tests.App;

public sealed class PictureTests : IDisposable
{
    readonly string m_folder = Directory.CreateTempSubdirectory("pictures").FullName;

    public void Dispose() => Directory.Delete(m_folder, true);

    [Fact]
    public void Pictures_on_a_page_never_overlap_and_waste_little()
    {
        const int side = 1024;
        var page = new Skyline(side, side);
        var taken = new bool[side, side];
        var chance = new Random(7);
        var area = 0;
        // Ends after 20 pictures that found no room, not necessarily in a row; smaller ones may
        // still fit after a miss.
        for (var misses = 0; misses < 20;)
        {
            var (width, height) = (chance.Next(8, 120), chance.Next(8, 60));
            if (!page.TryAdd(width, height, out var x, out var y))
            {
                misses++;
                continue;
            }
            for (var row = y; row < y + height; row++)
                for (var column = x; column < x + width; column++)
                {
                    Assert.False(taken[row, column]);
                    taken[row, column] = true;
                }
            area += width * height;
        }
        // At least four fifths of the page must be filled by then.
        Assert.InRange(area, side * side * .8, side * side);
    }

    [Fact]
    public void A_stored_picture_comes_back_unless_its_file_is_damaged()
    {
        var cache = new PictureCache(m_folder);
        using Bake painted = Bake.For(new Blot(20, "red"), 1.5f), stored = Bake.For(new Blot(20, "red"), 1.5f);
        painted.Paint(new Blot(20, "red"));
        cache.Save("blot", painted);

        // The target has to be made for the same picture and scale; loading only fills its pixels.
        Assert.True(cache.TryLoad("blot", stored));
        Assert.Equal(painted.Pixels, stored.Pixels);

        var file = Path.Combine(m_folder, "blot");
        var bytes = File.ReadAllBytes(file);
        // A single flipped bit must be noticed, and so must a file cut to its first 50 bytes.
        bytes[^99] ^= 1;
        File.WriteAllBytes(file, bytes);
        Assert.False(cache.TryLoad("blot", stored));
        File.WriteAllBytes(file, bytes[..50]);
        Assert.False(cache.TryLoad("blot", stored));
    }

    [Fact]
    public void Stored_pictures_take_no_more_room_than_they_may_however_long_the_game_runs()
    {
        const int most = 100_000;
        var cache = new PictureCache(m_folder, most);
        using var painted = Bake.For(new Blot(50, "red"), 1);
        for (var i = 0; i < 50; i++) cache.Save($"{i}", painted);
        // The lower limit of 25,000 bytes makes sure that the cache drops some old pictures and
        // not nearly all.
        Assert.InRange(new DirectoryInfo(m_folder).GetFiles().Sum(static file => file.Length), most / 4, most);
    }

    [Fact]
    public void The_name_on_disk_tells_every_difference()
    {
        // The two Spots would both read 12x if their parts were just strung together, so the name
        // must tell where the list ends. It must also hold the list's numbers, not just its type.
        // The last name differs by scale alone.
        Picture[] pictures = [new Blot(20, "red"), new Blot(21, "red"), new Blot(20, "blue"), new Spots([1, 2], "x"), new Spots([1], "2x")];
        var names = pictures.Select(picture => PictureKey.Of(picture, 1)).Append(PictureKey.Of(pictures[0], 2)).ToList();

        Assert.DoesNotContain(null, names);
        Assert.Equal(names.Count, names.Distinct().Count());
        Assert.Equal(names[0], PictureKey.Of(new Blot(20, "red"), 1));
        // A delegate has no content that a name could tell, so such a picture gets none.
        Assert.Null(PictureKey.Of(new Drawn(() => { }), 1));
    }

    [Fact]
    public void What_is_clear_around_a_picture_is_known()
    {
        // The paint spans .30 to .50 and .40 to .70 of the side of 100; the ink found is one pixel
        // wider all round. At the picture's edges that margin is cut off, so a full picture gives
        // 0 to 1.
        Assert.Equal(new(.29f, .39f, .51f, .71f), InkOf(new Window(new(30, 40, 50, 70))));
        Assert.Equal(new(0, 0, 1, 1), InkOf(new Window(new(0, 0, 100, 100))));
        Assert.True(InkOf(new Window(default)).IsEmpty);
    }

    static SKRect InkOf(Picture picture)
    {
        using var bake = Bake.For(picture, 1);
        bake.Paint(picture);
        // Ink is read only after the painting and this search.
        bake.FindInk();
        return bake.Ink;
    }

    sealed record Window(SKRect Open) : Blot(100, "")
    {
        public override void Paint(SKCanvas canvas)
        {
            // Clear fills only what the clip leaves open, so an empty window paints nothing.
            canvas.ClipRect(Open);
            canvas.Clear(SKColors.Red);
        }
    }

    /// <summary>
    /// The color goes into the name alone; the painting is red whatever it says.
    /// </summary>
    record Blot(float Side, string Color) : Picture
    {
        public override SKSize Size => new(Side, Side);

        public override void Paint(SKCanvas canvas) => canvas.Clear(SKColors.Red);
    }

    sealed record Spots(int[] Sizes, string Color) : Blot(5, Color);

    sealed record Drawn(Action How) : Blot(5, "");
}
