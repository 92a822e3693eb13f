using System.Globalization;
using Material.Icons;
using SkiaSharp;

namespace Crownmere;

/// <summary>
/// Faces of soldiers, "S1" to "S30", and traps, "T1" to "T15". Five kinds of soldiers take turns, each better armed than the
/// one five before.
/// </summary>
sealed class SoldierArt : IRecipes
{
    static readonly (Arms Arms, MaterialIconKind Badge, Clothes[] Clothes, Helm[] Helms)[] s_kinds =
    [
        (Arms.Sword, MaterialIconKind.Sword, [Clothes.Leather, Clothes.Plate],
            [Helm.None, Helm.Nasal, Helm.Nasal, Helm.Horned, Helm.Winged, Helm.Crown]),
        (Arms.Bow, MaterialIconKind.BowArrow, [Clothes.Leather, Clothes.Fur],
            [Helm.None, Helm.Hood, Helm.Hood, Helm.Hood, Helm.Circlet, Helm.Winged]),
        (Arms.Sword, MaterialIconKind.Horse, [Clothes.Leather, Clothes.Plate],
            [Helm.None, Helm.Nasal, Helm.Nasal, Helm.Winged, Helm.Winged, Helm.Horned]),
        (Arms.Staff, MaterialIconKind.MagicStaff, [Clothes.Robe, Clothes.Robe],
            [Helm.None, Helm.Hood, Helm.Hood, Helm.Circlet, Helm.Circlet, Helm.Crown]),
        (Arms.Axe, MaterialIconKind.Spear, [Clothes.Fur, Clothes.Plate],
            [Helm.None, Helm.Nasal, Helm.Horned, Helm.Nasal, Helm.Horned, Helm.Winged]),
    ];

    static readonly (MaterialIconKind Glyph, Finish[] Finishes)[] s_traps =
    [
        (MaterialIconKind.Fence, [Finish.Wood, Finish.Leather, Finish.Stone, Finish.Steel, Finish.Gold]),
        (MaterialIconKind.ArrowProjectileMultiple, [Finish.Wood, Finish.Copper, Finish.Steel, Finish.Gold, Finish.Magic]),
        (MaterialIconKind.Fire, [Finish.Copper, Finish.Gold, Finish.Blood, Finish.Water, Finish.Magic]),
    ];

    public void Add(SpriteBook.Writer book)
    {
        book.AddPattern(@"(?:Rect)?S(\d+)", static match => Soldier(Number(match.Groups[1]) - 1));
        book.AddPattern(@"(?:Rect)?T(\d+)", static match =>
        {
            var number = Number(match.Groups[1]) - 1;
            var (glyph, finishes) = s_traps[number % s_traps.Length];
            return Emblem.Alone(glyph, finishes[Math.Min(number / s_traps.Length, finishes.Length - 1)], 64);
        });
    }

    static int Number(System.Text.RegularExpressions.Group group) => Math.Max(1, int.Parse(group.ValueSpan, CultureInfo.InvariantCulture));

    static SpriteRecipe Soldier(int number)
    {
        var (kind, grade) = (s_kinds[number % s_kinds.Length], Math.Min(number / s_kinds.Length, 5));
        var random = new Random(number);
        var hair = random.Next(4) switch { 0 => Palette.Umber, 1 => Palette.Straw, 2 => Palette.Ink.Tone(0.2f), _ => Palette.Tile };
        var isWoman = number % 3 == 1;
        var (haircut, beard) = isWoman ? (Haircut.Braids, Beard.None) : (Haircut.Short, (Beard)random.Next(4));
        var skin = Portrait.Skins[random.Next(Portrait.Skins.Length)];
        var who = new Portrait(Race.Human, haircut, beard, kind.Helms[grade], kind.Clothes[grade < 2 ? 0 : 1], skin, hair,
            Palette.Quality(grade + 1).Tone(-0.25f), Palette.Umber, kind.Arms, isWoman);
        return new(100, 100, (canvas, box) =>
        {
            using var clip = Brush.Cut(box, box.Width * 0.08f);
            canvas.Inside(clip, () => Portraits.Draw(canvas, box, who, Palette.Quality(grade + 1)));
            var badge = box.Width * 0.36f;
            Icons.Pin(canvas, kind.Badge, Brush.Box(box.Left, box.Bottom - badge, badge, badge), Finish.Cream);
        }) { Margin = 0 };
    }
}
