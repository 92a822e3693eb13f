/*
 * Turns the numbered places of the city into paving, water and scenery once, in the constructor,
 * and then paints any rectangle of the map from them. Draw lays the flat ground first, from meadow
 * to bridge, then gathers all that stands on it into one scene and draws that on top. Positions
 * from the plan are in paces and pass through CityPlan.At; places and areas are already map
 * points.
 */
using Material.Icons;
using SkiaSharp;

namespace Crownmere;

/// <summary>Paints the land of the city, all of it or any piece. Pieces fit together without a seam.</summary>
public sealed partial class CityLand
{
    const int CastlePlace = 1, WallPlace = 2, HarbourPlace = 4, FirstField = 61;
    const float Yard = 150 * CityPlan.Pace, CastleYard = 290 * CityPlan.Pace, Parade = 430;

    /// <summary>Things outside a piece may reach into it, the tall ones from below.</summary>
    const float Reach = 150, Tall = 250;

    static readonly SKRect s_map = new(0, 0, 3072, 2560);
    static readonly SKPoint s_parade = new(948, 1340);
    static readonly (SKPoint From, SKPoint To) s_bridge = (CityPlan.At(0, 70), CityPlan.At(0, 245));

    readonly (int Place, SKPoint At)[] m_places;
    readonly Pavement m_streets, m_lanes;
    readonly Lake[] m_waters;

    public CityLand((int Place, SKPoint At)[] places)
    {
        m_places = places;
        var fields = places.Where(place => place.Place >= FirstField).Select(place => place.At).ToArray();
        // The "not" covers only the parentheses: houses are places below 61 other than 2 and 4,
        // which get neither path nor yard here.
        var houses = places.Where(place => place.Place is not (WallPlace or HarbourPlace) and < FirstField).ToArray();
        m_streets = new([.. CityPlan.Streets, .. houses.Select(place => CityPlan.PathFrom(place.At, toStreet: true))],
            [.. houses.Select(place => (place.At.X, place.At.Y, place.Place == CastlePlace ? CastleYard : Yard)),
                (s_parade.X, s_parade.Y, Parade)]);
        // Unlike houses, fields may join a street or a lane, whichever is nearer.
        m_lanes = new([.. CityPlan.Lanes, .. fields.Select(at => CityPlan.PathFrom(at))], [.. fields.Select(at => (at.X, at.Y, Yard))]);
        m_waters =
        [
            Water(120, (-1500, 95), (-700, 85), (-300, 100), (0, 95), (300, 90), (700, 100), (1200, 90), (2250, 95), (2250, -3000),
                (2420, -3000),
                (2440, 420), (1200, 430), (800, 330), (420, 290), (160, 220), (-60, 205), (-300, 340), (-420, 640), (-900, 900),
                (-1500, 900)),
            Water(70, (-760, -520), (-640, -560), (-520, -500), (-430, -420), (-470, -320), (-620, -300), (-760, -360)),
        ];
        // Must come after m_waters is set, since IsFree asks IsWater. A thing is dropped if its
        // middle or any corner is in water, unless it is afloat.
        Things = [.. CityScenery.Things.Where(IsFree)];
    }

    /// <summary>What stands about beside the buildings.</summary>
    public CityScenery.Thing[] Things { get; }

    public bool IsWater(SKPoint at) => m_waters.Any(water => water.Shore.Contains(at.X, at.Y));

    public void Draw(SKCanvas canvas, SKRect area)
    {
        Ground.Meadow(canvas, area, 4);
        DrawWoodland(canvas);
        foreach (var water in m_waters) water.Draw(canvas, area);
        // Lanes go under the streets, so a street covers the ends of lanes and field paths that
        // run into it.
        m_lanes.Draw(canvas, area, Palette.Earth.Tone(.12f));
        m_streets.Draw(canvas, area, Palette.Stone.Mix(Palette.Earth, .35f));
        DrawParade(canvas);
        Ground.Bridge(canvas, s_bridge.From, s_bridge.To, 52 * CityPlan.Pace);
        var scene = new Landscape();
        // Things are chosen by their foot, so the margin must exceed how far they reach. Something
        // rooted 200 below the piece is still drawn, as the lower margin is 250; beyond that it
        // would be cut off at the seam.
        var wide = new SKRect(area.Left - Reach, area.Top - Reach, area.Right + Reach, area.Bottom + Tall);
        AddWalls(scene, wide);
        AddScenery(scene, wide);
        AddCrops(scene, wide);
        AddTrees(scene, wide);
        scene.Draw(canvas);
        Ground.Atmosphere(canvas, s_map);
    }

    /// <summary>The dark floor under the woods outside the walls.</summary>
    static void DrawWoodland(SKCanvas canvas)
    {
        const float clearing = 130;
        // Even-odd filling makes the inner shape a hole, so only the land outside the walls
        // darkens. The hole's 130 paces match the limit in Growth where the denser woods begin.
        using var woods = new SKPath { FillType = SKPathFillType.EvenOdd };
        woods.AddRect(s_map.Inset(-200));
        woods.AddPoly([CityPlan.At(CityPlan.West - clearing, CityPlan.North - clearing),
            CityPlan.At(CityPlan.East + clearing, CityPlan.North - clearing),
            CityPlan.At(CityPlan.East + clearing, CityPlan.South + clearing),
            CityPlan.At(CityPlan.West - clearing, CityPlan.South + clearing)], true);
        using var soft = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 22);
        using var paint = new SKPaint { Color = Palette.Forest.Mix(Palette.Grass, .3f).Fade(.6f), MaskFilter = soft };
        canvas.Draw(woods, paint);
    }

    /// <summary>An inlaid border and a crown of darker stones.</summary>
    static void DrawParade(SKCanvas canvas)
    {
        canvas.Save();
        // From here on, coordinates are ground units around the middle of the parade ground.
        canvas.Concat(Iso.Plane(default, Vector3.UnitX, Vector3.UnitY).PostConcat(SKMatrix.CreateTranslation(s_parade.X, s_parade.Y)));
        var stone = Palette.Umber.Mix(Palette.Stone, .4f).Fade(.5f);
        foreach (var (inset, width) in new[] { (26, 7f), (40, 2.5f) })
        {
            using var border = Brush.Cut(Brush.Box(-Parade / 2, -Parade / 2, Parade, Parade).Inset(inset), 30);
            canvas.Line(border, stone, width);
        }
        // On the tilted ground, up on the map is the direction (-1, -1). Turning by -45 degrees
        // takes the glyph's up, (0, -1), there, so the crown looks upright.
        canvas.RotateDegrees(-45);
        Icons.Glyph(canvas, MaterialIconKind.Crown, Brush.Box(-70, -70, 140, 140), stone);
        canvas.Restore();
    }

    /// <summary>
    /// Points are in paces, but bend is in map units, as the corners are rounded after projection.
    /// GetFillPath bakes the rounding into the path, so IsWater tests the rounded shore, not the
    /// raw corners. The path is not disposed here because the lake keeps it.
    /// </summary>
    static Lake Water(float bend, params (float X, float Y)[] points)
    {
        using var line = new SKPath();
        line.AddPoly([.. points.Select(point => CityPlan.At(point.X, point.Y))], true);
        using var bends = SKPathEffect.CreateCorner(bend);
        using var paint = new SKPaint { PathEffect = bends };
        var shore = new SKPath();
        paint.GetFillPath(line, shore);
        return new(shore);
    }
}
