/*
 * Draws the tavern's pictures and hands them by name to the sprite book: one background for each
 * kind of draw, two card backs and a card face. Add walks the two tables and gives the book a size
 * and a painter for every entry. Paint builds a room from back to front, so later steps cover or
 * light the earlier ones. Its helpers share one coordinate system, whose zero lies Above units
 * below the top of the picture. A Room holds only the colours and signs in which the rooms differ;
 * hearth, shelves and beams look the same in all three.
 */
using SkiaSharp;
using K = Material.Icons.MaterialIconKind;
using static System.FormattableString;

namespace Crownmere;

/// <summary>The three rooms of the tavern, and the backs of the cards.</summary>
sealed class TavernArt : IRecipes
{
    /// <summary>
    /// The height is made of 120 above zero, 392 of wall and 128 of floor. Boards computes the last
    /// from the others, so a change to any of them alters the floor's depth.
    /// </summary>
    const float Width = 588, Height = 640;

    /// <summary>How high the room is above the window, and where the floor begins, counted from there.</summary>
    const float Above = 120, Floor = 392;

    /// <summary>
    /// A room: its wall and cloths, the light of its lamps, what shines through the window, and the charge of its banners.
    /// </summary>
    readonly record struct Room(SKColor Wall, SKColor Cloth, SKColor Lamp, SKColor SkyTop, SKColor SkyFoot, K Charge, bool Stars);

    /// <summary>
    /// UIPubLottery asks for these names as the Picture of its rooms, so both places must agree.
    /// SkyFoot also tints the hills outside, and Stars chooses between a starry sky and a warm
    /// glow.
    /// </summary>
    static readonly (string Name, Room Room)[] s_rooms =
    [
        ("image_youqingzhaomu", new(Palette.Plaster.Tone(-.3f), Palette.Leaf, Palette.Glow, Palette.Sky.Tone(.2f), Palette.Glow.Tone(.2f),
            K.GlassMugVariant, false)),
        ("image_gaojizhaomu", new(Palette.Stone.Tone(-.42f), Palette.Crimson, Palette.Glow, Palette.Tile.Tone(-.1f), Palette.Amber,
            K.Crown, false)),
        ("image_shenhuachoujiang", new(Palette.Heather.Tone(-.3f), Palette.Violet, Palette.Sky.Tone(.45f), Palette.Ink,
            Palette.Violet.Tone(-.25f), K.StarFourPoints, true)),
    ];

    static readonly (string Name, SKColor Color, K Charge)[] s_backs =
        [("image_putongbeimian", Palette.Teal, K.GlassMugVariant), ("image_gaojibeimian", Palette.Crimson, K.Crown)];

    public void Add(SpriteBook.Writer book)
    {
        // Floor is a share of the whole height, counted from the top: (120 + 392) / 640 = 0.8.
        foreach (var (name, room) in s_rooms)
            book.Add(name, new(Width, Height, (canvas, box) => Paint(canvas, box, room)) { Floor = (Above + Floor) / Height });
        foreach (var (name, color, charge) in s_backs)
            book.Add(name, 132, 182, (canvas, box) => Back(canvas, box, color, charge));
        book.Add("card_face", 132, 182, static (canvas, box) =>
            Frames.Plate(canvas, box, Skin.Page with { Rim = Palette.Brass, RimWidth = 5, Cut = 14, Drop = 3 }));
    }

    static void Back(SKCanvas canvas, SKRect box, SKColor color, K charge)
    {
        // Plate returns the area within the rim, which bounds the lattice and places the gems.
        // Glow and charge are centred on the whole box instead; on a card 132 wide the charge
        // measures 66, and it comes after the glow so that the light stays behind it.
        var inside = Frames.Plate(canvas, box, Skin.Enamel(color.Tone(-.25f)) with { RimWidth = 5, Cut = 14, Lip = 0 });
        Frames.Lattice(canvas, inside, 10, Palette.BrassLight.Fade(.22f));
        canvas.Glow(box.MidX, box.MidY, box.Width * .5f, Palette.Glow.Fade(.35f));
        var side = box.Width * .5f;
        Icons.Pin(canvas, charge, Brush.Box(box.MidX - side / 2, box.MidY - side / 2, side, side), Finish.Gold);
        foreach (var y in (ReadOnlySpan<float>)[inside.Top + 16, inside.Bottom - 16])
            Frames.Gem(canvas, box.MidX, y, 6, Palette.Amber);
    }

