/*
 * Registers the city's small marks as recipes in a sprite book, each under a fixed name with its
 * size, its margin and a function that paints it. Bubble makes a recipe from two colours, so two
 * bubbles share one shape, and the star and lock signs start from the plain plate of Sign. The
 * painters keep no state and take their place from the box they are given.
 */
using Material.Icons;
using SkiaSharp;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>The marks of the city: the buttons of its menus, bubbles, and signs in front of buildings.</summary>
sealed class CityMarks : IRecipes
{
    public void Add(SpriteBook.Writer book)
    {
        book.Add("city_menu_button", new(78, 78, margin: 14, MenuButton));
        book.Add("image_huangkuang", Bubble(Palette.Vellum, Palette.Parchment));
        book.Add("Image_hongziyuankuang", Bubble(Palette.Crimson.Tone(0.45f), Palette.Crimson));
        book.Add("image_diaopai", new(36, 26, margin: 8, Sign));
        book.Add("image_diaopaixing", new(50, 26, margin: 8, StarSign));
        book.Add("caodisuo", new(58, 30, margin: 8, Lock));
        book.Add("cloud_puff", new(32, 32, margin: 0, static (canvas, box) =>
        {
            canvas.Glow(box.MidX, box.MidY, box.Width / 2, SKColors.White);
            canvas.Dot(box.MidX, box.MidY, box.Width * 0.34f, SKColors.White.Fade(0.6f));
        }));
    }

    /// <summary>
    /// The cut follows the width of the box, 78 * 0.29 = about 22.6, while the rim stays at 3.5.
    /// </summary>
    static void MenuButton(SKCanvas canvas, SKRect box) =>
        Frames.Plate(canvas, box, Skin.Enamel(Palette.Heather) with { Cut = box.Width * 0.29f, RimWidth = 3.5f });

    /// <summary>A plate with a tip that points at the building.</summary>
    static SpriteRecipe Bubble(SKColor top, SKColor bottom) => new(58, 64, margin: 12, (canvas, box) =>
    {
        // The plate gives up the lowest 9 units of the box to the tip. The tip begins 4 units
        // above the plate's lower edge, and the plate is painted last, so it covers the tip's flat
        // top and the two look like one piece.
        var plate = box with { Bottom = box.Bottom - 9 };
        using var tip = Brush.Poly(new(box.MidX - 9, plate.Bottom - 4), new(box.MidX + 9, plate.Bottom - 4), new(box.MidX, box.Bottom));
        canvas.Line(tip, Palette.Ink, 3);
        canvas.Fill(tip, Palette.Brass.Tone(-0.2f));
        Frames.Plate(canvas, plate, new(top, bottom, Palette.Brass, 3, 15));
    });

    static void Sign(SKCanvas canvas, SKRect box) => Frames.Plate(canvas, box, Skin.Panel with { Cut = 8 });

    static void StarSign(SKCanvas canvas, SKRect box)
    {
        Sign(canvas, box);
        // The star begins 6 units left of the plate and sticks out over its edge, within the
        // recipe's margin of 8.
        Icons.Pin(canvas, K.Star, Brush.Box(box.Left - 6, box.MidY - 13, 24, 24), Finish.Gold);
    }

    static void Lock(SKCanvas canvas, SKRect box)
    {
        Sign(canvas, box);
        Icons.Pin(canvas, K.Lock, Brush.Box(box.Left + 5, box.MidY - 11, 21, 21), Finish.Gold);
    }
}
