/*
 * Turns a building kind into calls on a Kit and holds the small helpers that the recipes share.
 * Build picks the recipe and fills in the livery; the recipe then chains Kit calls, with When and
 * Front adding parts by look. The kit, not the recipe, knows whether this is the shadow or the
 * paint pass, so the whole recipe has to run in both. Helpers that go through Box, Tower or Prop
 * get that for free, while Scaffold and Plot, which paint directly, test Shadow themselves.
 */
using static Crownmere.Engine.Surface;

namespace Crownmere.Engine;

/// <summary>
/// A new member also needs a case in Build: the switch there has no default, so a kind without one
/// draws nothing and raises no error.
/// </summary>
public enum BuildingKind
{
    Castle, Barracks, Hospital, Institute, Farm, Sawmill, Quarry, IronMine, House, Cottage,
    Watchtower, Gate, Tavern, Embassy, DragonLair, Plot, LockedPlot,
    ArcheryRange, Stables, MageTower, Tent, WarHall, DrillYard, WarCart, Prison, Warehouse, DiamondWorks, Forge, Harbour, Treasury,
    Church, Manor, RoseGarden, OldHall, Refuge, Altar, Alchemist, StarTower, ElvenTower, PortalGate, MagicDoor, MushroomHouse, Windmill,
}

/// <summary>
/// The recipes of all buildings. Each fits on a square of about 90 units (the castle: 160) around 0,0. A building that was
/// raised again and again shows more parts, not larger ones: its look goes from 0 to <see cref="LastLook"/>.
/// </summary>
public static partial class Buildings
{
    /// <summary>
    /// Build does not clamp to this. The recipes compare with &gt;=, so a new step needs both a
    /// higher value here and a When that asks for it.
    /// </summary>
    public const int LastLook = 5;

    /// <summary>What a building looks like where nobody says how far it was raised.</summary>
    public const int UsualLook = 3;

    static readonly Surface Grey = Masonry.In(Palette.Stone.Mix(Palette.Rock, .45f)), White = Masonry.In(Palette.Plaster.Tone(.1f));

    /// <summary>
    /// Only the castle, the gate and the cottage take the livery; for other kinds it is ignored.
    /// Likewise the look has no effect on kinds whose recipe is called without it, such as the
    /// manor or the harbour.
    /// </summary>
    public static void Build(this Kit kit, BuildingKind building, SKColor? livery = null, int look = UsualLook)
    {
        switch (building)
        {
            // Without a livery the castle and the gate fall back to teal, the cottage to slate.
            case BuildingKind.Castle: Castle(kit, livery ?? Palette.Teal, look); break;
            case BuildingKind.Gate: Gate(kit, livery ?? Palette.Teal, look); break;
            case BuildingKind.Watchtower: Watchtower(kit, look); break;
            case BuildingKind.Plot: Plot(kit, MaterialIconKind.PlusThick, Palette.Earth); break;
            // With no sign and soil half mixed with grass, a locked plot differs from an open one
            // by colour and the missing plus only.
            case BuildingKind.LockedPlot: Plot(kit, null, Palette.Earth.Mix(Palette.Grass, .5f)); break;
            case BuildingKind.Barracks: Barracks(kit, look); break;
            case BuildingKind.ArcheryRange: ArcheryRange(kit, look); break;
            case BuildingKind.Stables: Stables(kit, look); break;
            case BuildingKind.MageTower: MageTower(kit, look); break;
            case BuildingKind.Tent: Tent(kit, look); break;
            case BuildingKind.WarHall: WarHall(kit, look); break;
            case BuildingKind.DrillYard: DrillYard(kit, look); break;
            case BuildingKind.WarCart: WarCart(kit); break;
            case BuildingKind.Prison: Prison(kit, look); break;
            case BuildingKind.Farm: Farm(kit, look); break;
            case BuildingKind.Sawmill: Sawmill(kit, look); break;
            case BuildingKind.Quarry: Quarry(kit, look); break;
            case BuildingKind.IronMine: IronMine(kit, look); break;
            case BuildingKind.DiamondWorks: DiamondWorks(kit); break;
            case BuildingKind.Warehouse: Warehouse(kit, look); break;
            case BuildingKind.Forge: Forge(kit, look); break;
            case BuildingKind.Harbour: Harbour(kit); break;
            case BuildingKind.Treasury: Treasury(kit, look); break;
            case BuildingKind.House: House(kit, look); break;
            case BuildingKind.Cottage: Cottage(kit, livery ?? Palette.Slate); break;
            case BuildingKind.Manor: Manor(kit); break;
            case BuildingKind.Tavern: Tavern(kit, look); break;
            case BuildingKind.Hospital: Hospital(kit, look); break;
            case BuildingKind.Embassy: Embassy(kit, look); break;
            case BuildingKind.Institute: Institute(kit, look); break;
            case BuildingKind.Church: Church(kit, look); break;
            case BuildingKind.RoseGarden: RoseGarden(kit); break;
            case BuildingKind.OldHall: OldHall(kit); break;
            case BuildingKind.Refuge: Refuge(kit, look); break;
            case BuildingKind.Altar: Altar(kit, look); break;
            case BuildingKind.Alchemist: Alchemist(kit, look); break;
            case BuildingKind.StarTower: StarTower(kit, look); break;
            case BuildingKind.ElvenTower: ElvenTower(kit); break;
            case BuildingKind.PortalGate: PortalGate(kit, look); break;
            case BuildingKind.MagicDoor: MagicDoor(kit); break;
            case BuildingKind.DragonLair: DragonLair(kit, look); break;
            case BuildingKind.MushroomHouse: MushroomHouse(kit); break;
            case BuildingKind.Windmill: Windmill(kit); break;
        }
    }

