/*
 * Makes sure that the pictures of events and packs, and the heads named in the picture table, can
 * be told apart when small. Thumbnail paints each one into 90 by 27 pixels, in parallel, and
 * Difference then measures each pair. A pair below Near fails the test with both names and its
 * value.
 */
using SkiaSharp;

namespace Crownmere.Tests;

public sealed class EventPictureTests
{
    /// <summary>A thumbnail, as high as a head that is so wide.</summary>
    const int Width = 90, Height = 27;

    /// <summary>Two pictures that differ by less, of 255, can't be told apart so small.</summary>
    const double Near = 18;

    [Fact]
    public void No_two_events_look_alike_from_afar()
    {
        var table = TableText.Read("picture", TableFiles.Read(ContentFolder.Locate("tables"), "picture")!);
        var heads = table.Where(static row => row.Value is string kit && kit.StartsWith("head", StringComparison.Ordinal));
        var pictures = EventPictures.Pictures.Concat(PackPictures.All).Select(static picture => picture.Name)
            .Concat(heads.Select(static row => row.Key)).AsParallel().Select(static name => (Name: name, Thumbnail(name))).ToArray();
        // The ordinal order of the names lets a pair through once and keeps a picture from meeting
        // itself.
        Assert.Empty(
            from one in pictures
            from other in pictures
            where string.CompareOrdinal(one.Name, other.Name) < 0 && Difference(one.Item2, other.Item2) < Near
            select $"{one.Name} looks like {other.Name}: {Difference(one.Item2, other.Item2):0.0}");
    }

    static byte[] Thumbnail(string name)
    {
        using var bitmap = new SKBitmap(Width, Height, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var canvas = new SKCanvas(bitmap);
        SpriteBook.Find(name)!.Paint(canvas, new(0, 0, Width, Height));
        return bitmap.Bytes;
    }

    /// <summary>How far the colours lie apart, on average.</summary>
    static double Difference(byte[] one, byte[] other)
    {
        var sum = 0;
        for (var i = 0; i < one.Length; i++)
            sum += Math.Abs(one[i] - other[i]);
        // 90 * 27 * 3 = 7290 colour values. Alpha adds nothing while both pictures are opaque. A
        // sum of 72,900 gives 10, which is too near.
        return sum / (Width * Height * 3d);
    }
}
