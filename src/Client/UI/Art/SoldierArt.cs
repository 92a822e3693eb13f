using Crownmere.Engine.Figures;
using Material.Icons;

namespace Crownmere;

/// <summary>Faces of soldiers, "S1" to "S30", and marks of their grades, "dj_1".</summary>
sealed class SoldierArt : IRecipes
{
    static readonly MaterialIconKind[] s_badges =
        [MaterialIconKind.Sword, MaterialIconKind.BowArrow, MaterialIconKind.Horse, MaterialIconKind.MagicStaff, MaterialIconKind.Spear];

    public void Add(SpriteBook.Writer book)
    {
        book.AddPattern(@"(?:Rect)?S(\d+)", static match => Soldier(Number(match.Groups[1])));
        book.AddPattern(@"dj_([1-9])", static match => Emblem.Alone(Enum.Parse<MaterialIconKind>("RomanNumeral" + match.Groups[1].Value),
            Finish.Of(Palette.Quality(Number(match.Groups[1])))));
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
