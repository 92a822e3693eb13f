using Material.Icons;

namespace Crownmere;

/// <summary>The two ways in which the interface shows a glyph: as a pin of its own, or on a coloured button.</summary>
static class Emblem
{
    /// <summary>The end of a name pattern that takes the looks of a button; they are the pattern's last group.</summary>
    public const string States = "(_hover|_pressed|_disabled)?";

    public static SpriteRecipe Alone(MaterialIconKind glyph, Finish finish, float size = 32) =>
        new(size, size, (canvas, box) => Icons.Pin(canvas, glyph, box, finish));

    /// <summary>The colour is one of the kit's buttons, "teal"; the state is "", "_hover", "_pressed" or "_disabled".</summary>
    public static SpriteRecipe OnButton(MaterialIconKind glyph, string color, string state = "")
    {
        var button = SpriteBook.Find($"button_{color}{state}")!;
        return button with
        {
            Width = 60,
            Height = 60,
            Paint = (canvas, box) =>
            {
                button.Paint(canvas, box);
                Icons.Pin(canvas, glyph, box.Inset(box.Width * 0.16f).Move(0, state == "_pressed" ? 2 : -box.Height * 0.03f), Finish.Cream);
            },
        };
    }
}
