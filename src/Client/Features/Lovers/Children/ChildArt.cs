/*
 * Registers the drawings of the children's rooms, the bed icon, the wedding picture and the skill
 * signs with the sprite book. Add is the one way in: it pairs names with paint methods, and for
 * the signs it gives patterns whose matched groups go to Sign. Rooms share Nursery or Hall as a
 * backdrop, with furniture or toys laid over it, and both backdrops end in Boards for the floor.
 * Painting runs from back to front, so the order of calls within a method decides what covers
 * what.
 */
using SkiaSharp;

namespace Crownmere;

/// <summary>Where the lord's children live, learn and marry, and the signs of their skills.</summary>
sealed class ChildArt : IRecipes
{
    /// <summary>
    /// Steps is the height in the wedding picture, 490 tall, at which the wall ends and the stairs
    /// begin. The other three come from LoverRooms, so that these backdrops fit its rooms.
    /// </summary>
    const float Width = LoverRooms.Width, Height = LoverRooms.Height, Floor = LoverRooms.Floor, Steps = 290;

    /// <summary>For whom a skill is, by the number in its picture's name, and what it raises.</summary>
    static readonly Dictionary<string, string> s_served = new()
    {
        ["0"] = "AccountGroup@Jade", ["1"] = "ShieldAccount@Steel", ["2"] = "BowArrow@Wood", ["3"] = "Horse@Leather",
        ["4"] = "MagicStaff@Magic", ["5"] = "Spear@Wood", ["9"] = "ShieldSword@Gold", ["10"] = "Castle@Stone",
    };

    /// <summary>
    /// "all" is missing here although the pattern in Add lets it through: Sign then finds nothing
    /// raised and paints the first icon over the full box.
    /// </summary>
    static readonly Dictionary<string, string> s_raised = new()
    {
        ["atk"] = "Sword@Blood", ["dmg_up"] = "Fire@Blood", ["hp"] = "Heart@Blood", ["def_p"] = "Shield@Water",
        ["def_m"] = "ShieldStar@Magic",
    };

    /// <summary>
    /// Names with "child_" are fixed pictures, those with "CSK_" are made from the parts of the
    /// name.
    /// </summary>
    public void Add(SpriteBook.Writer book)
    {
        book.Add("child_room", LoverRooms.Place(Nursery, Toys));
        book.Add("child_room_bed", LoverRooms.Place(Nursery, FrontArt.At(320, Floor + 62, Furniture.Bed)));
        // The bed is drawn about its own origin, so the origin is moved before scaling. In a box
        // of 64 the scale is 64 / 350, about 0.18, and half of 210 becomes 19.2, which puts the
        // origin at 51.2 from the top. Save and Restore keep this transform from reaching later
        // drawings.
        book.Add("child_bed", new(64, 64, static (canvas, box) =>
        {
            const float Wide = 350, Tall = 210;
            canvas.Save();
            canvas.Translate(box.MidX, box.MidY + Tall / 2 * box.Width / Wide);
            canvas.Scale(box.Width / Wide);
            Furniture.Bed(canvas);
            canvas.Restore();
        }));
        book.Add("child_room_books", LoverRooms.Place(Nursery, FrontArt.At(138, Floor + 40, Furniture.Shelf),
            FrontArt.At(500, Floor + 52, Furniture.Globe)));
        book.Add("child_hall", LoverRooms.Place(Hall));
        // As a share of the height: 290 / 490 is about 0.59. Steps is a float, otherwise this
        // division would give 0.
        book.Add("child_wedding", new(560, 490, Wedding) { Floor = Steps / 490 });
        // The digits 6, 7 and 8 match as well, but s_served doesn't know them, so Sign returns
        // null for them.
        book.AddPattern("CSK_(10|[0-9])_(atk|hp|def_p|def_m|all)", static match => Sign(match.Groups[1].Value, match.Groups[2].Value));
        // Here the number stands last, which is why this skill needs a pattern of its own.
        book.AddPattern("CSK_dmg_up_(10|[0-9])", static match => Sign(match.Groups[1].Value, "dmg_up"));
    }

