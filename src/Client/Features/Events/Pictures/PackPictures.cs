/*
 * Registers the pictures of the store's packs with a sprite book. A static table holds the known
 * packs, each as a name, two palette colours and a list of drawing parts that come mostly from
 * SubjectArt. Add hands every row to the book under its exact name, then adds patterns for names
 * that have no row. One pattern goes through Look, which composes a picture around a sprite that
 * the book already has, or gives null; the two others lead back to rows of the table, so those
 * rows must keep their names.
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

/// <summary>The subjects of the store's packs, a row each. None looks like another one or like that of an event.</summary>
public sealed class PackPictures : IRecipes
{
    /// <summary>
    /// Parts go from back to front, so their order within a row matters: in storedvalue_clock_bg
    /// the chest comes first, then a gold disc of radius 15, then a cream one of 11.5 that leaves a
    /// rim of 3.5, and the hands last. Coordinates centre on 32, 32, and parts may reach past 0 and
    /// 64, as the beams and table tops that start at -8 or -10 do. Inside At, the parts keep those
    /// same coordinates and are scaled and tilted together, so a whole card or ticket is tilted
    /// with one number.
    /// </summary>
    public static readonly EventPicture[] All =
    [
        new("storedvalue_supplies_bg", Parchment, Leaf, Made(k => k.Barrel(0, 0, 3.1f), 1, 6, 58),
            Made(k => k.Crate(0, 0, 32), 1, 54, 47), Sack(34, 62, 32)),
        new("storedvalue_speed_bg", Grape, Umber, Wing(), Flip(Wing()), At(32, 32, 0.98f, 0, Hourglass(F.Gold))),
        new("storedvalue_hero_bg", Grape, Teal, Vessel(V.Crystal, F.Jade, 70), Bust("captain", 32, 32, 50)),
        new("storedvalue_forge_bg", Ink, Grass, Shine(Amber, 30, 20, 46), Shape(new(Glow, Tile), "M-14 20 L-4 13 L52 13 L52 25 L-4 25 Z"),
            Block(F.Steel, 51, 8, 6, 22), Block(F.Wood, 57, 15, 20, 8, 3),
            Shape(F.Steel, "M-8 28 L58 28 L58 38 Q44 40 42 50 L52 62 L14 62 L22 50 Q20 42 8 40 Q-4 38 -8 28 Z")),
        new("storedvalue_lord_bg", Violet, Vellum,
            At(32, 35, 0.92f, 35, Line(BrassLight, 5, "M32 22 L32 66"), Disc(F.Gold, 32, 44, 4.5f), Disc(F.Blood, 32, 8, 12),
                Trace(BrassLight, 2.4f, "M20 8 L44 8 M32 -4 L32 20"), Pin(K.Crown, F.Gold, 16, 32, -10))),
        new("storedvalue_builder_bg", Stone, Tile, Pin(K.Hammer, F.Copper, 58, 8, 32),
            At(56, 34, 0.9f, 24, Line(Wood, 6, "M32 40 L32 62"), Line(Iron, 3, "M32 30 L32 40"),
                Shape(F.Steel, "M32 -8 L48 28 L32 34 L16 28 Z"))),
        new("storedvalue_winter_bg", Snow, Slate, Parcel(F.Blood, F.Gold, 26, 18, 46), Parcel(F.Jade, F.Cream, 32, 42, 46),
            Line(Wood, 4, "M-4 48 L64 48 M6 48 L6 58 M54 48 L54 58"), Line(Tile, 3.5f, "M-8 60 L66 60 Q80 58 76 42")),
        new("storedvalue_morning_bg", Glow, Amber, Block(F.Wood, -8, 48, 80, 10, 4),
            Shape(F.Copper, "M-2 48 Q-6 16 32 14 Q70 16 66 48 Z"), Trace(Vellum, 3, "M12 24 L20 38 M28 20 L36 36 M44 22 L52 38")),
        new("storedvalue_banner_bg", Brass, Plum, Line(Wood, 4, "M32 64 L32 -4"), Line(Wood, 4, "M8 2 L56 2"),
            Shape(F.Blood, "M12 4 L52 4 L52 44 L32 54 L12 44 Z"), Trace(BrassLight, 2, "M16 8 L48 8 L48 42 L32 49 L16 42 Z"),
            Pin(K.Star, F.Gold, 24, 32, 25)),
        new("storedvalue_market_bg", Teal, Water, Made(k => k.Stall(0, 0, Crimson, Leaf), 1.6f, 32, 57)),
        new("storedvalue_flash_bg", Ink, Glow, Shine(Glow, 32, 32, 50),
            Shape(F.Gold, "M38 -4 L10 36 L28 36 L20 68 L56 24 L36 24 L48 -4 Z")),
        new("storedvalue_revenge_bg", Crimson, Ink, Shape(F.Water, "M4 6 L32 -2 L60 6 Q62 46 32 64 Q2 46 4 6 Z"),
            Shape(F.Steel, "M11 11 L32 5 L53 11 Q54 42 32 56 Q10 42 11 11 Z"), Trace(Ink, 2, "M30 30 L22 40 M32 32 L38 46 M28 26 L16 24"),
            Line(Wood, 3.5f, "M32 30 L58 14"), Shape(F.Blood, "M52 13 L60 2 L71 4 L66 15 L57 19 Z")),
        new("storedvalue_ward_bg", Meadow, Amber, Figure("acolyte"), Pin(K.Plus, F.Leaf, 26, 62, 14), Pin(K.Plus, F.Leaf, 20, 0, 26)),
        new("storedvalue_castle_bg", Snow, Plum, Made(k => k.Build(B.Castle), 0.36f, 32, 47)),
        new("storedvalue_royal_bg", Grape, Violet, Trace(Ink, 13, "M32 22 A20 20 0 1 0 32.1 22"),
            Line(BrassLight, 7, "M32 22 A20 20 0 1 0 32.1 22"), Shape(F.Gold, "M10 2 L54 2 L46 26 L18 26 Z"),
            Oval(F.Blood, 32, 10, 16, 9), Pin(K.Crown, F.Gold, 13, 32, 10)),
        new("storedvalue_card_bg", Slate, Amber,
            At(32, 32, 1, -8, Block(F.Gold, -14, 4, 92, 56, 5), Block(F.Gold, -9, 9, 82, 46, 3), Pin(K.ShieldCrown, F.Blood, 38, 8, 32),
                Trace(Umber, 3, "M34 22 L66 22 M34 32 L66 32 M34 42 L54 42"))),
        new("storedvalue_palace_bg", Heather, Stone, Block(F.Stone, 4, 59, 56, 9), Block(F.Stone, 12, 49, 40, 11),
            Pin(K.Crown, F.Gold, 9, 32, 54), Statue("aldric", 50, 50)),
        new("storedvalue_pass_bg", Leaf, Tile,
            At(32, 32, 1, -10, Shape(F.Cream, "M-16 10 L80 10 L80 25 Q72 32 80 39 L80 54 L-16 54 L-16 39 Q-8 32 -16 25 Z"),
                Trace(Tile, 1.6f, "M-4 16 L48 16 M-4 48 L48 48"), Pin(K.Star, F.Gold, 24, 22, 32),
                Trace(Umber, 1.4f, "M54 12 L54 16 M54 21 L54 25 M54 30 L54 34 M54 39 L54 43 M54 48 L54 52"), Disc(F.Blood, 67, 32, 8))),
        new("storedvalue_mine_bg", Umber, Violet, Line(Wood, 3, "M-10 60 L-6 66 M10 60 L12 66 M32 60 L32 66 M54 60 L52 66 M74 60 L70 66"),
            Line(Iron, 3, "M-30 60 L94 60"), Vessel(V.Ore, F.Gold, 32, 16, 22), Vessel(V.Ore, F.Jade, 36, 42, 20),
            Shape(F.Steel, "M-6 24 L70 24 L60 52 L4 52 Z"), Disc(F.Wood, 14, 54, 7), Disc(F.Wood, 50, 54, 7)),
        new("storedvalue_feast_bg", Tile, Glow, Pin(K.Cupcake, F.Magic, 34, 16, 14), Pin(K.Cupcake, F.Blood, 36, 44, 12),
            Shape(F.Paper, "M6 22 L14 28 L22 22 L32 28 L42 22 L50 28 L58 22 L54 62 L10 62 Z"), Pin(K.Heart, F.Blood, 20, 32, 46)),
        new("storedvalue_feast_farm_bg", Meadow, Plum, Line(Straw, 4, "M6 32 Q10 -4 32 -2 Q54 -4 58 32"),
            Pin(K.Cupcake, F.Cream, 26, 16, 24), Pin(K.Cupcake, F.Blood, 28, 33, 20), Pin(K.Cupcake, F.Magic, 26, 49, 24),
            Shape(F.Wood, "M0 30 L64 30 L54 62 L10 62 Z"),
            Trace(Straw, 2, "M3 38 L61 38 M6 46 L58 46 M8 54 L56 54 M16 31 L20 61 M32 31 L32 61 M48 31 L44 61")),
        new("storedvalue_feast_fair_bg", Glow, Stone, Pin(K.Cupcake, F.Blood, 28, 16, 16), Pin(K.Cupcake, F.Magic, 30, 34, 12),
            Pin(K.Cupcake, F.Gold, 26, 50, 18), Line(Wood, 4, "M48 40 L88 26 M52 44 L58 61"),
            Shape(F.Leaf, "M-2 24 L62 24 L50 46 L10 46 Z"), Disc(F.Wood, 10, 52, 10), Disc(F.Steel, 10, 52, 3)),
        new("storedvalue_feast_harbour_bg", Stone, Meadow, Block(F.Wood, -8, 36, 80, 12),
            Shape(F.Cream, "M-12 38 Q-14 -2 32 -4 Q78 -2 76 38 Z"),
            Trace(Sand.Tone(-0.2f), 2, "M4 4 Q-2 20 0 37 M32 -3 L32 37 M60 4 Q66 20 64 37"), Pin(K.Cupcake, F.Blood, 20, 32, 20),
            Disc(F.Wood, 6, 52, 11), Disc(F.Steel, 6, 52, 3), Disc(F.Wood, 58, 52, 11), Disc(F.Steel, 58, 52, 3)),
        new("storedvalue_feast_court_bg", Violet, Tile, Block(F.Cream, -4, 50, 72, 12, 3),
            Block(new(Tile.Tone(0.6f), Tile.Tone(0.2f)), 3, 38, 58, 13, 3), Block(F.Cream, 9, 27, 46, 12, 3),
            Block(new(Tile.Tone(0.6f), Tile.Tone(0.2f)), 15, 16, 34, 12, 3), Block(F.Cream, 21, 6, 22, 11, 3),
            Pin(K.FruitCherries, F.Blood, 14, 32, 0), Disc(F.Blood, 8, 51, 2.5f), Disc(F.Blood, 20, 51, 2.5f),
            Disc(F.Blood, 32, 51, 2.5f), Disc(F.Blood, 44, 51, 2.5f), Disc(F.Blood, 56, 51, 2.5f)),
        new("bj_meirixiangoulibao", Leaf, Amber, Parcel(F.Jade, F.Gold, 62)),
        new("bj_meizhouxiangoulibao", Parchment, Dune, Week()),
        new("bj_meiyuexiangoulibao", Parchment, Grass, House(B.Cottage, 0.62f, 84, 50), Parcel(F.Magic, F.Gold, 66)),
        new("storedvalue_gift_bg", Snow, Violet,
            Shape(F.Blood, "M26 34 L6 66 L18 60 L26 68 L34 40 Z M38 34 L58 66 L46 60 L38 68 L30 40 Z"),
            Shape(F.Blood, "M32 28 Q0 -12 -7 12 Q-9 42 32 28 Z M32 28 Q64 -12 71 12 Q73 42 32 28 Z"),
            Trace(Crimson.Tone(-0.5f), 2, "M24 24 Q8 8 3 16 M40 24 Q56 8 61 16"), Oval(F.Blood, 32, 28, 8, 10)),
        new("storedvalue_call_bg", Forest, Teal, Bust("valkyrie", 46, 0, 64), Bust("corsair", 46, 64, 64, true),
            Bust("paladin", 58, 32, 64)),
        new("storedvalue_coin_bg", Leaf, Glow, Vessel(V.Coin, F.Gold, 30, -8, 36), Vessel(V.Coin, F.Gold, 30, 72, 36),
            Vessel(V.Coin, F.Gold, 62, 32, 26), Pin(K.Crown, F.Copper, 28, 32, 26)),
        new("storedvalue_hearth_bg", Umber, Tile, Block(F.Stone, -6, 0, 76, 62, 3), Block(F.Wood, -12, -6, 88, 9, 2),
            Shape(new(Ink, Ink), "M8 62 L8 30 Q32 6 56 30 L56 62 Z"), Shine(Amber, 32, 46, 26), Pin(K.Fire, F.Blood, 40, 32, 42),
            Pin(K.Fire, F.Gold, 24, 32, 50)),
        new("storedvalue_iron_bg", Slate, Dune, Vessel(V.Chest, F.Steel, 74, 32, 30), Pin(K.Lock, F.Gold, 24, 32, 44)),
        new("storedvalue_clock_bg", Stone, Slate, Vessel(V.Chest, F.Copper, 72, 32, 32), Disc(F.Gold, 32, 36, 15),
            Disc(F.Cream, 32, 36, 11.5f), Trace(Ink, 2, "M32 28 L32 36 L38 40")),
        new("storedvalue_scent_bg", Heather, Vellum, Vessel(V.Chest, F.Magic, 66, 26, 34), Vessel(V.Flask, F.Blood, 44, 66, 40),
            Pin(K.FlowerTulip, F.Blood, 26, -10, 46, -14)),
        new("storedvalue_thanks_bg", Dune, Crimson, Parcel(F.Water, F.Gold, 58), Pin(K.HandHeart, F.Blood, 34, 32, 42)),
        new("storedvalue_lover_bg", Vellum, Wood, Line(Wood, 6, "M0 44 L0 62 M64 44 L64 62"), Block(F.Wood, -10, 36, 84, 9, 2),
            Block(F.Blood, -4, 28, 26, 8), Block(F.Jade, -2, 20, 24, 8), Block(F.Water, -4, 12, 26, 8), Block(F.Cream, 30, 30, 20, 6),
            Pin(K.Feather, F.Cream, 28, 58, 20), Block(F.Wood, 14, 45, 36, 11)),
    ];

    /// <summary>
    /// Exact names go in before the patterns, and the narrow gift pattern before the broad one,
    /// because a name such as gift_bg_skin_12 fits both of those. Keep that order when a new family
    /// of names is added. The lambdas do their lookups when a name is matched and not while Add
    /// runs, so the sprites that Look asks for need not be in the book at this point.
    /// </summary>
    public void Add(SpriteBook.Writer book)
    {
        // The name in the row is the key in the book, so a new pack needs only a new row and no
        // code here. The names that begin with bj_ fit none of the patterns below; without their
        // rows nothing here would supply a picture for them. A storedvalue name that ends in _bg
        // still has the last pattern to fall back on.
        foreach (var picture in All)
            book.Add(picture.Name, picture.Recipe);
        // The first group is the family and the second the number, which stays text, so leading
        // zeros survive into the sprite's name. For gift_bg_skin_12, Look gets "skin" and "12" and
        // asks for CastleSkin_12; for gift_bg_march_12 it asks for march_1_12_01/00, and for
        // gift_bg_sign_12 it asks for SIGN_12. If the book lacks that sprite, the guard of the
        // switch arm fails and the result is null. A further family needs both a word in this
        // pattern and an arm in Look.
        book.AddPattern(@"gift_bg_(skin|march|sign)_(\d+)", static match => Look(match.Groups[1].Value, match.Groups[2].Value));
        // Covers gift names outside the three families, or without a number at the end, with the
        // picture of the basic feast pack. The lookup goes by text, so renaming the
        // storedvalue_feast_bg row without changing this line would cut the link, and the compiler
        // would not notice.
        book.AddPattern("gift_bg_.*", static _ => SpriteBook.Find("storedvalue_feast_bg"));
        // Gives a pack that has no row, say storedvalue_example_bg, the big bow of the gift pack.
        // The target's own name also fits this pattern, so its row has to be in the table for the
        // lookup to end at a real picture and not lead back here.
        book.AddPattern("storedvalue_.*_bg", static _ => SpriteBook.Find("storedvalue_gift_bg"));
    }

    /// <summary>What a pack dresses in new clothes: the castle, an army, or what the lord says.</summary>
    static SpriteRecipe? Look(string family, string number) => family switch
    {
        "skin" when SpriteBook.Has("CastleSkin_" + number) =>
            new EventPicture("", Sky, Meadow, Thing("CastleSkin_" + number, 58, 32, 32)).Recipe,
        "march" when SpriteBook.Has($"march_1_{number}_01/00") =>
            new EventPicture("", Earth, Grass, Thing($"march_1_{number}_01/00", 70, 32, 34)).Recipe,
        "sign" when SpriteBook.Has("SIGN_" + number) => new EventPicture("", Teal, Sand,
            Shape(F.Cream, "M-12 2 L76 2 Q82 2 82 8 L82 42 Q82 48 76 48 L34 48 L20 62 L20 48 L-12 48 Q-18 48 -18 42 L-18 8 Q-18 2 -12 2 Z"),
            Thing("SIGN_" + number, 34, 4, 25), Trace(Umber, 3, "M28 16 L70 16 M28 26 L66 26 M28 36 L54 36")).Recipe,
        _ => null,
    };
}
