using SkiaSharp;

namespace Crownmere;

/// <summary>A square of the city's land.</summary>
/// <param name="Places">Where buildings may stand; they are part of the look.</param>
sealed record CityPiece(int Column, int Row, (int Place, SKPoint At)[] Places) : Picture
{
    const int Side = 512;

    static readonly Lock s_lock = new();

    static CityLand? s_land;

    public override SKSize Size => new(Side, Side);

    public override void Paint(SKCanvas canvas)
    {
        lock (s_lock) s_land ??= new(Places);
        canvas.Translate(-Column * Side, -Row * Side);
        s_land.Draw(canvas, Brush.Box(Column * Side, Row * Side, Side, Side));
    }
}
