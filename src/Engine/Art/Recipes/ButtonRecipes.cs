namespace Crownmere.Engine;

/// <summary>Everything that a player can press, tick or drag, in all its states. Labels are texts of their own.</summary>
sealed class ButtonRecipes : IRecipes
{
    /// <summary>The colour says what a button does: teal = go on, amber = pay with diamonds, crimson = stop or destroy.</summary>
    static readonly (string Name, SKColor Color)[] Colors =
    [
        ("teal", Palette.Teal), ("amber", Palette.Amber), ("crimson", Palette.Crimson), ("iron", Palette.Iron),
        ("menu", Palette.Heather.Mix(Palette.Grape, .5f)),
        ("leaf", Palette.Leaf), ("sky", Palette.Sky), ("violet", Palette.Violet), ("tile", Palette.Tile),
    ];

    public void Add(SpriteBook.Writer book)
    {
        foreach (var (name, color) in Colors)
        {
            // Amber would lose its gleam, so letters turn dark there.
            var isBright = color == Palette.Amber;
            var face = isBright ? color : color.ReadOn(Palette.Vellum);
            // As light as it can be behind the upper of two lines.
            var top = isBright ? color.Tone(.16f) : face;
            Button(book, $"button_{name}", Skin.Enamel(face), top, isBright);
            Button(book, $"button_{name}_hover", Skin.Enamel(face.Tone(.18f)) with { Bottom = face }, top, isBright);
            Button(book, $"button_{name}_pressed", Skin.Enamel(face) with { Lip = 0, Drop = 0, Gloss = 0 }, top, isBright, sunk: 3);
            var iron = Palette.Iron.ReadOn(Palette.Vellum);
            Button(book, $"button_{name}_disabled", Skin.Enamel(iron), iron);
        }
        foreach (var (state, color) in new[] { ("", Palette.Crimson), ("_hover", Palette.Crimson.Tone(.18f)),
            ("_pressed", Palette.Crimson.Tone(-.15f)) })
            book.Add($"close{state}", new(36, 36, margin: 12, (canvas, box) =>
            {
                Frames.Plate(canvas, box, Skin.Enamel(color));
                Icons.Pin(canvas, MaterialIconKind.CloseThick, box.Inset(box.Width * .19f).Move(0, -2), Finish.Cream);
            }));

        book.Add("tab_on", Tab(Skin.Page with { Rim = Palette.Brass, RimWidth = 2.5f }));
        var closed = Skin.Panel with { Cut = 12 };
        book.Add("tab_off", Tab(closed));
        book.Add("tab_off_hover", Tab(closed with { Top = closed.Top.Tone(.18f), Bottom = closed.Bottom.Tone(.12f) }));
        book.Add("tab_off_disabled", Tab(closed with { Rim = Palette.Iron.Tone(-.4f) }));
        book.Add("toggle_on", 58, 28, (canvas, box) => Toggle(canvas, box, true));
        book.Add("toggle_off", 58, 28, (canvas, box) => Toggle(canvas, box, false));
        book.Add("check_off", 26, 26, (canvas, box) => Frames.Plate(canvas, box, Skin.Dent));
        book.Add("check_on", new(26, 26, margin: 6, (canvas, box) =>
        {
            Frames.Plate(canvas, box, Skin.Dent);
            Icons.Pin(canvas, MaterialIconKind.CheckBold, Brush.Box(box.Left + 1, box.Top - 3, box.Width + 2, box.Height + 2), Finish.Leaf);
        }));
        book.Add("slider_grip", new(26, 32, margin: 12, (canvas, box) =>
        {
            Frames.Plate(canvas, box, Skin.Enamel(Palette.Amber) with { Cut = 8 });
            foreach (var dx in new[] { -4, 0, 4 })
                canvas.Line(box.MidX + dx, box.MidY - 6, box.MidX + dx, box.MidY + 4, Palette.Umber, 1.6f);
        }));
    }

    // The slanted gloss runs over the whole width, so buttons can't be stretched.
    static void Button(SpriteBook.Writer book, string name, Skin skin, SKColor top, bool isBright = false, float sunk = 0) =>
        book.Add(name, new SpriteRecipe(200, 64, margin: 12, (canvas, box) =>
    {
        // Square buttons are cut like gems; on wide ones the corners stay small, and the light ends above the words.
        var isGem = box.Width < box.Height * 1.4f;
        var cut = isGem ? Math.Clamp(box.Height * .25f, 7, 16) : 9;
        var lip = skin.Lip > 0 ? Math.Clamp(box.Height * .065f, 2.5f, 5) : 0;
        var face = isGem ? skin : skin with { Top = top, Gloss = skin.Gloss * .4f };
        Frames.Plate(canvas, box.Move(0, sunk), face with { Cut = cut, Lip = lip });
    })
        { IsBright = isBright });

    /// <summary>Open below, where it grows out of the page: let the tab overlap the rim of the page by 3.</summary>
    static SpriteRecipe Tab(Skin skin) => new SpriteRecipe(140, 40, margin: 12, (canvas, box) =>
    {
        canvas.Save();
        canvas.ClipRect(new(box.Left - 12, box.Top - 12, box.Right + 12, box.Bottom));
        Frames.Plate(canvas, new(box.Left, box.Top, box.Right, box.Bottom + 20), skin);
        canvas.Restore();
    }).Stretching(18);

    static void Toggle(SKCanvas canvas, SKRect box, bool on)
    {
        var knob = box.Width * .42f;
        Frames.Plate(canvas, box, (on ? Skin.Enamel(Palette.Teal) : Skin.Well) with { Cut = 9, Lip = 0, Drop = 0, Rim = Palette.Brass });
        // Signs, since letters would be English for everybody.
        var sign = Brush.Box(on ? box.Left + 9 : box.Right - 25, box.Top + 6, 16, 16);
        Icons.Pin(canvas, on ? MaterialIconKind.CheckBold : MaterialIconKind.CloseThick, sign, Finish.Cream);
        Frames.Plate(canvas, Brush.Box(on ? box.Right - knob - 1 : box.Left + 1, box.Top + 1, knob, box.Height - 2),
            Skin.Enamel(on ? Palette.Amber : Palette.Iron) with { Cut = 7, Lip = 2, Drop = 1 });
    }
}
