using Material.Icons;
using SkiaSharp;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>
/// The institute's pictures: a medallion for each technology and talent, by its id, in the colour of its field; the emblems of the fields;
/// and
/// the star chart on which the technologies lie, with its lines.
/// </summary>
sealed class ResearchArt : IRecipes
{
    const float Medal = 92, Emblem = 112;

    static readonly (SKColor Color, (string Id, K Glyph, Finish Finish)[] Technologies)[] s_technologies =
    [
        (Palette.Crimson.Tone(-0.25f),
        [
            ("DRILL", K.Bugle, Finish.Gold), ("BUNKS", K.BunkBed, Finish.Wood), ("BLADES", K.Sword, Finish.Steel),
            ("MAIL", K.ShieldHalfFull, Finish.Steel), ("SURGEONS", K.Bandage, Finish.Cream), ("BOOTS", K.ShoePrint, Finish.Cloth),
            ("RATIONS", K.BreadSlice, Finish.Gold), ("BANNERS", K.FlagVariant, Finish.Blood), ("PIKES", K.Spear, Finish.Steel),
            ("BOWSTRINGS", K.BowArrow, Finish.Wood), ("STIRRUPS", K.Horseshoe, Finish.Copper), ("WAGONS", K.WheelBarrow, Finish.Wood),
            ("WHETSTONES", K.KnifeMilitary, Finish.Steel), ("RUNES", K.MagicStaff, Finish.Magic),
            ("BTCM5", K.ChevronTripleUp, Finish.Gold), ("BTCM6", K.ShieldSword, Finish.Steel), ("UBT1", K.Flag, Finish.Jade),
            ("UBT2", K.Wall, Finish.Steel), ("UBT3", K.Feather, Finish.Cream), ("UBT4", K.TreasureChest, Finish.Gold),
            ("UBT5", K.Music, Finish.Magic), ("UBT6", K.AccountGroup, Finish.Cloth), ("UBT7", K.Paw, Finish.Wood),
            ("UBT8", K.HorseVariantFast, Finish.Blood), ("UBT9", K.Bugle, Finish.Copper), ("UBT10", K.TreasureChest, Finish.Magic),
        ]),
        (Palette.Crimson.Tone(-0.25f),
        [
            ("AT_DRILL", K.AccountGroup, Finish.Gold), ("AT_SMITHY", K.Anvil, Finish.Steel),
            ("AT_SHIELDS", K.ShieldHalfFull, Finish.Copper),
            ("AT_ROADS", K.SignDirection, Finish.Wood), ("AT_HORNS", K.Bugle, Finish.Gold), ("AT_HUNTERS", K.BowArrow, Finish.Wood),
        ]),
        (Palette.Leaf.Tone(-0.3f),
        [
            ("AT_MILL", K.Barley, Finish.Cream), ("AT_FOREST", K.PineTree, Finish.Leaf), ("AT_QUARRY", K.Pickaxe, Finish.Stone),
            ("AT_SMELTER", K.Fire, Finish.Copper), ("AT_LODGE", K.HammerWrench, Finish.Steel), ("AT_SCHOLARS", K.School, Finish.Gold),
        ]),
        (Palette.Sky.Tone(-0.3f),
        [
            ("AT_WALLS", K.Wall, Finish.Stone), ("AT_HALLS", K.HomeGroup, Finish.Wood), ("AT_CARTS", K.Sack, Finish.Gold),
            ("AT_PLANS", K.MapLegend, Finish.Cream), ("AT_DRUMS", K.Bugle, Finish.Copper), ("AT_FLAGS", K.FlagVariant, Finish.Blood),
            ("AT_PATHS", K.MapMarkerPath, Finish.Leaf), ("AT_CHAPELS", K.Church, Finish.Cream), ("AT_RANGERS", K.Paw, Finish.Wood),
        ]),
        (Palette.Violet.Tone(-0.2f),
        [
            ("AT_FEAST", K.FoodDrumstick, Finish.Gold), ("AT_ARMS", K.SwordCross, Finish.Steel), ("AT_MASONS", K.Hammer, Finish.Wood),
        ]),
        (Palette.Leaf.Tone(-0.3f),
        [
            ("PLOUGHS", K.Barley, Finish.Gold), ("AXES", K.Axe, Finish.Steel), ("WEDGES", K.Wall, Finish.Stone),
            ("TOLLS", K.Coins, Finish.Copper), ("BELLOWS", K.Anvil, Finish.Steel), ("CRANES", K.Hook, Finish.Steel),
            ("MULES", K.Donkey, Finish.Cloth), ("LIBRARY", K.Bookshelf, Finish.Magic), ("TIMBERS", K.HandSaw, Finish.Steel),
            ("CELLARS", K.OilBarrel, Finish.Wood), ("GUILDS", K.ScaleBalance, Finish.Gold),
        ]),
        (Palette.Sky.Tone(-0.3f),
        [
            ("MORTAR", K.Bricks, Finish.Copper), ("SNARES", K.SpiderWeb, Finish.Cream), ("PARAPETS", K.ChessRook, Finish.Stone),
            ("POULTICES", K.MortarPestle, Finish.Leaf), ("LINEN", K.HeartPlus, Finish.Blood), ("BASTIONS", K.Castle, Finish.Stone),
            ("CRYPTS", K.Coffin, Finish.Stone), ("EMBERS", K.Fire, Finish.Gold), ("WELLS", K.Water, Finish.Water),
            ("CISTERNS", K.Barrel, Finish.Steel), ("PSALMS", K.BookOpenPageVariant, Finish.Cream), ("LEVIES", K.ScriptText, Finish.Gold),
        ]),

        // The lord's talents.
        (Palette.Amber.Tone(-0.35f),
        [
            ("GN_BUILD", K.Hammer, Finish.Steel), ("GN_GRAIN", K.Barley, Finish.Gold), ("GN_LORE", K.School, Finish.Cream),
            ("GN_WOOD", K.PineTree, Finish.Leaf), ("GN_THRIFT", K.PiggyBank, Finish.Copper), ("GN_STONE", K.Wall, Finish.Stone),
            ("GN_CELLAR", K.Barrel, Finish.Wood), ("GN_IRON", K.Pickaxe, Finish.Steel), ("GN_GATHER", K.Sprout, Finish.Leaf),
            ("GN_GOLD", K.HandCoin, Finish.Gold), ("GN_BREATH", K.WeatherWindy, Finish.Cream), ("GN_PLENTY", K.FruitGrapes, Finish.Magic),
        ]),
        (Palette.Crimson.Tone(-0.4f),
        [
            ("GN_DRILL", K.Bugle, Finish.Gold), ("GN_BLADE", K.Sword, Finish.Steel), ("GN_MARCH", K.ShoePrint, Finish.Cloth),
            ("GN_GUARD", K.Shield, Finish.Steel), ("GN_SURGEON", K.Bandage, Finish.Cream), ("GN_HEART", K.Heart, Finish.Blood),
            ("GN_BUNKS", K.BunkBed, Finish.Wood), ("GN_SLAYER", K.Skull, Finish.Cream), ("GN_BEDS", K.BedEmpty, Finish.Cloth),
            ("GN_HUNT", K.Paw, Finish.Copper), ("GN_CART", K.WheelBarrow, Finish.Wood), ("GN_HOST", K.FlagVariant, Finish.Blood),
        ]),
    ];

