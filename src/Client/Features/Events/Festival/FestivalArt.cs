/*
 * Hands the sprite book a recipe for each picture the festival draws, under the name by which the
 * screens ask for it. Add calls AddTheme once for each theme, for backgrounds, tab buttons and
 * badges whose names carry the theme, then adds what doesn't depend on a theme: plain tab buttons,
 * dragon portraits and the parts of the slot machine. Pictures passed as lambdas are composed from
 * other sprites, emblems or figures, while Fairground, Machine, Reel and Line draw straight on the
 * canvas they are given. Nothing is kept between calls, so a new theme needs only a row in the
 * table.
 */
using Crownmere.Engine.Figures;
using Material.Icons;
using SkiaSharp;
using K = Material.Icons.MaterialIconKind;

namespace Crownmere;

/// <summary>The pictures of the festival. Each theme has a land, a light, pennants and buttons of its own.</summary>
sealed class FestivalArt : IRecipes
{
    /// <summary>
    /// The grid in which Fairground's paths and dots are written, and also the size of its recipe.
    /// Change one of them and the hills, which end at 584 and 560, no longer fill the picture.
    /// </summary>
    const float Width = 584, Height = 560;

    /// <param name="Button">The colour of its tabs and buttons.</param>
    /// <param name="Sign">What stands for it.</param>
    /// <param name="Coin">What its badges are made of.</param>
    sealed record Theme(string Name, SKColor Sky, SKColor Horizon, SKColor Ground, SKColor Light, SKColor[] Pennants,
        string Button, K Sign, string Coin);

    /// <summary>
    /// The name goes into the sprite names as it stands, and UIFestivalActivity.IconOf builds the
    /// same names from the current theme, so the spelling and the capitals must agree.
    /// </summary>
    static readonly Theme[] s_themes =
    [
        new("SUNFIRE", Palette.Tile, Palette.Glow, Palette.Meadow, Palette.Amber,
            [Palette.Crimson, Palette.Amber, Palette.Vellum], "tile", K.WhiteBalanceSunny, "Copper"),
        new("STARFROST", Palette.Grape, Palette.Sky, Palette.Snow, Palette.Sky,
            [Palette.Sky, Palette.Violet, Palette.Snow], "sky", K.Snowflake, "Water"),
    ];

    /// <summary>
    /// The first value must match a name in UIFestivalActivity.s_parts, because IconOf puts it into
    /// "btn_festival_{part}_{theme}". A part added there needs a row here to get an icon.
    /// </summary>
    static readonly (string Part, K Glyph)[] s_tabs =
    [
        ("DailyTask", K.ScriptText), ("FestivalCarnival", K.Fire), ("LuckyDraw", K.ChessKing), ("FestivalTask", K.Cupcake),
        ("Shop", K.Store),
        ("SpecialPass", K.TicketConfirmation), ("LimitedGift", K.GiftOpen),
        ("WorldCupGuess", K.Tournament), ("WorldCupGuessShoot", K.Soccer), ("WorldCupGuessRank", K.Trophy),
    ];

    public void Add(SpriteBook.Writer book)
    {
        foreach (var theme in s_themes)
            AddTheme(book, theme);
        // These names have no theme at the end. IconOf passes them as the second choice beside the
        // themed ones.
        foreach (var (part, glyph) in s_tabs)
            book.AddLater("btn_festival_" + part, () => Emblem.OnButton(glyph, "amber"));
        for (var dragon = 1; dragon <= 4; dragon++)
        {
            // Both values are declared inside the loop, so each lambda keeps its own pair. If it
            // used the loop variable, all four would share it and see 5 once the loop is over.
            // Dragon 1 gets quality 3, dragon 4 gets quality 6.
            var (name, quality) = ($"baby_dragon{dragon}", dragon + 2);
            book.AddLater($"icon_brisel{dragon}", () => FigureBust.Portrait(FigureTable.Find(name)!, Palette.Quality(quality)));
        }
        book.Add("slot_machine", new SpriteRecipe(500, 392, Machine));
        book.Add("slot_reel", new SpriteRecipe(120, 250, Reel));
        book.Add("slot_line", new SpriteRecipe(412, 96, Line));
    }

