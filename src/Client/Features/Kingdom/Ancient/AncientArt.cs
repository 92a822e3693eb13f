using B = Crownmere.Engine.BuildingKind;

namespace Crownmere;

/// <summary>The pictures of the ancient realm: its scenes, its coins, and what its rebuilding asks for.</summary>
sealed class AncientArt : IRecipes
{
    static readonly (string Name, string Kit)[] s_same =
    [
        ("HAMMER", "item_Coin_Steel_Hammer@Wood"), ("GHOST", "item_Orb_Water_Ghost@Cream"),
        ("DV_HE", "item_Ore_Blood"), ("DV_S", "item_Sack_Jade_Sprout@Leaf"), ("DV_HA", "item_Coin_Steel_Music@Water"),
        ("DV_FO", "item_Ore_Stone"),
        ("DV_TO", "item_Orb_Gold_Fire@Blood"), ("DV_BL", "item_Coin_Gold_Bell@Copper"), ("lord_title_9", "item_Coin_Magic_Star@Gold"),
        ("icon_gerenrongyupaihang", "icon_Trophy@Gold"), ("icon_lianmengrongyupaihang", "icon_Trophy@Gold"),
        ("icon_wangguorongyupaihang", "icon_Trophy@Gold"),
    ];

    public void Add(SpriteBook.Writer book)
    {
        book.Add(
            new("ancient_scene", Land.Forest, Palette.Teal, [B.PortalGate, B.ElvenTower, B.Church, B.OldHall, B.Altar]),
            new("ancient_gate", Land.Snow, Palette.Violet, [B.PortalGate, B.StarTower, B.Gate, B.Watchtower, B.Tent]),
            new("ancient_card_1", Land.Desert, Palette.Crimson, [B.DragonLair, B.WarHall, B.Watchtower, B.Tent, B.WarCart]),
            new("ancient_card_2", Land.Grass, Palette.Glow, [B.WarHall, B.Barracks, B.DrillYard, B.Tent, B.Stables]),
            new("ancient_card_3", Land.Desert, Palette.Amber, [B.OldHall, B.Quarry, B.Sawmill, B.Tent, B.WarCart]),
            new("ancient_card_4", Land.Snow, Palette.Amber, [B.Treasury, B.Manor, B.Embassy, B.House, B.Cottage]),
            new("ancient_card_5", Land.Forest, Palette.Violet, [B.MagicDoor, B.MageTower, B.Alchemist, B.Cottage, B.Tent]),
            new("ancient_card_6", Land.Grass, Palette.Sky, [B.Harbour, B.Treasury, B.Tavern, B.House, B.Cottage]),
            new("ancient_card_7", Land.Forest, Palette.Sky, [B.Church, B.Altar, B.RoseGarden, B.Cottage, B.House]),
            new("image_chongjian", Land.Grass, Palette.Amber, [B.OldHall, B.Quarry, B.Sawmill, B.Tent, B.WarCart]),
            new("image_chumo", Land.Forest, Palette.Violet, [B.Church, B.OldHall, B.Altar, B.Prison, B.Cottage]),
            new("image_huihuang", Land.Desert, Palette.Glow, [B.Castle, B.Gate, B.Watchtower, B.Barracks, B.Manor]));
        foreach (var (name, kit) in s_same)
            book.AddLater(name, () => SpriteBook.Find(kit)!);
    }
}
