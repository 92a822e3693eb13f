/*
 * Paints one tall map for each chapter and works out where the levels lie on it. Each entry of the
 * table of looks becomes a sprite named "map_" plus its name, and a function that gives the land
 * at any point decides its ground. All chapters share one road, so the one list of stations fits
 * every map. Drawing goes from the ground to the paving, then the buildings and growth, then haze
 * and tint, and the path that the paving returns also keeps growth off the road.
 */
using SkiaSharp;

namespace Crownmere;

/// <summary>The land of a chapter behind its levels: a road that winds past places and up to a stronghold.</summary>
sealed class ChapterLand : IRecipes
{
    /// <summary>
    /// The road, the places and the land functions use absolute coordinates in this space, so a
    /// change here crops or extends the picture instead of scaling them.
    /// </summary>
    public const float Width = 640, Height = 1138;

    const float RoadWidth = 30;

    /// <summary>The part of the picture that says most, for a small one.</summary>
    public static readonly SKRect Middle = new(0, 0.39f, 1, 0.58f);

    static readonly SKRect s_area = Brush.Box(0, 0, Width, Height);

    /// <summary>
    /// Must stay above the road, and the road above the stations: static fields are set in the
    /// order of the text, and the road would otherwise end at (0, 0).
    /// </summary>
    static readonly SKPoint s_stronghold = new(468, 606);

    /// <summary>From the lower edge to the stronghold, through the part of the picture that no panel covers.</summary>
    static readonly SKPoint[] s_road =
    [
        new(-30, 930), new(80, 850), new(250, 815), new(480, 805), new(560, 760), new(470, 710), new(250, 715), new(100, 670),
        new(110, 590), new(250, 565),
        new(390, 600), s_stronghold,
    ];

    /// <summary>Where the levels of a chapter lie, the last one before the stronghold.</summary>
    public static IReadOnlyList<SKPoint> Stations { get; } = Measure(12);

    /// <summary>A chapter: its land by place, its road, and what stands there.</summary>
    readonly record struct Look(string Name, Func<SKPoint, Land> LandAt, SKColor Road, Action<Kit> Stronghold,
        (float X, float Y, Action<Kit> Build)[] Places)
    {
        /// <summary>Lies over everything, such as the dark below the ground.</summary>
        public SKColor Light { get; init; }
    }

