/*
 * Keeps the subjects of events and offers as tables of drawing steps, and registers them in a
 * sprite book by name. A row becomes an EventPicture: a name, a sky colour, a ground colour, then
 * pieces that are painted in the order given. Pictures joins the nine tables and marks the feasts,
 * and Add turns what it yields into recipes. Names that start with "head" take another way: Add
 * hands the book a pattern, and Alone builds a picture from the colours, figure and height found
 * in the name. The tables are filled once, when the class is initialised, and aren't changed after
 * that.
 */
using Crownmere.Engine.Figures;
using SkiaSharp;
using static Crownmere.Engine.Palette;
using static Crownmere.SubjectArt;
using B = Crownmere.Engine.BuildingKind;
using F = Crownmere.Engine.Finish;
using K = Material.Icons.MaterialIconKind;
using V = Crownmere.Engine.Vessel;

namespace Crownmere;

/// <summary>
/// The subjects of all events and offers, a row each: none comes twice, so that a player knows each page from a thumbnail.
/// Those that only show a figure stand in the table of pictures.
/// </summary>
public sealed class EventPictures : IRecipes
{
    /// <summary>
    /// These finishes must stay above the tables. Static fields are initialised in the order of the
    /// text, so a table placed before them would take in default values instead. The tables share
    /// them, so a new colour here changes pictures in several of them: s_ink, for one, serves as a
    /// tent's dark doorway, a cauldron and the hole of a lute. A finish is a pair of colours for
    /// Shape, Disc, Block, Pin and the like, while Line, Trace, Tint and Shine want one plain
    /// colour. Where a row needs one from a finish, it takes Light, as in s_white.Light.
    /// </summary>
    static readonly F s_ink = new(Grape, Ink), s_white = new(Snow, Snow.Tone(-0.25f)), s_sand = F.Of(Dune);

    /// <summary>
    /// Later pieces cover earlier ones, so their order is part of the drawing. In
    /// "act_union_war_bg" the mound comes first and the banners stand before it; in "bj_wabao" it
    /// comes last and buries the foot of the chest. Paths are SVG path data with y growing
    /// downwards: "M20 58 L14 2" is a pole from its foot at y 58 up to y 2. Balanced subjects lie
    /// around x 32, as the torches at -8 and 72, 40 to either side. Numbers below 0 are allowed,
    /// since a subject is cut off just by the picture's frame.
    /// </summary>
    static readonly EventPicture[] s_contests =
    [
        new("act_union_war_bg", Parchment, Meadow, Mound(F.Leaf, 14), Line(Wood, 2.5f, "M20 58 L14 2"),
            Shape(F.Blood, "M14 4 L-14 8 L-9 15 L-17 21 L-9 26 L-15 33 L18 32 Z"), Pin(K.Sword, F.Cream, 17, 2, 18),
            Line(Wood, 2.5f, "M44 58 L50 2"), Shape(F.Water, "M50 4 L78 8 L73 15 L81 21 L73 26 L79 33 L46 32 Z"),
            Pin(K.Castle, F.Cream, 16, 62, 18)),
        new("img_lianmenghuodong", Parchment, Snow, Shape(F.Paper, "M10 8 L54 8 L54 54 L10 54 Z"), Block(F.Wood, 4, 3, 56, 8, 4),
            Block(F.Wood, 4, 51, 56, 9, 4), Pin(K.CheckBold, F.Leaf, 12, 19, 19), Pin(K.CheckBold, F.Leaf, 12, 19, 31),
            Pin(K.CheckBold, F.Leaf, 12, 19, 43), Trace(Umber, 2, "M28 19 L47 19 M28 31 L44 31 M28 43 L36 43"),
            Pin(K.ShieldStar, F.Blood, 22, 50, 46)),
        new("bj_guaiwuruqin", Glow, Water, Figure("lair_model5", 70, foot: 63)),
        new("bj_wabao", Dune, Dune, Shine(Glow, 32, 26, 34), Vessel(V.OpenChest, F.Copper, 64, 32, 30, -8),
            At(31, 28, 0.55f, -8, Heap(F.Gold, 32, 46, 5)), Mound(s_sand, 16, 110)),
        new("act_expedition_bg", Glow, Snow, Peaks(Rock, (-30, 34), (4, 44), (78, 38)),
            Made(k => k.Horse(0, 0, Wood, Crimson), 1.35f, 30, 60), Sack(38, 42, 20), Sack(28, 40, 15)),
        new("event_old_roads", Sand, Snow,
            Tint(Earth.Tone(-0.2f), "M26 66 L38 66 L44 50 L80 44 L78 40 L40 46 L34 50 L26 46 L-14 40 L-16 44 L22 52 Z"),
            Line(Wood.Tone(-0.2f), 5, "M31 60 L34 4"), Shape(F.Wood, "M30 8 L66 12 L73 20 L64 26 L29 21 Z"),
            Shape(F.Wood, "M38 26 L2 32 L-6 39 L3 45 L38 39 Z"), Made(k => k.Bush(-10, 10, 1.3f).Bush(18, -6, 1.1f), 1, 34, 60)),
        new("act_union_barrier_bg", Dune, Rock, Figure("runestone", 46), Shine(Violet.Fade(0.6f), 32, 34, 44),
            Tint(Violet.Tone(0.3f).Fade(0.35f), "M-4 61 Q-6 0 32 0 Q70 0 68 61 Z"),
            Trace(Violet.Tone(0.7f), 1.6f, "M-4 61 Q-6 0 32 0 Q70 0 68 61"), Trace(Snow.Fade(0.8f), 2, "M4 34 Q8 14 22 8")),
        new("act_dungeon_bg", Ink, Stone, Arch(F.Stone, s_ink, 10, 44),
            Line(Iron, 3, "M24 14 L24 60 M32 11 L32 60 M40 14 L40 60 M18 30 L46 30 M18 45 L46 45"), Torch(-8), Torch(72)),
        new("bj_heiyejianglin", Plum, Grape, Shine(Vellum.Fade(0.8f), 32, 28, 50), Disc(F.Cream, 32, 28, 27), Figure("wolf", 46)),
        new("bj_jingjichang", Earth, Dune, Pin(K.Sword, F.Steel, 76), Flip(Pin(K.Sword, F.Steel, 76)), Disc(F.Blood, 32, 32, 19),
            Disc(F.Steel, 32, 32, 6), Trace(Vellum, 2, "M32 15 L32 25 M32 39 L32 49 M15 32 L25 32 M39 32 L49 32")),
        new("event_team_arena", Amber, Plum, Figure("sage", 56, 4, 58), Figure("ranger", 54, 60, 58, true), Figure("captain", 62)),
        new("event_cross_arena", Vellum, Snow, Block(F.Stone, -6, 52, 26, 12), Block(F.Stone, 44, 55, 26, 9),
            Block(F.Stone, 17, 44, 30, 20), Pin(K.Numeric1, F.Gold, 22, 32, 54), Figure("duelist", 48, foot: 46)),
        new("fighter_scene", Glow, Snow, Figure("fiend", 58, 60, isTurned: true), Figure("valkyrie", 58, 4),
            Pin(K.Flare, F.Gold, 18, 32, 26)),
        new("mine_war_scene", Ink, Violet, Made(k => k.Rock(-18, 8, 1.1f).Rock(20, -6, 1.2f), 0.9f, 32, 58),
            Made(k => k.Crystal(0, 0, 0, 2.7f, Violet), 1, 32, 56), Made(k => k.Crystal(0, 0, 0, 1, Violet), 1, 14, 60),
            Made(k => k.Crystal(0, 0, 0, 1.1f, Violet), 1, 51, 60)),
        new("event_expedition", Teal, Tile, Shape(F.Paper, "M-14 14 L8 6 L30 14 L54 6 L78 14 L78 58 L54 50 L30 58 L8 50 L-14 58 Z"),
            Trace(Crimson, 2, "M-6 46 L2 40 M6 36 L12 34 M58 22 L64 26 M68 30 L70 36"), Pin(K.CloseThick, F.Blood, 10, 70, 44),
            Disc(F.Gold, 32, 32, 25), Disc(F.Cream, 32, 32, 20), Shape(F.Blood, "M32 13 L37 32 L27 32 Z"),
            Shape(F.Water, "M32 51 L37 32 L27 32 Z"), Disc(F.Gold, 32, 32, 2.5f)),
        new("event_arms", Iron, Umber, Pin(K.Sword, F.Steel, 46, 12, 20), Flip(Pin(K.Sword, F.Steel, 46, 12, 20)),
            Pin(K.Spear, F.Copper, 44, 32, 24, -45), Thing("arms_crate", 38, 32, 43)),
        new("hangup_camp", Plum, Water, Flame(32, 60, 32), Line(Wood, 4, "M18 58 L46 61 M46 57 L18 61"),
            Line(Wood, 3, "M4 61 L34 2 M60 61 L30 2 M32 4 L32 20"), Shape(s_ink, "M17 20 L47 20 Q50 40 40 44 L24 44 Q14 40 17 20 Z"),
            Block(F.Steel, 14, 17, 36, 5, 2)),
    ];

