using SkiaSharp;

namespace Crownmere;

/// <summary>What building screens show: soldiers and traps in small frames, "MiniS1", and rows that stand out.</summary>
sealed class BuildingArt : IRecipes
{
    public void Add(SpriteBook.Writer book)
    {
        book.AddPattern(@"Mini([ST]\d+)", static match => Framed(match.Groups[1].Value));
        book.Add("bg_hengdi", 540, 44, static (canvas, box) =>
            Frames.Plate(canvas, box, Skin.Row with { Rim = Palette.Amber, RimWidth = 4 }));
        foreach (var (name, skin, size) in new[] { ("row_alarm", Skin.Row, new SKSize(540, 44)),
            ("dent_alarm", Skin.Dent, new SKSize(130, 54)) })
            book.Add(name, size.Width, size.Height, (canvas, box) =>
                Frames.Plate(canvas, box, skin with { Rim = Palette.Crimson, RimWidth = 4 }));
    }

    /// <summary>A soldier or a trap in a small frame.</summary>
    static SpriteRecipe Framed(string who) => new(76, 76, margin: 10, (canvas, box) =>
    {
        Frames.Quality(canvas, box, Palette.Iron, 0);
        SpriteBook.Find(who)!.Paint(canvas, box.Inset(box.Width * 0.07f));
    });
}
