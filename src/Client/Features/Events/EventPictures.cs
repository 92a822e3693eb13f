/*
 * Paints wide banners of land and buildings and registers them by name in the sprite book. A table
 * entry goes through the Add extension to Scene, which wraps Paint in a recipe; other features can
 * use either of them for pictures of their own. Paint composes everything on a fixed area of 560
 * by 170 and then fits that to the box it is given, so positions in it are never in the units of
 * the box.
 */
using SkiaSharp;
using B = Crownmere.Engine.BuildingKind;

namespace Crownmere;

/// <summary>A picture of what an event or an offer is about: a stretch of land with buildings.</summary>
/// <param name="Light">What shines over it.</param>
/// <param name="Buildings">From left to right, but the first stands in the middle.</param>
sealed record EventPicture(string Name, Land Land, SKColor Light, B[] Buildings);

/// <summary>Lets any feature bring such pictures.</summary>
static class EventPictureEx
{
    /// <summary>
    /// The pictures are turned into recipes here; the painting waits until a recipe is run.
    /// </summary>
    public static void Add(this SpriteBook.Writer book, params ReadOnlySpan<EventPicture> pictures)
    {
        foreach (var picture in pictures)
            book.Add(picture.Name, EventPictures.Scene(picture.Land, picture.Light, picture.Buildings));
    }
}

/// <summary>The pictures of events: a stretch of land with what they are about.</summary>
sealed class EventPictures : IRecipes
{
    const float Width = 560, Height = 170;

    static readonly SKRect s_area = Brush.Box(0, 0, Width, Height);

    /// <summary>
    /// An entry may name five buildings at most, as Paint has five places, and a sixth would run
    /// past their end. Fewer leave the last places empty.
    /// </summary>
    static readonly EventPicture[] s_pictures =
    [
        new("arms_race_building", Land.Grass, Palette.Glow, [B.Castle, B.Sawmill, B.Quarry, B.House, B.Cottage]),
        new("arms_race_training", Land.Desert, Palette.Amber, [B.DrillYard, B.Barracks, B.ArcheryRange, B.Tent, B.Stables]),
        new("arms_race_study", Land.Snow, Palette.Sky, [B.Institute, B.MageTower, B.StarTower, B.OldHall, B.Alchemist]),
        new("arms_race_hunting", Land.Forest, Palette.Leaf, [B.Tent, B.Cottage, B.Watchtower, B.DragonLair, B.Tent]),
        new("arms_race_heroes", Land.Grass, Palette.Tile, [B.Tavern, B.Embassy, B.Manor, B.Church, B.Windmill]),
        new("act_union_war_bg", Land.Desert, Palette.Crimson, [B.WarHall, B.WarCart, B.Tent, B.Barracks, B.Watchtower]),
        new("img_lianmenghuodong", Land.Grass, Palette.Glow, [B.Embassy, B.WarHall, B.Treasury, B.House, B.Manor]),
        new("bj_guaiwuruqin", Land.Forest, Palette.Crimson, [B.DragonLair, B.Watchtower, B.Gate, B.Tent, B.Cottage]),
        new("bj_gerenhuodong", Land.Grass, Palette.Sky, [B.Manor, B.House, B.RoseGarden, B.Farm, B.Windmill]),
        new("bj_wabao", Land.Desert, Palette.Amber, [B.DiamondWorks, B.Quarry, B.Tent, B.WarCart, B.IronMine]),
        new("act_expedition_bg", Land.Snow, Palette.Sky, [B.Harbour, B.Tent, B.Watchtower, B.WarCart, B.Stables]),
        new("act_union_barrier_bg", Land.Snow, Palette.Violet, [B.PortalGate, B.StarTower, B.Altar, B.ElvenTower, B.Tent]),
        new("bj_panjunlaixi", Land.Grass, Palette.Tile, [B.Gate, B.Barracks, B.Tent, B.Watchtower, B.WarCart]),
        new("act_dungeon_bg", Land.Forest, Palette.Violet, [B.Prison, B.OldHall, B.Altar, B.MagicDoor, B.Watchtower]),
        new("bj_heiyejianglin", Land.Forest, Palette.Ink, [B.OldHall, B.Church, B.Altar, B.Cottage, B.ElvenTower]),
        new("bj_jingjichang", Land.Desert, Palette.Glow, [B.DrillYard, B.WarHall, B.Tavern, B.Forge, B.Tent]),
    ];

    public void Add(SpriteBook.Writer book) => book.Add(s_pictures);

    /// <summary>Such a picture for others who have something to announce.</summary>
    internal static SpriteRecipe Scene(Land land, SKColor light, B[] buildings) =>
        new(Width, Height, (canvas, box) => Paint(canvas, box, land, light, buildings)) { Margin = 0 };

    static void Paint(SKCanvas canvas, SKRect box, Land land, SKColor light, B[] buildings)
    {
        // The order is that of the Buildings: the middle, then left and right of it at 150 and
        // 412, then the far left at 48 and the far right at 516. The outer ones are smaller.
        ReadOnlySpan<(float X, float Y, float Scale)> places = [(280, 112, 1), (150, 104, 0.8f), (412, 104, 0.8f), (48, 118, 0.7f),
            (516, 118, 0.7f)];
        using var frame = Brush.Round(box, 10);
        var scene = new Landscape();
        for (var i = 0; i < buildings.Length; i++)
        {
            var (building, (x, y, scale)) = (buildings[i], places[i]);
            // A castle gets 0.7 of the scale of its place, so in the middle it is drawn at 0.7
            // instead of 1.
            scene.Add(x, y, building == B.Castle ? scale * 0.7f : scale, kit => kit.Build(building));
        }
        // Only tiles behind and before the buildings are dressed. Those with Y from 50 to 156 stay
        // bare, as the buildings stand there, at 104 to 118.
        foreach (var (_, _, tile) in Terrain.Tiles(s_area))
            if (tile.Y is < 50 or > 156)
                Terrain.Dress(scene, tile, LandAt(tile));
        canvas.Inside(frame, () =>
        {
            canvas.Save();
            canvas.Translate(box.MidX, box.MidY);
            // The larger ratio fills the box without gaps, and the frame cuts what juts out. A box
            // of 280 by 170 gives 0.5 and 1, so the scale is 1 and 140 is lost on either side.
            canvas.Scale(Math.Max(box.Width / Width, box.Height / Height));
            canvas.Translate(-Width / 2, -Height / 2);
            Terrain.Draw(canvas, s_area, LandAt);
            scene.Draw(canvas);
            canvas.Glow(Width / 2, 0, 320, light.Fade(0.3f));
            canvas.Restore();
        });
        // Drawn after Restore, in the box's own units, so the border lies on top and its width
        // doesn't grow with the scene.
        canvas.Line(frame, Palette.Brass, 2.5f);

        // Puts a forest along the back, with an edge that waves between Y 36 and 52; a desert has
        // none. At X 0 the edge is at 44, at X 63 near 52, so a point at Y 50 is forest only at
        // the second. Ground and dressing both ask here, and so they agree.
        Land LandAt(SKPoint at) => at.Y < 44 + 8 * MathF.Sin(at.X / 40) && land != Land.Desert ? Land.Forest : land;
    }
}
