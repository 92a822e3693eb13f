using B = Crownmere.Engine.BuildingKind;

namespace Crownmere;

/// <summary>The pictures of the empire: its front page, the gate to it, its coins, and the titles of its kingdoms.</summary>
sealed class EmpireArt : IRecipes
{
    static readonly (string Name, string Kit)[] s_same =
    [
        ("wonder_pic_1_small", "building_castle"),
        ("EMPIRE_EXPLOIT", "item_Coin_Copper_SwordCross@Gold"), ("EMPIRE_MEDAL", "item_Coin_Gold_Crown@Blood"),
        ("empire_title_1", "icon_Barley@Gold"), ("empire_title_2", "icon_Hammer@Steel"), ("empire_title_3", "icon_Sword@Steel"),
        ("empire_title_4", "icon_Sack@Leather"), ("empire_title_5", "icon_Skull@Paper"),
    ];

    public void Add(SpriteBook.Writer book)
    {
        book.Add(
            new("empire_war", Land.Desert, Palette.Crimson, [B.Castle, B.Watchtower, B.WarCart, B.Tent, B.Barracks]),
            new("empire_emperors", Land.Grass, Palette.Glow, [B.Manor, B.Church, B.RoseGarden, B.OldHall, B.Cottage]),
            new("empire_market", Land.Grass, Palette.Amber, [B.Treasury, B.Warehouse, B.Harbour, B.Tavern, B.House]),
            new("empire_ranks", Land.Snow, Palette.Sky, [B.WarHall, B.DrillYard, B.StarTower, B.Tent, B.Forge]),
            new("img_rukoukaiqi", Land.Desert, Palette.Glow, [B.Castle, B.Gate, B.Gate, B.WarCart, B.Tent]),
            new("img_rukouweikaiqi", Land.Snow, Palette.Ink, [B.Gate, B.Watchtower, B.Watchtower, B.Cottage, B.House]));
        foreach (var (name, kit) in s_same)
            book.AddLater(name, () => SpriteBook.Find(kit)!);
    }
}
