/*
 * Registers sprites for events in the sprite book by two routes. Names in s_icons become patterns,
 * each drawn as a glyph on a button in the colour of its group; names in s_same borrow a picture
 * that the book has under another name. A new icon needs only an entry in one of the tables, as
 * Add walks through both.
 */
using Material.Icons;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>The icons of events, by the names that their tables and code have for them, and the bars of the calendar.</summary>
sealed class EventArt : IRecipes
{
    /// <summary>
    /// Each name is a piece of a regular expression, not plain text: "jifenshangcheng1(?:_VK)?"
    /// serves the name with and without "_VK". A group in a name must not capture, or it would
    /// become group 1, which Add reads as the button's state.
    /// </summary>
    static readonly (string Color, (string Name, K Glyph)[] Icons)[] s_icons =
    [
        ("crimson",
        [
            ("junbeijingsai", K.AxeBattle), ("junxuchubei", K.ShieldSword), ("jingjichang", K.Stadium),
            ("yingxiongdazuozhan", K.BoxingGlove),
            ("panjunlaixi", K.Fire), ("baojunlaixi", K.Skull), ("lianmengduijue", K.FlagTriangle), ("heiyejianglin", K.WeatherNight),
            ("qianjunwanma", K.Horse), ("chumoweidao", K.Sword), ("zhanlizhishang", K.ArmFlex),
        ]),
        ("violet",
        [
            ("lianjindashi", K.PotSteam), ("qimiaotanxian", K.Eye), ("shenhuazhaomu", K.StarShooting),
            ("xingyunxuyuanxing", K.StarFourPoints),
            ("guanxingjie", K.Telescope), ("pintuxiaoyouxi", K.Puzzle), ("xingyunlianliankan", K.VectorLink),
        ]),
        ("amber",
        [
            ("xianshidachoujiang", K.TicketConfirmation), ("zuanshihaoli", K.DiamondStone), ("jingbaotunhuojie", K.Sale),
            ("xingyunhaoli", K.Clover),
            ("jifenshangcheng1(?:_VK)?", K.SwapHorizontalBold), ("fulilihe", K.GiftOpen), ("kuangchandaheng", K.Gold),
            ("xingyundazhuanpan", K.FerrisWheel),
            ("jiuguankuanghuan", K.GlassMugVariant),
        ]),
        ("teal",
        [
            ("junxuyunshudui", K.Carriage), ("diguoxianfeng", K.Compass), ("diguoyuanzheng", K.MapMarkerPath),
            ("yingxiongyuanzheng", K.Hiking),
            ("yingxiongdiantang", K.Bank), ("gerenhuodong", K.AccountStar), ("lianmenghuodong", K.AccountGroup),
            ("zhengfenduomiao", K.TimerSand),
            ("chuyouxunfang", K.Walk),
        ]),
        ("sky", [("diwangyiji", K.ChessRook), ("wabao", K.Shovel), ("fengkuangkuanggong", K.Pickaxe), ("ziyuanbaozhang", K.Barrel),
            ("jiangyuliangcai", K.Barley)]),
        ("tile", [("jierizhuti", K.Firework), ("langmanmeigui", K.Flower), ("aiqingzhiyue", K.Heart)]),
    ];

    /// <summary>
    /// Name is what the callers ask for, Kit the sprite that they get: "image_rilitianshu_moren"
    /// shows "row".
    /// </summary>
    static readonly (string Name, string Kit)[] s_same =
    [
        ("bg_huodongzhongxin_lvdi", "button_leaf"), ("bg_huodongzhongxin_huangdi", "button_amber"),
        ("ARMS_MEDAL", "item_Coin_Gold_Star@Blood"), ("image_rilitianshu_anxia", "tab_on"), ("image_rilitianshu_moren", "row"),
    ];

    public void Add(SpriteBook.Writer book)
    {
        // Group 1 has to come from Emblem.States, which follows the name in the pattern; its text
        // goes to OnButton with the glyph and the colour.
        foreach (var (color, icons) in s_icons)
            foreach (var (name, glyph) in icons)
                book.AddPattern($"btn_{name}{Emblem.States}", match => Emblem.OnButton(glyph, color, match.Groups[1].Value));
        // The lookup sits in a lambda, so it doesn't run while the table is walked, and the
        // borrowed sprite need not be in the book yet. Kit must be a name that the book can find,
        // since the "!" only silences the compiler about null.
        foreach (var (name, kit) in s_same)
            book.AddLater(name, () => SpriteBook.Find(kit)!);
    }
}