    /// <summary>
    /// The four places sit at nearly the same spots in every look because the road is shared; (350,
    /// 752), for example, lies between two of its bends. Two land functions serve two looks each,
    /// which then differ in road colour, buildings and light.
    /// </summary>
    static readonly Look[] s_looks =
    [
        new("meadow", Meadow, Palette.Earth.Tone(0.12f), static kit => kit.Build(BuildingKind.Watchtower),
        [
            (350, 752, static kit => kit.Build(BuildingKind.Cottage)), (560, 850, static kit => kit.Build(BuildingKind.Farm)),
            (245, 638, static kit => kit.Build(BuildingKind.Windmill)), (60, 760, static kit => kit.Build(BuildingKind.Tavern)),
        ]),
        new("desert", Desert, Palette.Dune.Tone(-0.18f), static kit => kit.Build(BuildingKind.OldHall),
        [
            (350, 752, static kit => kit.Build(BuildingKind.Tent)), (560, 855, static kit => kit.Build(BuildingKind.Altar)),
            (245, 638, static kit => kit.Build(BuildingKind.Tent)), (60, 770, static kit => kit.Build(BuildingKind.Quarry)),
        ]),
        new("snowfield", Snow, Palette.Slate.Mix(Palette.Snow, 0.3f), static kit => kit.Build(BuildingKind.StarTower),
        [
            (350, 752, static kit => kit.Build(BuildingKind.Cottage)), (560, 855, static kit => kit.Build(BuildingKind.IronMine)),
            (245, 638, static kit => kit.Build(BuildingKind.Cottage)), (60, 765, static kit => kit.Build(BuildingKind.ElvenTower)),
        ]),
        new("marsh", Marsh, Palette.Earth.Tone(-0.1f), static kit => kit.Build(BuildingKind.Gate),
        [
            (350, 752, static kit => kit.Build(BuildingKind.Harbour)), (560, 855, static kit => kit.Build(BuildingKind.Cottage)),
            (245, 638, static kit => kit.Build(BuildingKind.Tent)), (60, 765, static kit => kit.Build(BuildingKind.Sawmill)),
        ]),
        new("cliffs", Cliffs, Palette.Dune.Tone(-0.3f), static kit => kit.Build(BuildingKind.Treasury),
        [
            (350, 752, static kit => kit.Build(BuildingKind.Tent)), (560, 855, static kit => kit.Build(BuildingKind.Quarry)),
            (245, 638, static kit => kit.Build(BuildingKind.Altar)), (60, 765, static kit => kit.Build(BuildingKind.Tent)),
        ]),
        new("icefield", IceField, Palette.Slate.Mix(Palette.Snow, 0.45f), static kit => kit.Build(BuildingKind.MageTower),
        [
            (350, 752, static kit => kit.Build(BuildingKind.Tent)), (560, 855, static kit => kit.Build(BuildingKind.Cottage)),
            (245, 638, static kit => kit.Build(BuildingKind.Altar)), (60, 765, static kit => kit.Build(BuildingKind.IronMine)),
        ]),
        new("kingswood", KingsWood, Palette.Stone.Tone(-0.1f), static kit => kit.Build(BuildingKind.Castle),
        [
            (350, 752, static kit => kit.Build(BuildingKind.Manor)), (560, 855, static kit => kit.Build(BuildingKind.Church)),
            (245, 638, static kit => kit.Build(BuildingKind.RoseGarden)), (60, 765, static kit => kit.Build(BuildingKind.Barracks)),
        ]),
        new("shore", Shore, Palette.Dune.Tone(-0.1f), static kit => kit.Build(BuildingKind.Harbour),
        [
            (350, 752, static kit => kit.Build(BuildingKind.Warehouse)), (560, 855, static kit => kit.Build(BuildingKind.Harbour)),
            (245, 638, static kit => kit.Build(BuildingKind.Tavern)), (60, 765, static kit => kit.Build(BuildingKind.Forge)),
        ]) { Light = Palette.Crimson.Fade(0.16f) },
        new("underworld", KingsWood, Palette.Slate, static kit => kit.Build(BuildingKind.DragonLair),
        [
            (350, 752, static kit => kit.Build(BuildingKind.MushroomHouse)), (560, 855, static kit => kit.Build(BuildingKind.PortalGate)),
            (245, 638, static kit => kit.Build(BuildingKind.Prison)), (60, 765, static kit => kit.Build(BuildingKind.IronMine)),
        ]) { Light = Palette.Plum.Fade(0.55f) },
        new("stargate", IceField, Palette.Sky.Tone(-0.3f), static kit => kit.Build(BuildingKind.PortalGate),
        [
            (350, 752, static kit => kit.Build(BuildingKind.StarTower)), (560, 855, static kit => kit.Build(BuildingKind.ElvenTower)),
            (245, 638, static kit => kit.Build(BuildingKind.MagicDoor)), (60, 765, static kit => kit.Build(BuildingKind.Altar)),
        ]) { Light = Palette.Violet.Fade(0.28f) },
    ];

    public void Add(SpriteBook.Writer book)
    {
        // The recipe's lambda captures its own look, as foreach makes a new variable for each
        // round.
        foreach (var look in s_looks)
            book.Add("map_" + look.Name, new SpriteRecipe(Width, Height, margin: 0, (canvas, box) => Draw(canvas, box, look)));
    }

    static void Draw(SKCanvas canvas, SKRect box, Look look)
    {
        canvas.Save();
        // Clips before the coordinates change, because the box is given in those of the caller.
        canvas.ClipRect(box);
        canvas.Translate(box.Left, box.Top);
        // Points are scaled first and then moved, so (0, 0) falls on the upper left corner of the
        // box and (640, 1138) on the lower right. A box 320 wide halves all widths.
        canvas.Scale(box.Width / Width, box.Height / Height);
        Terrain.Draw(canvas, s_area, look.LandAt);
        // The path is kept until the tiles have been tested against it. The stronghold's spot goes
        // in too, as it isn't among the places that are tested later.
        using var paving = Ground.Paving(canvas, look.Road, RoadWidth, [s_road], [(s_stronghold.X, s_stronghold.Y, 120)]);
        var scene = new Landscape();
        scene.Add(s_stronghold.X, s_stronghold.Y, 1.35f, look.Stronghold);
        foreach (var (x, y, build) in look.Places)
            scene.Add(x, y, 0.85f, build);
        // Growth is chosen by the same function that coloured the ground, so it matches the land
        // below it. Buildings and growth gather in one scene, which is drawn only when complete.
        foreach (var (_, _, tile) in Terrain.Tiles(s_area))
            if (IsFree(tile, paving, look))
                Terrain.Dress(scene, tile, look.LandAt(tile));
        scene.Draw(canvas);
        Ground.Atmosphere(canvas, s_area);
        using var all = Brush.Rect(s_area);
        // A look that sets no light has the default colour, which is fully transparent, so this
        // leaves its picture as it is.
        canvas.Fill(all, look.Light);
        canvas.Restore();
    }

