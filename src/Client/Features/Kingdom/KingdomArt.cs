namespace Crownmere;

/// <summary>The pictures of the kingdoms: their grades, and the wind that carries cities away.</summary>
sealed class KingdomArt : IRecipes
{
    static readonly (string Name, string Kit)[] s_same =
    [
        ("btn_pingjiS", "item_Coin_Gold_AlphaS@Blood"), ("btn_pingjiA", "item_Coin_Gold_AlphaA@Blood"),
        ("btn_pingjiB", "item_Coin_Copper_AlphaB@Blood"), ("btn_pingji", "item_Coin_Copper_Help@Blood"),
        ("EMPIRE_IMMIGRANT", "item_Scroll_Gold_Earth@Blood"),
    ];

    public void Add(SpriteBook.Writer book)
    {
        foreach (var (name, kit) in s_same)
            book.AddLater(name, () => SpriteBook.Find(kit)!);
    }
}
