using System.Collections.Concurrent;
using SkiaSharp.HarfBuzz;

namespace Crownmere.Engine;

/// <summary>A typeface together with what the shaper needs of it. Both are safe to share between threads.</summary>
sealed class ShapingFace
{
    /// <summary>Letters are shaped at this size, so that one shaping serves every size that they are shown in.</summary>
    public const int Unit = 1 << 14;

    public SKTypeface Typeface { get; }

    public HarfBuzzSharp.Font Font { get; }

    public ShapingFace(SKTypeface typeface)
    {
        Typeface = typeface;
        var file = typeface.OpenStream(out var index);
        using var blob = file.ToHarfBuzzBlob();
        // Nobody else holds it while it is copied. It isn't disposed, since the font may go on reading in it.
        GC.KeepAlive(file);
        Font = new HarfBuzzSharp.Font(new HarfBuzzSharp.Face(blob, index));
        Font.SetScale(Unit, Unit);
        Font.SetFunctionsOpenType();
    }
}

/// <summary>
/// Finds a typeface for every letter: the two voices of the game and their companions come with it and look the same
/// on every system; what they lack, Chinese or Thai say, the system's own typefaces add.
/// </summary>
public static class Typefaces
{
    static readonly string[] SystemFamilies =
    [
        "Noto Sans CJK SC", "Microsoft YaHei", "PingFang SC", "Malgun Gothic", "Apple SD Gothic Neo", "Yu Gothic", "Droid Sans Fallback",
        "Noto Sans Thai", "Leelawadee UI", "Thonburi", "Noto Sans Devanagari", "Nirmala UI", "Kohinoor Devanagari", "Segoe UI",
        "Arial Unicode MS", "Segoe UI Symbol", "Noto Color Emoji", "Segoe UI Emoji", "Apple Color Emoji",
    ];

    static readonly ShapingFace Others = Own("DejaVuSans-Bold"), Plain = Own("LiberationSans-Bold");

    static readonly ShapingFace[][] Voices =
        [[Own("texgyrepagella-bold"), Own("DejaVuSerif-Bold"), Plain, Others], [Own("texgyreheros-bold"), Plain, Others]];

    // SkiaSharp's own search for a character finds nothing on Linux.
    static readonly Lazy<ShapingFace[]> System = new(() => Load(SystemFamilies));

    static readonly ConcurrentDictionary<(Voice, int), ShapingFace> Found = new();

    static volatile ShapingFace[] s_preferred = [];

    /// <summary>Asks some typefaces of the system first, for letters that languages share and write differently.</summary>
    public static void Prefer(params string[] families)
    {
        s_preferred = Load(families);
        Found.Clear();
    }

    /// <summary>The first typeface of the voice that has the letter, or the voice itself when none does.</summary>
    internal static ShapingFace For(Voice voice, int letter) => Found.GetOrAdd((voice, letter), static key =>
    {
        var own = Voices[(int)key.Item1];
        return own.FirstOrDefault(face => face.Typeface.ContainsGlyph(key.Item2))
            ?? s_preferred.Concat(System.Value).FirstOrDefault(face => face.Typeface.ContainsGlyph(key.Item2)) ?? own[0];
    });

    static ShapingFace[] Load(string[] families) => [.. families
        .Select(family => SKFontManager.Default.MatchFamily(family, SKFontStyle.Bold)).OfType<SKTypeface>()
        .Select(face => new ShapingFace(face))];

    static ShapingFace Own(string name)
    {
        using var file = typeof(Typefaces).Assembly.GetManifestResourceStream("fonts/" + name)
            ?? throw new InvalidOperationException($"The typeface {name} is missing from the assembly.");
        return new ShapingFace(SKTypeface.FromStream(file));
    }
}
