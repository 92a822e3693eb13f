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
        foreach (var (name, kit) in s_same)
            book.AddLater(name, () => SpriteBook.Find(kit)!);
    }
}
