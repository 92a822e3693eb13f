using Material.Icons;
using SkiaSharp;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>The marks of the city: icons of its menus and bubbles, the bubbles themselves, and signs in front of buildings.</summary>
sealed class CityMarks : IRecipes
{
    static readonly (string Name, K Glyph, Finish Finish)[] s_icons =
    [
        ("btn_xiangqingtanhao", K.InformationVariant, Finish.Water), ("btn_shengjihuangjiantou", K.ArrowUpBold, Finish.Gold),
        ("image_jiasu", K.FastForward, Finish.Gold), ("image_dui", K.CheckBold, Finish.Leaf),
        ("btn_bangzhu", K.Handshake, Finish.Jade), ("btn_zhuchengbao", K.ChartBar, Finish.Steel),
        ("btn_feizi", K.Heart, Finish.Blood), ("btn_zhuangban", K.Palette, Finish.Magic),
        ("btn_zengyuanjuntuan", K.AccountGroup, Finish.Jade), ("icon_zhuzha", K.Campfire, Finish.Copper),
        ("btn_keyan", K.FlaskRoundBottom, Finish.Magic), ("tb__xianji", K.Candle, Finish.Gold),
        ("btn_jianyuqiujin", K.Handcuffs, Finish.Steel), ("image_jianyuqiujin", K.Handcuffs, Finish.Steel),
        ("btn_duanzao", K.Anvil, Finish.Steel), ("icon_shengjietishi", K.Anvil, Finish.Steel),
        ("btn_xunlian", K.SwordCross, Finish.Steel), ("btn_zhiliao", K.MedicalBag, Finish.Blood),
        ("png_cure", K.MedicalBag, Finish.Blood), ("icon_shengmingli", K.HeartPulse, Finish.Leaf),
        ("btn_chengqiangfangyu", K.ShieldHalfFull, Finish.Steel), ("image_xiuli", K.HammerWrench, Finish.Steel),
        ("btn_liaowantayujing", K.Binoculars, Finish.Copper), ("btn_fuhuo", K.Church, Finish.Gold),
        ("btn_julongpeiyang", K.Egg, Finish.Blood), ("btn_julongyinji", K.Stamper, Finish.Magic),
        ("btn_lianjin", K.PotSteam, Finish.Copper), ("image_shengjijiantou", K.Hammer, Finish.Steel),
        ("image_bubing", K.Sword, Finish.Steel), ("image_gongbing", K.BowArrow, Finish.Wood),
        ("image_qibing", K.Horse, Finish.Leather), ("image_mofabing", K.MagicStaff, Finish.Magic),
    ];

    /// <summary>The letters of the resources.</summary>
    static readonly (string Letter, string Icon)[] s_goods =
        [("W", "res_wood"), ("S", "res_stone"), ("I", "res_iron"), ("R", "res_food"), ("G", "res_gold"), ("D", "res_diamond")];

    public void Add(SpriteBook.Writer book)
    {
        foreach (var (name, glyph, finish) in s_icons)
            book.Add(name, 44, 44, (canvas, box) => Icons.Pin(canvas, glyph, box, finish));
        foreach (var (letter, icon) in s_goods)
            book.AddLater(letter, () => SpriteBook.Find(icon)!);

        book.Add("city_menu_button", new(78, 78, margin: 14, MenuButton));
        book.Add("image_huangkuang", Bubble(Palette.Vellum, Palette.Parchment));
        book.Add("Image_hongziyuankuang", Bubble(Palette.Crimson.Tone(0.45f), Palette.Crimson));
        book.Add("image_diaopai", new(36, 26, margin: 8, Sign));
        book.Add("image_diaopaixing", new(50, 26, margin: 8, StarSign));
        book.Add("diaopaijiantou", 24, 24, (canvas, box) => Icons.Pin(canvas, K.ArrowUpThick, box, Finish.Leaf));
        book.Add("diaopaijiantou_huang", 24, 24, (canvas, box) => Icons.Pin(canvas, K.ArrowUpThick, box, Finish.Gold));
        book.Add("caodisuo", new(58, 30, margin: 8, Lock));
        book.Add("cloud_puff", new(32, 32, margin: 0, static (canvas, box) =>
        {
            canvas.Glow(box.MidX, box.MidY, box.Width / 2, SKColors.White);
            canvas.Dot(box.MidX, box.MidY, box.Width * 0.34f, SKColors.White.Fade(0.6f));
        }));
        book.Add("icon_suo", 34, 34, (canvas, box) => Icons.Pin(canvas, K.Lock, box, Finish.Steel));
    }

    static void MenuButton(SKCanvas canvas, SKRect box) =>
        Frames.Plate(canvas, box, Skin.Enamel(Palette.Heather) with { Cut = box.Width * 0.29f, RimWidth = 3.5f });

    /// <summary>A plate with a tip that points at the building.</summary>
    static SpriteRecipe Bubble(SKColor top, SKColor bottom) => new(58, 64, margin: 12, (canvas, box) =>
    {
        var plate = box with { Bottom = box.Bottom - 9 };
        using var tip = Brush.Poly(new(box.MidX - 9, plate.Bottom - 4), new(box.MidX + 9, plate.Bottom - 4), new(box.MidX, box.Bottom));
        canvas.Line(tip, Palette.Ink, 3);
        canvas.Fill(tip, Palette.Brass.Tone(-0.2f));
        Frames.Plate(canvas, plate, new(top, bottom, Palette.Brass, 3, 15));
    });

    static void Sign(SKCanvas canvas, SKRect box) => Frames.Plate(canvas, box, Skin.Panel with { Cut = 8 });

    static void StarSign(SKCanvas canvas, SKRect box)
    {
        Sign(canvas, box);
        Icons.Pin(canvas, K.Star, Brush.Box(box.Left - 6, box.MidY - 13, 24, 24), Finish.Gold);
    }

    static void Lock(SKCanvas canvas, SKRect box)
    {
        Sign(canvas, box);
        Icons.Pin(canvas, K.Lock, Brush.Box(box.Left + 5, box.MidY - 11, 21, 21), Finish.Gold);
    }
}