    /// <summary>Adds parts that only a building of some standing has.</summary>
    static Kit When(this Kit kit, bool grown, Action<Kit> add)
    {
        // The action gets the same kit that is returned, so its parts are drawn at this very place
        // in the chain and the depth order holds.
        if (grown) add(kit);
        return kit;
    }

    /// <summary>What the owner of a house that prospers puts at the front of his yard.</summary>
    static Kit Front(this Kit kit, int look, SKColor color) => kit
        .When(look >= 4, k => k.Flag(-40, 40, 0, 34, color).Flag(42, -38, 0, 34, color))
        .When(look >= 5, k => k.Lamp(16, 46).Lamp(46, 16));

    /// <summary>Merlons along the two front edges of a flat top.</summary>
    public static Kit Crenels(this Kit kit, float x, float y, float z, float w, float d)
    {
        // Blocks 5 wide every 10 units, set 2 in from the edge so that their 4 units of depth end
        // flush with the wall. A width of 42 gives i = 4, 14, 24, 34, so four merlons.
        for (var i = 4f; i < w; i += 10) kit.Box(x - w / 2 + i, y + d / 2 - 2, z, 5, 4, 6, Masonry with { Pattern = Pattern.Plain });
        // Counts back from the front corner. Starting at d - 8 keeps the first block clear of the
        // 4 units that the other row takes there. A depth of 18 gives i = 10 alone, as 0 is left
        // out.
        for (var i = d - 8; i > 0; i -= 10) kit.Box(x + w / 2 - 2, y - d / 2 + i, z, 4, 5, 6, Masonry with { Pattern = Pattern.Plain });
        return kit;
    }

    /// <summary>One straight piece of the city wall, along x or along y.</summary>
    public static void Rampart(this Kit kit, float length, bool alongY = false)
    {
        // The wall is 13 thick either way; only the axis that gets the length changes.
        var (w, d) = alongY ? (13f, length) : (length, 13f);
        kit.Box(0, 0, 0, w, d, 32, Masonry).Crenels(0, 0, 32, w, d);
    }

    public static void WallTower(this Kit kit) => kit.Tower(0, 0, 0, 17, 48, Masonry);

    /// <summary>Poles and planks in front of a building that is being raised.</summary>
    public static void Scaffold(this Kit kit, float size, float height)
    {
        // The lines below go straight to the canvas and not through Cast, so without this test
        // they would be painted in colour into the shadow.
        if (kit.Shadow) return;
        var half = size / 2;
        var pole = Palette.Straw.Tone(-.12f);
        var deck = Palette.Wood.Tone(.25f);
        for (var i = 0; i <= 6; i++)
        {
            // Poles 0 to 2 stand along the left front edge, 3 to 6 along the right one. With size
            // 90 the latter have y = 45, 15, -15, -45. Poles 2 and 3 share the front corner, where
            // the later, darker one covers the other.
            var (x, y) = i < 3 ? (-half + i * half, half) : (half, half - (i - 3) * size / 3);
            // Poles reach 8 units above the given height, so they stand out over the upper deck at
            // 95 % of it.
            var (foot, top) = (Iso.Project(new(x, y, 0)), Iso.Project(new(x, y, height + 8)));
            kit.Canvas.Line(foot.X, foot.Y, top.X, top.Y, pole.Tone(i < 3 ? .1f : -.25f), 2.6f);
        }
        // Decks come after the poles and so run across them, each bending round the front corner
        // with the darker tone on the right side.
        foreach (var z in new[] { height * .45f, height * .95f })
        {
            var left = Iso.Project(new(-half, half, z));
            var corner = Iso.Project(new(half, half, z));
            var right = Iso.Project(new(half, -half, z));
            kit.Canvas.Line(left.X, left.Y, corner.X, corner.Y, deck, 4);
            kit.Canvas.Line(corner.X, corner.Y, right.X, right.Y, deck.Tone(-.35f), 4);
        }
    }

    static void Plot(Kit kit, MaterialIconKind? sign, SKColor soil)
    {
        // Face paints in either pass, so the shadow test has to be made here; the posts need none,
        // because Box casts their shadow.
        if (!kit.Shadow)
            kit.Face(new(-34, -34, 0), Vector3.UnitX, Vector3.UnitY, 68, 68, new(soil, Pattern.Plain), 0, null);
        foreach (var (x, y) in new[] { (-34, -34), (34, -34), (-34, 34), (34, 34) }) kit.Box(x, y, 0, 4, 4, 10, Planks);
        // Drawn after the four posts, so the sign stands in front of them. Null means no sign.
        if (sign is { } icon) kit.Prop(0, 0, 0, canvas => Icons.Pin(canvas, icon, Brush.Box(-13, -13, 26, 26), Finish.Cream));
    }
}
