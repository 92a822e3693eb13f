namespace Crownmere;

/// <summary>The pictures of the smaller events, of their goods and of their tasks.</summary>
sealed class SmallEventArt : IRecipes
{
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