    /// <summary>Who is served, and in the corner what is raised.</summary>
    static SpriteRecipe? Sign(string who, string what) => s_served.TryGetValue(who, out var served) ? new(64, 64, (canvas, box) =>
    {
        // With a second icon the first shrinks to make room: in a box of 64 it takes 51.2 from the
        // upper left, and the second takes the lower right quarter from 32 on, overlapping it a
        // little. The icons are looked up when the sign is painted, so they needn't be in the book
        // when Add runs.
        var (isOne, size) = (s_raised.TryGetValue(what, out var raised), box.Width * 0.8f);
        SpriteBook.Find("icon_" + served)!.Paint(canvas, isOne ? Brush.Box(box.Left, box.Top, size, size) : box);
        if (isOne)
            SpriteBook.Find("icon_" + raised)!.Paint(canvas, Brush.Box(box.MidX, box.MidY, box.Width / 2, box.Height / 2));
    }) : null;

    /// <summary>A bright room with flags, and a window into the garden.</summary>
    static void Nursery(SKCanvas canvas)
    {
        using var wall = Brush.Rect(Brush.Box(0, 0, Width, Floor));
        canvas.Fill(wall, Palette.Sky.Tone(0.3f), Palette.Vellum.Mix(Palette.Sky, 0.25f));
        // Fourteen rows of ten dots, odd rows shifted by half a gap. Dot 13 is column 3 of row 1:
        // x is 30 + 192 + 32 = 254 and y is 30 + 44 = 74. The divisions must stay whole numbers
        // for this.
        for (var i = 0; i < 140; i++)
            canvas.Dot(30 + i % 10 * 64 + i / 10 % 2 * 32, 30 + i / 10 * 44, 5, Palette.Snow.Fade(0.3f));
        using var window = Brush.Round(Brush.Box(200, 250, 240, 270), 30);
        // The hills are wider than the window, the left one beginning at 110 while the glass
        // begins at 200, so they are painted inside its outline. The bars and the frame come
        // afterwards and cover the edge.
        canvas.Inside(window, () =>
        {
            canvas.Fill(window, Palette.Sky.Tone(0.1f), Palette.Snow);
            canvas.Dot(390, 310, 30, Palette.Amber.Tone(0.3f));
            canvas.Oval(260, 530, 150, 70, Palette.Leaf.Tone(-0.1f));
            canvas.Oval(400, 540, 140, 60, Palette.Forest.Tone(0.1f));
        });
        canvas.Line(320, 250, 320, 520, Palette.Wood, 8);
        canvas.Line(200, 385, 440, 385, Palette.Wood, 8);
        canvas.Line(window, Palette.Wood.Tone(-0.15f), 14);
        SKColor[] flags = [Palette.Tile, Palette.Amber, Palette.Leaf, Palette.Violet];
        for (var i = 0; i < 13; i++)
        {
            // The string sags towards the middle: flag 0 hangs at 186, flag 6 at 216 and flag 12
            // at 186 again. The upper right corner follows the slope, 5 lower before the middle
            // and 5 higher from there on.
            var (x, y) = (10 + i * 50f, 216 - MathF.Abs(i - 6) * 5f);
            using var flag = Brush.Poly(new(x, y), new(x + 40, y + (i < 6 ? 5 : -5)), new(x + 20, y + 46));
            canvas.Fill(flag, flags[i % flags.Length].Tone(0.1f), flags[i % flags.Length].Tone(-0.15f));
        }
        Boards(canvas, Palette.Wood.Tone(0.15f), Palette.Wood.Tone(-0.3f));
        // A rug of three ovals, from the largest to the smallest, so that the outer ones stay
        // visible as borders.
        canvas.Oval(320, Floor + 62, 260, 50, Palette.Teal.Tone(-0.2f));
        canvas.Oval(320, Floor + 62, 228, 40, Palette.Vellum);
        canvas.Oval(320, Floor + 62, 214, 36, Palette.Teal);
    }