    static void Paint(SKCanvas canvas, SKRect box, Room room)
    {
        Frames.Scene(canvas, box, Width, Height, () =>
        {
            canvas.Translate(0, Above);
            Wall(canvas, room);
            Window(canvas, room);
            Hearth(canvas, 78);
            Shelves(canvas, 452);
            // Has to follow Hearth and Shelves: the floor covers whatever reaches below 392, such
            // as the foot of the barrel at 398.
            Boards(canvas, room);
            // Both places lie on the inner posts of Wall, which span 150 to 174 and 414 to 438.
            // The lamp follows its banner because its glow, 74 around y 214, reaches up to 140 and
            // lights the tails of the cloth.
            foreach (var x in (ReadOnlySpan<float>)[168, 420])
            {
                Banner(canvas, x, room);
                Lamp(canvas, x, room.Lamp);
            }
            canvas.Glow(Width / 2, Floor - 60, 260, room.Lamp.Fade(.22f));
        });
    }

    /// <summary>Plaster between dark beams.</summary>
    static void Wall(SKCanvas canvas, Room room)
    {
        using var wall = Brush.Rect(Brush.Box(0, -Above, Width, Above + Floor));
        canvas.Fill(wall, room.Wall.Tone(-.5f), room.Wall);
        // The outer posts overrun the picture by 8, so 16 of their 24 show: the right one ends at
        // 572 + 24 = 596, beyond the width of 588.
        foreach (var x in (ReadOnlySpan<float>)[-8, 150, 414, 572])
            Beam(canvas, Brush.Box(x, -Above, 24, Above + Floor));
        foreach (var y in (ReadOnlySpan<float>)[-Above - 6, 28])
            Beam(canvas, Brush.Box(0, y, Width, 26));
        Beam(canvas, Brush.Box(0, Floor - 20, Width, 20));
    }

    static void Beam(SKCanvas canvas, SKRect box)
    {
        using var beam = Brush.Rect(box);
        // Turns the shading with the beam, so that it runs over the short side whether the beam
        // stands or lies.
        canvas.Fill(beam, Palette.Wood.Tone(-.2f), Palette.Wood.Tone(-.5f), across: box.Height > box.Width);
        canvas.Line(beam, Palette.Ink.Fade(.7f), 2);
    }

    /// <summary>An arched window, before which the guest stands.</summary>
    static void Window(SKCanvas canvas, Room room)
    {
        using var arch = Brush.Svg("M196 372 L196 190 Q196 84 294 76 Q392 84 392 190 L392 372 Z");
        // Two strokes on the same outline make the frame. The fill then hides their inner halves,
        // which leaves 7.5 of stone and 2.5 of ink outside the arch.
        canvas.Line(arch, Palette.Ink, 20);
        canvas.Line(arch, Palette.Stone.Tone(-.2f), 15);
        canvas.Fill(arch, room.SkyTop, room.SkyFoot);
        canvas.Inside(arch, () =>
        {
            // The remainders scatter 46 stars without chance, so each painting is alike. Star 3
            // gets x 200 + 219 % 190 = 229, y 86 + 141 = 227, radius 1 and opacity 0.95.
            if (room.Stars)
                for (var i = 0; i < 46; i++)
                    canvas.Dot(200 + i * 73 % 190, 86 + i * 47 % 230, 1 + i % 3 * .7f, Palette.Snow.Fade(.5f + i % 4 * .15f));
            else
                canvas.Glow(294, 250, 130, Palette.Glow.Fade(.8f));
            using var hills = Brush.Svg("M190 372 L190 318 Q236 284 290 312 T398 296 L398 372 Z");
            canvas.Fill(hills, room.SkyFoot.Tone(-.45f), room.SkyFoot.Tone(-.7f));
            // The bars part the opening, 196 wide, into thirds. They are drawn longer than the
            // arch and cut to its shape by Inside.
            foreach (var x in (ReadOnlySpan<float>)[261, 327])
                canvas.Line(x, 70, x, 380, Palette.Ink.Fade(.55f), 4);
            canvas.Line(190, 206, 398, 206, Palette.Ink.Fade(.55f), 4);
        });
    }

    static void Hearth(SKCanvas canvas, float x)
    {
        using var stones = Brush.Round(Brush.Box(x - 62, 226, 124, Floor - 226), 8);
        // Invariant keeps the decimal point in every culture; a decimal comma would split one
        // coordinate into two.
        using var mouth = Brush.Svg(Invariant($"M{x - 40} {Floor} L{x - 40} 306 Q{x} 262 {x + 40} 306 L{x + 40} {Floor} Z"));
        using var flame = Brush.Svg(
            Invariant($"M{x - 22} {Floor} Q{x - 30} 352 {x - 8} 338 Q{x - 4} 320 {x + 4} 308 Q{x + 10} 332 {x + 18} 344 Q{x + 30} ")
            + Invariant($"362 {x + 20} {Floor} Z"));
        canvas.Fill(stones, Palette.Stone.Tone(-.15f), Palette.Stone.Tone(-.5f));
        canvas.Line(stones, Palette.Ink, 2.5f);
        canvas.Fill(mouth, Palette.Ink, Palette.Tile.Tone(-.5f));
        canvas.Glow(x, 362, 90, Palette.Amber.Fade(.75f));
        canvas.Fill(flame, Palette.Glow, Palette.Tile);
        Beam(canvas, Brush.Box(x - 70, 214, 140, 16));
    }

