using System.Globalization;
using Material.Icons;

namespace Crownmere;

/// <summary>Signs on heroes' pages: of their quality, and of the generation that they came with.</summary>
sealed class HeroArt : IRecipes
{
    static readonly MaterialIconKind[] s_generations =
    [
        MaterialIconKind.RomanNumeral1, MaterialIconKind.RomanNumeral2, MaterialIconKind.RomanNumeral3, MaterialIconKind.RomanNumeral4,
        MaterialIconKind.RomanNumeral5, MaterialIconKind.RomanNumeral6, MaterialIconKind.RomanNumeral7, MaterialIconKind.RomanNumeral8,
        MaterialIconKind.RomanNumeral9,
    ];

    /// <summary>The signs of the military ranks.</summary>
    static readonly string[] s_ranks =
    [
        "ShieldOutline@Stone", "ChevronUp@Leaf", "ChevronDoubleUp@Leaf", "ChevronTripleUp@Leaf", "ChevronUp@Water", "ChevronDoubleUp@Water",
        "ChevronTripleUp@Water", "ChevronUp@Magic", "ChevronDoubleUp@Magic", "ChevronTripleUp@Magic", "StarCircle@Magic", "Crown@Gold",
    ];

    public void Add(SpriteBook.Writer book)
    {
        book.AddPattern(@"image_s_q_([1-6])", static match => Emblem.Alone(MaterialIconKind.Rhombus,
            Finish.Of(Palette.Quality(int.Parse(match.Groups[1].ValueSpan, CultureInfo.InvariantCulture))), 36));
        foreach (var (i, sign) in s_ranks.Index())
            book.AddLater($"RK{i + 1}", () => SpriteBook.Find("icon_" + sign)!);
        book.AddPattern(@"S([1-9])dai", static match =>
            SpriteBook.Find($"item_Coin_Copper_{s_generations[match.Groups[1].Value[0] - '1']}@Cream"));
    }
}