    static void AddTheme(SpriteBook.Writer book, Theme theme)
    {
        foreach (var part in (ReadOnlySpan<string>)["festival_orgy", "lucky_draw"])
        {
            var place = new SpriteRecipe(Width, Height, margin: 0, (canvas, box) => Fairground(canvas, box, theme));
            // Height is a float, so this is no whole-number division: 380 / 560 puts the floor at
            // about .68 of the height.
            book.Add($"bg_festival_{theme.Name}_{part}", place with { Floor = 380 / Height });
        }
        foreach (var (part, glyph) in s_tabs)
            book.AddLater($"btn_festival_{part}_{theme.Name}", () => Emblem.OnButton(glyph, theme.Button));
        // The theme's name has no brackets in it, so group 1 of the match is the first group that
        // Emblem.States brings along. A name with a group of its own would shift it.
        book.AddPattern($"btn_festival_{theme.Name}{Emblem.States}", match =>
            Emblem.OnButton(theme.Sign, theme.Button, match.Groups[1].Value));
        book.AddPattern($"btn_festival_gift_{theme.Name}{Emblem.States}", match =>
            Emblem.OnButton(K.GiftOpen, theme.Button, match.Groups[1].Value));
        // Number 0 is the plain coin of the theme's own material, and 1 to 3 bear its sign. For
        // STARFROST, 0 finds "item_Coin_Water" and 3 finds "item_Coin_Gold_Snowflake@Cream".
        foreach (var (i, coin) in ((string[])[theme.Coin, "Copper", "Steel", "Gold"]).Index())
            book.AddLater($"special_pass_icon_{theme.Name}_{i}", () =>
                SpriteBook.Find(i == 0 ? "item_Coin_" + coin : $"item_Coin_{coin}_{theme.Sign}@Cream")!);
        book.AddLater("special_pass_icon_bright_" + theme.Name, () => SpriteBook.Find("item_Coin_" + theme.Coin)!);
        book.AddLater("special_pass_icon_dark_" + theme.Name, () => SpriteBook.Find("item_Coin_Stone")!);
    }

    /// <summary>Pennants on a line that hangs from one side to the other, and another one below it.</summary>
    internal static void Garland(SKCanvas canvas, SKRect box, SKColor[] pennants)
    {
        const int Pieces = 15, Below = 48;
        for (var row = 0; row < 2; row++)
            for (var i = 0; i < Pieces; i++)
            {
                var (x, next) = (Place(i), Place(i + 1));
                canvas.Line(x.X, x.Y, next.X, next.Y, Palette.Ink, 2.5f);
                // The pennant leaves 3 free at either end of its piece of line, and its tip hangs
                // 24 below the middle between the two ends.
                using var pennant = Brush.Poly(new(x.X + 3, x.Y), new(next.X - 3, next.Y),
                    new((x.X + next.X) / 2, (x.Y + next.Y) / 2 + 24));
                // Adding the row shifts the colours by one, so with three of them the upper line
                // starts with the first and the lower line with the second.
                var color = pennants[(i + row) % pennants.Length];
                canvas.Fill(pennant, color.Tone(.2f), color.Tone(-.15f));
                canvas.Line(pennant, Palette.Ink.Fade(.7f), 1.5f);

                SKPoint Place(int at)
                {
                    // The share runs a little past the box: in the upper row from -.5 / 14 to 14.5
                    // / 14, so the line is cut by both edges and not seen to end. The lower row is
                    // half a piece further right. The parabola is 0 at the edges and 1 in the
                    // middle, which lets the line sag by 26.
                    var share = (at + row * .5f - .5f) / (Pieces - 1);
                    return new(box.Left + share * box.Width, box.Top + Below + row * 22 + 26 * (1 - MathF.Pow(2 * share - 1, 2)));
                }
            }
    }

