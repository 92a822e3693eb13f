using Material.Icons;
using B = Crownmere.Engine.BuildingKind;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>The pictures of the hub of gifts, its tabs, and the funds by their days.</summary>
sealed class WelfareArt : IRecipes
{
    static readonly EventPicture[] s_scenes =
    [
        new("event_signin", Land.Grass, Palette.Glow, [B.Church, B.House, B.Windmill, B.Cottage, B.Farm]),
        new("event_vip", Land.Grass, Palette.Violet, [B.Castle, B.Treasury, B.RoseGarden, B.Manor, B.Embassy]),
        new("event_chests", Land.Forest, Palette.Amber, [B.WarCart, B.Tent, B.Treasury, B.Harbour, B.Cottage]),
        new("event_growth", Land.Grass, Palette.Leaf, [B.Castle, B.Quarry, B.Sawmill, B.House, B.Cottage]),
        new("event_funds", Land.Desert, Palette.Amber, [B.Treasury, B.Harbour, B.Warehouse, B.WarCart, B.House]),
        new("event_letters", Land.Snow, Palette.Sky, [B.Watchtower, B.StarTower, B.House, B.Stables, B.Cottage]),
    ];

    static readonly (string Name, K Glyph, Finish Finish)[] s_tabs =
    [
        ("VIPlibao", K.Crown, Finish.Gold),
        ("suijibaoxiang", K.TreasureChest, Finish.Copper),
        ("chengzhangjihua", K.Sprout, Finish.Leaf), ("licai", K.PiggyBank, Finish.Blood), ("bangdingyouxiang", K.EmailLock, Finish.Cream),
    ];

    /// <summary>The longer the fund, the greater the purse.</summary>
    static readonly (int Days, string Kit)[] s_funds =
        [(2, "Sack_Leather"), (4, "Chest_Copper"), (7, "Chest_Jade"), (14, "Chest_Magic")];

    public void Add(SpriteBook.Writer book)
    {
        book.Add(s_scenes);
        foreach (var (name, glyph, finish) in s_tabs)
            book.AddLater("btn_" + name, () => Emblem.Alone(glyph, finish, 48));
        foreach (var (days, kit) in s_funds)
            book.AddLater($"{days}rilicai", () => SpriteBook.Find($"item_{kit}_DiamondStone@Cream")!);
    }
}
