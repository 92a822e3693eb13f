using System.Collections.Concurrent;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace Crownmere.Tests;

/// <summary>The colours that words and frames really have once they are painted.</summary>
static partial class Colours
{
    static readonly ConcurrentDictionary<(SKColor, string), SKColor> s_inks = new();
    static readonly ConcurrentDictionary<string, SKColor?> s_faces = new();

    /// <summary>The colour that most of a letter has.</summary>
    public static SKColor Ink(TextSettings style, string tag)
    {
        using var bitmap = new SKBitmap(90, 130);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        TextBlock.Shape(style with { Text = tag + "H", Size = 100, Outline = Math.Min(style.Outline, 0.5f) }).Paint(canvas);
        return bitmap.Pixels.Where(static pixel => pixel.Alpha == 255).GroupBy(static pixel => pixel)
            .MaxBy(static same => same.Count())!.Key;
    }

    /// <summary>That of the first letter of a label without an outline.</summary>
    public static SKColor InkOf(Label label)
    {
        var color = (label.Color with { A = 1 }).ToSkia();
        return s_inks.GetOrAdd((color, FirstTint().Match(label.Text).Value),
            key => Ink(new("", Voice.Sans, 100, key.Item1), key.Item2));
    }

    /// <summary>The colour in the middle of a plate or frame; null for a picture, which has many.</summary>
    public static SKColor? FaceOf(Sprite sprite)
    {
        if (FaceOf(sprite.SpriteName) is not { } face)
            return null;
        var tint = sprite.Color.ToSkia();
        return new((byte)(face.Red * tint.Red / 255), (byte)(face.Green * tint.Green / 255), (byte)(face.Blue * tint.Blue / 255),
            (byte)(face.Alpha * tint.Alpha / 255));
    }

    static SKColor? FaceOf(string sprite) => s_faces.GetOrAdd(sprite, static name =>
    {
        const int Size = 120;
        const float Alike = 1.3f;
        using var bitmap = new SKBitmap(Size, Size);
        using var canvas = new SKCanvas(bitmap);
        canvas.Clear(SKColors.Transparent);
        SpriteBook.Find(name)?.Paint(canvas, new(0, 0, Size, Size));
        var middle = bitmap.GetPixel(Size / 2, Size / 2);
        return new[] { 40, 50, 70, 80 }.All(place => Palette.Contrast(middle, bitmap.GetPixel(place, Size / 2)) < Alike
            && Palette.Contrast(middle, bitmap.GetPixel(Size / 2, place)) < Alike) ? middle : null;
    });

    [GeneratedRegex(@"^\[[0-9A-Fa-f]{6}\]")]
    private static partial Regex FirstTint();
}
