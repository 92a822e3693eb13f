/*
 * Registers the surfaces, bars and lines that windows are built from, all under fixed names. Plate
 * turns a Skin into a recipe that can be stretched sideways, and Flat makes a painter for one
 * plain colour. The rest have painters of their own, which mostly layer a fill or a plate and a
 * lattice.
 */
namespace Crownmere.Engine;

/// <summary>What windows are made of: covers, pages, rows, title plaques, and the quiet marks between them.</summary>
sealed class PlateRecipes : IRecipes
{
    public void Add(SpriteBook.Writer book)
    {
        // Cover and title bypass Plate, so they get no stretch ends and their margins are written
        // out here.
        book.Add("cover", new(596, 1000, margin: 30, Frames.Cover));
        book.Add("window_title", new(240, 52, margin: 12, Frames.Plaque));
        Plate(book, "panel", 200, 60, Skin.Panel);
        // A "with" makes a changed copy, so the shared Skin.Panel stays as it is for the other
        // plates. Plate reads the changed values: a cut of 8 gives ends of 12.
        Plate(book, "panel_faded", 200, 30, Skin.Panel.Faded(.86f) with { RimWidth = 1.5f, Cut = 8 });
        Plate(book, "panel_large", 600, 340, Skin.Panel with { Cut = 16, RimWidth = 3 });
        Plate(book, "page", 572, 600, Skin.Page);
        Plate(book, "page_rimmed", 624, 900, Skin.Page with { Rim = Palette.Brass, RimWidth = 2.5f });
        Plate(book, "row", 540, 44, Skin.Row);
        Plate(book, "dent", 130, 66, Skin.Dent);
        Plate(book, "well", 130, 40, Skin.Well);
        Plate(book, "badge", 30, 22, Skin.Panel with { Cut = 7, RimWidth = 2, Drop = 2 });
        Plate(book, "input", 278, 34, Skin.Dent);
        Plate(book, "input_focus", 278, 34, Skin.Dent with { Rim = Palette.Teal, RimWidth = 2.5f });

        // The foot of a screen, from edge to edge: it has an upper rim only.
        book.Add("bar_bottom", new SpriteRecipe(640, 92, margin: 20, (canvas, box) =>
        {
            canvas.Save();
            // The clip ends at the box on the left, right and bottom but leaves 30 open above. The
            // plate below is drawn 12 wider on both sides and 20 deeper, so its side and lower
            // rims fall outside and only the upper one remains.
            canvas.ClipRect(new(box.Left, box.Top - 30, box.Right, box.Bottom));
            Frames.Plate(canvas, new(box.Left - 12, box.Top, box.Right + 12, box.Bottom + 20), Skin.Cover with { Cut = 0, Drop = 6 });
            Frames.Lattice(canvas, new(box.Left, box.Top + 4, box.Right, box.Bottom), 0, Palette.Heather.Fade(.22f));
            // Takes the clip off again, since the canvas belongs to the caller.
            canvas.Restore();
        }));
        book.Add("lattice", 640, 1138, (canvas, box) =>
        {
            // The fill covers the whole box, so it has to come before the lattice.
            using var all = Brush.Rect(box);
            canvas.Fill(all, Palette.Grape, Palette.Plum);
            Frames.Lattice(canvas, box, 0, Palette.Heather.Fade(.2f));
        });
        book.Add("divider", 580, 10, (canvas, box) => Frames.Divider(canvas, box.Left, box.Right, box.MidY));
        book.Add("line", new SpriteRecipe(100, 2, margin: 0, Flat(Palette.Sand)).Stretching(1));
        // One colour has no ends to protect, but the ends must be above 0 for the middle to
        // stretch. Here 1 on each side leaves 2 of the 4 between them.
        book.Add("white", new SpriteRecipe(4, 4, margin: 0, Flat(SKColors.White)).Stretching(1));
        book.Add("shade", new SpriteRecipe(4, 4, margin: 0, Flat(Palette.Ink.Fade(.66f))).Stretching(1));
        // Lies over the foot of a picture, so that light text can stand on it.
        book.Add("shade_foot", new SpriteRecipe(130, 60, margin: 0, (canvas, box) =>
        {
            using var all = Brush.Rect(box);
            // Both colours are ink, so only the opacity changes across the picture.
            canvas.Fill(all, Palette.Ink.Fade(0), Palette.Ink.Fade(.9f));
        }).Stretching(2));
    }

    /// <summary>
    /// Each end keeps the cut corner and 4 more. The width must leave something between the ends:
    /// the badge, 30 wide with a cut of 7, keeps 11 on each side and has 8 left to stretch.
    /// </summary>
    static void Plate(SpriteBook.Writer book, string name, float width, float height, Skin skin) =>
        book.Add(name, new SpriteRecipe(width, height, margin: skin.Margin, (canvas, box) =>
            Frames.Plate(canvas, box, skin)).Stretching(skin.Cut + 4));

    /// <summary>
    /// Only the colour is captured. The paint is a native object, so each call makes its own and
    /// disposes of it.
    /// </summary>
    static Action<SKCanvas, SKRect> Flat(SKColor color) => (canvas, box) =>
    {
        using var paint = new SKPaint { Color = color };
        canvas.DrawRect(box, paint);
    };
}
