/*
 * Draws pictures for the lord and the prison in code: numerals and a word in large letters, a
 * frame's rim, cell bars and two dungeon scenes. Add enters them in the sprite book by name or
 * pattern, with a size and the method that paints them. Dungeon and Cell both begin with Walls,
 * which returns the height of the floor's edge that the rest is placed by. Later strokes cover
 * earlier ones, so the order of the calls within a painter matters.
 */
using SkiaSharp;

namespace Crownmere;

/// <summary>The large letters that celebrate the lord's new level.</summary>
sealed class LordArt : IRecipes
{
    const int Height = 96, Digit = 78, Word = 36;

    /// <summary>How far down the flagstones of the dungeon begin.</summary>
    const float Flags = 0.7f;

    public void Add(SpriteBook.Writer book)
    {
        // The digit in the name is the text drawn: lord_lv7 gives a 7. The grade pattern at the
        // end ignores its ending and writes the same localized word for all.
        book.AddPattern(@"lord_lv(\d)", static match => Letters(match.Groups[1].Value, Digit));
        book.Add("lord_energy", 92, 92, Ring);
        book.Add("lord_fence", 420, 470, Fence);
        book.Add("prison_bars", new(538, 414, margin: 0, Bars));
        // Walls puts the floor's edge at the same share of the height, so the recipe's Floor and
        // the painted edge agree.
        book.Add("prison_cells", new(570, 210, Dungeon) { Floor = Flags });
        book.Add("prison_cell", new(544, 420, Cell) { Floor = Flags });
        book.AddPattern(@"image_dengji_LV_[A-Z][a-z]+", static _ => Letters(Localization.Get("word_grade"), Word));
    }

    /// <summary>Lies over the rim of a face's frame.</summary>
    static void Ring(SKCanvas canvas, SKRect box)
    {
        using var rim = Brush.Cut(box.Inset(2.5f), 9);
        canvas.Line(rim, Palette.Leaf.Tone(.15f), 3.5f);
    }

    /// <summary>A dungeon by torchlight.</summary>
    static void Dungeon(SKCanvas canvas, SKRect box)
    {
        const float Wide = 150;
        Frames.Scene(canvas, box, () =>
        {
            var ground = Walls(canvas, box);
            // A width of 570 gives 3 cells of 190 each, with centres at 95, 285 and 475. The cells
            // share the whole width, so nothing is left over at the side.
            var cells = (int)(box.Width / Wide);
            for (var i = 0; i < cells; i++)
            {
                var x = box.Left + (i + .5f) * box.Width / cells;
                var niche = new SKRect(x - 48, box.Top + 24, x + 48, ground);
                using var arch = Brush.Round(niche, 48);
                // The rim is stroked before the niche is filled, so the fill hides its inner half
                // and about 6 of the 12 stay visible.
                canvas.Line(arch, Palette.Stone.Tone(-.35f), 12);
                canvas.Fill(arch, Palette.Ink, Palette.Stone.Tone(-.8f));
                // The tops follow the arch: the middle bar starts at the niche's top, its
                // neighbours 5 lower and the outer two 20 lower.
                for (var bar = -2; bar <= 2; bar++)
                    canvas.Line(x + bar * 19, niche.Top + bar * bar * 5, x + bar * 19, niche.Bottom, Palette.Iron.Tone(-.1f), 5);
                // Torches hang between cells, so there is one fewer of them than of cells.
                if (i > 0)
                {
                    var torch = box.Left + i * box.Width / cells;
                    canvas.Glow(torch, box.Top + 60, 80, Palette.Amber.Fade(.7f));
                    canvas.Line(torch, box.Top + 62, torch, box.Top + 100, Palette.Wood.Tone(-.2f), 6);
                    canvas.Dot(torch, box.Top + 54, 8, Palette.Glow);
                }
            }
        });
    }

    /// <summary>Where one captive sits: straw on the flags, and the moon in a small window.</summary>
    static void Cell(SKCanvas canvas, SKRect box)
    {
        Frames.Scene(canvas, box, () =>
        {
            var ground = Walls(canvas, box);
            var window = Brush.Box(box.Left + box.Width * .66f, box.Top + 74, 96, 116);
            // The light is painted before the window, whose rim and panes then cover the place
            // where it begins.
            using var beam = Brush.Poly(new(window.Left, window.Top), new(window.Right, window.Bottom),
                new(box.Left + box.Width * .62f, box.Bottom),
                new(box.Left - 20, box.Bottom), new(box.Left - 20, ground));
            canvas.Fill(beam, Palette.Sky.Tone(.5f).Fade(.34f), Palette.Sky.Tone(.4f).Fade(.06f));
            using var arch = Brush.Round(window, 44);
            canvas.Line(arch, Palette.Stone.Tone(-.3f), 18);
            // Clipped to the arch, or the moon's glow would spill onto the wall.
            canvas.Inside(arch, () =>
            {
                canvas.Fill(arch, Palette.Slate.Tone(-.3f), Palette.Sky.Tone(-.2f));
                canvas.Glow(window.MidX + 12, window.Top + 44, 60, Palette.Vellum.Fade(.6f));
                canvas.Dot(window.MidX + 12, window.Top + 44, 21, Palette.Vellum);
            });
            // Drawn outside the clip, so that the ends can reach 4 over the rim.
            for (var bar = -1; bar <= 1; bar++)
                canvas.Line(window.MidX + bar * 26, window.Top - 4, window.MidX + bar * 26, window.Bottom + 4, Palette.Ink, 8);
            // Straw lies thick where he sleeps, and thin elsewhere.
            canvas.Oval(box.Left + 90, ground + 34, 130, 22, Palette.Straw.Tone(-.35f));
            for (var i = 0; i < 360; i++)
            {
                // Remainders scatter the straws instead of chance, so the picture comes out the
                // same each time. Straw 1 lies at 89/240 along and 37/61 down.
                var (along, up) = (i * 89 % 240 / 240f, i * 37 % 61 / 61f);
                // One straw in three may fall across the whole width, the others in the left half.
                // They start 20 below the floor's edge and stay at least 4 above the bottom.
                var (x, y) = (box.Left + along * box.Width * (i % 3 == 0 ? 1 : .5f), ground + 20 + up * (box.Bottom - ground - 24));
                var (sin, cos) = MathF.SinCos(i * 2.4f);
                // Reaching 34 sideways but 9 up or down makes the straws lie flat. The tone runs
                // from 0 to -.32: straw 7 has -7 % 5 = -2, thus -.16.
                canvas.Line(x, y, x + cos * 34, y + sin * 9, (i % 4 == 0 ? Palette.Straw : Palette.Dune).Tone(-i % 5 * .08f), 4);
            }
        });
    }

