/*
 * Registers the backgrounds of shop packs and the icons of the shelf tabs. Add enters the named
 * scenes first, then a pattern for backgrounds without a scene of their own, then the signs, which
 * UIStoredValueNew shows on its tabs.
 */
using Material.Icons;
using B = Crownmere.Engine.BuildingKind;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>The scenes behind the packs of the shop, and the signs of its shelves.</summary>
sealed class ShopArt : IRecipes
{
    static readonly EventPicture[] s_scenes =
    [
        new("storedvalue_hero_bg", Land.Grass, Palette.Glow, [B.OldHall, B.WarHall, B.DrillYard, B.Tent, B.Tavern]),
        new("storedvalue_supplies_bg", Land.Grass, Palette.Amber, [B.Warehouse, B.Farm, B.Sawmill, B.Windmill, B.Quarry]),
        new("storedvalue_speed_bg", Land.Snow, Palette.Sky, [B.StarTower, B.MageTower, B.Institute, B.House, B.Cottage]),
        new("storedvalue_forge_bg", Land.Desert, Palette.Tile, [B.Forge, B.IronMine, B.Barracks, B.WarCart, B.Quarry]),
        new("storedvalue_lord_bg", Land.Grass, Palette.Violet, [B.Castle, B.Manor, B.Church, B.RoseGarden, B.House]),
        new("storedvalue_dragon_bg", Land.Forest, Palette.Crimson, [B.DragonLair, B.Watchtower, B.Altar, B.Tent, B.ElvenTower]),
    ];

    /// <summary>What any other pack has behind it, also one of an event that brings no picture of its own.</summary>
    static readonly B[] s_treasury = [B.Treasury, B.Embassy, B.Harbour, B.House, B.Manor];

    /// <summary>
    /// The names lack the "btn_" that Add puts before them. With it they must equal the icons in
    /// the shelf table of UIStoredValueNew: "yuekalibao" becomes "btn_yuekalibao", the tab of kind
    /// 6.
    /// </summary>
    static readonly (string Name, K Glyph, Finish Finish)[] s_signs =
    [
        ("jingjichangshangdian", K.StarCircle, Finish.Gold), ("zhanchanglibao", K.SwordCross, Finish.Steel),
        ("yingxionglibao", K.AccountStar, Finish.Jade),
        ("julonglibao", K.Fire, Finish.Blood), ("zhuangbanlibao", K.Crown, Finish.Gold), ("ziyuanlibao", K.Barrel, Finish.Cream),
        ("tehuilibao", K.TimerSand, Finish.Water), ("yuekalibao", K.CardAccountDetails, Finish.Water),
        ("zhuangbeilibao", K.Anvil, Finish.Steel),
        ("qingrenjielibao", K.Heart, Finish.Blood), ("huodonglibao", K.CalendarStar, Finish.Water),
        ("pifulibao", K.TshirtCrew, Finish.Magic),
        ("qitalibao", K.GiftOpen, Finish.Jade),
    ];

    public void Add(SpriteBook.Writer book)
    {
        book.Add(s_scenes);
        // This also fits the names entered just above and the "storedvalue_" ones of OfferArt, so
        // those scenes appear only as long as the book prefers an exact name to a pattern.
        book.AddPattern("(?:storedvalue_.*_bg|gift_bg_.*)", static _ => EventPictures.Scene(Land.Grass, Palette.Glow, s_treasury));
        foreach (var (name, glyph, finish) in s_signs)
            book.AddLater("btn_" + name, () => Emblem.Alone(glyph, finish, 48));
    }
}
