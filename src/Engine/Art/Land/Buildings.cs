using static Crownmere.Engine.Surface;

namespace Crownmere.Engine;

public enum BuildingKind
{
    Castle, Barracks, Hospital, Institute, Farm, Sawmill, Quarry, IronMine, House, Cottage,
    Watchtower, Gate, Tavern, Embassy, DragonLair, Plot,
}

/// <summary>The recipes of all buildings. Each fits on a square of about 90 units (the castle: 160) around 0,0.</summary>
public static class Buildings
{
    static readonly Surface Grey = Masonry.In(Palette.Stone.Mix(Palette.Rock, .45f));

    public static void Build(this Kit kit, BuildingKind building, SKColor? livery = null)
    {
        switch (building)
        {
            case BuildingKind.Castle: Castle(kit, livery ?? Palette.Teal); break;
            case BuildingKind.Barracks:
                kit.Tower(-26, -24, 0, 13, 56, Masonry).Cone(-26, -24, 58, 16, 30, Tiles.In(Palette.Crimson))
                    .Box(4, 0, 0, 78, 52, 30, Masonry, wall =>
                    {
                        wall.Door(wall.Width / 2, 17, 22);
                        wall.Banner(16, 5, 13, 22, Palette.Crimson, MaterialIconKind.Sword);
                        wall.Banner(wall.Width - 16, 5, 13, 22, Palette.Crimson, MaterialIconKind.Shield);
                    }, wall => wall.Windows(2, 14))
                    .Gable(4, 0, 30, 78, 52, 26, Tiles.In(Palette.Crimson.Mix(Palette.Tile, .4f)), Masonry)
                    .Flag(43, 0, 56, 26, Palette.Crimson).Barrel(50, 34).Prop(-46, 42, 0, Weapons);
                break;
            case BuildingKind.Hospital:
                kit.Box(0, -8, 0, 74, 44, 30, Masonry.In(Palette.Plaster), wall => wall.Windows(4, 15, 6, 12),
                    wall => wall.Windows(2, 15, 6, 12))
                    .Gable(0, -8, 30, 74, 44, 24, Slates.In(Palette.Teal), Masonry.In(Palette.Plaster))
                    .Box(0, 20, 0, 30, 18, 34, Masonry.In(Palette.Plaster.Tone(.2f)), wall => wall.Door(15, 13, 18, Palette.Teal))
                    .Gable(0, 20, 34, 30, 18, 15, Slates.In(Palette.Teal), Masonry.In(Palette.Plaster), alongY: true)
                    .Prop(0, 29, 38, canvas => Icons.Pin(canvas, MaterialIconKind.Heart, Brush.Box(-7, -7, 14, 14), Finish.Blood))
                    .Bush(-30, 24, 1, Palette.Crimson).Bush(32, 30, .9f, Palette.Vellum);
                break;
            case BuildingKind.Institute:
                kit.Box(6, -4, 0, 62, 52, 26, Grey, wall => wall.Windows(4, 13, 5, 12), wall => wall.Windows(3, 13, 5, 12))
                    .Hip(6, -4, 26, 62, 52, 20, Slates.In(Palette.Slate))
                    .Tower(-8, 8, 0, 19, 64, Masonry, crown: false, windows: 2)
                    .Cone(-8, 8, 64, 23, 42, Slates.In(Palette.Violet.Mix(Palette.Slate, .55f)))
                    .Prop(-8, 8, 110, canvas =>
                    {
                        canvas.Dot(0, 0, 5, Palette.Sky.Tone(.5f));
                        canvas.Dot(-1.5f, -1.5f, 2, Palette.Vellum);
                    })
                    .Light(-8, 8, 110, 20, Palette.Sky.Tone(.4f).Fade(.7f))
                    .Prop(42, 34, 0, canvas => Icons.Pin(canvas, MaterialIconKind.Telescope, Brush.Box(-11, -22, 22, 22), Finish.Gold));
                break;
            case BuildingKind.Farm:
                kit.Field(-6, 26, 86, 38, Palette.Straw)
                    .Box(-12, -22, 0, 48, 36, 22, Frame, wall => wall.Door(24, 14, 17), wall => wall.Windows(1, 11))
                    .Gable(-12, -22, 22, 48, 36, 28, Straw, Frame).Smoke(4, -22, 52, .5f)
                    .Field(38, -22, 34, 40, Palette.Leaf);
                break;
            case BuildingKind.Sawmill:
                kit.Box(-6, -14, 0, 62, 42, 26, Planks, wall => wall.Gate(31, 24, 20), wall => wall.Windows(2, 12))
                    .Gable(-6, -14, 26, 62, 42, 22, Tiles.In(Palette.Wood.Tone(.12f)), Planks)
                    .Logs(-26, 32).Logs(-2, 40, .9f)
                    .Prop(30, 30, 0, canvas => Icons.Pin(canvas, MaterialIconKind.CircularSaw, Brush.Box(-13, -25, 26, 26), Finish.Steel));
                break;
            case BuildingKind.Quarry: Quarry(kit); break;
            case BuildingKind.IronMine: IronMine(kit); break;
            case BuildingKind.House:
                kit.Box(0, 0, 0, 44, 36, 28, Frame,
                        wall => { wall.Door(13, 10, 15); wall.Window(32, 9, 6, 8); wall.Window(32, 21, 6, 8); },
                            wall => wall.Windows(2, 10, 6, 8))
                    .Box(12, -10, 34, 7, 7, 20, Grey).Gable(0, 0, 28, 44, 36, 24, Tiles, Frame).Smoke(12, -10, 56, .6f).Bush(-18, 26, .8f)
                    .Barrel(26, 24, .8f);
                break;
            case BuildingKind.Cottage:
                kit.Box(0, 0, 0, 36, 42, 20, Frame, wall => wall.Windows(1, 10, 7, 9),
                    wall => { wall.Door(12, 10, 15); wall.Window(31, 9, 6, 8); })
                    .Gable(0, 0, 20, 36, 42, 24, Tiles.In(Palette.Slate), Frame, alongY: true).Bush(24, 26, .8f, Palette.Amber);
                break;
            case BuildingKind.Watchtower:
                kit.Tower(0, 0, 0, 18, 74, Masonry, windows: 2)
                    .Box(0, 0, 78, 20, 20, 14, Planks, wall => wall.Window(10, 7, 7, 8), wall => wall.Window(10, 7, 7, 8))
                    .Hip(0, 0, 92, 22, 22, 22, Slates, 5).Flag(0, 0, 112, 24, Palette.Sky).Rock(24, 10, .7f).Bush(-14, 22, .8f);
                break;
            case BuildingKind.Gate:
                kit.Tower(-34, 0, 0, 17, 52, Masonry).Box(0, 0, 0, 46, 22, 40, Masonry, wall =>
                    {
                        wall.Gate(23, 24, 28);
                        wall.Banner(5, 4, 9, 18, Palette.Teal);
                        wall.Banner(41, 4, 9, 18, Palette.Teal);
                    }).Crenels(0, 0, 40, 46, 22)
                    .Tower(34, 0, 0, 17, 52, Masonry).Flag(-34, 0, 54, 26, Palette.Teal).Flag(34, 0, 54, 26, Palette.Teal);
                break;
            case BuildingKind.Tavern:
                kit.Box(0, -2, 0, 60, 44, 18, Grey,
                        wall => { wall.Door(30, 14, 16); wall.Window(12, 9, 9, 9); wall.Window(48, 9, 9, 9); },
                            wall => wall.Windows(2, 9, 7, 9))
                    .Box(0, -2, 18, 66, 50, 20, Frame, wall => wall.Windows(4, 10, 7, 10), wall => wall.Windows(3, 10, 7, 10))
                    .Box(18, -16, 46, 8, 8, 24, Grey).Gable(0, -2, 38, 66, 50, 28, Tiles.In(Palette.Amber.Mix(Palette.Tile, .6f)), Frame)
                    .Smoke(18, -16, 72, .8f)
                    .Prop(-26, 32, 0, canvas => Sign(canvas, MaterialIconKind.GlassMugVariant)).Barrel(24, 36).Barrel(34, 32, .9f);
                break;
            case BuildingKind.Embassy:
                kit.Box(0, 0, 0, 84, 64, 6, Masonry.In(Palette.Plaster)).Box(-2, -4, 6, 60, 42, 30, Masonry.In(Palette.Plaster),
                        wall => { wall.Door(30, 14, 22, Palette.Sky); wall.Window(10, 14, 7, 14); wall.Window(50, 14, 7, 14); },
                            wall => wall.Windows(3, 14, 6, 14))
                    .Hip(-2, -4, 36, 60, 42, 24, Slates.In(Palette.Sky.Mix(Palette.Slate, .4f)), 6)
                    .Flag(-36, 26, 6, 44, Palette.Crimson).Flag(-12, 28, 6, 44, Palette.Amber).Flag(14, 28, 6, 44, Palette.Leaf)
                    .Flag(36, 28, 6, 44, Palette.Violet);
                break;
            case BuildingKind.DragonLair: DragonLair(kit); break;
            case BuildingKind.Plot: Plot(kit); break;
        }
    }