    static readonly (string Name, SKColor Color, K Glyph, Finish Finish)[] s_fields =
    [
        ("junshi", Palette.Crimson, K.SwordCross, Finish.Steel), ("jingji", Palette.Leaf, K.SackPercent, Finish.Gold),
        ("chengfang", Palette.Sky, K.ChessRook, Finish.Stone), ("mowuliesha", Palette.Violet, K.Skull, Finish.Paper),
        ("jinjiejunshi", Palette.Crimson, K.ShieldSword, Finish.Gold),
        ("xingjunbuzhen", Palette.Amber.Tone(-0.2f), K.ChessKnight, Finish.Cream),
        ("shibingjinjie", Palette.Tile, K.ChevronTripleUp, Finish.Gold), ("lianmengduijuevs", Palette.Teal, K.FlagVariant, Finish.Blood),
        ("lianmengduijuejunshi", Palette.Teal, K.ShieldCrown, Finish.Gold), ("tezhongbudui", Palette.Violet, K.ShieldAccount, Finish.Steel),
        ("jingqingqidai", Palette.Iron, K.HelpCircle, Finish.Cream),
    ];

    public void Add(SpriteBook.Writer book)
    {
        foreach (var (color, technologies) in s_technologies)
        {
            foreach (var (id, glyph, finish) in technologies)
                book.Add(id, Medallion(Medal, color, glyph, finish));
        }
        foreach (var (name, color, glyph, finish) in s_fields)
            book.Add("btn_" + name, Medallion(Emblem, color.Tone(-0.12f), glyph, finish));

        // Round the medallion of a technology that the player knows, and of one that he doesn't.
        book.Add("image_biankuang_1", Ring(Palette.Glow));
        book.Add("image_biankuang_2", Ring(Palette.Heather));

        book.Add("research_chart", new(560, 800, margin: 4, Chart));
        book.Add("research_card", new(148, 184, margin: 12, static (canvas, box) =>
            Frames.Plate(canvas, box, Skin.Panel with { Cut = 14 })));
        book.Add("research_card_chosen", new(148, 184, margin: 12, static (canvas, box) =>
        {
            using var halo = Brush.Cut(box.Inset(-3), 16);
            canvas.Line(halo, Palette.Glow.Fade(0.3f), 12);
            canvas.Line(halo, Palette.Glow, 4);
        }));
        book.Add("research_card_locked", new(148, 184, static (canvas, box) =>
        {
            using var all = Brush.Cut(box.Inset(2), 13);
            canvas.Fill(all, Palette.Ink.Fade(0.45f));
        }));

        // Lines between technologies: still dark, reached, and one of several ways that isn't reached.
        book.Add("progresslanxian", Line(Palette.Heather, false));
        book.Add("progress_huangxian", Line(Palette.Glow, true));
        book.Add("progress_hongxian", Line(Palette.Crimson.Tone(-0.2f), false));
        book.Add("image_zhuangshi_1", 18, 18, static (canvas, box) => Frames.Gem(canvas, box.MidX, box.MidY, 7, Palette.Heather));
        book.Add("image_zhuangshi_2", 18, 18, static (canvas, box) => Frames.Gem(canvas, box.MidX, box.MidY, 7, Palette.Amber));
    }

