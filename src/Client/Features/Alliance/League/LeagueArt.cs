namespace Crownmere;

/// <summary>The badges of those leagues that only the tasks have, and the grounds on which tasks lie.</summary>
sealed class LeagueArt : IRecipes
{
    static readonly (string Name, string Kit)[] s_same =
    [
        ("heitie", "item_Coin_Leather_Star@Cream"), ("zuanshi", "item_Coin_Magic_DiamondStone@Cream"),
        ("bg_woderenwudi", "input_focus"), ("bg_zhuanshurenwudi", "quality_chosen"), ("clip_baoxiang_guan", "item_chest_royal"),
    ];

    public void Add(SpriteBook.Writer book)
    {
        foreach (var (name, kit) in s_same)
            book.AddLater(name, () => SpriteBook.Find(kit)!);
    }
}