    static void Castle(Kit kit, SKColor livery)
    {
        var roof = Slates.In(livery.Mix(Palette.Slate, .25f));
        kit.Box(0, 0, 0, 164, 164, 7, Grey).Tower(-62, -62, 7, 18, 60, Masonry).Cone(-62, -62, 69, 20, 40, roof)
            .Box(-6, -62, 7, 92, 12, 34, Masonry).Crenels(-6, -62, 41, 92, 12).Box(-62, -6, 7, 12, 92, 34, Masonry)
            .Crenels(-62, -6, 41, 12, 92)
            .Tower(-30, -34, 7, 20, 124, Masonry, crown: true, windows: 3).Cone(-30, -34, 133, 21, 50, roof)
            .Flag(-30, -34, 182, 30, Palette.Amber)
            .Box(-8, -8, 7, 76, 66, 66, Masonry, wall =>
            {
                wall.Windows(4, 18, 8, 16);
                wall.Banner(38, 6, 20, 40, livery, MaterialIconKind.Crown);
            }, wall => wall.Windows(3, 18, 8, 16))
            .Gable(-8, -8, 73, 76, 66, 44, roof, Masonry)
            .Tower(30, -30, 7, 15, 98, Masonry, windows: 2).Cone(30, -30, 107, 17, 40, roof)
            .Tower(62, -62, 7, 18, 60, Masonry).Cone(62, -62, 69, 20, 40, roof)
            .Box(62, 0, 7, 12, 100, 34, Masonry, null, wall => wall.Windows(4, 15, 4, 11)).Crenels(62, 0, 41, 12, 100)
            .Tower(-62, 62, 7, 18, 60, Masonry).Cone(-62, 62, 69, 20, 40, roof)
            .Box(0, 62, 7, 104, 12, 34, Masonry).Crenels(0, 62, 41, 104, 12)
            .Box(0, 68, 7, 42, 18, 48, Masonry, wall => wall.Gate(21, 24, 31)).Crenels(0, 68, 55, 42, 18)
            .Tower(62, 62, 7, 19, 62, Masonry).Cone(62, 62, 71, 21, 42, roof)
            .Flag(-62, 62, 108, 22, livery).Flag(62, 62, 112, 22, livery);
    }