    /// <summary>
    /// The target in "arms_race_training" shows why large pieces go first: discs of radius 28, 22,
    /// 15 and 7 share the centre 32, 29 and leave rings 6, 7 and 8 wide around the core. In the
    /// other order the largest would hide the rest. The lute in "arms_race_heroes" is written
    /// upright and turned as a whole by At, so its strings can be changed without reckoning with
    /// the angle. In "race_3" the flags stand 4 above their towers, at 78 over 74 and at 40 over
    /// 36; a tower of another height needs its flag moved too.
    /// </summary>
    static readonly EventPicture[] s_races =
    [
        new("arms_race_building", Sand, Violet, Made(k => { k.WallTower(); k.Scaffold(46, 50); k.Crate(40, 10, 12); }, 0.85f, 32, 50)),
        new("arms_race_training", Parchment, Amber, Line(Wood, 4, "M14 62 L24 20 M50 62 L40 20"), Disc(F.Cloth, 32, 29, 28),
            Disc(F.Cream, 32, 29, 22), Disc(F.Blood, 32, 29, 15), Disc(F.Gold, 32, 29, 7), Arrow(32, 29), Arrow(24, 36), Arrow(40, 20),
            Arrow(21, 20), Arrow(43, 38)),
        new("arms_race_study", Umber, Snow, OpenBook(22, 44, 0.95f), Shine(Glow, 62, 14, 34), Block(F.Cream, 57, 24, 10, 32),
            Flame(62, 26, 18), Oval(F.Gold, 62, 57, 13, 4)),
        new("arms_race_heroes", Sand, Amber,
            At(32, 32, 1.05f, 38, Line(Umber, 5, "M32 34 L32 0"), Shape(F.Wood, "M27 4 L37 4 L40 -8 L24 -8 Z"),
                Shape(F.Copper, "M32 18 Q52 26 52 46 Q50 64 32 64 Q14 64 12 46 Q12 26 32 18 Z"), Disc(s_ink, 32, 40, 6.5f),
                Block(F.Wood, 23, 54, 18, 3.5f), Trace(Vellum, 0.8f, "M29 -2 L28 55 M32 -2 L32 55 M35 -2 L36 55"))),
        new("race_2", Teal, Plum, Block(F.Cream, 27, 26, 10, 36), Block(F.Blood, 27, 32, 10, 7, 0), Block(F.Blood, 27, 46, 10, 7, 0),
            Pin(K.Crown, F.Gold, 46, 32, 15)),
        new("race_3", Vellum, Plum,
            Made(k => k.Tower(0, 0, 0, 15, 74, Surface.Masonry, windows: 2).Flag(0, 0, 78, 16, Crimson), 0.72f, 48, 56),
            Made(k => k.Tower(0, 0, 0, 15, 36, Surface.Masonry).Flag(0, 0, 40, 16, Sky), 0.72f, 14, 56)),
        new("race_4", Rock, Violet, Disc(F.Gold, 36, 13, 12), Pin(K.Crown, F.Gold, 12, 36, 13),
            Shape(F.Cloth,
                "M-2 34 L14 32 Q24 28 32 34 L46 34 Q52 36 46 41 L34 42 L48 41 L64 31 Q71 32 66 38 L48 53 Q42 56 30 54 L14 53 L-2 57 Z"),
            Block(F.Blood, -12, 30, 14, 31, 2)),
    ];

