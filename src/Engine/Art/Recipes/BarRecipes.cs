namespace Crownmere.Engine;

/// <summary>Progress bars, sliders and scroll bars. A fill has the same box as its track and is cut off or squeezed to its share.</summary>
sealed class BarRecipes : IRecipes
{
    static readonly (string Name, SKColor Color)[] Colors =
    [
        ("teal", Palette.Teal), ("leaf", Palette.Leaf), ("crimson", Palette.Crimson), ("sky", Palette.Sky), ("amber", Palette.Amber),
        ("violet", Palette.Violet), ("iron", Palette.Iron),
    ];

    public void Add(SpriteBook.Writer book)
    {
        book.Add("slider_track", new SpriteRecipe(264, 20, (canvas, box) =>
            Frames.Plate(canvas, box, Skin.Well with { Cut = 5, Rim = Palette.Brass })).Stretching(10));
        foreach (var (name, color) in Colors)
            book.Add($"slider_fill_{name}", new SpriteRecipe(264, 20, margin: 0, (canvas, box) => Fill(canvas, box, color)).Stretching(10));
        book.Add("scroll_track", 8, 400, (canvas, box) => Frames.Plate(canvas, box, Skin.Dent with { Cut = 4 }));
        var thumb = Skin.Enamel(Palette.Brass) with { Cut = 4, RimWidth = 1, Lip = 0, Drop = 1, Gloss = 0 };
        book.Add("scroll_thumb", new(10, 120, margin: 5, (canvas, box) => Frames.Plate(canvas, box, thumb)));
    }

    /// <summary>Lies inside the rim of the track; a light line marks its end.</summary>
    static void Fill(SKCanvas canvas, SKRect box, SKColor color)
    {
        var inside = box.Inset(Math.Min(2.5f, box.Width / 3));
        using var all = Brush.Cut(inside, 3.5f);
        canvas.Inside(all, () =>
        {
            canvas.Fill(all, color.Tone(.34f), color.Tone(-.22f));
            var shine = inside.Top + inside.Height * .28f;
            canvas.Line(inside.Left, shine, inside.Right, shine, color.Tone(.75f).Fade(.5f), inside.Height * .16f);
            canvas.Line(inside.Right - .8f, inside.Top, inside.Right - .8f, inside.Bottom, color.Tone(.85f).Fade(.8f), 1.6f);
        });
    }
}
