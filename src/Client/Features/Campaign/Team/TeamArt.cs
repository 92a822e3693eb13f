using SkiaSharp;

namespace Crownmere;

/// <summary>What only team screens show: the plate below a hero, in the colour of his quality.</summary>
sealed class TeamArt : IRecipes
{
    public void Add(SpriteBook.Writer book)
    {
        for (var quality = 0; quality <= 6; quality++)
        {
            var color = quality == 0 ? Palette.Plum : Palette.Quality(quality).Mix(Palette.Plum, 0.35f);
            var skin = Skin.Panel with { Top = color.Tone(0.1f), Bottom = color.Tone(-0.3f), Cut = 5, RimWidth = 1.5f, Drop = 1.5f };
            book.AddLater($"hero_bottom_{quality}", () => new(70, 17, margin: 5, (canvas, box) => Frames.Plate(canvas, box, skin)));
        }
    }
}
