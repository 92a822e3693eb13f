/*
 * Enters the switches and result words of the combat screens in the sprite book under their names.
 * Add hands over functions that make the recipes: Switch paints a label on a button recipe from
 * the book, and Word paints a localized word alone. Both scale their letters with the height of
 * the box.
 */
using SkiaSharp;

namespace Crownmere;

/// <summary>The sprites of the combat screens: the faces of their switches, and the words at the end of a battle.</summary>
sealed class CombatArt : IRecipes
{
    const int Side = 54;

    static readonly (string Name, string Text, SKColor Top)[] s_results =
        [("win", "battle_win", Palette.Glow), ("lose", "battle_lose", Palette.Iron.Tone(0.45f))];

    public void Add(SpriteBook.Writer book)
    {
        foreach (var (speed, color) in new[] { (1, "menu"), (2, "teal"), (3, "violet") })
            book.AddLater($"btn_x{speed}", () => Switch($"×{speed}", 25, color));
        book.AddPattern(@"btn_auto_[A-Z][a-z]+", static _ => Switch(Localization.Get("battle_auto"), 16, "teal"));
        foreach (var (name, text, color) in s_results)
        {
            book.AddLater($"image_{name}", () => Word(text, color));
            // The ending doesn't matter: image_win_ with any letters after it shows the same word
            // from Localization.
            book.AddPattern($"image_{name}_[a-zA-Z]+", _ => Word(text, color));
        }
    }

    static SpriteRecipe Switch(string text, float size, string color)
    {
        var button = SpriteBook.Find("button_" + color)!;
        return button with
        {
            Width = Side,
            Height = Side,
            Paint = (canvas, box) =>
            {
                // This is the recipe that was found, not the copy, so it paints the bare button,
                // and the text has to come after it. In a box 108 high, size 25 becomes 50.
                button.Paint(canvas, box);
                canvas.Write(new(text, Voice.Serif, size * box.Height / Side, Palette.Vellum) { Outline = 3 }, box.Inset(4).Move(0, -1.5f));
            },
        };
    }

    static SpriteRecipe Word(string key, SKColor color) => new(150, 38, margin: 5, (canvas, box) =>
        canvas.Write(new(Localization.Get(key), Voice.Serif, 30 * box.Height / 38, color) { Outline = 4 }, box));
}