    static void Quarry(Kit kit)
    {
        kit.Rock(-34, -30, 2.6f).Rock(0, -40, 3f).Rock(34, -34, 2.2f).Rock(-42, 0, 1.8f)
            .Box(-6, -6, 0, 26, 20, 14, Grey).Box(12, 16, 0, 20, 18, 12, Grey).Box(-6, -6, 14, 16, 14, 10, Grey)
            .Box(-22, 26, 0, 16, 14, 9, Grey)
            .Prop(34, 12, 0, canvas =>
            {
                canvas.Line(-12, 2, 0, -52, Palette.Wood.Tone(-.2f), 4);
                canvas.Line(12, 2, 0, -52, Palette.Wood.Tone(-.35f), 4);
                canvas.Line(0, -52, -34, -60, Palette.Wood, 4);
                canvas.Line(-34, -60, -34, -36, Palette.Ink, 1.2f);
                using var block = Brush.Cut(Brush.Box(-42, -37, 16, 12), 2);
                canvas.Fill(block, Palette.Stone.Tone(.3f), Palette.Stone.Tone(-.2f));
            });
    }

    static void IronMine(Kit kit)
    {
        var rust = Palette.Rock.Mix(Palette.Slate, .45f);
        kit.Rock(-10, -36, 4.2f, rust).Rock(-36, -8, 3, rust).Rock(28, -30, 3, rust).Rock(0, -8, 3.4f, rust)
            .Box(4, 12, 0, 34, 14, 28, Planks, wall => wall.Gate(17, 22, 23)).Gable(4, 12, 28, 34, 14, 9, Planks, Planks, alongY: true)
            .Prop(8, 40, 0, canvas =>
            {
                canvas.Line(-26, 8, 10, -12, Palette.Iron.Tone(-.3f), 1.6f);
                canvas.Line(-18, 12, 18, -8, Palette.Iron.Tone(-.3f), 1.6f);
                foreach (var (x, y) in new[] { (-8f, -14f), (0f, -17f), (7f, -13f) }) canvas.Dot(x, y, 5, Palette.Slate.Tone(.35f));
                using var cart = Brush.Poly(new(-14, -14), new(14, -14), new(10, 0), new(-10, 0));
                canvas.Fill(cart, Palette.Iron.Tone(.1f), Palette.Iron.Tone(-.5f), across: true);
                canvas.Dot(-6, 2, 3.4f, Palette.Ink);
                canvas.Dot(6, 2, 3.4f, Palette.Ink);
            });
    }

