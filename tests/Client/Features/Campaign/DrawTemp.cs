/*
 * Paints the sprites named in DRAW, or three maps without it, into PNG files under /tmp and prints
 * the milliseconds that each took.
 */
using SkiaSharp;
namespace Crownmere.Tests;
public sealed class DrawTemp
{
    [Fact]
    public void Draw()
    {
        foreach (var name in (Environment.GetEnvironmentVariable("DRAW") ?? "map_meadow,map_desert,map_snowfield").Split(','))
        {
            var r = SpriteBook.Find(name)!;
            var scale = 0.7f;
            using var bitmap = new SKBitmap((int)(r.Width * scale), (int)(r.Height * scale));
            using var canvas = new SKCanvas(bitmap);
            // Paint can work in the sprite's full size, while the bitmap has only 0.7 of it.
            canvas.Scale(scale);
            var w = System.Diagnostics.Stopwatch.StartNew();
            r.Paint(canvas, new(0, 0, r.Width, r.Height));
            Console.WriteLine(name + " " + w.ElapsedMilliseconds);
            using var f = File.Create($"/tmp/{name}.png");
            bitmap.Encode(f, SKEncodedImageFormat.Png, 90);
        }
    }
}
