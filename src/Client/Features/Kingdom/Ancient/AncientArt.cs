/*
 * Gives pictures additional names: Add registers each name of the table with a function that finds
 * the picture by its kit.
 */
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
        // The lookup stands inside the lambda, so a kit that can't be found shows only when that
        // runs, not here.
        foreach (var (name, kit) in s_same)
            book.AddLater(name, () => SpriteBook.Find(kit)!);
    }
}