    static void DragonLair(Kit kit)
    {
        var ash = Palette.Rock.Mix(Palette.Heather, .5f);
        kit.Rock(-20, -36, 4.4f, ash).Rock(26, -36, 3.6f, ash).Rock(-44, 0, 3, ash).Rock(42, -8, 2.4f, ash)
            .Prop(2, 10, 0, canvas =>
            {
                using var arch = Brush.Svg("M-34 6 L-36 -24 L-20 -50 L4 -56 L26 -44 L36 -20 L34 6 Z");
                using var cave = Brush.Svg("M-22 5 L-22 -20 L-10 -36 L6 -38 L18 -28 L23 -10 L22 5 Z");
                canvas.Fill(arch, ash.Tone(.25f), ash.Tone(-.3f), across: true);
                canvas.Fill(cave, Palette.Ink);
                canvas.Inside(cave, () => canvas.Glow(0, 4, 30, Palette.Amber.Fade(.9f)));
            })
            .Prop(2, 22, 0, canvas => Creatures.Dragon(canvas, Palette.Crimson)).Rock(-26, 30, .9f, ash).Rock(36, 26, 1.1f, ash);
    }

    static void Plot(Kit kit)
    {
        if (!kit.Shadow)
            kit.Face(new(-34, -34, 0), Vector3.UnitX, Vector3.UnitY, 68, 68, new(Palette.Earth, Pattern.Plain), 0, null);
        foreach (var (x, y) in new[] { (-34, -34), (34, -34), (-34, 34), (34, 34) }) kit.Box(x, y, 0, 4, 4, 10, Planks);
        kit.Prop(0, 0, 0, canvas => Icons.Pin(canvas, MaterialIconKind.PlusThick, Brush.Box(-13, -13, 26, 26), Finish.Cream));
    }

