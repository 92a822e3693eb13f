using Material.Icons;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>The pictures of the hub of gifts, its tabs, and the funds by their days.</summary>
sealed class WelfareArt : IRecipes
{
    static readonly (string Name, K Glyph, Finish Finish)[] s_tabs =
    [
        ("VIPlibao", K.Crown, Finish.Gold),
        ("suijibaoxiang", K.TreasureChest, Finish.Copper),
        ("chengzhangjihua", K.Sprout, Finish.Leaf), ("licai", K.PiggyBank, Finish.Blood), ("bangdingyouxiang", K.EmailLock, Finish.Cream),
    ];

    /// <summary>The longer the fund, the greater the purse.</summary>
    static readonly (int Days, string Kit)[] s_funds =
        [(2, "Sack_Leather"), (4, "Chest_Copper"), (7, "Chest_Jade"), (14, "Chest_Magic")];

    public void Add(SpriteBook.Writer book)
    {
        foreach (var (name, glyph, finish) in s_tabs)
            book.AddLater("btn_" + name, () => Emblem.Alone(glyph, finish, 48));
        foreach (var (days, kit) in s_funds)
            book.AddLater($"{days}rilicai", () => SpriteBook.Find($"item_{kit}_DiamondStone@Cream")!);
    }
}
