namespace Crownmere;

/// <summary>The badges of the leagues in which alliances play, and the grounds of their tasks.</summary>
sealed class LeagueArt : IRecipes
{
    static readonly (string Name, string Kit)[] s_same =
    [
        ("heitie", "icon_ShieldStar@Stone"), ("baiyin", "icon_ShieldStar@Steel"), ("huangjin", "icon_ShieldStar@Gold"), ("baijin", "icon_ShieldStar@Water"),
        ("zuanshi", "icon_ShieldStar@Magic"), ("bg_woderenwudi", "input_focus"), ("bg_zhuanshurenwudi", "quality_chosen"), ("clip_baoxiang_guan", "item_chest_royal"),
    ];

    public void Add(SpriteBook.Writer book)
    {
        foreach (var (name, kit) in s_same)
            book.AddLater(name, () => SpriteBook.Find(kit)!);
    }
}