    /// <summary>
    /// The number at the end of a name belongs to the name and is no position: "_6" follows "_4"
    /// here, and moving a row doesn't change what it is called. The box in "image_richanghuodong_8"
    /// is drawn in two halves with the sweets between them. Its back begins at y 30 and its front
    /// at y 34, so the front hides the lower part of the sweets and they seem to lie inside. The
    /// sheaves of "image_richanghuodong_2" go from the small outer ones to the tallest, which comes
    /// last and stands in front.
    /// </summary>
    static readonly EventPicture[] s_days =
    [
        new("image_richanghuodong", Sky, Violet,
            At(32, 32, 1, -12, Line(BrassLight, 5, "M-6 32 L40 32"), Shape(F.Gold, "M36 28 Q54 26 66 12 L66 52 Q54 38 36 36 Z"),
                Shape(F.Blood, "M4 35 L36 35 L36 58 L20 50 L4 58 Z"), Pin(K.Crown, F.Gold, 14, 20, 43), Disc(F.Gold, -8, 32, 4))),
        new("image_richanghuodong_1", Crimson, Amber, Shape(F.Steel, "M17 38 L47 38 L51 63 L13 63 Z"), Block(F.Gold, 13, 42, 38, 5),
            Block(F.Steel, 12, 8, 40, 33, 9), Block(F.Steel, 11, 4, 11, 21, 5), Block(F.Steel, 21, 2, 11, 22, 5),
            Block(F.Steel, 31, 2, 11, 22, 5), Block(F.Steel, 41, 5, 11, 20, 5), Block(F.Steel, 10, 24, 30, 11, 5)),
        new("image_richanghuodong_2", Parchment, Violet, Shape(F.Blood, "M-2 62 L-2 22 L32 -2 L66 22 L66 62 Z"),
            Block(F.Wood, 16, 24, 32, 38), Trace(Vellum, 2, "M16 24 L48 62 M48 24 L16 62"), Sheaf(10, 60, 32), Sheaf(54, 60, 32),
            Sheaf(22, 61, 40), Sheaf(43, 61, 40), Sheaf(32, 62, 50)),
        new("image_richanghuodong_3", Meadow, Teal, Troop(3, Sky)),
        new("image_richanghuodong_4", Wood, Stone, Block(F.Wood, 26, 40, 12, 24),
            Shape(F.Paper, "M8 2 L55 0 L57 30 L54 55 L34 53 L9 56 Z"),
            Tint(Grape, "M32 10 Q42 10 42 21 Q42 28 38 31 Q50 34 51 47 L13 47 Q14 34 26 31 Q22 28 22 21 Q22 10 32 10 Z"),
            Pin(K.Help, F.Gold, 17, 32, 24), Disc(F.Steel, 32, 4, 2.2f)),
        new("image_richanghuodong_6", Meadow, Snow, Tint(Sand, "M12 66 L52 66 L70 44 L40 44 Z"), Vessel(V.Boot, F.Leather, 44, 15, 32),
            Vessel(V.Boot, F.Leather, 46, 46, 40)),
        new("image_richanghuodong_7", Teal, Violet, At(20, 32, 0.95f, -14, Card(K.CardsHeart, F.Blood)),
            At(44, 33, 0.95f, 12, Card(K.CardsSpade, s_ink)), Line(Leaf.Tone(-0.2f), 3, "M4 58 L48 18"),
            Shape(F.Leaf, "M18 46 Q18 32 28 36 Q28 44 18 46 Z"), Rose(50, 15, 26)),
        new("image_richanghuodong_8", Iron, Sand, Block(F.Blood, 4, 30, 56, 30, 3), Pin(K.Candy, F.Magic, 22, 15, 24),
            Pin(K.Candy, F.Water, 24, 32, 20), Pin(K.Candy, F.Leaf, 22, 49, 24), Block(F.Blood, 4, 34, 56, 27, 3),
            Block(F.Cream, 28, 34, 8, 27, 0), Shape(F.Cream, "M32 46 Q16 32 13 42 Q15 54 32 46 Z M32 46 Q48 32 51 42 Q49 54 32 46 Z")),
        new("image_richanghuodong_9", Glow, Tile, Hourglass(F.Wood)),
        new("image_duihuanshangdian", Plum, Snow, Wreath(F.Leaf, radius: 26), Disc(F.Gold, 32, 32, 21), Disc(F.Gold, 32, 32, 17),
            Pin(K.Star, F.Cream, 25)),
        new("event_kingdom_1", Snow, Tile, Shape(F.Blood, "M6 24 L58 24 L54 58 Q32 68 10 58 Z"),
            Trace(BrassLight, 2, "M7 29 L18 59 L28 31 L38 62 L48 31 L54 56"), Oval(F.Cream, 32, 24, 27, 9),
            Line(Wood, 3.5f, "M4 2 L42 22 M60 2 L22 22"), Disc(F.Cloth, 43, 22, 3.6f), Disc(F.Cloth, 21, 22, 3.6f)),
        new("event_kingdom_2", Grape, Snow, Shine(Glow, 47, 20, 44), Shape(F.Stone, "M2 62 L2 34 Q15 20 28 34 L28 62 Z"),
            Pin(K.RomanNumeral5, s_ink, 22, 15, 44), Line(Iron.Tone(-0.3f), 3.5f, "M48 62 L48 32"),
            Shape(F.Gold, "M38 10 L58 10 L54 34 L42 34 Z"), Shape(new(Vellum, Glow), "M42 13 L54 13 L51 31 L45 31 Z"),
            Shape(s_ink, "M34 11 L48 0 L62 11 Z")),
        new("event_kingdom_3", Snow, Sand, House(B.Warehouse, 0.66f), Sack(-4, 62, 20), Sack(8, 62, 20), Sack(2, 48, 20),
            Sack(56, 62, 20), Sack(68, 62, 20), Sack(62, 48, 20), Sack(63, 34, 18), Sack(1, 34, 18)),
    ];

