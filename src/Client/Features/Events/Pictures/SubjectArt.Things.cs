/*
 * Builds the larger drawing parts that pictures are put together from. The methods give back an
 * action, and nothing is painted until that action gets a canvas; simple things combine strokes
 * through All and At, while those with loops paint on the canvas themselves. Later strokes cover
 * earlier ones, so the order of arguments is the order of depth. Shapes are mostly drawn on a grid
 * around Middle and brought to the wanted size by dividing it by Size. Numbers that go into path
 * text pass through Invariant, since a decimal comma from the user's culture would break the path.
 */
using SkiaSharp;
using static System.FormattableString;
using F = Crownmere.Engine.Finish;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <content>Things that more than one picture shows, or that take many strokes.</content>
static partial class SubjectArt
{
    /// <summary>
    /// Petals go from the outside in, each layer smaller than the one before, and the curl in the
    /// middle is a darkened tone of the same finish, so it suits whatever colour is passed. Without
    /// a finish the rose is red.
    /// </summary>
    public static Action<SKCanvas> Rose(float x, float y, float size, F? petals = null)
    {
        var finish = petals ?? F.Blood;
        return At(x, y, size / Size, 0,
            Disc(finish, 32, 32, 25), Shape(finish, "M8 30 Q14 8 32 20 Q50 8 56 30 Q48 50 32 46 Q16 50 8 30 Z"),
            Shape(finish, "M17 27 Q32 8 47 27 Q44 42 32 42 Q20 42 17 27 Z"),
            Trace(finish.Dark.Tone(-0.4f), 3, "M25 28 Q32 20 39 28 Q38 36 31 34 Q28 31 32 28"));
    }

    /// <summary>
    /// Only the flower moves with top; the stem and leaves always end near 60, so a smaller top
    /// makes a taller tulip. The stem starts at top + 20 and the petals reach down to about there,
    /// which hides the joint because they are painted last.
    /// </summary>
    public static Action<SKCanvas> Tulip(float x, float top, F petals) => All(
        Line(Palette.Leaf.Tone(-0.2f), 3, Invariant($"M{x} {top + 20} L{x} 61")),
        Shape(F.Leaf, Invariant($"M{x} 60 Q{x - 12} 52 {x - 11} 38 Q{x - 2} 44 {x} 60 Z")
            + Invariant($"M{x} 60 Q{x + 11} 54 {x + 11} 42 Q{x + 2} 46 {x} 60 Z")),
        Shape(petals, Invariant($"M{x - 9} {top + 2} L{x - 4} {top + 8} L{x} {top} L{x + 4} {top + 8} ")
            + Invariant($"L{x + 9} {top + 2} Q{x + 13} {top + 22} {x} {top + 23} Q{x - 13} {top + 22} {x - 9} {top + 2} Z")));

    /// <summary>Two branches of laurel that are open at the top.</summary>
    public static Action<SKCanvas> Wreath(F leaves, float x = Middle, float y = Middle, float radius = 24) => canvas =>
    {
        const int Leaves = 9;
        // The left branch is -1 and the right one 1; the sign mirrors both the place and the turn
        // of each leaf.
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            for (var i = 0; i < Leaves; i++)
            {
                // The angle counts from the bottom, where the cosine is 1 and y is largest. It
                // runs from 0.08 to 0.84 of a half turn, that is 14.4 to 151.2 degrees, which
                // leaves the gap at the top.
                var (sin, cos) = MathF.SinCos((0.08f + i * 0.095f) * MathF.PI);
                // The first part of the turn follows the circle and the 55 degrees splay the leaf
                // from it. On the right side this goes from 130.6 degrees at the bottom to -6.2 at
                // the top.
                Turned(canvas, x + side * sin * radius, y + cos * radius, side * (90 - (0.08f + i * 0.095f) * 180) + side * 55, () =>
                {
                    // The leaf is made around 0, 0 because Turned supplies its place and angle; it
                    // scales with the radius, and so does its edge below.
                    using var leaf = Brush.Ellipse(0, 0, radius * 0.13f, radius * 0.3f);
                    Icons.Emboss(canvas, leaf, leaves, Edge * radius / 30);
                });
            }
    };

