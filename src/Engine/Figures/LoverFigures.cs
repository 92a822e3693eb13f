/*
 * Composes a lover's row from a name instead of storing one for each combination. The pattern
 * yields person, dress and an optional "_m"; the person gives colours, face and hair, and the
 * dress tints cloth and accent and sets what is worn. FigureTable.Find comes here after its own
 * tables fail.
 */
using System.Text.RegularExpressions;
using static Crownmere.Engine.Figures.Dyes;
using static Crownmere.Engine.Palette;

namespace Crownmere.Engine.Figures;

/// <summary>The lovers: "model_MM3" is the third, "model_MM3_2" the same in her second dress, and "_m" at the end a gentleman.</summary>
static partial class LoverFigures
{
    /// <summary>
    /// The place in this list is the number in the name, so new people belong at the end; one
    /// inserted earlier would change everybody after it, and the colours from PaintOf too.
    /// </summary>
    static readonly (Paint Paint, Face Face, Hair Hair)[] s_people =
    [
        (new(Fair, Gold, Rose, Snow, Gold, Rose), Face.Calm, Hair.Long), (new(Tan, Ember, Jade, Straw, Gold, Jade), Face.Calm, Hair.Braids),
        (new(Fair, Ember, Royal, Orange, Gold, Azure), Face.Calm, Hair.Tail),
        (new(Brown, Plum, Orange, Crimson, Gold, Orange), Face.Calm, Hair.Long),
        (new(Fair, Frost, Forest, Leaf, Steel, Jade), Face.Keen, Hair.Long),
        (new(Fair, Straw, Azure, Snow, Steel, Frost), Face.Calm, Hair.Braids),
        (new(Fair, Umber, Indigo, Rose, Gold, Rose), Face.Calm, Hair.Short),
        (new(Deep, Plum, Royal, Gold, Gold, Gold), Face.Calm, Hair.Tail),
        (new(Tan, Umber, Teal, Orange, Gold, Azure), Face.Keen, Hair.Tail),
        (new(Fair, Orange, Wood, Gold, Gold, Orange), Face.Calm, Hair.Braids),
        (new(Brown, Snow, Snow, Azure, Gold, Frost), Face.Keen, Hair.Long),
        (new(Fair, Ink, Mulberry, Crimson, Steel, Rose), Face.Keen, Hair.Short),
    ];

    /// <summary>What each dress does to the colours of the first one, and what is worn with it.</summary>
    static readonly (SKColor Cloth, SKColor Accent, float Share, Hat Hat, Back Back, Outfit Lady, Outfit Gentleman)[] s_dresses =
    [
        (default, default, 0, Hat.None, Back.None, Outfit.Gown, Outfit.Leather),
        (Wood, Gold, 0.7f, Hat.Brim, Back.None, Outfit.Coat, Outfit.Coat),
        (Plum, Frost, 0.6f, Hat.Beret, Back.Cape, Outfit.Robe, Outfit.Doublet),
        (Crimson, Gold, 0.8f, Hat.Halo, Back.None, Outfit.Court, Outfit.Court),
        (Snow, Rose, 0.9f, Hat.Crown, Back.Cape, Outfit.Gown, Outfit.Plate),
    ];

    /// <summary>Null for a name that is nobody's.</summary>
    public static FigureRow? Find(string name)
    {
        var match = Name().Match(name);
        var who = Number(match, 1);
        // A name that does not fit the pattern gives 0 and ends here, as do "model_MM0" and
        // "model_MM13".
        if (who < 1 || who > s_people.Length)
            return null;
        var (paint, face, hair) = s_people[who - 1];
        // A missing dress counts as 0 and is raised to 1, the first; 6 to 9 fall back to the
        // fifth.
        var dress = s_dresses[Math.Clamp(Number(match, 2), 1, s_dresses.Length) - 1];
        paint = paint with { Cloth = paint.Cloth.Mix(dress.Cloth, dress.Share), Accent = paint.Accent.Mix(dress.Accent, dress.Share) };
        // Gentlemen wear a cape whatever the dress says. Unlike skins in FigureTable, the Id is
        // the full name.
        return match.Groups[3].Success
            ? new(name, Body.Fighter, paint, face, who % 3 == 0 ? Hair.Spikes : Hair.Short, dress.Hat, dress.Gentleman, Back: Back.Cape)
            : new(name, Body.Fighter, paint, face, hair, dress.Hat, dress.Lady, Back: dress.Back, Bulk: 0.78f);
    }

    /// <summary>A lover's colours, which her children have from her.</summary>
    public static Paint PaintOf(int who) => s_people[(Math.Max(1, who) - 1) % s_people.Length].Paint;

    /// <summary>
    /// The pattern admits three digits at most, so the number cannot overflow.
    /// </summary>
    static int Number(Match match, int group) => match.Groups[group].Success
        ? int.Parse(match.Groups[group].ValueSpan) : 0;

    [GeneratedRegex(@"^model_MM(\d{1,3})(?:_(\d))?(_m)?$")]
    private static partial Regex Name();
}