    /// <summary>
    /// A row gets its fair by standing in this table, for Pictures sets IsFeast on a copy of each;
    /// the rows here stay unmarked. The fair shows when a picture is higher than half its width. At
    /// 560 by 170 it doesn't, as 170 is below 280; at 560 by 300 it does, and the subject keeps the
    /// lower 0.55 of the height, 165. It is painted after the tents, so wide pieces run in front of
    /// them: the roofs in "bg_LANTERNS" reach from -140 to 204, 172 to either side of x 32.
    /// </summary>
    static readonly EventPicture[] s_feasts =
    [
        new("bg_EASTER", Sky, Plum, Tulip(10, 16, F.Gold), Tulip(54, 16, F.Magic), Tulip(32, 3, F.Blood)),
        new("bg_HEARTS", Crimson, Snow, Pin(K.Heart, F.Wood, 72, 32, 33),
            Trace(Vellum, 2.4f, "M32 55 Q4 34 9 20 Q16 8 28 15 L32 20 L36 15 Q48 8 55 20 Q60 34 32 55"),
            Pin(K.Heart, F.Blood, 20, 32, 30), Disc(s_white, 18, 24, 2), Disc(s_white, 46, 24, 2), Disc(s_white, 32, 46, 2)),
        new("bg_LANTERNS", Ink, Tile,
            Tint(Ink,
                "M-140 66 L-140 52 L-116 40 L-92 52 L-80 52 L-58 38 L-36 52 L-30 52 L-10 40 L8 54 L56 54 L76 40 L96 52 L102 50 L122 38 "
                    + "L144 52 L156 52 L180 40 L204 52 L204 66 Z"), Shine(Amber, 32, 28, 52), Trace(Brass, 1.5f, "M32 -10 L32 6"),
            Oval(F.Blood, 32, 29, 25, 20), Trace(Glow.Fade(0.8f), 1.5f, "M32 10 L32 48 M20 12 Q10 29 20 46 M44 12 Q54 29 44 46"),
            Block(F.Gold, 22, 5, 20, 6), Block(F.Gold, 22, 47, 20, 6), Trace(Amber, 2, "M28 54 L27 64 M32 54 L32 66 M36 54 L37 64")),
        new("bg_HARVEST", Straw, Dune, Oval(F.Copper, 10, 40, 14, 19), Oval(F.Copper, 54, 40, 14, 19), Oval(F.Copper, 20, 40, 14, 22),
            Oval(F.Copper, 44, 40, 14, 22), Oval(F.Copper, 32, 40, 12, 23), Shape(F.Leaf, "M28 20 Q28 8 22 2 L31 0 Q36 8 36 20 Z"),
            Shape(F.Leaf, "M36 17 Q46 4 60 10 Q54 22 36 17 Z")),
        new("bg_theme", Snow, Violet, Ribbons(), Line(Vellum, 4, "M32 62 L32 2"), Wreath(F.Leaf, 32, 8, 7), Disc(F.Gold, 32, 1, 3)),
        new("SpecialEvents_1", Forest, Snow, Vessel(V.Flask, F.Water, 64)),
        new("SpecialEvents_2", Earth, Leaf, Line(Wood, 3.5f, "M-16 24 L80 10"), Shape(F.Steel, "M78 5 L95 8 L80 15 Z"),
            Line(Umber, 2, "M12 20 L12 30 M50 14 L50 26"), Vessel(V.Sack, F.Cloth, 40, 12, 42), Vessel(V.Sack, F.Cloth, 40, 50, 38)),
        new("image_ziyuandafangsong", Amber, Leaf, Sheaf(3, 58, 42), Vessel(V.Ore, F.Copper, 40, 64, 40),
            Made(k => k.Logs(0, 0, 1.15f), 1, 28, 58)),
        new("bg_festival_SUNFIRE", Rock, Meadow, Flame(32, 58, 62),
            Line(Wood, 6, "M8 60 L54 52 M56 60 L10 52"), Line(Wood.Tone(0.2f), 6, "M14 62 L50 62")),
        new("bg_festival_STARFROST", Slate, Snow, Made(k => k.Pine(0, 0, 1.62f, snow: true), 1, 32, 60), Pin(K.Star, F.Gold, 18, 32, 4),
            Pin(K.Star, F.Gold, 9, 24, 30), Pin(K.Star, F.Blood, 9, 39, 36), Pin(K.Star, F.Gold, 10, 30, 48),
            Pin(K.Star, F.Water, 9, 45, 50), Pin(K.Star, F.Blood, 8, 18, 49)),
        new("event_eggs", Leaf, Sky, Thing("easter_nest", 72, 32, 30)),
        new("event_autumn", Umber, Teal, Pin(K.Rake, F.Copper, 62, 48, 26, 180), Thing("leaf_heap", 56, 26, 36)),
        new("alchemist_fair", Violet, Plum, Shine(Glow, 32, 8, 44), Line(Iron.Tone(-0.4f), 5, "M14 52 L8 62 M50 52 L56 62"),
            Shape(s_ink, "M2 20 Q-12 38 4 52 Q14 62 32 62 Q50 62 60 52 Q76 38 62 20 Z"), Oval(F.Steel, 32, 20, 33, 9),
            Oval(F.Cream, 32, 20, 27, 6), Pin(K.Cupcake, F.Blood, 21, 16, 11), Pin(K.Cupcake, F.Magic, 21, 48, 11),
            Pin(K.Cupcake, F.Gold, 23, 32, 10),
            Pin(K.StarFourPoints, F.Gold, 20, 32, 43)),
    ];

