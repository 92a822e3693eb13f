using B = Crownmere.Engine.BuildingKind;

namespace Crownmere;

/// <summary>The pictures of the smaller events, of their goods and of their tasks.</summary>
sealed class SmallEventArt : IRecipes
{
    static readonly EventPicture[] s_scenes =
    [
        new("bj_jiudiankuanghuan", Land.Grass, Palette.Tile, [B.Tavern, B.Manor, B.House, B.Cottage, B.RoseGarden]),
        new("bj_fengkuangwakuang", Land.Desert, Palette.Amber, [B.IronMine, B.Quarry, B.Tent, B.DiamondWorks, B.WarCart]),
        new("img_lianheyunyingguanggao1", Land.Grass, Palette.Sky, [B.Harbour, B.Windmill, B.StarTower, B.Watchtower, B.House]),
        new("img_lianheyunyingguanggao2", Land.Snow, Palette.Violet, [B.Harbour, B.StarTower, B.MageTower, B.ElvenTower, B.Tent]),
        new("event_roses", Land.Grass, Palette.Tile, [B.RoseGarden, B.Manor, B.Church, B.House, B.Cottage]),
        new("event_links", Land.Forest, Palette.Violet, [B.MagicDoor, B.ElvenTower, B.Altar, B.Cottage, B.Tent]),
        new("event_lucky", Land.Grass, Palette.Leaf, [B.Embassy, B.Windmill, B.House, B.Farm, B.Cottage]),
        new("event_clearance", Land.Desert, Palette.Glow, [B.Warehouse, B.WarCart, B.Tent, B.Tavern, B.House]),
    ];

    /// <summary>Coins for the tasks of the lucky links: gold for what is done, silver for what isn't.</summary>
    static readonly (string Name, string Glyph)[] s_tasks =
    [
        ("leijidenglu", "CalendarCheck"), ("gongjimowu", "Paw"), ("jiuguangaojizhaomu", "GlassMugVariant"),
        ("xiaohaozuanshishuliang", "DiamondStone"),
        ("gongjiemodixue", "EmoticonDevil"), ("leijishengchanshibing", "ShieldAccount"), ("leijijishashibing", "SwordCross"),
    ];

    static readonly (string Name, string Kit)[] s_same =
    [
        ("ROSE", "item_None_Blood_FlowerTulip"), ("btn_ROSE", "btn_GLAMOUR"), ("friend_ROSE", "icon_AccountHeart@Cream"),
        ("TICK", "item_Scroll_Gold_TicketPercent@Blood"), ("LUCKY_COUPON", "item_Scroll_Leaf_Clover@Leaf"),
    ];

    public void Add(SpriteBook.Writer book)
    {
        book.Add(s_scenes);
        foreach (var (name, glyph) in s_tasks)
        {
            Same("jin_" + name, $"item_Coin_Gold_{glyph}@Blood");
            Same("yin_" + name, $"item_Coin_Steel_{glyph}@Stone");
        }
        foreach (var (name, kit) in s_same)
            Same(name, kit);

        void Same(string name, string kit) => book.AddLater(name, () => SpriteBook.Find(kit)!);
    }
}
