/*
 * Registers the chat's pictures in the sprite book by name. Add hands over a size and a drawing
 * function for each, so the drawing itself happens when a recipe is run with a canvas and a box.
 * Plates and grounds differ only in skin or colour and share a local helper each, while the egg is
 * drawn by hand.
 */
using SkiaSharp;

namespace Crownmere;

/// <summary>The balloons of the chat, what lies behind them, and the card of an egg.</summary>
sealed class ChatArt : IRecipes
{
    /// <summary>
    /// May not exceed the number of colours in s_grounds, which the loop in Add reads by index.
    /// </summary>
    const int Grounds = 6;

    /// <summary>
    /// The order gives the names their numbers: Plum becomes chat_bg_1, Crimson chat_bg_6.
    /// </summary>
    static readonly SKColor[] s_grounds = [Palette.Plum, Palette.Teal, Palette.Sky, Palette.Leaf, Palette.Umber, Palette.Crimson];

    public void Add(SpriteBook.Writer book)
    {
        AddPlate("di_ziji", Balloon(Palette.Teal));
        AddPlate("di_benmeng", Balloon(Palette.Leaf));
        AddPlate("di_qitameng", Balloon(Palette.Heather));
        AddPlate("chat_notice", Balloon(Palette.Ink) with { Rim = Palette.Heather, RimWidth = 1.5f });
        AddPlate("egg_card", Skin.Row with { Rim = Palette.Amber, RimWidth = 3 });
        AddPlate("egg_card_empty", Skin.Row with { Top = Palette.Iron, Bottom = Palette.Iron.Tone(-.1f) });
        for (var i = 0; i < Grounds; i++)
        {
            var color = s_grounds[i];
            AddGround($"chat_bg_{i + 1}", color);
            AddGround($"chat_colour_{i + 1}", color);
        }
        book.Add("D_EGG", 60, 60, Egg);

        void AddPlate(string name, Skin skin) =>
            book.Add(name,
                new SpriteRecipe(60, 40, margin: skin.Margin, (canvas, box) =>
                    Frames.Plate(canvas, box, skin)).Stretching(skin.Cut + 4));

        void AddGround(string name, SKColor color) => book.Add(name, new SpriteRecipe(560, 800, margin: 2, (canvas, box) =>
        {
            var skin = new Skin(color.Tone(-.55f), color.Tone(-.75f), Palette.Brass, 2, 10, Drop: 0);
            // The inner call runs first, so the plate lies beneath the lattice, which gets the
            // plate's result to draw on.
            Frames.Lattice(canvas, Frames.Plate(canvas, box, skin), 9, color.Tone(-.3f).Fade(.3f));
        }));
    }

    static void Egg(SKCanvas canvas, SKRect box)
    {
        // The egg is laid out on a grid of 60 by 60. In a box 120 wide a unit is 2, and At(30, 3)
        // lies 60 right of and 6 below the corner. Heights use the same unit, so the box should be
        // square.
        var unit = box.Width / 60;
        using var shell = new SKPath();
        // Runs clockwise from the top and back to it. The left half mirrors the right one about x
        // = 30, as 53 and 7 show; change both together.
        shell.MoveTo(At(30, 3));
        shell.CubicTo(At(44, 3), At(53, 24), At(53, 36));
        shell.CubicTo(At(53, 49), At(43, 57), At(30, 57));
        shell.CubicTo(At(17, 57), At(7, 49), At(7, 36));
        shell.CubicTo(At(7, 24), At(16, 3), At(30, 3));
        canvas.Shadow(shell, 3 * unit, 3 * unit);
        canvas.Line(shell, Palette.Ink, 4 * unit);
        canvas.Fill(shell, Palette.Glow, Palette.Amber.Tone(-.3f));
        // The bands reach from edge to edge of the box and are cut off at the shell here. The red
        // one covers 30 to 42, and the thin ones, 28 to 30 and 42 to 44, border on it.
        canvas.Inside(shell, () =>
        {
            canvas.Line(box.Left, At(0, 36).Y, box.Right, At(0, 36).Y, Palette.Crimson, 12 * unit);
            canvas.Line(box.Left, At(0, 29).Y, box.Right, At(0, 29).Y, Palette.BrassLight, 2 * unit);
            canvas.Line(box.Left, At(0, 43).Y, box.Right, At(0, 43).Y, Palette.BrassLight, 2 * unit);
            canvas.Glow(At(21, 0).X, At(0, 18).Y, 11 * unit, SKColors.White.Fade(.8f));
        });
        // Three gems, at 16, 30 and 44, on the middle line of the red band. They come last so that
        // the band doesn't cover them.
        for (var x = 16; x <= 44; x += 14)
            Frames.Gem(canvas, At(x, 0).X, At(0, 36).Y, 4.5f * unit, Palette.Sky);

        SKPoint At(float x, float y) => new(box.Left + x * unit, box.Top + y * unit);
    }

    static Skin Balloon(SKColor color) => new(color.Tone(-.45f), color.Tone(-.6f), color, 1.5f, 9, Drop: 2, Quiet: true);
}