    /// <summary>Merlons along the two front edges of a flat top.</summary>
    public static Kit Crenels(this Kit kit, float x, float y, float z, float w, float d)
    {
        for (var i = 4f; i < w; i += 10) kit.Box(x - w / 2 + i, y + d / 2 - 2, z, 5, 4, 6, Masonry with { Pattern = Pattern.Plain });
        for (var i = d - 8; i > 0; i -= 10) kit.Box(x + w / 2 - 2, y - d / 2 + i, z, 4, 5, 6, Masonry with { Pattern = Pattern.Plain });
        return kit;
    }

    /// <summary>One straight piece of the city wall, along x or along y.</summary>
    public static void Rampart(this Kit kit, float length, bool alongY = false)
    {
        var (w, d) = alongY ? (13f, length) : (length, 13f);
        kit.Box(0, 0, 0, w, d, 32, Masonry).Crenels(0, 0, 32, w, d);
    }

    public static void WallTower(this Kit kit) => kit.Tower(0, 0, 0, 17, 48, Masonry);

    /// <summary>Poles and planks in front of a building that is being raised.</summary>
    public static void Scaffold(this Kit kit, float size, float height)
    {
        if (kit.Shadow) return;
        var (half, pole, deck) = (size / 2, Palette.Straw.Tone(-.12f), Palette.Wood.Tone(.25f));
        for (var i = 0; i <= 6; i++)
        {
            var (x, y) = i < 3 ? (-half + i * half, half) : (half, half - (i - 3) * size / 3);
            var (foot, top) = (Iso.Project(new(x, y, 0)), Iso.Project(new(x, y, height + 8)));
            kit.Canvas.Line(foot.X, foot.Y, top.X, top.Y, pole.Tone(i < 3 ? .1f : -.25f), 2.6f);
        }
        foreach (var z in new[] { height * .45f, height * .95f })
        {
            var (left, corner, right) = (Iso.Project(new(-half, half, z)), Iso.Project(new(half, half, z)),
                Iso.Project(new(half, -half, z)));
            kit.Canvas.Line(left.X, left.Y, corner.X, corner.Y, deck, 4);
            kit.Canvas.Line(corner.X, corner.Y, right.X, right.Y, deck.Tone(-.35f), 4);
        }
    }

    static void Weapons(SKCanvas canvas)
    {
        canvas.Line(-14, 0, -14, -16, Palette.Wood.Tone(-.3f), 2.5f);
        canvas.Line(14, 0, 14, -16, Palette.Wood.Tone(-.3f), 2.5f);
        canvas.Line(-16, -12, 16, -12, Palette.Wood, 2.5f);
        for (var x = -9; x <= 9; x += 6)
        {
            canvas.Line(x, 0, x + 2, -24, Palette.Wood.Tone(.2f), 1.6f);
            canvas.Line(x + 2, -24, x + 2.4f, -29, Palette.Iron.Tone(.5f), 2.6f);
        }
    }

    static void Sign(SKCanvas canvas, MaterialIconKind kind)
    {
        canvas.Line(0, 0, 0, -36, Palette.Wood.Tone(-.3f), 3);
        canvas.Line(0, -34, 18, -34, Palette.Wood.Tone(-.3f), 2.5f);
        using var board = Brush.Cut(Brush.Box(3, -31, 17, 17), 3);
        canvas.Fill(board, Palette.Wood.Tone(.15f), Palette.Wood.Tone(-.2f));
        Icons.Glyph(canvas, kind, Brush.Box(5, -29, 13, 13), Palette.BrassLight);
    }
}
