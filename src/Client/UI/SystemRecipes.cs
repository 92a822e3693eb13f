namespace Crownmere;

/// <summary>Sprite names that the game's data and code use for controls, and what they are in our kit.</summary>
sealed class SystemRecipes : IRecipes
{
    static readonly (string Name, string Kit)[] s_same =
    [
        ("btn_guanbianniu", "close"), ("btn_lvse", "button_teal"), ("btn_chengse", "button_amber"),
    ];

    public void Add(SpriteBook.Writer book)
    {
        foreach (var (name, kit) in s_same)
            book.AddPattern(name + @"(_hover|_pressed|_disabled)?", m => SpriteBook.Find(kit + m.Groups[1].Value));
    }
}
