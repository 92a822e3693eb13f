using System.Collections.Concurrent;
using System.Reflection;

namespace Crownmere.Engine;

/// <summary>What an icon is made of: the colours of its lit and shaded end.</summary>
public readonly record struct Finish(SKColor Light, SKColor Dark)
{
    public static readonly Finish
        Steel = Of(Palette.Iron, .62f), Gold = Of(Palette.Amber, .5f), Copper = Of(Palette.Tile, .35f),
        Wood = Of(Palette.Wood, .3f), Cloth = Of(Palette.Earth), Leather = Of(Palette.Umber, .3f), Paper = Of(Palette.Parchment, .5f),
        Leaf = Of(Palette.Leaf, .4f), Water = Of(Palette.Sky, .45f), Blood = Of(Palette.Crimson, .35f),
        Magic = Of(Palette.Violet, .45f), Jade = Of(Palette.Teal, .45f), Stone = Of(Palette.Rock, .4f),
        Cream = new(Palette.Vellum, Palette.Sand);

    /// <summary>A finish by its name in any case, or null; no name means cream.</summary>
    public static Finish? Find(string name) => name == "" ? Cream
        : typeof(Finish).GetField(name, BindingFlags.Static | BindingFlags.Public | BindingFlags.IgnoreCase)?.GetValue(null) as Finish?;

    public static Finish Of(SKColor color, float shine = .4f) => new(color.Tone(shine), color.Tone(-.22f));
}

/// <summary>Turns the plain glyphs of Finish.Icons into small lit objects.</summary>
public static class Icons
{
    static readonly ConcurrentDictionary<MaterialIconKind, SKPath> Paths = [];

    /// <summary>A glyph by its name in any case, or null.</summary>
    public static MaterialIconKind? Find(string name) =>
        Enum.TryParse<MaterialIconKind>(name, true, out var kind) && !char.IsDigit(name[0]) ? kind : null;

    /// <summary>The flat glyph in one colour, for emblems on cloth and small marks.</summary>
    public static void Glyph(SKCanvas canvas, MaterialIconKind kind, SKRect box, SKColor color)
    {
        using var path = Scaled(kind, box);
        canvas.Fill(path, color);
    }

    /// <summary>The glyph as an enamelled pin: ink outline, gradient, lit upper left edge, shaded lower right edge.</summary>
    public static void Pin(SKCanvas canvas, MaterialIconKind kind, SKRect box, Finish material)
    {
        using var path = Scaled(kind, box);
        Emboss(canvas, path, material, box.Width / 40);
    }

    public static void Emboss(SKCanvas canvas, SKPath path, Finish material, float unit)
    {
        canvas.Save();
        canvas.Translate(0, unit * 1.6f);
        canvas.Line(path, Palette.Ink, unit * 4.2f);
        canvas.Restore();
        canvas.Line(path, Palette.Ink, unit * 4.2f);
        canvas.Fill(path, material.Light, material.Dark);
        canvas.Inside(path, () =>
        {
            Edge(canvas, path, unit * 1.5f, material.Light.Tone(.6f).Fade(.9f));
            Edge(canvas, path, -unit * 1.5f, material.Dark.Tone(-.45f).Fade(.8f));
        });
    }

    /// <summary>Colours the part of the path that its own copy, moved by the offset, leaves free.</summary>
    static void Edge(SKCanvas canvas, SKPath path, float offset, SKColor color)
    {
        using var moved = new SKPath(path);
        moved.Transform(SKMatrix.CreateTranslation(offset * .6f, offset));
        moved.FillType = path.FillType == SKPathFillType.EvenOdd ? SKPathFillType.InverseEvenOdd : SKPathFillType.InverseWinding;
        canvas.Fill(moved, color);
    }

    public static SKPath Scaled(MaterialIconKind kind, SKRect box)
    {
        var path = new SKPath(Paths.GetOrAdd(kind, Load));
        var scale = Math.Min(box.Width, box.Height) / 24;
        path.Transform(SKMatrix.CreateScaleTranslation(scale, scale, box.MidX - 12 * scale, box.MidY - 12 * scale));
        return path;
    }

    static SKPath Load(MaterialIconKind kind)
    {
        var path = Brush.Svg(MaterialIconDataProvider.GetData(kind));
        // Skia works the bounds out when first asked: asking here keeps the shared path unchanged afterwards.
        _ = path.Bounds;
        return path;
    }
}
