using Material.Icons;

namespace Crownmere;

/// <summary>The pictures of the jungle: its land, its boxes, and the horn that calls its parties home.</summary>
sealed class JungleArt : IRecipes
{
    static readonly string[] s_boxes =
    [
        "item_Chest_Leather_Leaf@Leaf", "item_Chest_Leaf_Sprout@Cream", "item_Chest_Copper_Paw@Cream",
        "item_Chest_Magic_EyeOutline@Gold", "item_Chest_Gold_Crown@Blood",
    ];

    public void Add(SpriteBook.Writer book)
    {
        foreach (var (i, kit) in s_boxes.Index())
            foreach (var name in new[] { $"JUNGLE{i + 1}", $"baoxiang_JUNGLE{i + 1}" })
                book.AddLater(name, () => SpriteBook.Find(kit)!);
        book.AddLater("ACCELERATOR", static () => SpriteBook.Find("item_Horn_Leather")!);
        book.AddPattern("btn_JUNGLE_EXPLORE" + Emblem.States, static match =>
            Emblem.OnButton(MaterialIconKind.PalmTree, "leaf", match.Groups[1].Value));
    }
}
