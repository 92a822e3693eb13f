namespace Crownmere;

/// <summary>The hoes of the diggers, and what lies in the golden ground.</summary>
sealed class DigArt : IRecipes
{
    public void Add(SpriteBook.Writer book)
    {
        foreach (var (name, kit) in new[]
            { ("HOE", "item_None_Steel_Shovel"), ("HOE1", "item_None_Gold_Shovel"), ("D_RED", "item_Crystal_Blood") })
            book.AddLater(name, () => SpriteBook.Find(kit)!);
    }
}
