using SkiaSharp;

namespace Crownmere;

/// <summary>The land of a chapter behind the map of its levels: a road that leads past places and up to a stronghold.</summary>
sealed class ChapterLand : IRecipes
{
    const float Width = 640, Height = 1400, RoadWidth = 34;

    static readonly SKRect s_area = Brush.Box(0, 0, Width, Height);

    /// <summary>From the lower edge to the stronghold.</summary>
    static readonly SKPoint[] s_road =
    [
        new(180, 1420), new(250, 1290), new(470, 1190), new(520, 1080), new(330, 1000), new(130, 930), new(110, 820), new(300, 760), new(500, 690),
        new(520, 590), new(360, 530), new(200, 470), new(170, 380), new(330, 300),
    ];

    /// <summary>A chapter: its land by place, its road, and what stands there.</summary>
    readonly record struct Look(string Name, Func<SKPoint, Land> LandAt, SKColor Road, Action<Kit> Stronghold, (float X, float Y, Action<Kit> Build)[] Places);

    static readonly Look[] s_looks =
    [
        new("meadow", Meadow, Palette.Earth.Tone(0.12f), static kit => kit.Build(BuildingKind.Watchtower),
        [
            (420, 1110, static kit => kit.Build(BuildingKind.Farm)), (225, 1080, static kit => kit.Build(BuildingKind.Windmill)),
            (235, 850, static kit => kit.Build(BuildingKind.Cottage)), (400, 600, static kit => kit.Build(BuildingKind.Tavern)),
            (90, 560, static kit => kit.Build(BuildingKind.Sawmill)),
        ]),
        new("desert", Desert, Palette.Dune.Tone(-0.18f), static kit => kit.Build(BuildingKind.OldHall),
        [
            (420, 1100, static kit => kit.Build(BuildingKind.Tent)), (230, 850, static kit => kit.Build(BuildingKind.Quarry)),
            (400, 600, static kit => kit.Build(BuildingKind.Tent)), (90, 560, static kit => kit.Build(BuildingKind.Altar)),
        ]),
        new("snowfield", Snow, Palette.Slate.Mix(Palette.Snow, 0.3f), static kit => kit.Build(BuildingKind.StarTower),
        [
            (420, 1110, static kit => kit.Build(BuildingKind.Cottage)), (235, 850, static kit => kit.Build(BuildingKind.IronMine)),
            (400, 600, static kit => kit.Build(BuildingKind.Refuge)), (90, 560, static kit => kit.Build(BuildingKind.ElvenTower)),
        ]),
    ];

    public void Add(SpriteBook.Writer book)
    {
        foreach (var look in s_looks)
            book.Add("map_" + look.Name, new SpriteRecipe(Width, Height, (canvas, box) => Draw(canvas, box, look)) { Margin = 0 });
    }

    static void Draw(SKCanvas canvas, SKRect box, Look look)
    {
        canvas.Save();
        canvas.ClipRect(box);
        canvas.Translate(box.Left, box.Top);
        canvas.Scale(box.Width / Width, box.Height / Height);
        Terrain.Draw(canvas, s_area, look.LandAt);
        using var paving = Ground.Paving(canvas, look.Road, RoadWidth, [s_road], [.. look.Places.Select(static place => (place.X, place.Y, 96f))]);
        var scene = new Landscape();
        scene.Add(330, 270, 1.9f, look.Stronghold);
        foreach (var (x, y, build) in look.Places)
            scene.Add(x, y, 1.2f, build);
        foreach (var (_, _, tile) in Terrain.Tiles(s_area))
            if (IsFree(tile, paving, look))
                Terrain.Dress(scene, tile, look.LandAt(tile));
        scene.Draw(canvas);
        Ground.Atmosphere(canvas, s_area);
        canvas.Restore();
    }

    static bool IsFree(SKPoint tile, SKPath paving, Look look)
    {
        for (var (dx, dy) = (-36, -18); dy <= 18; (dx, dy) = dx < 36 ? (dx + 18, dy) : (-36, dy + 9))
            if (paving.Contains(tile.X + dx, tile.Y + dy))
                return false;
        return !Array.Exists(look.Places, place => Math.Abs(place.X - tile.X) < 80 && Math.Abs(place.Y - tile.Y) < 70)
            && (Math.Abs(tile.X - 330) > 110 || Math.Abs(tile.Y - 260) > 100);
    }

    /// <summary>Soft hills of chance, from -1 to 1.</summary>
    static float Wave(SKPoint at, float seed) =>
        (MathF.Sin(at.X / 71 + seed + MathF.Sin(at.Y / 93 + seed) * 1.6f) + MathF.Sin(at.Y / 67 - seed + MathF.Sin(at.X / 113) * 1.8f)) / 2;

    static Land Meadow(SKPoint at) => at.Y < 170 - Math.Abs(at.X - 330) / 4 ? Land.Mountain
        : Math.Abs(at.Y - 690 - at.X * 0.16f - MathF.Sin(at.X / 80) * 26) < 26 ? Land.Water
        : Wave(at, 2) > 0.34f ? Land.Forest : Land.Grass;

    static Land Desert(SKPoint at) => at.Y < 170 - Math.Abs(at.X - 330) / 4 ? Land.Mountain
        : Wave(at, 5) is var wave && wave > 0.72f ? Land.Water : wave > 0.58f ? Land.Grass : Land.Desert;

    static Land Snow(SKPoint at) => at.Y < 200 - Math.Abs(at.X - 330) / 4 || Wave(at, 8) > 0.7f ? Land.Mountain
        : Wave(at, 1) > 0.55f ? Land.Forest : Land.Snow;
}
