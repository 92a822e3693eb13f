/*
 * Registers the pictures for timed offers: event scenes, market stall plates, mine cart icons and
 * a few goods that borrow the picture of an item kit. The tables hold the names and the choices,
 * and Add turns each of them into entries of the sprite book. A new picture of a known sort
 * therefore needs only a new table row.
 */
using B = Crownmere.Engine.BuildingKind;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>The scenes behind what is offered for a time.</summary>
sealed class OfferArt : IRecipes
{
    /// <summary>
    /// The "storedvalue_" names here also fit the general pattern in ShopArt, which draws one
    /// common scene. The "bj_" names do not fit it, so that pattern gives them no substitute.
    /// </summary>
    static readonly EventPicture[] s_scenes =
    [
        new("storedvalue_builder_bg", Land.Grass, Palette.Amber, [B.Sawmill, B.Quarry, B.House, B.Cottage, B.Forge]),
        new("storedvalue_winter_bg", Land.Snow, Palette.Sky, [B.MageTower, B.ElvenTower, B.StarTower, B.Tent, B.Church]),
        new("storedvalue_morning_bg", Land.Grass, Palette.Glow, [B.Farm, B.Windmill, B.Cottage, B.RoseGarden, B.House]),
        new("storedvalue_market_bg", Land.Grass, Palette.Tile, [B.Tavern, B.House, B.Tent, B.Cottage, B.Warehouse]),
        new("storedvalue_flash_bg", Land.Desert, Palette.Glow, [B.Treasury, B.Tent, B.Harbour, B.WarCart, B.Tent]),
        new("storedvalue_revenge_bg", Land.Forest, Palette.Crimson, [B.WarHall, B.WarCart, B.Barracks, B.Watchtower, B.Tent]),
        new("storedvalue_ward_bg", Land.Grass, Palette.Leaf, [B.Church, B.Hospital, B.Tent, B.RoseGarden, B.Cottage]),
        new("storedvalue_castle_bg", Land.Grass, Palette.Sky, [B.Castle, B.Manor, B.Church, B.Gate, B.House]),
        new("storedvalue_royal_bg", Land.Grass, Palette.Violet, [B.Treasury, B.Manor, B.RoseGarden, B.Embassy, B.Church]),
        new("storedvalue_card_bg", Land.Snow, Palette.Glow, [B.Castle, B.Manor, B.StarTower, B.Church, B.Treasury]),
        new("storedvalue_palace_bg", Land.Snow, Palette.Amber, [B.WarHall, B.OldHall, B.StarTower, B.Manor, B.Church]),
        new("storedvalue_pass_bg", Land.Grass, Palette.Violet, [B.RoseGarden, B.Manor, B.Church, B.Tent, B.Windmill]),
        new("storedvalue_mine_bg", Land.Desert, Palette.Amber, [B.IronMine, B.Quarry, B.DiamondWorks, B.WarCart, B.Forge]),
        new("bj_meirixiangoulibao", Land.Grass, Palette.Glow, [B.Tavern, B.Farm, B.House, B.Cottage, B.Windmill]),
        new("bj_meizhouxiangoulibao", Land.Desert, Palette.Amber, [B.Warehouse, B.Harbour, B.Tent, B.House, B.WarCart]),
        new("bj_meiyuexiangoulibao", Land.Snow, Palette.Violet, [B.Treasury, B.Manor, B.Church, B.StarTower, B.House]),
    ];

    /// <summary>The stalls of the variety market: with gifts, with packs, and with the best.</summary>
    static readonly (string Name, SkiaSharp.SKColor Rim)[] s_slots =
        [("muban_daoju", Palette.Sand), ("mubanlan_daoju", Palette.Sky), ("mubanzi_daoju", Palette.Violet)];

    /// <summary>Carts that carry more and more.</summary>
    static readonly (K Glyph, Finish Finish)[] s_carts =
    [
        (K.TrainCarHopper, Finish.Copper), (K.TrainCarHopperFull, Finish.Jade), (K.TrainCarGondolaFull, Finish.Water),
        (K.TrainCarBoxFull, Finish.Magic), (K.TrainCarAutorack, Finish.Gold),
    ];

    /// <summary>
    /// Each pair gives a thing the picture that the book finds under the kit name, so a kit name
    /// must be one that the book can resolve.
    /// </summary>
    static readonly (string Thing, string Kit)[] s_things =
    [
        ("PALACE_COIN", "item_Coin_Gold_Crown@Blood"), ("PT1", "item_Coin_Magic_StarFourPoints@Gold"),
        ("MINERAL_ACCELERATOR", "item_Scroll_Copper_TrainCarHopper@Gold"),
    ];

    public void Add(SpriteBook.Writer book)
    {
        // The search stands inside the lambda, so this loop only registers it and does not need
        // the kit picture yet.
        foreach (var (thing, kit) in s_things)
            book.AddLater(thing, () => SpriteBook.Find(kit)!);
        book.Add(s_scenes);
        // The plates differ only in the colour of the rim. Margin and stretching border are read
        // from Skin.Row, so they follow when that skin changes.
        foreach (var (name, rim) in s_slots)
            book.Add(name, new SpriteRecipe(548, 116, (canvas, box) => Frames.Plate(canvas, box, Skin.Row with { Rim = rim, RimWidth = 3 }))
                { Margin = Skin.Row.Margin }.Stretching(Skin.Row.Cut + 4));
        for (var i = 0; i < s_carts.Length; i++)
        {
            // The recipe must catch these locals and not i: a for loop has one i for all its
            // rounds, and a recipe run after the loop would read 5, past the end of the table. The
            // name is put together at once, giving icon_kuangchejiasulibao1 to 5.
            var (glyph, finish) = s_carts[i];
            book.AddLater($"icon_kuangchejiasulibao{i + 1}", () => Emblem.Alone(glyph, finish, 76));
        }
    }
}