    /// <summary>A box with a ribbon, that stands on its lower edge.</summary>
    public static Action<SKCanvas> Parcel(F paper, F ribbon, float size = 50, float x = Middle, float foot = Floor) =>
        At(x, foot - size * 0.45f, size / 56, 0,
            Block(paper, 8, 24, 48, 34, 2), Block(paper, 5, 17, 54, 11, 2), Block(ribbon, 27, 17, 10, 41, 0),
            Shape(ribbon, "M32 17 Q14 -4 8 8 Q8 17 32 17 Z M32 17 Q50 -4 56 8 Q56 17 32 17 Z"), Disc(ribbon, 32, 15, 4.5f));

    /// <summary>
    /// Stacks from the bottom up, so each coin covers part of the one under it. A count of zero
    /// paints nothing.
    /// </summary>
    public static Action<SKCanvas> Coins(F metal, float x, float foot, int count, float size = 7) => canvas =>
    {
        for (var i = 0; i < count; i++)
        {
            // Each step up equals the coin's half height, 2.94 for a size of 7, so the coins
            // overlap and only their front rims show.
            using var coin = Brush.Ellipse(x, foot - i * size * 0.42f, size, size * 0.42f);
            Icons.Emboss(canvas, coin, metal, Edge * 0.8f);
        }
    };

    /// <summary>A heap of coins, higher in the middle.</summary>
    public static Action<SKCanvas> Heap(F metal, float x = Middle, float width = 50, int height = 6) => canvas =>
    {
        // Seven piles, one for each place from -3 to 3.
        for (var i = 0; i < 7; i++)
        {
            // The outer ones first, so that the middle stands before them.
            var place = (i % 2 == 0 ? -1 : 1) * (3 - i / 2);
            // With a height of 6 the piles have 6 coins in the middle, then 5, 3 and 2 to either
            // side; the division is a whole one, and Max keeps at least one coin in a low heap.
            // Later piles stand up to 2.4 lower, which brings them forward.
            Coins(metal, x + place * width / 7, Floor - 2 + i * 0.4f, Math.Max(1, height - Math.Abs(place) * height / 4))(canvas);
        }
    };

    public static Action<SKCanvas> Cushion(F velvet) => All(
        Shape(velvet, "M6 50 Q2 44 10 45 Q32 40 54 45 Q62 44 58 50 Q62 62 54 60 Q32 64 10 60 Q2 62 6 50 Z"),
        Disc(F.Gold, 6, 46, 2.5f), Disc(F.Gold, 58, 46, 2.5f), Disc(F.Gold, 6, 60, 2.5f), Disc(F.Gold, 58, 60, 2.5f));

    /// <summary>Two pages that lie open.</summary>
    public static Action<SKCanvas> OpenBook(float x = Middle, float y = 44, float scale = 1) => At(x, y, scale, 0,
        Shape(F.Blood, "M2 16 L62 16 L62 51 L2 51 Z"), Shape(F.Paper, "M5 13 Q20 8 32 15 L32 49 Q20 42 5 47 Z"),
        Shape(F.Paper, "M59 13 Q44 8 32 15 L32 49 Q44 42 59 47 Z"),
        Trace(Palette.Umber, 1.3f, "M10 19 Q20 16 28 20 M10 25 Q20 22 28 26 M10 31 Q20 28 28 32 M10 37 Q18 34 24 36 "
            + "M36 20 Q44 16 54 19 M36 26 Q44 22 54 25 M36 32 Q44 28 54 31"));

    /// <summary>
    /// The frame comes last because its two bars hide the flat ends of the glass, which runs from 7
    /// to 57.
    /// </summary>
    public static Action<SKCanvas> Hourglass(F frame) => All(
        Shape(new(Palette.Snow, Palette.Snow.Tone(-0.25f)),
            "M14 7 L50 7 Q50 24 36 32 Q50 40 50 57 L14 57 Q14 40 28 32 Q14 24 14 7 Z"),
        Shape(F.Gold, "M26 26 L38 26 L32 32 Z M32 38 Q47 44 47 56 L17 56 Q17 44 32 38 Z"), Trace(Palette.Amber, 1.2f, "M32 31 L32 42"),
        Block(frame, 7, 0, 50, 8, 2), Block(frame, 7, 55, 50, 8, 2));

