using Crownmere.Engine.Figures;
using Material.Icons;

namespace Crownmere;

/// <summary>Faces of soldiers, "S1" to "S30", marks of their grades, "dj_1", and traps, "T1" to "T15".</summary>
sealed class SoldierArt : IRecipes
{
    static readonly MaterialIconKind[] s_badges =
        [MaterialIconKind.Sword, MaterialIconKind.BowArrow, MaterialIconKind.Horse, MaterialIconKind.MagicStaff, MaterialIconKind.Spear];

    static readonly (MaterialIconKind Glyph, Finish[] Finishes)[] s_traps =
    [
        (MaterialIconKind.Fence, [Finish.Wood, Finish.Leather, Finish.Stone, Finish.Steel, Finish.Gold]),
        (MaterialIconKind.ArrowProjectileMultiple, [Finish.Wood, Finish.Copper, Finish.Steel, Finish.Gold, Finish.Magic]),
        (MaterialIconKind.Fire, [Finish.Copper, Finish.Gold, Finish.Blood, Finish.Water, Finish.Magic]),
    ];

    public void Add(SpriteBook.Writer book)
    {
        book.AddPattern(@"(?:Rect)?S(\d+)", static match => Soldier(Number(match.Groups[1])));
        book.AddPattern(@"dj_([1-9])", static match => Emblem.Alone(Enum.Parse<MaterialIconKind>("RomanNumeral" + match.Groups[1].Value),
            Finish.Of(Palette.Quality(Number(match.Groups[1])))));
        book.AddPattern(@"(?:Rect)?T(\d+)", static match =>
        {
            var number = Number(match.Groups[1]) - 1;
            var (glyph, finishes) = s_traps[number % s_traps.Length];
            return Emblem.Alone(glyph, finishes[Math.Min(number / s_traps.Length, finishes.Length - 1)], 64);
        });
    }

    static int Number(System.Text.RegularExpressions.Group group) => Math.Max(1, int.Parse(group.ValueSpan));

    /// <summary>The head of the figure that stands for him, before the colour of his grade.</summary>
    static SpriteRecipe Soldier(int number)
    {
        var (kind, grade) = ((number - 1) % s_badges.Length, (number - 1) / s_badges.Length + 1);
        var head = FigureBust.Portrait(SoldierFigures.Of(number), Palette.Quality(grade));
        return new(100, 100, margin: 0, (canvas, box) =>
        {
            head.Paint(canvas, box);
            var badge = box.Width * 0.36f;
            Icons.Pin(canvas, s_badges[kind], Brush.Box(box.Left, box.Bottom - badge, badge, badge), Finish.Cream);
        });
    }
}
