namespace Crownmere;

/// <summary>The colours of the season's themes, and their goods.</summary>
sealed class ThemeArt : IRecipes
{
    /// <summary>The colour of each theme's buttons.</summary>
    static readonly Dictionary<string, string> s_colors =
        new() { ["EASTER"] = "leaf", ["HEARTS"] = "tile", ["LANTERNS"] = "violet", ["HARVEST"] = "amber" };

    static readonly (string Name, string Kit)[] s_same =
    [
        ("SPRING_FLOWER", "item_None_Magic_FlowerTulip"), ("GINGER_HEART", "item_None_Copper_Heart"),
        ("PAPER_LANTERN", "item_None_Gold_Candle"), ("GOLDEN_SHEAF", "item_None_Gold_Barley"), ("FAIR_RIBBON", "item_None_Blood_TagHeart"),
        ("btn_jianmiediren", "btn_zhanzheng"),
        ("button_langmanmeigui", "btn_langmanmeigui"), ("button_jiangyuliangcai", "btn_jiuguan"),
    ];

    public static string ColorOf(string theme) => s_colors.GetValueOrDefault(theme, "teal");

    public void Add(SpriteBook.Writer book)
    {
        foreach (var (name, kit) in s_same)
            book.AddLater(name, () => SpriteBook.Find(kit)!);
    }
}