    /// <summary>Spread to the left of what it carries.</summary>
    public static Action<SKCanvas> Wing() =>
        Shape(F.Cream, "M24 46 Q-4 48 -18 20 L-4 25 L-12 9 L3 18 L0 3 Q14 14 24 24 Z");

    /// <summary>
    /// The glow lies behind the flame. At centres the grid half a size above the foot, so the tip
    /// of the path at 0 and its base at 64 land exactly one size apart, with the base on the foot.
    /// </summary>
    public static Action<SKCanvas> Flame(float x, float foot, float size) => All(
        Shine(Palette.Glow.Fade(0.8f), x, foot - size * 0.5f, size),
        At(x, foot - size / 2, size / Size, 0,
            Shape(F.Copper, "M32 0 Q36 14 48 24 Q60 42 50 54 Q42 64 32 64 Q18 64 12 52 Q6 36 18 22 Q20 32 26 32 Q22 14 32 0 Z"),
            Shape(F.Gold, "M33 22 Q36 34 44 42 Q48 60 32 61 Q16 60 21 44 Q24 48 28 48 Q26 34 33 22 Z")));

    /// <summary>
    /// The flame's foot at 32 is lower than the top of the stick at 30, so the fire covers the end
    /// of the wood.
    /// </summary>
    public static Action<SKCanvas> Torch(float x) => All(Line(Palette.Wood, 4, Invariant($"M{x} 58 L{x} 30")), Flame(x, 32, 20));

    /// <summary>A filled sack that stands there.</summary>
    public static Action<SKCanvas> Sack(float x, float foot, float size) =>
        Vessel(Engine.Vessel.Sack, F.Cloth, size, x, foot - size * 0.46f);

    /// <summary>A half round heap in the foreground, which hides the lower end of what stands in it.</summary>
    public static Action<SKCanvas> Mound(F earth, float height = 16, float width = 76) =>
        Shape(earth, Invariant($"M{Middle - width / 2} 66 Q{Middle - width / 4} {66 - height} {Middle} {66 - height} ")
            + Invariant($"Q{Middle + width / 4} {66 - height} {Middle + width / 2} 66 Z"));

    public static Action<SKCanvas> Cloud(float x, float y, float size) => At(x, y, size / Size, 0,
        Shape(F.Cream, "M10 46 Q-4 44 2 32 Q8 22 18 27 Q24 10 40 16 Q50 20 50 30 Q66 28 64 42 Q60 48 52 46 Z"));

    /// <summary>A round arch of stones with something in it.</summary>
    public static Action<SKCanvas> Arch(F stone, F inside, float left = 8, float width = 48) => All(
        Shape(stone, Invariant($"M{left} 61 L{left} 28 Q{left} 2 {left + width / 2} 2 ")
            + Invariant($"Q{left + width} 2 {left + width} 28 L{left + width} 61 Z")),
        Shape(inside, Invariant($"M{left + 7} 61 L{left + 7} 29 Q{left + 7} 10 {left + width / 2} 10 ")
            + Invariant($"Q{left + width - 7} 10 {left + width - 7} 29 L{left + width - 7} 61 Z")));

    /// <summary>An arrow that came from the upper right and stuck.</summary>
    public static Action<SKCanvas> Arrow(float x, float y) => All(
        Line(Palette.Wood, 1.6f, Invariant($"M{x} {y} L{x + 15} {y - 9}")),
        Line(Palette.Vellum, 2, Invariant($"M{x + 12} {y - 10} L{x + 18} {y - 11} M{x + 14} {y - 6} L{x + 18} {y - 11}")));

    /// <summary>
    /// The band is painted after the stalks, so it seems to tie them. The ears start at -4, a
    /// little above the nominal size.
    /// </summary>
    public static Action<SKCanvas> Sheaf(float x, float foot, float size) => At(x, foot - size / 2, size / Size, 0,
        Shape(F.Gold, "M18 62 Q28 40 4 12 L14 0 L22 8 L32 -4 L42 8 L50 0 L60 12 Q36 40 46 62 Z"),
        Trace(Palette.Umber.Fade(0.6f), 2, "M24 60 L16 10 M32 60 L32 6 M40 60 L48 10"), Block(F.Copper, 20, 38, 24, 7, 2));