    /// <summary>Bricks above flags. Gives where the flags begin.</summary>
    static float Walls(SKCanvas canvas, SKRect box)
    {
        const float Brick = 22;
        using var all = Brush.Rect(box);
        canvas.Fill(all, Palette.Stone.Tone(-.6f), Palette.Stone.Tone(-.75f));
        var ground = box.Top + box.Height * Flags;
        // Odd rows shift by half a brick. At a height of 420 the floor begins at 294, so the
        // fourteenth row is cut to 8 by the Math.Min below.
        for (var (row, y) = (0, box.Top); y < ground; row++, y += Brick)
        {
            canvas.Line(box.Left, y, box.Right, y, Palette.Ink.Fade(.4f), 2);
            for (var x = box.Left + row % 2 * Brick; x < box.Right; x += 2 * Brick)
                canvas.Line(x, y, x, Math.Min(y + Brick, ground), Palette.Ink.Fade(.4f), 2);
        }
        using var floor = Brush.Rect(new(box.Left, ground, box.Right, box.Bottom));
        canvas.Fill(floor, Palette.Stone.Tone(-.25f), Palette.Stone.Tone(-.6f));
        // The joints draw together towards the wall: one that meets the bottom at the box's side
        // starts .3 of the width from the middle. The range goes beyond .5 to fill the upper
        // corners too.
        for (var x = -1.5f; x <= 1.5f; x += 0.15f)
            canvas.Line(box.MidX + x * box.Width * 0.6f, ground, box.MidX + x * box.Width, box.Bottom, Palette.Ink.Fade(.3f), 2);
        // The gaps grow towards the viewer: 9, 13.5, 20.25 and so on.
        for (var (y, step) = (ground, 9f); y < box.Bottom; y += step, step *= 1.5f)
            canvas.Line(box.Left, y, box.Right, y, Palette.Ink.Fade(.3f), 2);
        return ground;
    }

    /// <summary>The bars of a cell.</summary>
    static void Fence(SKCanvas canvas, SKRect box)
    {
        const int Bars = 7;
        for (var i = 0; i < Bars; i++)
        {
            var x = box.Left + box.Width * (i + .5f) / Bars;
            canvas.Line(x, box.Top, x, box.Bottom, Palette.Ink, 16);
            canvas.Line(x - 1, box.Top, x - 1, box.Bottom, Palette.Iron.Tone(-.2f), 10);
            canvas.Line(x - 3, box.Top, x - 3, box.Bottom, Palette.Iron.Tone(.3f), 3);
        }
        // The crossbars come after the uprights, and so lie in front of them.
        foreach (var y in (ReadOnlySpan<float>)[box.Top + box.Height * .16f, box.Top + box.Height * .84f])
        {
            canvas.Line(box.Left, y, box.Right, y, Palette.Ink, 18);
            canvas.Line(box.Left, y - 1, box.Right, y - 1, Palette.Iron.Tone(-.1f), 12);
        }
    }

    /// <summary>A gate of thin bars, through which the captive can be seen well.</summary>
    static void Bars(SKCanvas canvas, SKRect box)
    {
        // At 538 wide the bars stand about 90 apart and are 11 thick; those of Fence, at 420 wide,
        // stand 60 apart and are 16 thick.
        const int Count = 6;
        for (var i = 0; i < Count; i++)
            Bar(box.Left + box.Width * (i + .5f) / Count, box.Top, box.Left + box.Width * (i + .5f) / Count, box.Bottom);
        Bar(box.Left, box.Top + box.Height * .16f, box.Right, box.Top + box.Height * .16f);

        void Bar(float x, float y, float toX, float toY)
        {
            canvas.Line(x, y, toX, toY, Palette.Ink, 11);
            canvas.Line(x, y, toX, toY, Palette.Iron.Tone(-.25f), 7);
            // The light edge moves both left and up, so it shows on upright and level bars alike.
            canvas.Line(x - 1.5f, y - 1.5f, toX - 1.5f, toY - 1.5f, Palette.Iron.Tone(.3f), 2);
        }
    }

    static SpriteRecipe Letters(string text, float size)
    {
        // The width is measured at the nominal size and rounded up. When painted, the letters grow
        // with the box: at twice the height, 78 becomes 156.
        var style = new TextSettings(text, Voice.Serif, size, Palette.Glow) { Outline = 5 };
        return new(MathF.Ceiling(TextBlock.Shape(style).Width), Height, margin: 8, (canvas, box) =>
            canvas.Write(style with { Size = size * box.Height / Height }, box));
    }
}