    /// <summary>Blocks and a ball.</summary>
    static void Toys(SKCanvas canvas)
    {
        // The third block rests on the other two: it is 54 tall and starts at Floor - 86, so it
        // ends at Floor - 32, just above their tops, and its x of 44 sets it across the gap
        // between them.
        foreach (var (x, y, color) in (ReadOnlySpan<(float, float, SKColor)>)
            [(16, Floor - 30, Palette.Tile), (74, Floor - 30, Palette.Leaf), (44, Floor - 86, Palette.Amber)])
        {
            using var block = Brush.Round(Brush.Box(x, y, 54, 54), 6);
            canvas.Fill(block, color.Tone(0.15f), color.Tone(-0.2f));
            canvas.Line(block, Palette.Ink.Fade(0.4f), 2);
        }
        canvas.Dot(576, Floor - 4, 36, Palette.Crimson);
        canvas.Oval(576, Floor - 4, 36, 12, Palette.Snow);
        canvas.Dot(564, Floor - 22, 8, Palette.Snow.Fade(0.5f));
    }

    /// <summary>A hall with banners between its pillars.</summary>
    static void Hall(SKCanvas canvas)
    {
        using var wall = Brush.Rect(Brush.Box(0, 0, Width, Floor));
        canvas.Fill(wall, Palette.Slate.Tone(-0.3f), Palette.Slate.Tone(0.15f));
        // Odd rows start 45 further left, half a stone, so the joints are staggered. A last row
        // that runs past Floor is covered by the boards painted later.
        for (var row = 0; row * 60 < Floor; row++)
            for (var x = row % 2 * -45; x < Width; x += 90)
            {
                using var stone = Brush.Round(Brush.Box(x + 2, row * 60 + 2, 86, 56), 5);
                canvas.Line(stone, Palette.Ink.Fade(0.16f), 2);
            }
        canvas.Glow(320, 430, 420, Palette.Glow.Fade(0.4f));
        SKColor[] cloths = [Palette.Crimson, Palette.Teal, Palette.Violet];
        foreach (var (i, cloth) in cloths.Index())
        {
            // Banners start at 100, 250 and 400 and are 140 wide, which leaves gaps of 10 and ends
            // at 540, clear of the shafts of the pillars at 82 and 558.
            var x = 100 + i * 150f;
            using var banner = Brush.Poly(new(x, 170), new(x + 140, 170), new(x + 140, 480), new(x + 70, 540), new(x, 480));
            canvas.Fill(banner, cloth.Tone(0.05f), cloth.Tone(-0.35f));
            canvas.Line(banner, Palette.Brass, 5);
            SpriteBook.Find("icon_ShieldSword@Gold")!.Paint(canvas, Brush.Box(x + 30, 270, 80, 80));
        }
        foreach (var x in (ReadOnlySpan<float>)[10, 558])
        {
            using var pillar = Brush.Rect(Brush.Box(x, 0, 72, Floor));
            canvas.Fill(pillar, Palette.Vellum.Tone(-0.25f), Palette.Slate, across: true);
            using var foot = Brush.Round(Brush.Box(x - 12, Floor - 46, 96, 50), 6);
            canvas.Fill(foot, Palette.Vellum.Tone(-0.2f), Palette.Slate);
        }
        Boards(canvas, Palette.Slate.Tone(0.05f), Palette.Slate.Tone(-0.45f));
        // Widens from 220 at the back to 600 at the front, so that the hall seems deep.
        using var carpet = Brush.Poly(new(210, Floor), new(430, Floor), new(620, Height), new(20, Height));
        canvas.Fill(carpet, Palette.Crimson.Tone(-0.05f), Palette.Crimson.Tone(-0.4f));
        canvas.Line(carpet, Palette.Brass, 6);
    }

