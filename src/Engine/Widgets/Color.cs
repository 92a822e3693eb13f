/*
 * Carries colours between hex text, Skia and packed integers, as floats that are clamped and
 * rounded to bytes only on the way out.
 */
using System.Globalization;

namespace Crownmere.Engine;

/// <summary>A colour with parts from 0 to 1, not premultiplied.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1), Black = new(0, 0, 0), Clear = new(1, 1, 1, 0);

    /// <summary>Reads "RRGGBB" or "RRGGBBAA", with or without "#".</summary>
    public static Color Parse(ReadOnlySpan<char> text)
    {
        text = text.TrimStart('#');
        if (text.Length is not (6 or 8) || !uint.TryParse(text, NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var value))
            return White;
        // Six digits get a full alpha, so FF8000 becomes FF8000FF and both lengths unpack alike.
        if (text.Length == 6) value = value << 8 | 0xFF;
        return new((value >> 24) / 255f, (value >> 16 & 255) / 255f, (value >> 8 & 255) / 255f, (value & 255) / 255f);
    }

    public static Color Lerp(Color a, Color b, float t) =>
        new(Maths.Lerp(a.R, b.R, t), Maths.Lerp(a.G, b.G, t), Maths.Lerp(a.B, b.B, t), Maths.Lerp(a.A, b.A, t));

    public Color Fade(float alpha) => this with { A = A * alpha };

    public string ToHex() => $"{Byte(R):X2}{Byte(G):X2}{Byte(B):X2}";

    public SKColor ToSkia() => new(Byte(R), Byte(G), Byte(B), Byte(A));

    public static implicit operator Color(SKColor c) => new(c.Red / 255f, c.Green / 255f, c.Blue / 255f, c.Alpha / 255f);

    /// <summary>
    /// Red lies in the lowest byte and alpha in the highest, the reverse of Parse: opaque red packs
    /// to 0xFF0000FF.
    /// </summary>
    internal uint Pack(float alpha) => Byte(R) | (uint)Byte(G) << 8 | (uint)Byte(B) << 16 | (uint)Byte(A * alpha) << 24;

    /// <summary>
    /// The half makes the cast round to nearest: .5 gives 128, while 1 reaches 255.5 and is clamped
    /// to 255.
    /// </summary>
    static byte Byte(float part) => (byte)Math.Clamp(part * 255 + .5f, 0, 255);
}
