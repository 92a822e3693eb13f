using SkiaSharp;

namespace Crownmere;

/// <summary>
/// Colour tags for texts that judge, each ended by "[-]": green is better or met, red is worse or lacking. What stays as it was has
/// no tag.
/// </summary>
public static class Tints
{
    public static readonly string Better = Tag(Palette.Leaf.Tone(-0.4f)), Worse = Tag(Palette.Crimson.Tone(-0.1f));

    /// <summary>The same for texts on dark grounds.</summary>
    public static readonly string BetterOnDark = Tag(Palette.Leaf.Tone(0.4f)), WorseOnDark = Tag(Palette.Crimson.Tone(0.45f));

    static string Tag(SKColor color) => $"[{color.Red:X2}{color.Green:X2}{color.Blue:X2}]";
}