    /// <summary>Soldiers in a block, so many in a row and so many rows.</summary>
    public static Action<SKCanvas> Troop(int rows, SKColor color) => canvas =>
    {
        // One loop goes through the square row by row, from the back to the front, so nearer
        // soldiers cover those behind.
        for (var i = 0; i < rows * rows; i++)
        {
            var (row, column) = (i / rows, i % rows);
            // Without this pair of Save and Restore, the shift and scale of one soldier would add
            // to those of the next.
            canvas.Save();
            // The 2f keeps half steps, so two columns stand at -11 and 11 around the middle and
            // three at -22, 0 and 22. The last row stands on the floor, each row behind it 13
            // higher and 5 further left.
            canvas.Translate(Middle + (column - (rows - 1) / 2f) * 22 + (row - 1) * 5, Floor - (rows - 1 - row) * 13);
            canvas.Scale(1.35f);
            Creatures.Soldier(canvas, color);
            canvas.Restore();
        }
    };

    /// <summary>
    /// The two small signs mirror each other through the centre: 17 + 47 and 11 + 53 both make 64.
    /// </summary>
    public static Action<SKCanvas> Card(K sign, F ink) =>
        All(Block(F.Cream, 10, 2, 44, 60, 5), Pin(sign, ink, 30), Pin(sign, ink, 10, 17, 11), Pin(sign, ink, 10, 47, 53));

    /// <summary>Ribbons in many colours that hang from the top of a pole.</summary>
    public static Action<SKCanvas> Ribbons()
    {
        SKColor[] colors = [Palette.Crimson, Palette.Sky, Palette.Vellum, Palette.Violet, Palette.Leaf, Palette.Tile];
        // The offset 2.5 is the middle of six indexes, so the ribbons fan out evenly, their ends
        // running from -28 to 92. A different number of colours needs a different offset.
        return All([.. colors.Select((color, i) =>
            Line(color, 2.6f, Invariant($"M32 6 Q{32 + (i - 2.5f) * 9} 30 {32 + (i - 2.5f) * 24} 58")))]);
    }

