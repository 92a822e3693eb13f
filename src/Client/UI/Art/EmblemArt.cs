/*
 * Reads size, colour, glyph and state out of a name and leaves the painting to Emblem.OnButton.
 */
using System.Globalization;

namespace Crownmere;

/// <summary>Any glyph on a button in any of its colours and looks: "emblem_leaf_PalmTree", "emblem36_amber_Eye_pressed".</summary>
sealed class EmblemArt : IRecipes
{
    public void Add(SpriteBook.Writer book) => book.AddPattern(@"emblem(\d\d)?_([a-z]+)_(\w+?)" + Emblem.States, static match =>
    {
        // OnButton counts on the button's being there, so unknown names must end here.
        if (Icons.Find(match.Groups[3].Value) is not { } glyph || !SpriteBook.Has("button_" + match.Groups[2].Value))
            return null;
        var emblem = Emblem.OnButton(glyph, match.Groups[2].Value, match.Groups[4].Value);
        if (!match.Groups[1].Success)
            return emblem;
        // For "emblem36_amber_Eye" the 60 by 60 of OnButton becomes 36 by 36.
        var side = float.Parse(match.Groups[1].ValueSpan, CultureInfo.InvariantCulture);
        return emblem with { Width = side, Height = side };
    });
}