    /// <summary>Two shelves with mugs and bottles above a barrel.</summary>
    static void Shelves(SKCanvas canvas, float x)
    {
        ReadOnlySpan<SKColor> glass = [Palette.Leaf, Palette.Tile, Palette.Water, Palette.Amber, Palette.Violet];
        for (var i = 0; i < 10; i++)
        {
            // Five bottles stand on each shelf, 23 apart. Bottle 7 is the third on the lower one:
            // left 452 + 2 * 23 = 498, foot 246, and colour 21 % 5 = 1.
            var (left, foot) = (x + i % 5 * 23, i < 5 ? 176f : 246f);
            using var bottle = Brush.Svg(
                Invariant($"M{left} {foot} L{left} {foot - 24} L{left + 5} {foot - 32} L{left + 5} {foot - 42} L{left + 11} ")
                + Invariant($"{foot - 42} L{left + 11} {foot - 32} L{left + 16} {foot - 24} L{left + 16} {foot} Z"));
            canvas.Fill(bottle, glass[i * 3 % 5].Tone(.15f), glass[i * 3 % 5].Tone(-.45f), across: true);
            canvas.Line(bottle, Palette.Ink, 1.6f);
        }
        // The boards begin where the bottles end and are painted after them, so they hide the
        // lower half of the outline there.
        foreach (var y in (ReadOnlySpan<float>)[176, 246])
            Beam(canvas, Brush.Box(x - 8, y, 130, 10));
        using var barrel = Brush.Svg(
            Invariant($"M{x + 12} 296 Q{x - 2} 344 {x + 12} {Floor + 6} L{x + 96} {Floor + 6} Q{x + 110} 344 {x + 96} 296 Z"));
        canvas.Fill(barrel, Palette.Wood.Tone(.2f), Palette.Wood.Tone(-.45f), across: true);
        canvas.Inside(barrel, () =>
        {
            foreach (var y in (ReadOnlySpan<float>)[314, 376])
                canvas.Line(x - 4, y, x + 112, y, Palette.Iron.Tone(-.35f), 9);
        });
        canvas.Line(barrel, Palette.Ink, 2.5f);
    }

    /// <summary>The floor, with a carpet that leads to the guest.</summary>
    static void Boards(SKCanvas canvas, Room room)
    {
        using var floor = Brush.Rect(Brush.Box(0, Floor, Width, Height - Above - Floor));
        canvas.Fill(floor, Palette.Wood.Tone(-.3f), Palette.Wood.Tone(-.55f));
        for (var i = -8; i <= 8; i++)
            canvas.Line(Width / 2 + i * 44, Floor, Width / 2 + i * 78, Height - Above, Palette.Ink.Fade(.4f), 2);
        using var carpet = Brush.Poly(new(196, Floor), new(392, Floor), new(476, Height - Above), new(112, Height - Above));
        canvas.Fill(carpet, room.Cloth.Tone(-.35f), room.Cloth.Tone(-.1f));
        canvas.Line(carpet, Palette.Brass, 5);
    }

    static void Banner(SKCanvas canvas, float x, Room room)
    {
        // The middle of the lower edge is 18 higher than its corners, which cuts the cloth into
        // two tails.
        using var cloth = Brush.Poly(new(x - 25, 60), new(x + 25, 60), new(x + 25, 168), new(x, 150), new(x - 25, 168));
        canvas.Shadow(cloth, 4, 3);
        canvas.Fill(cloth, room.Cloth.Tone(.1f), room.Cloth.Tone(-.35f));
        canvas.Line(cloth, Palette.Brass, 3);
        Icons.Pin(canvas, room.Charge, Brush.Box(x - 17, 82, 34, 34), Finish.Gold);
    }

    static void Lamp(SKCanvas canvas, float x, SKColor light)
    {
        canvas.Line(x, 168, x, 198, Palette.Ink, 2.5f);
        canvas.Glow(x, 214, 74, light.Fade(.6f));
        using var lamp = Brush.Round(Brush.Box(x - 9, 198, 18, 28), 5);
        canvas.Fill(lamp, light.Tone(.3f), light);
        canvas.Line(lamp, Palette.Ink, 2.5f);
    }
}