    /// <summary>So many things along a heart.</summary>
    public static Action<SKCanvas> HeartOf(int count, Func<float, float, int, Action<SKCanvas>> make) =>
        All([.. Enumerable.Range(0, count).Select(i =>
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / count);
            // The usual heart curve, in which a larger value is higher. At the start it gives 5,
            // the notch between the lobes; half way round it gives -17, the tip.
            var high = 13 * cos - 5 * MathF.Cos(2 * i * MathF.Tau / count)
                - 2 * MathF.Cos(3 * i * MathF.Tau / count) - MathF.Cos(4 * i * MathF.Tau / count);
            // Subtracting turns the curve over, since y grows downwards: the notch lands at 19.25
            // and the tip at 57.75. The cube of the sine reaches 28 to either side.
            return make(Middle + 1.75f * 16 * sin * sin * sin, 28 - 1.75f * high, i);
        })]);

    /// <summary>So many things along an arch over a door.</summary>
    public static Action<SKCanvas> ArchOf(int count, Func<float, float, int, Action<SKCanvas>> make) =>
        All([.. Enumerable.Range(0, count).Select(i =>
        {
            // Dividing by count - 1 puts the first and the last thing on the two ends of the arch,
            // so it takes at least two. With three, they stand at -27, 0 and 27 from the middle,
            // and the second is at the top, at 4.
            var (sin, cos) = MathF.SinCos(i * MathF.PI / (count - 1));
            return make(Middle - cos * 27, 46 - sin * 42, i);
        })]);

    /// <summary>Two links of a chain, each through the other.</summary>
    public static Action<SKCanvas> Links()
    {
        var (left, right) = (Link(12), Link(52));
        // The left link is painted, the right one over it, and then the left one again within a
        // clip that holds only the upper crossing. So the left is in front above and the right in
        // front below, which makes them look threaded.
        return At(Middle, Middle, 1, -18, left, right, canvas =>
        {
            // Restore lifts the clip again; otherwise whatever is painted next would be cut to
            // this box.
            canvas.Save();
            canvas.ClipRect(Brush.Box(20, -4, 40, 34));
            left(canvas);
            canvas.Restore();
        });

        static Action<SKCanvas> Link(float x) =>
            Line(Palette.Amber, 9, Invariant($"M{x - 12} 16 L{x + 12} 16 Q{x + 28} 16 {x + 28} 32 Q{x + 28} 48 {x + 12} 48 ")
                + Invariant($"L{x - 12} 48 Q{x - 28} 48 {x - 28} 32 Q{x - 28} 16 {x - 12} 16 Z"));
    }

    /// <param name="side">To which it bends: -1 or 1.</param>
    public static Action<SKCanvas> Fern(float x, int side) => canvas =>
    {
        // The leaves share one root and turn by -26, -2, 22, 46 and 70 degrees, times the side, so
        // most of them lean the way the fern bends.
        for (var i = 0; i < 5; i++)
            Turned(canvas, x, Floor + 2, side * (i * 24 - 26), () =>
            {
                using var leaf = Brush.Svg("M0 0 Q-7 -14 0 -36 Q7 -14 0 0 Z");
                Icons.Emboss(canvas, leaf, F.Leaf, Edge);
            });
    };

    /// <summary>A piece of the game of pairs, with its back up if it has no sign.</summary>
    public static Action<SKCanvas> Piece(float x, float y, K? sign) => All(
        Block(sign is null ? F.Magic : F.Cream, x, y, 28, 28, 4),
        sign is { } up ? Pin(up, F.Blood, 22, x + 14, y + 14) : Pin(K.StarFourPoints, F.Gold, 16, x + 14, y + 14));

    /// <summary>
    /// The roof starts at 62, where the wall ends, and is 13 wide against 10, so it juts out over
    /// the masonry.
    /// </summary>
    public static Action<SKCanvas> SlimTower(float x, float scale, SKColor roof) =>
        Made(kit => kit.Tower(0, 0, 0, 10, 62, Surface.Masonry.In(Palette.Plaster), windows: 2)
            .Cone(0, 0, 62, 13, 26, Surface.Slates.In(roof)), scale * 0.8f, x, 58);

    /// <summary>A round table from above, with eight swords whose points meet.</summary>
    public static Action<SKCanvas> Table() => canvas =>
    {
        // The copper top is smaller and 2 higher than the wood, which leaves a thicker rim at the
        // front.
        Oval(F.Wood, Middle, 34, 52, 30)(canvas);
        Oval(F.Copper, Middle, 32, 45, 25)(canvas);
        for (var i = 0; i < 8; i++)
        {
            canvas.Save();
            canvas.Translate(Middle, 32);
            // The scale is set before the rotation so that a sword is turned first and flattened
            // afterwards, as if it lay on the table. The factor is close to the 25 to 45 of the
            // copper top.
            canvas.Scale(1, 0.56f);
            // Eight steps of 45 degrees close the circle, and the extra 22 keeps any sword from
            // lying straight up or across. The tips stop 5 short of the centre.
            canvas.RotateDegrees(i * 45 + 22);
            Shape(F.Steel, "M-2.2 -10 L0 -5 L2.2 -10 L2.2 -30 L-2.2 -30 Z")(canvas);
            Shape(F.Gold, "M-7 -30 L7 -30 L7 -33 L2 -33 L2 -41 L-2 -41 L-2 -33 L-7 -33 Z")(canvas);
            canvas.Restore();
        }
    };

    /// <summary>
    /// An arc whose ends coincide is not drawn at all, so this one ends 0.1 beside its start and
    /// takes the long way round. The narrow light line over the wide dark one leaves a dark border
    /// on both sides.
    /// </summary>
    public static Action<SKCanvas> Ring(float x, float y, F metal) => All(
        Line(metal.Dark, 6, Invariant($"M{x} {y - 18} A18 18 0 1 0 {x + 0.1f} {y - 18}")),
        Trace(metal.Light, 3, Invariant($"M{x} {y - 18} A18 18 0 1 0 {x + 0.1f} {y - 18}")));

    /// <summary>A parcel for each day of a week.</summary>
    public static Action<SKCanvas> Week()
    {
        F[] papers = [F.Blood, F.Gold, F.Leaf, F.Water, F.Magic, F.Copper, F.Cream];
        // Seven parcels, 26 apart, stand from -46 to 110, so the fourth is at 32 and the row runs
        // off both sides. The step is a little more than the size of 24, which keeps them from
        // touching.
        return All([.. papers.Select((paper, i) => Parcel(paper, i % 2 == 0 ? F.Cream : F.Blood, 24, -46 + i * 26, 58))]);
    }
}
