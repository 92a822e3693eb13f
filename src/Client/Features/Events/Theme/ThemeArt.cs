using SkiaSharp;

namespace Crownmere;

/// <summary>The colours of the season's themes.</summary>
sealed class ThemeArt : IRecipes
{
    /// <summary>The colour of each theme's buttons.</summary>
    static readonly Dictionary<string, string> s_colors =
        new() { ["EASTER"] = "leaf", ["HEARTS"] = "tile", ["LANTERNS"] = "violet", ["HARVEST"] = "amber" };

    public static string ColorOf(string theme) => s_colors.GetValueOrDefault(theme, "teal");

    public void Add(SpriteBook.Writer book)
    {
        book.Add("theme_garland", new(590, 70, margin: 4, Garland));
    }

    /// <summary>Leaves and flowers on a rope, which hangs deepest where the page's sign is tied to it.</summary>
    static void Garland(SKCanvas canvas, SKRect box)
    {
        const int Leaves = 44;
        const float Sign = 0.89f;
        SKColor[] flowers = [Palette.Crimson, Palette.Amber, Palette.Violet, Palette.Snow];
        for (var i = 0; i <= Leaves; i++)
        {
            var (x, y) = At(i);
            var (nextX, nextY) = At(Math.Min(i + 1, Leaves));
            canvas.Line(x, y, nextX, nextY, Palette.Forest.Tone(-.4f), 4);
            canvas.Oval(x, y + 4, 5, 9, Palette.Leaf.Tone(i % 2 == 0 ? -.25f : .05f));
            canvas.Oval(x + 5, y - 3, 8, 4, Palette.Forest.Tone(i % 2 == 0 ? .1f : -.1f));
            if (i % 4 != 2)
                continue;
            canvas.Dot(x, y, 7.5f, Palette.Ink);
            canvas.Dot(x, y, 6, flowers[i / 4 % flowers.Length]);
            canvas.Dot(x, y, 2.2f, Palette.Glow);
        }

        (float X, float Y) At(int i)
        {
            // Three bows: two to the sign, and a short one behind it.
            var along = (float)i / Leaves;
            var (bow, deep) = along < Sign ? (along / (Sign / 2) % 1, 26f) : ((along - Sign) / (1 - Sign), 8f);
            return (box.Left + along * box.Width, box.Top + 8 + deep * 4 * bow * (1 - bow));
        }
    }
}
