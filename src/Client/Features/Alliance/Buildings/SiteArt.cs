/*
 * Gives six site items their pictures by pairing each item id with a kit sprite.
 */
namespace Crownmere;

/// <summary>What builds, burns and mends the buildings of alliances.</summary>
sealed class SiteArt : IRecipes
{
    static readonly (string Id, string Kit)[] s_items =
    [
        ("SITE_SPEED1", "item_Flask_Gold_Hammer@Cream"), ("SITE_SPEED2", "item_Chest_Gold_Hammer@Cream"),
        ("SITE_FIRE1", "item_Flask_Blood_Fire@Gold"), ("SITE_FIRE2", "item_Bucket_Wood"),
        ("SITE_FIX1", "item_None_Stone_Wall"), ("SITE_FIX2", "item_None_Gold_Wall"),
    ];

    public void Add(SpriteBook.Writer book)
    {
        // Find runs inside the callback, so a sprite is looked up when the book calls it, not
        // during this loop.
        foreach (var (item, kit) in s_items)
            book.AddLater(item, () => SpriteBook.Find(kit)!);
    }
}