    /// <summary>
    /// The roses of "event_roses" come from a function that gets a place and its index i, and makes
    /// those with i of 2, 5, 8 and so on cream, the others red. In "event_diamonds" the outline is
    /// painted first and the facets over it reuse its corners, such as 14 6, 66 24 and 32 62;
    /// whoever moves a corner must move it in the facets as well, or the stone comes apart. In
    /// "event_pairs" the two pieces with the same icon lie across from each other, and the other
    /// two are given null in its place.
    /// </summary>
    static readonly EventPicture[] s_games =
    [
        new("bj_jiudiankuanghuan", Plum, Violet, Block(F.Cloth, -8, 0, 80, 62), Trace(Umber, 3, "M-4 2 L-4 60 M68 2 L68 60"),
            Arch(F.Stone, new(Glow, Amber), 12, 40), Shape(F.Wood, "M19 28 L3 22 L3 66 L19 61 Z"),
            Shape(F.Wood, "M45 28 L61 22 L61 66 L45 61 Z"), Shine(Glow, 32, 40, 34), Line(Iron, 2, "M71 6 L88 6"),
            Block(F.Wood, 73, 10, 17, 18, 3), Pin(K.GlassMug, F.Gold, 14, 81.5f, 19)),
        new("bj_fengkuangwakuang", Amber, Rock, Oval(F.Cloth, 32, 46, 46, 17), Oval(s_ink, 32, 46, 36, 12),
            Line(Wood, 3.5f, "M20 52 L26 2 M40 54 L44 2"),
            Line(Wood, 2.5f, "M26 10 L43 10 M25 19 L43 19 M24 28 L42 28 M23 37 L42 37 M22 46 L41 46"),
            Pin(K.Shovel, F.Steel, 36, 74, 36, 20)),
        new("img_lianheyunyingguanggao1", Sky, Sky, Trace(Umber, 1.5f, "M14 26 L20 46 M50 26 L44 46 M32 32 L32 46"),
            Disc(F.Blood, 32, 17, 20), Oval(F.Cream, 32, 17, 12, 20), Oval(F.Blood, 32, 17, 4.5f, 20),
            Shape(F.Wood, "M8 44 L56 44 Q52 60 40 61 L22 61 Q12 58 8 44 Z"), Cloud(-12, 48, 30), Cloud(78, 34, 34)),
        new("img_lianheyunyingguanggao2", Heather, Snow, Tint(Glow.Fade(0.6f), "M32 10 L190 -30 L190 46 Z M32 10 L-126 -30 L-126 46 Z"),
            Shape(F.Cream, "M23 18 L41 18 L46 62 L18 62 Z"),
            Shape(F.Blood, "M22 26 L42 26 L43 36 L21 36 Z M20 46 L44 46 L45 56 L19 56 Z"), Block(new(Vellum, Glow), 24, 6, 16, 11),
            Shape(F.Blood, "M20 7 L32 -4 L44 7 Z"), Block(F.Steel, 19, 16, 26, 4), Cloud(6, 56, 34), Cloud(60, 55, 38)),
        new("event_roses", Straw, Water, HeartOf(22, (x, y, i) => Rose(x, y, 16, i % 3 == 2 ? F.Cream : F.Blood))),
        new("event_links", Teal, Grass, Links()),
        new("event_lucky", Glow, Plum, Pin(K.Clover, F.Leaf, 74, 32, 32)),
        new("event_clearance", Teal, Snow,
            At(14, 32, 1, -10, Shape(F.Gold, "M8 18 L22 4 L44 4 L38 14 L45 23 L37 32 L45 41 L38 50 L44 60 L22 60 L8 46 Z"),
                Disc(s_ink, 19, 32, 4)),
            At(50, 32, 1, 9, Shape(F.Gold, "M22 4 L56 4 L56 60 L22 60 L16 50 L23 41 L15 32 L23 23 L16 14 Z"),
                Pin(K.Percent, F.Blood, 30, 39, 32))),
        new("event_star", Ink, Water, Shine(Glow.Fade(0.7f), 42, 38, 40), Tint(Vellum.Fade(0.7f), "M-40 -14 L44 22 L30 48 Z"),
            Tint(Glow.Fade(0.8f), "M-16 -4 L40 28 L32 40 Z"), Pin(K.Star, F.Gold, 54, 42, 36, 14)),
        new("event_jungle", Snow, Meadow, Figure("totem", 62), Fern(-2, -1), Fern(66, 1), Fern(10, -1), Fern(56, 1)),
        new("event_minerals", Umber, Amber, Vessel(V.Ore, F.Gold, 60, 30, 36), Pin(K.Pickaxe, F.Steel, 50, 52, 20)),
        new("event_divination", Violet, Snow, Thing("tarot_back", 50, 10, 34, -20), Thing("tarot_back", 50, 54, 34, 20),
            Thing("tarot_back", 54, 32, 29)),
        new("event_fate", Sky, Teal, Pin(K.Dice5, s_white, 46, 14, 38, -14), Pin(K.Dice3, F.Blood, 46, 50, 26, 12)),
        new("event_pairs", Tile, Teal, Piece(2, 2, null), Piece(34, 2, K.FruitCherries), Piece(2, 33, K.FruitCherries),
            Piece(34, 33, null)),
        new("event_journey", Heather, Plum, House(B.PortalGate, 0.62f, 32, 50), Shine(Violet.Tone(0.4f).Fade(0.7f), 32, 28, 34)),
        new("event_plenty", Grass, Earth, Vessel(V.Horn, F.Cloth, 56, 48, 30, 0), Pin(K.FoodApple, F.Blood, 26, 6, 44),
            Pin(K.FruitGrapes, F.Magic, 28, 20, 28), Pin(K.Corn, F.Gold, 28, 28, 48), Pin(K.FruitPear, F.Leaf, 24, 2, 24)),
        new("event_diamonds", Snow, Sky, Shine(s_white.Light, 32, 28, 50), Shape(F.Water, "M14 6 L50 6 L66 24 L32 62 L-2 24 Z"),
            Shape(new(Snow, Sky.Tone(0.4f)), "M14 6 L22 24 L-2 24 Z M50 6 L42 24 L66 24 Z M22 24 L32 6 L42 24 Z"),
            Shape(new(Sky.Tone(0.6f), Sky), "M22 24 L42 24 L32 62 Z")),
        new("event_move", Water, Water, Line(Wood, 3, "M32 50 L32 -2"),
            Shape(F.Cream, "M8 4 Q32 12 56 4 Q64 22 58 40 Q32 32 6 40 Q0 20 8 4 Z"), Pin(K.Compass, F.Blood, 20, 32, 22),
            Shape(F.Blood, "M32 -3 L48 0 L32 4 Z"), Shape(F.Wood, "M-4 42 L10 47 L54 47 L70 40 Q64 62 48 62 L16 62 Q2 60 -4 42 Z"),
            Trace(Snow.Fade(0.8f), 2.5f, "M-14 63 Q-4 57 6 63 Q16 68 26 63 Q36 58 46 63 Q56 68 66 62 Q74 58 80 62")),
        new("event_cart", Parchment, Sand, Flip(Made(k => k.Cart(0, 0, Straw, 1.6f), 1, 34, 60)),
            Made(k => k.Horse(0, 0, Wood, Sky), 1.05f, -16, 60), Sack(23, 38, 19), Sack(37, 38, 19),
            Pin(K.ShieldStar, F.Water, 16, 30, 48)),
        new("event_pioneers", Vellum, Grass, Line(Wood, 3, "M32 50 L32 -2"),
            Shape(F.Leaf, "M33 0 Q46 -4 56 2 Q64 5 74 0 L70 12 L74 24 Q62 28 54 24 Q44 19 33 24 Z"), Pin(K.Compass, F.Cream, 16, 50, 12),
            Made(k => k.Rock(0, 0, 2.2f), 1, 32, 58)),
    ];

    /// <summary>
    /// The steps in "event_faithful" are blocks 88, 68 and 48 wide that begin at x -12, -2 and 8,
    /// so their middle stays at 32. Each is 10 high but stands 8 above the one before, and the
    /// overlap of 2 leaves no gap between them. The carpet comes after them, to lie on top. In
    /// "event_funds" the coin goes before the pig, which then covers its lower part. In
    /// "event_letters" seal and crown are inside the At of the envelope and turn with it, while the
    /// key has an angle of its own.
    /// </summary>
    static readonly EventPicture[] s_gifts =
    [
        new("event_signin", Glow, Violet, OpenBook(30, 42, 1.05f), Pin(K.Feather, F.Water, 42, 54, 20)),
        new("event_vip", Violet, Water,
            Shape(F.Gold, "M12 4 L52 4 Q54 34 36 38 L35 50 Q48 52 50 61 L14 61 Q16 52 29 50 L28 38 Q10 34 12 4 Z"),
            Oval(F.Blood, 32, 5, 19, 4.5f), Disc(F.Blood, 32, 22, 4.5f), Disc(F.Water, 20, 20, 3.5f), Disc(F.Water, 44, 20, 3.5f)),
        new("event_chests", Wood, Forest, Vessel(V.Chest, F.Leather, 44, -8, 42), Vessel(V.Chest, F.Gold, 44, 72, 42),
            Vessel(V.Chest, F.Steel, 50, 32, 38)),
        new("event_growth", Snow, Teal, Line(Leaf.Tone(-0.2f), 4, "M32 50 Q30 30 32 12"),
            Shape(F.Leaf, "M32 26 Q6 26 6 4 Q30 4 32 26 Z M32 18 Q34 -4 60 -4 Q58 20 32 18 Z"), Heap(F.Gold, 32, 66, 5)),
        new("event_funds", Forest, Violet, Disc(F.Gold, 32, 5, 8), Pin(K.PiggyBank, new(Tile.Tone(0.5f), Tile), 66, 32, 36)),
        new("event_letters", Sky, Heather,
            At(26, 30, 1, -7, Block(F.Cream, 0, 10, 64, 42, 2), Trace(Umber, 2, "M2 12 L32 36 L62 12"), Disc(F.Blood, 32, 36, 8),
                Pin(K.Crown, F.Blood, 9, 32, 36)), Pin(K.Key, F.Gold, 44, 60, 48, -20)),
        new("event_welcome", Snow, Grass, Made(k => k.WallTower(), 0.9f, 0, 56), Made(k => k.WallTower(), 0.9f, 64, 56),
            Arch(F.Stone, new(Snow, Sky), 10, 44), Shape(F.Wood, "M17 26 L4 18 L4 66 L17 61 Z M47 26 L60 18 L60 66 L47 61 Z"),
            Tint(Dune, "M20 61 L44 61 L30 44 Z")),
        new("event_faithful", Rock, Snow, Tint(Vellum.Fade(0.5f), "M14 -10 L50 -10 L66 46 L-2 46 Z"), Block(F.Stone, -12, 54, 88, 10),
            Block(F.Stone, -2, 46, 68, 10), Block(F.Stone, 8, 38, 48, 10), Shape(F.Blood, "M22 38 L42 38 L46 64 L18 64 Z")),
        new("event_phone", Parchment, Plum,
            Shape(F.Steel, "M-8 38 L14 30 Q20 12 38 14 Q46 2 58 8 L68 14 L58 18 Q58 44 36 48 Q20 50 8 44 Z"),
            Shape(F.Steel, "M14 30 Q10 4 -14 -3 Q-10 18 0 26 Q8 34 40 30 Q38 14 14 30 Z"), Disc(s_ink, 54, 12, 1.6f),
            Line(Tile, 1.5f, "M34 48 L34 54"), Block(F.Cream, 22, 52, 24, 11, 2), Disc(F.Blood, 34, 57, 3)),
        new("event_points", Earth, Violet, Pin(K.ScaleBalance, F.Gold, 74, 32, 32)),
        new("event_return", Grape, Plum, Block(F.Wood, 28, -2, 46, 64, 2), Block(new(Glow, Amber), 36, 6, 30, 36, 2),
            Line(Wood, 2.5f, "M51 6 L51 42 M36 24 L66 24"), Shine(Glow, 50, 24, 50), Figure("poacher", 52, 8)),
        new("event_rebate", Grape, Dune, Vessel(V.Sack, F.Leather, 50, 16, 32, 62), Coins(F.Gold, 46, 50, 3), Coins(F.Gold, 60, 58, 4),
            Coins(F.Gold, 44, 60, 2), Coins(F.Gold, 76, 61, 1)),
        new("bg_battleSeason_1", Amber, Violet, Line(Wood, 3, "M56 62 L56 -4"), Shape(F.Blood, "M57 -2 L90 2 L84 12 L90 24 L57 26 Z"),
            Pin(K.Castle, F.Gold, 16, 70, 12), Figure("warden", x: 30)),
    ];

