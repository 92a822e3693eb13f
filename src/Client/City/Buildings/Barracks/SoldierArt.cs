/*
 * Registers two name patterns whose number alone decides how a soldier looks. Each run of five
 * numbers is one grade, and the place within the run picks a row of the table. Both patterns build
 * the portrait through Of and colour it by Grade; only the small one adds a frame.
 */
using System.Globalization;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace Crownmere;

/// <summary>The faces of soldiers: "MiniS7" in a small frame and "RectS7" without one. Better soldiers wear more and stand before a richer colour.</summary>
sealed class SoldierArt : IRecipes
{
    const int Kinds = 5, Side = 76;

    /// <summary>
    /// The order of the rows is tied to the soldier numbers: 1, 6 and 11 use the first row, 2, 7
    /// and 12 the second.
    /// </summary>
    static readonly (Helm Helm, Helm BetterHelm, Clothes Clothes, Clothes BetterClothes, Arms Arms, SKColor Cloth)[] s_kinds =
    [
        (Helm.None, Helm.Nasal, Clothes.Leather, Clothes.Plate, Arms.Sword, Palette.Crimson),
        (Helm.Hood, Helm.Hood, Clothes.Leather, Clothes.Leather, Arms.Bow, Palette.Forest),
        (Helm.Nasal, Helm.Winged, Clothes.Fur, Clothes.Plate, Arms.Axe, Palette.Amber),
        (Helm.None, Helm.Circlet, Clothes.Robe, Clothes.Robe, Arms.Staff, Palette.Violet),
        (Helm.Nasal, Helm.Horned, Clothes.Leather, Clothes.Plate, Arms.Axe, Palette.Sky),
    ];

    public void Add(SpriteBook.Writer book)
    {
        book.AddPattern(@"MiniS(\d+)", static match => new(Side, Side, (canvas, box) =>
        {
            Frames.Quality(canvas, box, Palette.Quality(Grade(match)), 0);
            // The portrait is cut 7% inside the box, about 5 of 76, so the frame painted before it
            // stays visible.
            using var inside = Brush.Cut(box.Inset(box.Width * 0.07f), 6);
            canvas.Inside(inside, () => Portraits.Draw(canvas, box.Inset(box.Width * 0.07f), Of(match), Palette.Quality(Grade(match))));
        }) { Margin = 10 });
        book.AddPattern(@"RectS(\d+)", static match => new(100, 112, (canvas, box) => Portraits.Draw(canvas, box, Of(match), Palette.Quality(Grade(match)))) { Margin = 0 });
    }

    static int Number(Match match) => int.Parse(match.Groups[1].ValueSpan, CultureInfo.InvariantCulture);

    /// <summary>
    /// Rounds up: 5 gives 9 / 5 = 1, and 6 gives 10 / 5 = 2.
    /// </summary>
    static int Grade(Match match) => (Number(match) + Kinds - 1) / Kinds;

    static Portrait Of(Match match)
    {
        // Numbers must start at 1, as 0 would give the index -1. Soldier 7 gets index 6 % 5 = 1,
        // the hooded archer.
        var (number, kind) = (Number(match), s_kinds[(Number(match) - 1) % Kinds]);
        // Grade 3 begins with soldier 11.
        var isRich = Grade(match) >= 3;
        return Portrait.Of($"soldier {number}") with
        {
            Race = Race.Human, Helm = isRich ? kind.BetterHelm : kind.Helm, Clothes = isRich ? kind.BetterClothes : kind.Clothes, Arms = kind.Arms,
            Cloth = kind.Cloth, Skin = Portrait.Skins[number % Portrait.Skins.Length],
        };
    }
}
