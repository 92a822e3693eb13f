/*
 * Derives the look of each soldier from the number in his id instead of storing a row for each. Of
 * splits the number into a kind and a grade, takes the first man of that kind from s_kinds, and
 * replaces hat, outfit, back and colours by grade. The string overload reads the number behind the
 * first letter and falls back to 1 when it can't be read or isn't positive. InGrey works on a
 * finished row, so it comes after Of.
 */
using Crownmere.Engine;
using Crownmere.Engine.Figures;
using SkiaSharp;
using static Crownmere.Engine.Figures.Dyes;
using static Crownmere.Engine.Palette;

namespace Crownmere;

/// <summary>What soldiers look like, "S1" to "S30": five kinds take turns, each better armed than the one five before.</summary>
static class SoldierFigures
{
    /// <summary>
    /// Each hat list, s_outfits and s_metals need an entry for each grade, since Of indexes them
    /// all with it.
    /// </summary>
    const int Grades = 6;

    /// <summary>The first man of each kind, and what the kind wears on its head from grade to grade.</summary>
    static readonly (FigureRow First, Hat[] Hats)[] s_kinds =
    [
        (new("infantry", Body.Fighter, new(Fair, Umber, Royal, Snow, Steel, Azure),
            Face.Calm, Hair.Short, Right: Arm.Sword, Left: Arm.Shield),
            [Hat.None, Hat.Helm, Hat.Helm, Hat.Plume, Hat.Horns, Hat.Crown]),
        (new("archers", Body.Archer, new(Tan, Ember, Forest, Gold, Steel, Jade),
            Face.Keen, Hair.Braids, Left: Arm.Bow, Back: Back.Quiver, Bulk: 0.88f),
            [Hat.None, Hat.Hood, Hat.Hood, Hat.Plume, Hat.Halo, Hat.Crown]),
        (new("riders", Body.Fighter, new(Tan, Plum, Crimson, Gold, Steel, Orange),
            Face.Stern, Hair.Beard, Right: Arm.Spear, Left: Arm.Shield, Back: Back.Cape),
            [Hat.None, Hat.Helm, Hat.Plume, Hat.Plume, Hat.Horns, Hat.Halo]),
        (new("mages", Body.Caster, new(Deep, Slate, Indigo, Azure, Gold, Frost),
            Face.Old, Hair.Beard, Outfit: Outfit.Robe, Right: Arm.Staff, Left: Arm.Tome),
            [Hat.None, Hat.Hood, Hat.Wizard, Hat.Wizard, Hat.Halo, Hat.Crown]),
        (new("spearmen", Body.Fighter, new(Brown, Umber, Orange, Umber, Steel, Ember),
            Face.Stern, Hair.Tail, Right: Arm.Spear, Bulk: 1.12f),
            [Hat.None, Hat.Helm, Hat.Helm, Hat.Horns, Hat.Plume, Hat.Crown]),
    ];

    /// <summary>
    /// By grade, from 0. Kinds in robes skip this and keep the robe.
    /// </summary>
    static readonly Outfit[] s_outfits = [Outfit.Leather, Outfit.Leather, Outfit.Plate, Outfit.Plate, Outfit.Plate, Outfit.Plate];

    static readonly SKColor[] s_metals = [Slate, Steel, Steel, Snow, Gold, Gold];

    /// <summary>A soldier by the number in his id.</summary>
    public static FigureRow Of(int number)
    {
        // The number must be at least 1, or the index turns negative. For 13, 12 % 5 gives kind 2,
        // the riders, and 12 / 5 gives grade 2, so he wears their third hat.
        var kind = (number - 1) % s_kinds.Length;
        // Numbers above 30 keep the look of the last grade instead of running past the tables.
        var grade = Math.Min((number - 1) / s_kinds.Length, Grades - 1);
        var (first, hats) = s_kinds[kind];
        // The copy leaves the shared first man as he is. A bare back gets a cape from grade 3 on,
        // so first with S16; quivers stay, and riders have a cape from the start.
        return first with
        {
            Id = "S" + number,
            Hat = hats[grade],
            Outfit = first.Outfit == Outfit.Robe ? Outfit.Robe : s_outfits[grade],
            Back = first.Back == Back.None && grade >= Grades / 2 ? Back.Cape : first.Back,
            Paint = first.Paint with { Accent = Quality(grade + 1), Metal = s_metals[grade] },
        };
    }

    /// <summary>A soldier as a statue: the player doesn't have him yet.</summary>
    public static FigureRow InGrey(this FigureRow row)
    {
        var paint = row.Paint;
        // The id changes along with the colours, so the grey row can be told from the coloured
        // one.
        return row with
        {
            Id = row.Id + "_grey",
            Paint = new(Grey(paint.Skin), Grey(paint.Hair), Grey(paint.Cloth), Grey(paint.Accent), Grey(paint.Metal), Grey(paint.Glow)),
        };

        static SKColor Grey(SKColor color)
        {
            // The weights add up to 1, so the sum fits a byte; the cast cuts off the fraction. Red
            // 200, green 100, blue 50 give 60 + 59 + 5.5, thus 124.
            var light = (byte)(0.3f * color.Red + 0.59f * color.Green + 0.11f * color.Blue);
            return new(light, light, light);
        }
    }

    /// <inheritdoc cref="Of(int)"/>
    public static FigureRow Of(string soldier) => Of(int.TryParse(soldier.AsSpan(1), out var number) && number > 0 ? number : 1);
}
