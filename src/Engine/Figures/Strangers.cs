/*
 * Gives a figure for any name. Of looks through the fixed rows first; for another name it seeds a
 * random generator from the letters and picks colours, face, hair, hat and outfit with it. Nothing
 * is stored for such a name, since the same letters lead to the same picks again.
 */
using static Crownmere.Engine.Figures.Dyes;
using static Crownmere.Engine.Palette;

namespace Crownmere.Engine.Figures;

/// <summary>
/// Those without a row in the table: some with a look of their own, and for any other name somebody who is always the same.
/// </summary>
public static class Strangers
{
    static readonly FigureRow[] s_known =
    [
        new("sylwen", Body.Caster, new(Fair, Straw, Jade, Gold, Gold, Jade), Face.Calm, Hair.Long, Outfit: Outfit.Robe, Bulk: 0.85f),
        new("borrim", Body.Fighter, new(Tan, Ember, Slate, Gold, Steel, Azure), Face.Stern, Hair.Beard, Hat.Horns, Outfit.Fur, Bulk: 1.2f),
        new("vesper", Body.Caster, new(Plaster, Heather, Violet, Gold, Gold, Jade), Face.Skull, Hair.None, Hat.Hood, Outfit.Robe),
        new("runa", Body.Fighter, new(Fair, Ember, Indigo, Gold, Steel, Jade), Face.Keen, Hair.Braids, Outfit: Outfit.Plate, Bulk: 0.9f),
        new("cassio", Body.Caster, new(Deep, Snow, Amber, Crimson, Gold, Azure), Face.Old, Hair.Mane, Outfit: Outfit.Robe),
        new("hild", Body.Fighter, new(Fair, Orange, Umber, Gold, Steel, Azure), Face.Calm, Hair.Braids, Bulk: 1.1f),
        new("mokk", Body.Fighter, new(Olive, Umber, Umber, Crimson, Slate, Crimson), Face.Brute, Hair.None, Hat.Helm, Outfit.Fur,
            Bulk: 1.2f),
    ];

    public static FigureRow Of(string name)
    {
        if (Array.Find(s_known, row => row.Id == name) is { } known)
            return known;
        // Reckoned by hand because string.GetHashCode differs from one run to the next. "ab" gives
        // (17 * 31 + 97) * 31 + 98 = 19442; long names wrap round instead of throwing.
        var random = new Random(name.Aggregate(17, static (sum, letter) => unchecked(sum * 31 + letter)));
        // Each Any takes the next random number, so adding, removing or reordering calls or
        // choices changes how strangers look.
        var colours = new Paint(Any(Fair, Tan, Brown, Deep), Any(Umber, Straw, Ember, Slate, Steel, Orange),
            Any(Teal, Crimson, Azure, Indigo, Jade, Wood), Any(Gold, Vellum, Frost), Steel, Any(Azure, Jade, Orange));
        // Hat.None stands twice among four choices, so about half of them go bareheaded.
        return new(name, Body.Fighter, colours, Any(Face.Calm, Face.Keen, Face.Stern, Face.Old),
            Any(Hair.Short, Hair.Spikes, Hair.Long, Hair.Tail, Hair.Braids, Hair.Beard), Any(Hat.None, Hat.None, Hat.Helm, Hat.Hood),
            Any(Outfit.Plate, Outfit.Leather, Outfit.Robe, Outfit.Fur));

        T Any<T>(params ReadOnlySpan<T> choices) => choices[random.Next(choices.Length)];
    }
}
