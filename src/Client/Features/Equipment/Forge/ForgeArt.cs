/*
 * Draws two pictures for the sprite book, forge_scene and forge_wall, both 568 by 236. The scene
 * is painted from back to front, Wall, Hearth and then Anvil, so later shapes cover earlier ones.
 * Its shapes stand at fixed coordinates, while Firelight measures everything from the box it is
 * given. Both pictures get their brick joints from Bricks.
 */
using SkiaSharp;
using K = Material.Icons.MaterialIconKind;
using static System.FormattableString;

namespace Crownmere;

/// <summary>The smithy: a hearth, a glowing blade on the anvil, and finished pieces on the wall.</summary>
sealed class ForgeArt : IRecipes
{
    /// <summary>
    /// Floor is the height at which the wall ends, with y growing downwards, which leaves 236 - 196
    /// = 40 for the floor. Brick is the height of a course; a brick is twice as long, 48 by 24.
    /// </summary>
    const float Width = 568, Height = 236, Floor = 196, Brick = 24;

    /// <summary>
    /// X and Y are the top left corner of a 46 by 46 box. They belong to the two rails drawn in
    /// Wall: the first three pieces span 404 to 558 under the rail from 380 to 560, the other two
    /// 166 to 260 under the one from 150 to 262.
    /// </summary>
    static readonly (K Glyph, Finish Finish, float X, float Y)[] s_works =
    [
        (K.Sword, Finish.Steel, 404, 34), (K.Shield, Finish.Copper, 462, 30), (K.Axe, Finish.Steel, 512, 38),
        (K.Hammer, Finish.Wood, 214, 40), (K.Horseshoe, Finish.Stone, 166, 46),
    ];

    public void Add(SpriteBook.Writer book)
    {
        book.Add("forge_scene", Width, Height, static (canvas, box) =>
        {
            Frames.Scene(canvas, box, Width, Height, () =>
            {
                Wall(canvas);
                Hearth(canvas);
                Anvil(canvas);
            });
        });
        book.Add("forge_wall", Width, Height, Firelight);
    }

    /// <summary>The bare wall in the light of the hearth, behind a piece on the anvil. Light words can be read on it.</summary>
    static void Firelight(SKCanvas canvas, SKRect box)
    {
        using var wall = Brush.Rect(box);
        canvas.Inside(wall, () =>
        {
            canvas.Fill(wall, Palette.Stone.Tone(-.72f).Mix(Palette.Ink, .5f), Palette.Stone.Tone(-.6f).Mix(Palette.Ink, .45f));
            Bricks(canvas, box);
            canvas.Glow(box.Left + box.Width * .2f, box.Bottom, box.Width * .55f, Palette.Amber.Fade(.38f), .8f);
            canvas.Glow(box.Right, box.Bottom, box.Width * .4f, Palette.Tile.Fade(.2f), .8f);
        });
    }

    static void Bricks(SKCanvas canvas, SKRect box)
    {
        // The last course may be cut short: in a wall 196 high, row 8 starts at 192 and has 4
        // left, so Math.Min stops its upright joints at the edge of the box.
        for (var row = 0; row * Brick < box.Height; row++)
        {
            var y = box.Top + row * Brick;
            canvas.Line(box.Left, y, box.Right, y, Palette.Ink.Fade(.35f), 2);
            // Odd rows start one Brick further right, at 24 instead of 0, so their joints fall in
            // the middle of the bricks above.
            for (var x = box.Left + row % 2 * Brick; x < box.Right; x += 2 * Brick)
                canvas.Line(x, y, x, Math.Min(y + Brick, box.Bottom), Palette.Ink.Fade(.35f), 2);
        }
    }

    static void Wall(SKCanvas canvas)
    {
        using var wall = Brush.Rect(Brush.Box(0, 0, Width, Floor));
        using var floor = Brush.Rect(Brush.Box(0, Floor, Width, Height - Floor));
        canvas.Fill(wall, Palette.Stone.Tone(-.55f), Palette.Stone.Tone(-.35f));
        Bricks(canvas, Brush.Box(0, 0, Width, Floor));
        canvas.Fill(floor, Palette.Wood.Tone(-.45f), Palette.Wood.Tone(-.65f));
        canvas.Line(0, Floor, Width, Floor, Palette.Ink, 3);
        canvas.Line(380, 32, 560, 32, Palette.Wood.Tone(-.2f), 8);
        canvas.Line(150, 38, 262, 38, Palette.Wood.Tone(-.2f), 8);
        foreach (var (glyph, finish, x, y) in s_works)
            Icons.Pin(canvas, glyph, Brush.Box(x, y, 46, 46), finish);
    }

    static void Hearth(SKCanvas canvas)
    {
        using var hood = Brush.Poly(new(34, 0), new(118, 0), new(146, 92), new(6, 92));
        using var stones = Brush.Round(Brush.Box(4, 92, 144, Floor - 88), 6);
        // Floor is a float written into path text, where the decimal sign must be a point in
        // whatever culture the game runs.
        using var mouth = Brush.Svg(Invariant($"M24 {Floor} L24 132 Q76 96 128 132 L128 {Floor} Z"));
        using var flame = Brush.Svg(Invariant($"M40 {Floor} Q32 164 54 152 Q58 132 72 118 Q78 140 92 150 Q118 166 112 {Floor} Z"));
        canvas.Fill(hood, Palette.Tile.Tone(.1f), Palette.Tile.Tone(-.5f), across: true);
        canvas.Line(hood, Palette.Ink, 2.5f);
        canvas.Fill(stones, Palette.Stone.Tone(-.1f), Palette.Stone.Tone(-.45f));
        canvas.Line(stones, Palette.Ink, 2.5f);
        canvas.Fill(mouth, Palette.Ink, Palette.Tile.Tone(-.4f));
        // Painted between mouth and flame, so the light falls on the stones but not over the fire.
        canvas.Glow(76, 164, 150, Palette.Amber.Fade(.7f));
        canvas.Fill(flame, Palette.Glow, Palette.Tile);
    }

    static void Anvil(SKCanvas canvas)
    {
        using var stump = Brush.Svg("M262 222 L270 176 L346 176 L354 222 Z");
        using var anvil = Brush.Svg("M236 130 L376 130 Q366 148 334 150 L330 162 L350 178 L264 178 L284 162 L280 150 Q246 148 236 130 Z");
        using var blade = Brush.Svg("M252 120 L356 114 L372 120 L356 126 L252 128 Z");
        canvas.Fill(stump, Palette.Wood.Tone(.1f), Palette.Wood.Tone(-.45f), across: true);
        canvas.Line(stump, Palette.Ink, 2.5f);
        Icons.Emboss(canvas, anvil, Finish.Steel, 1);
        canvas.Glow(312, 120, 92, Palette.Glow.Fade(.75f));
        canvas.Fill(blade, Palette.Glow, Palette.Amber, across: true);
        canvas.Line(blade, Palette.Tile, 1.6f);
        // The sparks are scattered by remainders, not by chance, so the picture comes out the same
        // each time. For i = 4, x is 262 + 148 % 112 = 298, y is 112 - 92 % 74 = 94 and the size
        // is 1.2 + 0.7 = 1.9.
        for (var i = 0; i < 16; i++)
            canvas.Dot(262 + i * 37 % 112, 112 - i * 23 % 74, 1.2f + i % 3 * .7f, Palette.Glow.Fade(.9f));
    }
}
