/*
 * Gives the night items and lures their pictures by tying each item name to a sprite of the kit;
 * the kit sprite is looked up inside the lambda given to AddLater, not by Add itself.
 */
namespace Crownmere;

/// <summary>The pictures of nightfall and of the gifts for diamonds.</summary>
sealed class JourneyArt : IRecipes
{
    static readonly (string Name, string Kit)[] s_same =
    [
        ("HEART_M", "item_None_Blood_HeartBroken"), ("NIGHT_HERB", "item_None_Leaf_Sprout"),
        ("LURE1", "item_Flask_Leaf_Skull"), ("LURE2", "item_Flask_Magic_Skull"), ("LURE3", "item_Flask_Blood_Skull"),
        ("HONOR_P", "item_Coin_Gold_Medal@Blood"),
    ];

    public void Add(SpriteBook.Writer book)
    {
        foreach (var (name, kit) in s_same)
            book.AddLater(name, () => SpriteBook.Find(kit)!);
    }
}