    static bool IsFree(SKPoint tile, SKPath paving, Look look)
    {
        // Tests a grid of 25 points around the tile, five across from -36 to 36 and five down from
        // -18 to 18. After dx reaches 36 it starts again at -36, one row lower. A single point on
        // the paving is enough to refuse the tile.
        for (var (dx, dy) = (-36, -18); dy <= 18; (dx, dy) = dx < 36 ? (dx + 18, dy) : (-36, dy + 9))
            if (paving.Contains(tile.X + dx, tile.Y + dy))
                return false;
        // Keeps growth from standing in a building: for the place at (350, 752), a tile at (400,
        // 790) is refused, being 50 and 38 away, but one at (420, 752) passes.
        return !Array.Exists(look.Places, place => Math.Abs(place.X - tile.X) < 66 && Math.Abs(place.Y - tile.Y) < 50);
    }

    /// <summary>Points at equal distances along the road, where it can be seen.</summary>
    static SKPoint[] Measure(int count)
    {
        // The road begins outside the left edge and ends at the stronghold, so both ends are left
        // out. It is about 1556 long: with 12 points the first lies at about 156, the others
        // follow every 119, and the last is some 93 short of the end. The count must be at least
        // 2, as it is divided by one less.
        const float from = 0.1f, to = 0.94f;
        using var road = new SKPath();
        // The line stays open; closing it would add the way back from the stronghold to the
        // measured length.
        road.AddPoly(s_road, false);
        using var measure = new SKPathMeasure(road);
        return [.. Enumerable.Range(0, count).Select(i => measure.GetPosition(measure.Length * (from + (to - from) * i / (count - 1))))];
    }

    /// <summary>Soft hills of chance, from -1 to 1.</summary>
    static float Wave(SKPoint at, float seed) =>
        (MathF.Sin(at.X / 71 + seed + MathF.Sin(at.Y / 93 + seed) * 1.6f) + MathF.Sin(at.Y / 67 - seed + MathF.Sin(at.X / 113) * 1.8f)) / 2;

    /// <summary>The mountains behind the country; what lies beyond them is out of sight.</summary>
    static bool IsRange(SKPoint at) => at.Y > 290 && at.Y < 395 - Math.Abs(at.X - 330) / 5;

    /// <summary>
    /// The river is a band 48 high that winds by 20 up and down and sinks slowly to the right: its
    /// middle is at 470 on the left edge and near 528 on the right. It is tested before the forest,
    /// so no trees cover it.
    /// </summary>
    static Land Meadow(SKPoint at) => IsRange(at) ? Land.Mountain
        : Math.Abs(at.Y - 470 - at.X * 0.06f - MathF.Sin(at.X / 80) * 20) < 24 ? Land.Water
        : Wave(at, 2) > 0.34f ? Land.Forest : Land.Grass;

    /// <summary>
    /// One wave makes oases: 0.8 is water, 0.65 the grass around it, and 0.3 sand.
    /// </summary>
    static Land Desert(SKPoint at) => IsRange(at) ? Land.Mountain
        : Wave(at, 5) switch { > 0.72f => Land.Water, > 0.58f => Land.Grass, _ => Land.Desert };

    /// <summary>
    /// The far range is forest here, so this land has no mountains at all.
    /// </summary>
    static Land Marsh(SKPoint at) => IsRange(at) ? Land.Forest
        : Wave(at, 3) switch { > 0.42f => Land.Water, > 0.1f => Land.Forest, _ => Land.Grass };

    static Land Cliffs(SKPoint at) => IsRange(at) || Wave(at, 6) > 0.4f ? Land.Mountain : Land.Desert;

    /// <summary>
    /// Both ends of one wave are used, so snow lies between its lakes and its peaks; only the far
    /// range can touch water.
    /// </summary>
    static Land IceField(SKPoint at) => IsRange(at) ? Land.Mountain
        : Wave(at, 4) switch { > 0.5f => Land.Water, < -0.62f => Land.Mountain, _ => Land.Snow };

    /// <summary>
    /// Peaks and woods use different seeds and so spread independently; where both apply, the peak
    /// wins.
    /// </summary>
    static Land KingsWood(SKPoint at) => IsRange(at) || Wave(at, 9) > 0.74f ? Land.Mountain
        : Wave(at, 7) > -0.05f ? Land.Forest : Land.Grass;

    /// <summary>
    /// Everything above a coast that swings between 498 and 542 is sea, with no range behind it.
    /// The road's highest point is at 565, so it keeps to the land. The seed is the desert's, which
    /// puts the hills of the wave in the same spots.
    /// </summary>
    static Land Shore(SKPoint at) => at.Y < 520 + MathF.Sin(at.X / 60) * 22 ? Land.Water
        : Wave(at, 5) > 0.5f ? Land.Mountain : Land.Desert;

    static Land Snow(SKPoint at) => IsRange(at) || Wave(at, 8) > 0.7f ? Land.Mountain
        : Wave(at, 1) > 0.55f ? Land.Forest : Land.Snow;
}
