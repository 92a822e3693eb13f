/*
 * Registers the sprites of the boxes under the names that the screens ask for, by pointing them to
 * pictures of the item kit.
 */
namespace Crownmere;

/// <summary>The pictures of the boxes of plenty.</summary>
sealed class BenefitsArt : IRecipes
{
    static readonly string[] s_boxes = ["item_chest_wood", "item_Chest_Copper_Star@Cream", "item_chest_steel", "item_Chest_Gold_Star@Cream",
        "item_chest_royal"];

    public void Add(SpriteBook.Writer book)
    {
        // The index starts at 0 and the names at 1: "item_chest_wood" serves both image_fulilihe1
        // and WELFARE_FOX1.
        foreach (var (i, kit) in s_boxes.Index())
            foreach (var name in new[] { $"image_fulilihe{i + 1}", $"WELFARE_FOX{i + 1}" })
                book.AddLater(name, () => SpriteBook.Find(kit)!);
        book.AddLater("WELFARE_FOX", static () => SpriteBook.Find("item_chest_wood")!);
        book.AddLater("WELFARE_SCROLL", static () => SpriteBook.Find("item_Scroll_Gold_ArrowUpBold@Blood")!);
    }
}