    /// <summary>A wide place before the hills, with lights in the sky.</summary>
    static void Fairground(SKCanvas canvas, SKRect box, Theme theme)
    {
        Frames.Scene(canvas, box, () =>
        {
            using var whole = Brush.Rect(box);
            canvas.Fill(whole, theme.Sky, theme.Horizon);
            // From here to Restore, all is drawn in the 584 by 560 grid. Garland measures from the
            // box itself, so it has to come after Restore, or it would be moved and scaled a
            // second time.
            canvas.Save();
            canvas.Translate(box.Left, box.Top);
            canvas.Scale(box.Width / Width, box.Height / Height);
            // The remainders scatter the lights without chance, so the picture comes out the same
            // each time. Light 7 stands at 679 % 584 = 95 and 60 + 427 % 230 = 257, and none is
            // lower than 289.
            for (var i = 0; i < 70; i++)
                canvas.Dot(i * 97 % Width, 60 + i * 61 % 230, 1.2f + i % 4 * .8f, Palette.Vellum.Fade(.35f + i % 3 * .2f));
            canvas.Glow(Width / 2, 300, 280, theme.Light.Tone(.4f).Fade(.7f));
            // The ridges go from back to front, each closed along the bottom edge, so a later one
            // covers the foot of the one before. The share of the horizon's colour falls from .6
            // to .3 to none, which makes the far ones look hazy.
            Hills(canvas, theme.Ground.Mix(theme.Horizon, .6f),
                "M0 300 Q90 230 190 290 Q300 210 410 280 Q500 220 584 290 L584 560 L0 560 Z");
            Hills(canvas, theme.Ground.Mix(theme.Horizon, .3f), "M0 350 Q140 290 280 340 Q430 290 584 345 L584 560 L0 560 Z");
            Hills(canvas, theme.Ground, "M0 400 Q290 350 584 400 L584 560 L0 560 Z");
            canvas.Oval(Width / 2, 425, 190, 26, Palette.Ink.Fade(.2f));
            canvas.Restore();
            Garland(canvas, box, theme.Pennants);
        });

        static void Hills(SKCanvas canvas, SKColor color, string data)
        {
            using var path = Brush.Svg(data);
            canvas.Fill(path, color.Tone(.12f), color.Tone(-.25f));
        }
    }

    /// <summary>A cabinet of red enamel with lamps all round.</summary>
    static void Machine(SKCanvas canvas, SKRect box)
    {
        Frames.Plate(canvas, box, Skin.Enamel(Palette.Crimson.Tone(-.1f)) with { RimWidth = 5, Cut = 26, Lip = 10 });
        Frames.Plate(canvas, new(box.Left + 42, box.Top + 28, box.Right - 42, box.Bottom - 34), Skin.Panel with { RimWidth = 4, Cut = 14 });
        // Nine lamps have eight gaps between them. In a box 392 high they are 37.75 apart, the
        // first 40 below the top and the last 50 above the bottom. Bright and pale ones alternate,
        // alike on both sides.
        for (var i = 0; i < 9; i++)
            foreach (var x in (ReadOnlySpan<float>)[box.Left + 23, box.Right - 23])
                Lamp(canvas, x, box.Top + 40 + i * (box.Height - 90) / 8, i);

        static void Lamp(SKCanvas canvas, float x, float y, int i)
        {
            canvas.Glow(x, y, 16, Palette.Glow.Fade(.6f));
            canvas.Dot(x, y, 7.5f, Palette.Ink);
            canvas.Dot(x, y, 5.5f, i % 2 == 0 ? Palette.Glow : Palette.Vellum);
        }
    }

    /// <summary>A drum that the light meets in the middle.</summary>
    static void Reel(SKCanvas canvas, SKRect box)
    {
        var (dark, light) = (Palette.Sand.Tone(-.35f), Palette.Vellum);
        // The upper half is one unit too tall and the lower one is painted over it, so no gap can
        // show where the two gradients meet.
        using var upper = Brush.Rect(Brush.Box(box.Left, box.Top, box.Width, box.Height / 2 + 1));
        using var lower = Brush.Rect(Brush.Box(box.Left, box.MidY, box.Width, box.Height / 2));
        canvas.Fill(upper, dark, light);
        canvas.Fill(lower, light, dark);
        using var rim = Brush.Rect(box);
        canvas.Line(rim, Palette.Brass, 3);
    }

    /// <summary>Marks the row that counts.</summary>
    static void Line(SKCanvas canvas, SKRect box)
    {
        // The second value turns the arrow round: its tip lies 20 to the right of the left edge,
        // or 20 to the left of the right edge. Nothing is drawn between the two, so the symbols
        // stay visible.
        foreach (var (edge, inward) in (ReadOnlySpan<(float, float)>)[(box.Left, 1), (box.Right, -1)])
        {
            using var arrow = Brush.Poly(new(edge, box.MidY - 15), new(edge + 20 * inward, box.MidY), new(edge, box.MidY + 15));
            canvas.Fill(arrow, Palette.Glow, Palette.Amber);
            canvas.Line(arrow, Palette.Ink, 2);
        }
    }
}
