using SkiaSharp;

namespace Crownmere;

/// <summary>A square of the city's land.</summary>
/// <param name="Places">Where buildings may stand; they are part of the look.</param>
sealed record CityPiece(int Column, int Row, (int Place, SKPoint At)[] Places) : Picture
{
    const int Side = SceneBlock.BLOCK_WIDTH;

    /// <summary>How far a piece goes on under its neighbours, so that no gap shows while they move.</summary>
    const int Overlap = 1;

    static readonly Lock s_lock = new();

    static CityLand? s_land;

    public override SKSize Size => new(Side + 2 * Overlap, Side + 2 * Overlap);

    public override void Paint(SKCanvas canvas)
    {
        lock (s_lock) s_land ??= new(Places);
        canvas.Translate(Overlap - Column * Side, Overlap - Row * Side);
        // The last pixel may reach beyond the piece; half painted, it would be a dark line.
        s_land.Draw(canvas, Brush.Box(Column * Side, Row * Side, Side, Side).Inset(-2 * Overlap));
    }
}
