/*
 * Adds the skins of armies to the sheets of marches. AddSkins, called from Add in the other part
 * of the class, takes each entry of s_skins through AddSheet, AddFight and AddIcons, so that a
 * skin has walking pictures, a fight and icons under names made from its number. Sheet goes the
 * other way, from a skin's number to the name of its sheet.
 */
using Material.Icons;
using SkiaSharp;

namespace Crownmere;

/// <remarks>The skins of armies. Each has a sheet like the usual troop's: the same steps, and the fight behind them.</remarks>
sealed partial class MarchArt
{
    /// <summary>Where the pictures of the fight begin in a troop's sheet, and how many there are.</summary>
    public const int FirstFight = 30, FightSteps = 12;

    /// <summary>
    /// The place in the table plus 1 is the skin's number, so an entry put in between would
    /// renumber those after it. The third army is all riders and doesn't fit Ranks, so its places
    /// are written out.
    /// </summary>
    static readonly (SKColor Banner, (Person Who, float Front, float Right)[] Army)[] s_skins =
    [
        (Palette.Snow, Ranks(new(Palette.Water, Headgear.Helmet, Tool.Spear, OnHorse: true), new(Palette.Snow, Headgear.Hood, Tool.Spear),
            new(Palette.Sky, Headgear.Helmet, Tool.Sword))),
        (Palette.Ink, Ranks(new(Palette.Ink, Headgear.Helmet, Tool.Sword, OnHorse: true), new(Palette.Crimson, Headgear.Helmet, Tool.Sword),
            new(Palette.Ink.Mix(Palette.Crimson, .4f), Headgear.Helmet, Tool.Sword))),
        (Palette.Amber,
        [
            (new(Palette.Amber, Headgear.Helmet, Tool.Spear, OnHorse: true), 1.4f, 0),
                (new(Palette.Vellum, Headgear.Helmet, Tool.Spear, OnHorse: true), 0, -1.2f),
            (new(Palette.Vellum, Headgear.Helmet, Tool.Spear, OnHorse: true), 0, 1.2f),
                (new(Palette.Amber, Headgear.Helmet, Tool.Sword, OnHorse: true), -1.5f, 0),
        ]),
        (Palette.Leaf, Ranks(new(Palette.Forest, Headgear.Hood, Tool.Bow, OnHorse: true), new(Palette.Leaf, Headgear.Hood, Tool.Bow),
            new(Palette.Umber, Headgear.Hood, Tool.Spear))),
        (Palette.Violet, Ranks(new(Palette.Plum, Headgear.Hood, Tool.Staff, OnHorse: true), new(Palette.Violet, Headgear.Hat, Tool.Staff),
            new(Palette.Grape, Headgear.Hat, Tool.Staff))),
    ];

    /// <summary>The sheet of a skin, by its number; the usual troop's for one that doesn't exist.</summary>
    public static string Sheet(string skin) => skin != "" && XStyleMgr.CheckSpriteName($"march_1_{skin}_01/00") ? $"march_1_{skin}_01"
        : Troop;

    /// <summary>
    /// Six people from three kinds, placed nearly like the usual troop: "first" fills the middle
    /// rank and also walks alone at the rear.
    /// </summary>
    static (Person, float, float)[] Ranks(Person leader, Person first, Person last) =>
        [(leader, 1.2f, 0), (first, 0, -1), (first, 0, 1), (last, -1, -1), (last, -1, 1), (first, -1.9f, 0)];

    static void AddSkins(SpriteBook.Writer book)
    {
        for (var i = 0; i < s_skins.Length; i++)
        {
            var (sheet, (banner, army)) = ($"march_1_{i + 1}_01", s_skins[i]);
            // Five directions of 6 steps fill pictures 00 to 29, and the fight follows as 30 to
            // 41. With another number of steps or directions FirstFight must move too, or the two
            // would overlap or leave a gap.
            AddSheet(book, sheet, Steps, army, banner);
            AddFight(book, sheet, FirstFight, FightSteps, army);
            AddIcons(book, $"{i + 1}", sheet);
        }
        book.AddLater("MS_default", static () => Icon(Troop, 2));
    }

    /// <summary>
    /// Three icons from the same picture, the army going right; the last two only add a mark.
    /// </summary>
    static void AddIcons(SpriteBook.Writer book, string number, string sheet)
    {
        book.AddLater("MS_" + number, () => Icon(sheet, 2));
        book.AddLater("MS7_" + number, () => SkinArt.Marked(Icon(sheet, 2), MaterialIconKind.Clock));
        book.AddLater("MSIT_" + number, () => SkinArt.Marked(Icon(sheet, 2), MaterialIconKind.Puzzle));
    }
}
