/*
 * Adds the pattern for the sprites image_s_q_1 to image_s_q_6: a rhombus whose finish follows from
 * the number in the name.
 */
using Material.Icons;

namespace Crownmere;

/// <summary>The signs of heroes' qualities.</summary>
sealed class HeroArt : IRecipes
{
    public void Add(SpriteBook.Writer book)
    {
        book.AddPattern(@"image_s_q_([1-6])", static match => Emblem.Alone(MaterialIconKind.Rhombus,
            Finish.Of(Palette.Quality(int.Parse(match.Groups[1].ValueSpan))), 36));
    }
}