    /// <summary>The door of a church under roses, and steps that are wide enough for two.</summary>
    static void Wedding(SKCanvas canvas, SKRect box)
    {
        // All numbers inside are in a scene of 560 by 490, whatever the size of the box.
        Frames.Scene(canvas, box, 560, 490, () =>
        {
            using var wall = Brush.Rect(Brush.Box(0, 0, 560, Steps));
            canvas.Fill(wall, Palette.Tile.Mix(Palette.Vellum, 0.35f), Palette.Vellum.Mix(Palette.Tile, 0.2f));
            // The seventh row ends at 6 * 42 + 40 = 292, slightly below the wall, and the first
            // step hides the rest.
            for (var row = 0; row < 7; row++)
                for (var x = row % 2 * -40; x < 560; x += 80)
                {
                    using var stone = Brush.Round(Brush.Box(x + 2, row * 42 + 2, 76, 38), 5);
                    canvas.Line(stone, Palette.Umber.Fade(0.16f), 2);
                }
            foreach (var (x, glass) in (ReadOnlySpan<(float, SKColor)>)[(64, Palette.Sky), (416, Palette.Violet)])
            {
                using var window = Brush.Round(Brush.Box(x, 60, 80, 170), 40);
                canvas.Fill(window, glass.Tone(0.35f), glass.Tone(-0.1f));
                canvas.Line(x + 40, 60, x + 40, 230, Palette.Umber, 4);
                canvas.Line(x, 140, x + 80, 140, Palette.Umber, 4);
                canvas.Line(window, Palette.Stone.Tone(0.2f), 10);
            }
            // The roses at the end use the same place and scale as this door, so move both
            // together.
            SubjectArt.At(280, 172, 4.1f, 0, SubjectArt.Block(Finish.Wood, 10, 12, 44, 54, 22),
                SubjectArt.Line(Palette.Umber, 1.2f, "M32 13 L32 62"))(canvas);
            // Tops lie at 290, 306, 354 and 434, because the square of i makes nearer steps
            // taller. Each box is 200 tall and the next one covers its lower part, so the steps
            // must be painted from the top down.
            for (var i = 0; i < 4; i++)
            {
                using var step = Brush.Rect(Brush.Box(0, Steps + i * i * 16, 560, 200));
                canvas.Fill(step, Palette.Vellum.Tone(-0.05f * i), Palette.Stone.Tone(0.1f));
                canvas.Line(0, Steps + i * i * 16, 560, Steps + i * i * 16, Palette.Umber.Fade(0.5f), 3);
            }
            using var carpet = Brush.Poly(new(220, Steps), new(340, Steps), new(400, 490), new(160, 490));
            canvas.Fill(carpet, Palette.Crimson, Palette.Crimson.Tone(-0.3f));
            SubjectArt.At(280, 172, 4.1f, 0, SubjectArt.ArchOf(13, static (x, y, i) =>
                SubjectArt.Rose(x, y + 14, 12, i % 2 == 0 ? Finish.Cream : Finish.Blood)))(canvas);
        });
    }

    /// <summary>
    /// The floor of both rooms, darkening or lightening from far to near.
    /// </summary>
    static void Boards(SKCanvas canvas, SKColor far, SKColor near)
    {
        using var floor = Brush.Rect(Brush.Box(0, Floor, Width, Height - Floor));
        canvas.Fill(floor, far, near);
        // Joints run together towards x = 320: 90 apart at the front, 41.4 at the back. They start
        // far outside the picture because near ends of 0 and 640 would reach just 172.8 and 467.2
        // at the back, leaving the corners bare.
        for (var x = -670; x <= 1310; x += 90)
            canvas.Line(320 + (x - 320) * 0.46f, Floor, x, Height, Palette.Ink.Fade(0.3f), 3);
    }
}
