/*
 * Paints the backgrounds of the lover scenes in a fixed space of 640 by 1136. Add registers them
 * by name; Place turns a painter and the things in front of it into one recipe, which moves,
 * scales and clips the canvas before it calls them. So Room, Garden and Curtain can count in plain
 * numbers, with 320 as the middle and Floor as the line where the ground begins. They paint from
 * back to front, and the order of their calls decides what covers what. StreetFronts makes its
 * views with Place too, so a change there reaches the street as well.
 */
using SkiaSharp;
using static Crownmere.SubjectArt;
using F = Crownmere.Engine.Finish;

namespace Crownmere;

/// <summary>Where the player meets a lover. Each occasion has something of its own in the room.</summary>
sealed class LoverRooms : IRecipes
{
    internal const float Width = 640, Height = 1136, Floor = 620;

    /// <summary>
    /// 686, a little below the foot of the wall, so that furniture stands on the floor and not on
    /// the joint.
    /// </summary>
    const float Stand = Floor + 66;

    public void Add(SpriteBook.Writer book)
    {
        book.Add("lover_room", Place(Room));
        book.Add("lover_room_dresses", Place(Room, FrontArt.At(134, Stand, Furniture.Wardrobe),
            FrontArt.At(500, Stand, Furniture.Mirror)));
        book.Add("lover_room_dance", Place(Room, FrontArt.At(148, Stand, Furniture.Candles),
            FrontArt.At(492, Stand, Furniture.Candles)));
        book.Add("lover_room_evening", Place(Room, FrontArt.At(500, Stand, Furniture.Supper)));
        book.Add("lover_garden", Place(Garden));
    }

    /// <summary>A room that fills the screen, and what stands in it.</summary>
    internal static SpriteRecipe Place(Action<SKCanvas> room, params Action<SKCanvas>[] things) => new(Width, Height, (canvas, box) =>
    {
        // Where wall and floor meet within a pixel, neither fills it, and the city would shine through.
        using var all = Brush.Rect(box);
        canvas.Fill(all, Palette.Ink);
        canvas.Save();
        canvas.Translate(box.Left, box.Top);
        // A box of 320 by 568 gives 0.5 both ways; one of other proportions stretches the picture.
        canvas.Scale(box.Width / Width, box.Height / Height);
        using var view = Brush.Rect(Brush.Box(0, 0, Width, Height));
        // Painters go over the edge and rely on this clip: the curtains begin at y = -10, and the
        // floor's lines end as far out as x = -670.
        canvas.Inside(view, () =>
        {
            room(canvas);
            foreach (var thing in things)
                thing(canvas);
        });
        canvas.Restore();
    })
    {
        // 620 / 1136, about 0.546: a share of the height, so it holds at other sizes too.
        Floor = Floor / Height,
    };

    /// <summary>An evening room: a high window, curtains at both sides, and a carpet on a wooden floor.</summary>
    static void Room(SKCanvas canvas)
    {
        using var wall = Brush.Rect(Brush.Box(0, 0, Width, Floor));
        canvas.Fill(wall, Palette.Grape, Palette.Heather.Mix(Palette.Tile, 0.45f));
        for (var x = 20; x < Width; x += 40)
            canvas.Line(x, 0, x, Floor, Palette.Plum.Fade(0.22f), 2);
        using var window = Brush.Round(Brush.Box(190, 60, 260, 480), 130);
        canvas.Inside(window, () =>
        {
            canvas.Fill(window, Palette.Slate.Tone(-0.25f), Palette.Tile.Tone(0.5f));
            canvas.Dot(382, 176, 30, Palette.Vellum);
            // Remainders scatter the stars without a random source, so they stay where they are at
            // the next painting. Star 4 has 284 % 248 = 36 and 188 % 270 = 188, which puts it at
            // (232, 266).
            for (var i = 0; i < 26; i++)
                canvas.Dot(196 + i * 71 % 248, 78 + i * 47 % 270, 1 + i % 3 * 0.7f, Palette.Snow.Fade(0.8f));
            canvas.Oval(250, 550, 170, 84, Palette.Forest.Tone(-0.45f));
            canvas.Oval(420, 560, 150, 64, Palette.Forest.Tone(-0.6f));
        });
        canvas.Line(320, 60, 320, 540, Palette.Umber, 7);
        canvas.Line(190, 300, 450, 300, Palette.Umber, 7);
        canvas.Line(window, Palette.Brass, 12);
        canvas.Glow(320, 470, 420, Palette.Glow.Fade(0.3f));
        using var floor = Brush.Rect(Brush.Box(0, Floor, Width, Height - Floor));
        canvas.Fill(floor, Palette.Wood.Tone(-0.25f), Palette.Umber.Tone(-0.55f));
        // The upper end has 0.46 of the lower end's distance from the middle, so the boards run
        // together at the back. That is why the range goes far beyond the width: the line that
        // ends at x = -310 starts at 30, well in view.
        for (var x = -670; x <= 1310; x += 90)
            canvas.Line(320 + (x - 320) * 0.46f, Floor, x, Height, Palette.Ink.Fade(0.35f), 3);
        canvas.Oval(320, Floor + 64, 270, 54, Palette.Crimson.Tone(-0.35f));
        canvas.Oval(320, Floor + 64, 236, 44, Palette.Brass);
        canvas.Oval(320, Floor + 64, 226, 39, Palette.Crimson.Tone(-0.15f));
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            Curtain(canvas, side);
    }