    /// <summary>
    /// Parts set upon a building repeat its height, and nothing ties the numbers together. In
    /// "image_huihuang" the box is 56 high, and its crenels and flag are put at 56; in
    /// "event_rebuild_4" the tower is 24 high and has no crown, since the cone of its roof begins
    /// at 24. Change one and the other floats or sinks in. The fallen column in "ancient_scene" is
    /// drawn upright like the standing one, then made smaller and turned by At. In
    /// "event_rebuild_5" the middle tower is larger and comes last, before its neighbours.
    /// </summary>
    static readonly EventPicture[] s_ancient =
    [
        new("ancient_scene", Crimson, Forest, Shape(s_white, "M18 60 L18 18 L26 12 L30 18 L38 6 L46 14 L46 60 Z"),
            Trace(Rock, 1.6f, "M25 18 L25 52 M32 18 L32 52 M39 12 L39 52"), Block(s_white, 11, 52, 42, 10),
            At(74, 52, 0.8f, 78, Block(s_white, 18, 14, 28, 34), Trace(Rock, 1.6f, "M25 16 L25 46 M32 16 L32 46 M39 16 L39 46"),
                Block(s_white, 12, 6, 40, 9))),
        new("ancient_card_1", Straw, Umber, Shape(F.Stone, "M22 42 L42 42 L46 63 L18 63 Z"), Oval(F.Stone, 32, 38, 40, 15),
            Oval(F.Cream, 32, 36, 34, 11),
            Trace(Umber, 1.6f, "M32 27 L32 30 M32 43 L32 46 M1 36 L6 36 M58 36 L63 36 M10 29 L14 31 M54 29 L50 31 M10 43 L14 41"),
            Tint(Ink.Fade(0.4f), "M32 36 L60 40 L34 39 Z"), Shape(F.Gold, "M30 38 L34 2 L40 37 Z")),
        new("ancient_card_2", Iron, Snow, Line(Wood, 4, "M32 64 L32 30"),
            Shape(F.Blood, "M8 18 Q14 -8 38 -6 Q56 -4 58 14 L50 12 Q46 4 34 6 Q22 6 18 20 Z"),
            Shape(F.Gold, "M14 44 L14 24 Q16 6 34 6 Q52 8 52 26 L52 44 L44 48 L44 30 L32 27 L30 32 L24 32 L24 48 Z"),
            Trace(Umber, 1.4f, "M18 22 Q34 16 48 22")),
        new("ancient_card_3", Sand, Water, Line(Wood, 5, "M10 62 L22 4 L62 8 M34 62 L22 4"), Line(Wood, 3, "M14 42 L30 42"),
            Line(Straw, 1.6f, "M60 8 L60 30 M60 30 L50 38 M60 30 L70 38"), Block(F.Stone, 46, 37, 29, 18, 2)),
        new("ancient_card_4", Forest, Straw, Shape(F.Stone, "M8 62 L8 18 Q8 0 32 0 Q56 0 56 18 L56 62 Z"),
            Pin(K.Star, F.Gold, 13, 32, 11),
            Trace(Ink.Fade(0.75f), 1.8f,
                "M16 22 L30 22 M35 22 L48 22 M16 29 L26 29 M31 29 L48 29 M16 36 L34 36 M39 36 L48 36 M16 43 L28 43 M33 43 L48 43 M16 50 "
                    + "L32 50 M37 50 L46 50")),
        new("ancient_card_5", Slate, Violet, Line(Tile.Tone(-0.1f), 4, "M24 12 Q8 14 14 28 M40 12 Q56 14 50 28"),
            Shape(F.Copper, "M24 2 L40 2 L38 16 Q54 24 50 40 Q46 54 38 62 L26 62 Q18 54 14 40 Q10 24 26 16 Z"),
            Trace(Ink, 1.8f, "M13 31 L18 26 L23 31 L28 26 L33 31 L38 26 L43 31 L48 26 L51 30"), Block(F.Copper, 20, 0, 24, 5, 2),
            Coins(F.Gold, 6, 61, 3), Coins(F.Gold, 60, 61, 4)),
        new("ancient_card_6", Leaf, Plum, Cushion(F.Magic), Shape(F.Blood, "M20 0 L32 4 L44 0 L39 26 L25 26 Z"), Disc(F.Gold, 32, 34, 14),
            Pin(K.Star, F.Cream, 16, 32, 34)),
        new("ancient_stall", Amber, Water, Arch(F.Stone, new(Sky.Tone(0.5f), Dune), -6, 76),
            Shape(F.Blood, "M2 48 L62 48 L76 64 L-12 64 Z"), Trace(BrassLight, 1.8f, "M5 51 L59 51 L69 61 L-5 61 Z"),
            Pin(K.OilLamp, F.Gold, 20, 14, 42), Vessel(V.Flask, F.Magic, 22, 32, 42), Vessel(V.Orb, F.Jade, 22, 50, 43)),
        new("image_chongjian", Stone, Tile, Tint(Water, "M-140 68 L204 68 L204 56 L-140 56 Z"),
            Shape(F.Stone, "M-34 24 L44 24 L40 30 L46 36 L38 36 Q20 34 18 62 L4 62 Q2 36 -16 36 Q-30 38 -32 62 L-42 62 L-42 24 Z"),
            Line(Wood, 3, "M44 26 L72 26 M60 26 L60 62 M72 26 L72 62 M60 44 L72 44"), Block(F.Stone, 76, 48, 14, 10)),
        new("image_huihuang", Water, Amber,
            Made(
                k => k.Box(0, 0, 0, 58, 58, 56, Surface.Masonry, w => w.Windows(2, 16, 6, 12),
                    w => w.Windows(2, 16, 6, 12)).Crenels(0, 0, 56, 58, 58).Flag(0, 0, 56, 22, Crimson),
                0.66f, 32, 46)),
        new("event_rebuild_4", Rock, Teal, Line(Wood, 4, "M14 44 L12 62 M50 44 L52 62 M26 46 L25 63 M38 46 L39 63"),
            Made(
                k => k.Tower(0, 0, 0, 26, 24, new(Plaster, Pattern.Plank), crown: false, windows: 0).Cone(0, 0, 24, 32, 34, Surface.Straw),
                0.95f, 32, 44), Block(F.Wood, 27, 27, 10, 14)),
        new("event_rebuild_5", Slate, Straw, SlimTower(6, 0.85f, Violet), SlimTower(58, 0.85f, Violet), SlimTower(32, 1, Violet)),
        new("event_rebuild_6", Heather, Teal, Shine(Glow, 32, 20, 56), Block(s_white, 0, 42, 64, 20), Arch(s_white, s_ink, 25, 14),
            Shape(F.Gold, "M4 42 Q-2 10 32 2 Q66 10 60 42 Z"),
            Trace(Umber.Fade(0.6f), 1.4f, "M32 4 L32 41 M22 8 Q12 24 16 41 M42 8 Q52 24 48 41"), Line(BrassLight, 2, "M32 2 L32 -6"),
            Tint(s_ink.Light, "M27 62 L27 50 Q32 44 37 50 L37 62 Z")),
    ];

