/*
 * Paints the ground in layers, each over the last: meadow, lake, lanes, streets, then walls and
 * trees as one scene. The constructor turns the plan and the building places into pavements and a
 * shore once; Draw and the tests for free ground only read them. That lets the same object paint
 * one piece after another.
 */
using SkiaSharp;

namespace Crownmere;

/// <summary>Paints the land of the city, all of it or any piece. Pieces fit together without a seam.</summary>
sealed partial class CityLand
{
    const int CastlePlace = 1, WallPlace = 2;
    const float Yard = 150, CastleYard = 290;

    /// <summary>Things outside a piece may reach into it, the tall ones from below.</summary>
    const float Reach = 90, Tall = 190;

    readonly (int Place, SKPoint At)[] m_places;
    readonly Pavement m_streets, m_lanes;
    readonly Lake m_mere;

    public CityLand((int Place, SKPoint At)[] places)
    {
        m_places = places;
        // Places from 61 on get their yards on the lanes, the others on the streets; place 2 gets
        // none, and the castle gets 290 instead of 150.
        m_streets = new(CityPlan.Streets, [.. places.Where(place => !IsField(place.Place) && place.Place != WallPlace)
            .Select(place => (place.At.X, place.At.Y, place.Place == CastlePlace ? CastleYard : Yard)),
            (CityPlan.At(0, -500).X, CityPlan.At(0, -500).Y, 420)]);
        m_lanes = new(CityPlan.Lanes, [.. places.Where(place => IsField(place.Place)).Select(place => (place.At.X, place.At.Y, Yard))]);
        m_mere = new(Shore());
    }

    public void Draw(SKCanvas canvas, SKRect area)
    {
        Ground.Meadow(canvas, area, 4);
        m_mere.Draw(canvas, area);
        m_lanes.Draw(canvas, area, Palette.Earth.Tone(.12f));
        m_streets.Draw(canvas, area, Palette.Stone.Mix(Palette.Earth, .35f));
        var scene = new Landscape();
        // Things are chosen by their foot, and y grows downward: for a piece from 0 to 512, feet
        // from -90 to 702 count.
        var wide = new SKRect(area.Left - Reach, area.Top - Reach, area.Right + Reach, area.Bottom + Tall);
        AddWalls(scene, wide);
        AddTrees(scene, wide);
        scene.Draw(canvas);
    }

    static bool IsField(int place) => place >= CityPlan.FirstField;

    static SKPath Shore()
    {
        (float X, float Y)[] points =
        [
            (-1500, 90), (-700, 80), (-300, 95), (0, 90), (300, 85), (700, 95), (1200, 85), (2240, 90), (2240, -3000), (2400, -3000),
            (2420, 420), (1200, 430), (800, 330), (420, 300), (160, 230), (-60, 215), (-300, 330), (-420, 620), (-900, 900), (-1500, 900),
        ];
        using var line = new SKPath();
        // The corners are rounded by 120 in points of the map, not paces, because At has already
        // projected them. GetFillPath writes the bent line into a new path, which outlives the
        // disposed polygon.
        line.AddPoly([.. points.Select(point => CityPlan.At(point.X, point.Y))], true);
        using var bends = SKPathEffect.CreateCorner(120);
        using var paint = new SKPaint { PathEffect = bends };
        var shore = new SKPath();
        paint.GetFillPath(line, shore);
        return shore;
    }
}
