/*
 * Registers aliases in a sprite book: a table pairs a name that the game asks for with a kit
 * sprite, and Add hands the book one lookup per pair.
 */
namespace Crownmere;

/// <summary>The icons of money, resources and points, by the names that the game's code has for them.</summary>
sealed class AmountRecipes : IRecipes
{
    static readonly (string Name, string Kit)[] s_icons =
    [
        ("Icon_coin", "res_gold"), ("res_money", "res_gold"), ("Icon_diamond", "res_diamond"), ("Icon_stamina", "icon_Flash@Gold"),
        ("tw", "icon_ShieldStar@Copper"), ("arena_honor", "icon_Medal@Gold"), ("world_boss_score", "icon_Skull@Blood"),
        ("union_score", "icon_Flag@Jade"), ("king_score", "icon_Crown@Gold"), ("icon_adventure_medal", "icon_Compass@Copper"),
        ("EXP", "item_Tome_Leaf_Crown@Gold"), ("wujinjifen_1", "icon_Infinity@Magic"), ("icon_wood", "res_wood"),
        ("icon_crystal", "icon_DiamondStone@Magic"), ("res_ti", "icon_Gold@Steel"), ("res_alu", "icon_Wall@Stone"),
        ("res_oil", "icon_Barrel@Wood"), ("res_steel", "icon_Anvil@Steel"),
    ];

    public void Add(SpriteBook.Writer book)
    {
        // The kit is looked up when the book calls the function, not in this loop. The "!" checks
        // nothing, so each kit name must be one that Find knows.
        foreach (var (name, kit) in s_icons)
            book.AddLater(name, () => SpriteBook.Find(kit)!);
    }
}