    static SpriteRecipe Medallion(float size, SKColor color, K glyph, Finish finish) => new(size, size, margin: 12, (canvas, box) =>
    {
        var unit = box.Width / Medal;
        var room = Frames.Plate(canvas, box,
            new(color.Tone(0.12f), color.Tone(-0.5f), Palette.Brass, 3.5f * unit, 22 * unit, Drop: 3 * unit));
        using var face = Brush.Cut(room, 20 * unit);
        canvas.Inside(face, () => canvas.Glow(room.MidX, room.MidY - 6 * unit, room.Width * 0.55f, color.Tone(0.5f).Fade(0.6f)));
        Icons.Pin(canvas, glyph, box.Inset(box.Width * 0.2f), finish);
    });

    static SpriteRecipe Ring(SKColor color) => new(Medal + 12, Medal + 12, margin: 6, (canvas, box) =>
    {
        using var ring = Brush.Cut(box.Inset(3), 26);
        canvas.Line(ring, color.Fade(0.35f), 9);
        canvas.Line(ring, color, 3);
    });

    static SpriteRecipe Line(SKColor color, bool shines) => new(14, 200, margin: 10, (canvas, box) =>
    {
        for (var width = 10; shines && width < 20; width += 3)
            canvas.Line(box.MidX, box.Top, box.MidX, box.Bottom, color.Fade(0.13f), width);
        canvas.Line(box.MidX, box.Top, box.MidX, box.Bottom, Palette.Ink, 8);
        canvas.Line(box.MidX, box.Top, box.MidX, box.Bottom, color, 4.5f);
        if (shines)
            canvas.Line(box.MidX, box.Top, box.MidX, box.Bottom, color.Tone(0.7f), 1.6f);
    });

    /// <summary>A night sky with the rings and lines of an astronomer; always the same stars.</summary>
    static void Chart(SKCanvas canvas, SKRect box)
    {
        var room = Frames.Plate(canvas, box, Skin.Well with { Cut = 12, Rim = Palette.Brass, RimWidth = 2 });
        using var sky = Brush.Cut(room, 11);
        canvas.Inside(sky, () =>
        {
            canvas.Glow(room.MidX, room.Top + room.Height * 0.3f, room.Width * 0.8f, Palette.Heather.Fade(0.35f));
            var middle = new SKPoint(room.MidX, room.Top + room.Height * 0.42f);
            for (var ring = 1; ring <= 5; ring++)
            {
                using var orbit = Brush.Ellipse(middle.X, middle.Y, ring * 92, ring * 92);
                canvas.Line(orbit, Palette.Heather.Fade(0.28f), 1.2f);
            }
            var chance = new Random(7);
            for (var star = 0; star < 110; star++)
            {
                var x = room.Left + chance.NextSingle() * room.Width;
                var y = room.Top + chance.NextSingle() * room.Height;
                var size = chance.NextSingle();
                canvas.Dot(x, y, 0.6f + size * size * 1.6f, Palette.Vellum.Fade(0.15f + 0.35f * size));
            }
        });
    }
}