    /// <summary>
    /// Mind the order of numbers: Pin and Vessel take the size before the place, Disc and Wreath
    /// after it. In "empire_ranks" the first wreath has 4, 28, 24 and its numeral 30, 4, 28, yet
    /// both are centred on 4, 28. The long path in "empire_market" is split between the two numbers
    /// of a point, so the space before the closing quote must stay: without it 27 and 12 would be
    /// read as 2712. The open and the closed gate, "img_rukoukaiqi" and "img_rukouweikaiqi", have
    /// an arch of the same measures, 6 and 52.
    /// </summary>
    static readonly EventPicture[] s_rulers =
    [
        new("empire_war", Ink, Plum, Made(k => k.Tower(0, 0, 0, 22, 66, Surface.Masonry, windows: 2), 0.78f, 32, 56), Flame(32, 18, 22),
            Flame(22, 34, 15), Flame(44, 44, 18), Flame(16, 60, 18)),
        new("empire_emperors", Rock, Amber, Shape(s_white, "M20 54 L44 54 L48 63 L16 63 Z"),
            Shape(s_white, "M6 54 Q6 40 24 38 L24 30 Q16 24 17 14 Q20 0 33 0 Q48 2 47 16 L50 22 L46 24 Q46 33 39 33 L39 38 Q58 40 58 54 Z"),
            Shape(F.Gold, "M16 14 Q24 2 48 8 L48 13 Q28 8 18 19 Z"), Disc(F.Leaf, 18, 14, 3.5f), Disc(F.Leaf, 24, 9, 3.5f),
            Disc(F.Leaf, 31, 7, 3.5f), Disc(F.Leaf, 39, 7, 3.5f), Trace(Rock, 1.4f, "M40 19 L44 19")),
        new("empire_market", Plum, Crimson, Vessel(V.Chest, F.Blood, 44, 32, 46),
            At(32, 30, 0.8f, 0,
                Shape(F.Gold,
                    "M32 4 L38 7 L37 12 Q52 12 66 -4 Q68 16 56 24 Q46 31 40 29 L37 36 L27 36 L24 29 Q18 31 8 24 Q-4 16 -2 -4 Q12 12 27 "
                        + "12 Q26 5 32 4 Z"), Trace(Umber, 1.4f, "M10 12 L22 20 M8 18 L22 25 M54 12 L42 20 M56 18 L42 25"))),
        new("empire_ranks", Glow, Meadow, Wreath(F.Gold, 4, 28, 24), Wreath(F.Steel, 48, 36, 17), Wreath(F.Copper, 80, 43, 11),
            Pin(K.Numeric1, F.Gold, 30, 4, 28), Pin(K.Numeric2, F.Steel, 22, 48, 36), Pin(K.Numeric3, F.Copper, 16, 80, 43)),
        new("img_rukoukaiqi", Amber, Tile, Arch(F.Stone, new(Vellum, Sky), 6, 52), Shape(F.Wood, "M14 50 L50 50 L62 66 L2 66 Z"),
            Trace(Umber, 1.5f, "M22 50 L14 66 M32 50 L32 66 M42 50 L50 66"), Line(Iron, 1.2f, "M14 26 L3 63 M50 26 L61 63")),
        new("img_rukouweikaiqi", Slate, Ink, Arch(F.Stone, s_ink, 6, 52), Block(F.Wood, 13, 12, 38, 46, 2),
            Trace(Umber, 1.8f, "M22 12 L22 58 M32 12 L32 58 M42 12 L42 58"), Block(F.Steel, 13, 20, 38, 5), Block(F.Steel, 13, 44, 38, 5),
            Pin(K.Lock, F.Gold, 20, 32, 35)),
        new("event_empire_titles", Crimson, Violet, Cushion(F.Blood), Disc(F.Gold, 32, 30, 18), Block(F.Jade, 13, 27, 38, 6),
            Block(F.Jade, 29, 12, 6, 16), Line(BrassLight, 3, "M32 11 L32 -1 M26 4 L38 4")),
        new("image_wangguotouxian", Sand, Plum, Shape(F.Blood, "M14 60 L14 12 L22 2 L32 8 L42 2 L50 12 L50 60 Z"),
            Trace(BrassLight, 2.4f, "M14 58 L14 12 L22 2 L32 8 L42 2 L50 12 L50 58"), Pin(K.Crown, F.Gold, 18, 32, 20),
            Block(F.Gold, 8, 34, 9, 28, 3), Block(F.Gold, 47, 34, 9, 28, 3), Block(F.Magic, 15, 42, 34, 10, 3),
            Block(F.Gold, 14, 50, 36, 13, 1)),
        new("image_shengzhutouxian", Umber, Plum, Block(s_white, 2, 50, 60, 12), Block(s_white, 10, 34, 44, 18),
            Block(s_white, 4, 28, 56, 8), Flame(32, 30, 38)),
        new("court_knights", Vellum, Snow, Table()),
        new("court_gifts", Water, Grass, Shine(Glow, 32, 16, 54), Vessel(V.OpenChest, F.Blood, 68, 32, 29),
            Pin(K.DiamondStone, F.Water, 16, 20, 20), Disc(F.Gold, 32, 20, 6), Pin(K.Crown, F.Gold, 18, 44, 18)),
        new("court_vote", Water, Vellum, Shape(F.Water, "M16 18 L48 18 Q62 34 46 54 L44 62 L20 62 L18 54 Q2 34 16 18 Z"),
            Line(Sky, 3.5f, "M14 24 Q2 26 8 38 M50 24 Q62 26 56 38"),
            At(34, 8, 0.45f, 14, Block(F.Paper, 12, -4, 40, 50), Pin(K.CheckBold, F.Leaf, 34, 32, 18)), Oval(F.Gold, 32, 19, 19, 4),
            Trace(BrassLight, 2, "M9 38 Q32 46 55 38")),
    ];

