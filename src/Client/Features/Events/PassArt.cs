/*
 * Gives season and fair items, and some interface images, their pictures by tying each name to a
 * sprite of the kit. Several names may share one sprite.
 */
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
        // Each turn of the loop has its own kit, so each lambda finds its own sprite however late
        // it runs.
        foreach (var (name, kit) in s_same)
            book.AddLater(name, () => SpriteBook.Find(kit)!);
    }
}