    /// <summary>A gate that is shut, and the garden behind it by night.</summary>
    static void Garden(SKCanvas canvas)
    {
        using var sky = Brush.Rect(Brush.Box(0, 0, Width, Floor));
        canvas.Fill(sky, Palette.Slate.Tone(-0.35f), Palette.Tile.Mix(Palette.Slate, 0.35f).Tone(0.25f));
        for (var i = 0; i < 60; i++)
            canvas.Dot(i * 131 % 640, 20 + i * 53 % 380, 1 + i % 3 * 0.7f, Palette.Snow.Fade(0.8f));
        canvas.Glow(450, 170, 130, Palette.Vellum.Fade(0.5f));
        canvas.Dot(450, 170, 38, Palette.Vellum);
        // The lower halves reach below Floor (the first goes down to 680) and the ground, painted
        // next, cuts them off. The size also picks the shade: 110 % 3 = 2 gives -0.59, while 150 %
        // 3 = 0 gives -0.45.
        foreach (var (x, y, size) in (ReadOnlySpan<(float, float, float)>)
            [(60, 470, 150), (220, 520, 110), (420, 530, 120), (590, 460, 160), (320, 560, 130)])
            canvas.Oval(x, y + 60, size, size, Palette.Forest.Tone(-0.45f - size % 3 * 0.07f));
        using var ground = Brush.Rect(Brush.Box(0, Floor, Width, Height - Floor));
        canvas.Fill(ground, Palette.Forest.Tone(-0.25f), Palette.Forest.Tone(-0.6f));
        using var path = Brush.Poly(new(170, Floor), new(470, Floor), new(640, Height), new(0, Height));
        canvas.Fill(path, Palette.Dune.Tone(-0.3f), Palette.Umber.Tone(-0.3f));
        canvas.Oval(320, Stand, 150, 26, Palette.Ink.Fade(0.25f));
        for (var i = 0; i <= 10; i++)
        {
            // The bars rise towards the middle, where the wings meet.
            var (x, top) = (150 + i * 34f, 300 - (5 - Math.Abs(i - 5)) * 22f);
            canvas.Line(x, top, x, Floor + 6, Palette.Ink, 13);
            canvas.Line(x, top, x, Floor + 6, Palette.Iron.Tone(-0.1f), 8);
            canvas.Line(x - 2, top, x - 2, Floor + 6, Palette.Iron.Tone(0.35f), 2);
            At(x, top - 8, 0.4f, 0, Shape(F.Gold, "M32 0 L48 40 L32 62 L16 40 Z"))(canvas);
        }
        // The rails run from 140 to 500, just where the posts' inner sides are: 96 + 44 and 544 -
        // 44. Move one and the other has to follow.
        foreach (var y in (ReadOnlySpan<float>)[340, 560])
        {
            canvas.Line(140, y, 500, y, Palette.Ink, 15);
            canvas.Line(140, y, 500, y, Palette.Iron.Tone(-0.05f), 10);
        }
        foreach (var x in (ReadOnlySpan<float>)[96, 544])
        {
            FrontArt.Stones(canvas, Brush.Box(x - 44, Floor - 234, 88, 240), Palette.Rock.Tone(-0.2f), 34);
            FrontArt.Beam(canvas, Brush.Box(x - 56, Floor - 254, 112, 26), Palette.Rock.Tone(-0.1f));
            FrontArt.Beam(canvas, Brush.Box(x - 56, Floor - 10, 112, 26), Palette.Rock.Tone(-0.2f));
            using var ball = Brush.Ellipse(x, Floor - 284, 30, 30);
            FrontArt.Solid(canvas, ball, Palette.Rock.Tone(-0.05f), across: true);
            for (var i = 0; i < 26; i++)
                canvas.Oval(x + 30 * MathF.Sin(i * 0.42f), Floor - 8 - i * 8.4f, 12, 8, Palette.Forest.Tone(i % 3 * 0.1f - 0.3f));
            for (var i = 0; i < 9; i++)
                FrontArt.Rose(canvas, x + 32 * MathF.Sin(i * 1.26f + 0.4f), Floor - 20 - i * 24, 11 + i % 3 * 2, Palette.Crimson);
        }
    }

    static void Curtain(SKCanvas canvas, int side)
    {
        // Counts from the middle outwards, so one set of numbers serves both sides: 330 becomes
        // -10 on the left and 650 on the right.
        float At(float x) => 320 + side * x;
        for (var i = 0; i < 4; i++)
        {
            float outer = 330 - i * 34, inner = outer - 42;
            // A fold is 42 wide and the next lies 34 further in, so they overlap by 8 and no wall
            // shows between them. At y = 400 the inner edge is drawn outwards (288 becomes 322 for
            // the first fold), then falls back to 302 at the hem.
            using var fold = Brush.Poly(new(At(outer), -10), new(At(inner), -10), new(At(inner + 34 + i * 14), 400),
                new(At(inner + 14), Floor + 46), new(At(outer + 20), Floor + 46));
            canvas.Fill(fold, Palette.Crimson.Tone(-0.1f - i % 2 * 0.16f), Palette.Crimson.Tone(-0.5f));
            canvas.Line(fold, Palette.Ink.Fade(0.4f), 2);
        }
    }
}