    /// <summary>
    /// The portraits of "lover_home_lovers" are centred by hand. The left panel begins at x -11 and
    /// is 41 wide, so its middle is 9.5, where the bust stands; the right one begins at 34, which
    /// gives 54.5. Both panels end at y 57, just below the busts' 56.5. A panel that is moved or
    /// widened needs its bust moved too. In "lover_home_street" the arch and its roses share one
    /// At, so they shrink together by 0.78, and roses with an index of 1, 4, 7 and so on are cream.
    /// </summary>
    static readonly EventPicture[] s_lovers =
    [
        new("lover_home_lovers", Vellum, Straw, Block(F.Gold, -16, 0, 96, 62, 3), Block(F.Blood, -11, 5, 41, 52, 1),
            Block(F.Water, 34, 5, 41, 52, 1), Bust("nvzhujue", 48, 9.5f, 56.5f), Bust("nanzhujue", 48, 54.5f, 56.5f, true),
            Pin(K.Heart, F.Blood, 16, 32, 52)),
        new("lover_home_children", Sky, Meadow, Figure("youth2_b1", x: 28), Line(Wood.Tone(0.3f), 4, "M50 48 L62 12"),
            Line(Wood.Tone(0.1f), 3, "M46 38 L60 43")),
        new("lover_home_married", Vellum, Violet, Line(Crimson, 4, "M-18 20 Q4 0 32 14 Q60 0 82 20"), Ring(20, 38, F.Gold),
            Ring(45, 38, F.Steel), Pin(K.DiamondStone, F.Water, 15, 45, 16)),
        new("lover_home_street", Vellum, Meadow, House(B.Cottage, 0.56f, -2, 44), House(B.House, 0.56f, 70, 44),
            Tint(Dune, "M26 54 L40 54 L54 68 L12 68 Z"),
            At(33, 38, 0.78f, 0, Line(Leaf.Tone(-0.3f), 4, "M5 62 L5 40 Q5 5 32 5 Q59 5 59 40 L59 62"),
                ArchOf(11, (x, y, i) => Rose(x, y, 13, i % 3 == 1 ? F.Cream : F.Blood)), Rose(5, 56, 13), Rose(59, 56, 13))),
    ];

    /// <summary>All of them, in the order of the calendar.</summary>
    public static IEnumerable<EventPicture> Pictures =>
        s_contests.Concat(s_races).Concat(s_days).Concat(s_feasts.Select(static feast => feast with { IsFeast = true }))
            .Concat(s_games).Concat(s_gifts).Concat(s_ancient).Concat(s_rulers).Concat(s_lovers);

    /// <summary>
    /// Hands the book two kinds of entry: the rows of the tables under their fixed names, and one
    /// pattern for names that spell out their own picture. They don't get in each other's way, as
    /// no name in the tables contains "head". Nothing is painted here. A Recipe carries the size
    /// and the method that paints, and that method reads the colours and pieces from its record. A
    /// new picture therefore needs a row in a table that Pictures joins, and no change here.
    /// </summary>
    public void Add(SpriteBook.Writer book)
    {
        // Pictures is put together anew whenever it is read, and the copies of the feasts are made
        // while the loop runs. That is why the loop goes through it and not through the tables
        // themselves: rows taken straight from s_feasts would lack their mark and never show the
        // fair.
        foreach (var picture in Pictures)
            book.Add(picture.Name, picture.Recipe);
        // Case tells the parts of a name from each other, since \w also matches an underscore:
        // colours begin with a capital, figures with a small letter. "head48_Plum_Meadow_wolf"
        // gives 48, Plum, Meadow and wolf. "head_Sky_Snow_lair_model5" has no height, and its last
        // group keeps the underscore of "lair_model5". A height is two digits or absent, so
        // "head5_" and "head100_" don't fit. Alone wants sky, ground, figure and height, hence the
        // groups go in as 2, 3, 4 and 1.
        book.AddPattern(@"head(\d\d)?_([A-Z]\w+?)_([A-Z]\w+?)_([a-z]\w+)", static match => Alone(match.Groups[2].Value,
            match.Groups[3].Value, match.Groups[4].Value, match.Groups[1].Value));
    }

    /// <summary>A figure that stands there alone.</summary>
    static SpriteRecipe? Alone(string sky, string ground, string who, string height)
    {
        // A name can fit the pattern and still mean nothing, as with a colour that the palette
        // doesn't have. Then the answer is null and no recipe is made. The tests run from left to
        // right and stop at the first that fails; past them both colours are known to have a
        // value. The figure is looked up just to learn whether it exists, because the piece below
        // is made from its name.
        if (Palette.Find(sky) is not { } light || Palette.Find(ground) is not { } land || FigureTable.Find(who) is null)
            return null;
        // Without digits in the name, the figure gets the height that the piece has by default, as
        // the rows that give none do. The test must come before the parsing, since int.Parse
        // throws on a text without a number. The pattern allows two digits, so a height can't go
        // beyond 99.
        var figure = height == "" ? Figure(who) : Figure(who, int.Parse(height));
        // The record serves here as a painter and isn't kept in a table. Its name plays no part:
        // Recipe takes the fixed size and the paint method, which uses the two colours, the
        // subject and IsFeast. As IsFeast isn't set, a lone figure stands on plain land in tall
        // pictures too, without tents or pennants.
        return new EventPicture("", light, land, figure).Recipe;
    }
}
