using B = Crownmere.Engine.BuildingKind;

namespace Crownmere;

/// <summary>The pictures of the season and of the alchemist's fair.</summary>
sealed class PassArt : IRecipes
{
    static readonly (string Name, string Kit)[] s_same =
    [
        ("SEASON_EXP", "item_Coin_Gold_Star@Magic"), ("btn_zhanlingjingyan", "item_Coin_Gold_Star@Magic"),
        ("FRAME_SEASON", "item_Orb_Blood_Crown@Gold"),
        ("CAKE", "item_Sack_Leather_Cupcake@Cream"), ("icon_lianjinzhi", "item_Flask_Magic_Star@Gold"),
        ("CARRY_FOOD", "item_Sack_Leather_Barley@Gold"), ("HEROP", "item_Coin_Gold_SwordCross@Blood"),
        ("POINT_H", "item_Coin_Copper_ShieldSword@Water"), ("PS", "item_Coin_Gold_Compass@Leaf"),
        ("zhanling_huidi", "button_iron"), ("zhanling_lvdi", "button_leaf"), ("zhanling_huangdi", "button_amber"),
    ];

    public void Add(SpriteBook.Writer book)
    {
        foreach (var (name, kit) in s_same)
            book.AddLater(name, () => SpriteBook.Find(kit)!);
        book.Add(
            new("bg_battleSeason_1", Land.Grass, Palette.Amber, [B.Castle, B.WarHall, B.Stables, B.Gate, B.Watchtower]),
            new("bg_battleSeason_2", Land.Snow, Palette.Sky, [B.Castle, B.StarTower, B.OldHall, B.Tent, B.Watchtower]),
            new("hero_pass_1", Land.Grass, Palette.Tile, [B.WarHall, B.DrillYard, B.Tavern, B.Watchtower, B.Tent]),
            new("hero_pass_2", Land.Desert, Palette.Violet, [B.DrillYard, B.StarTower, B.Barracks, B.Forge, B.Tent]),
            new("event_pioneers", Land.Forest, Palette.Leaf, [B.Tent, B.Sawmill, B.WarCart, B.Cottage, B.Watchtower]),
            new("event_cart", Land.Grass, Palette.Amber, [B.WarCart, B.Farm, B.Windmill, B.Warehouse, B.Cottage]),
            new("alchemist_fair", Land.Forest, Palette.Violet, [B.Alchemist, B.Tent, B.MushroomHouse, B.Windmill, B.Cottage]));
    }
}
