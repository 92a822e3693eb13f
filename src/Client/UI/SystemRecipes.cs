namespace Crownmere;

/// <summary>Sprite names that the game's data and code use for controls, and what they are in our kit.</summary>
sealed class SystemRecipes : IRecipes
{
    static readonly (string Name, string Kit)[] s_same =
    [
        ("btn_guanbianniu", "close"), ("btn_lvse", "button_teal"), ("btn_chengse", "button_amber"),
    ];

    /// <summary>Resources go by a letter, both as items and as currencies.</summary>
    static readonly (string Name, string Kit)[] s_resources =
        [("W", "res_wood"), ("S", "res_stone"), ("I", "res_iron"), ("R", "res_food"), ("G", "res_gold"), ("D", "res_diamond")];

    public void Add(SpriteBook.Writer book)
    {
        foreach (var (name, kit) in s_resources)
            book.AddLater(name, () => SpriteBook.Find(kit)!);
        foreach (var (name, kit) in s_same)
            foreach (var state in new[] { "", "_hover", "_pressed", "_disabled" })
                book.AddLater(name + state, () => SpriteBook.Find(kit + state) ?? SpriteBook.Find(kit)!);
    }
}
