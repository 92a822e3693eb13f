/*
 * Draws a person from simple shapes, in layers whose order decides what covers what: shadow, legs
 * or horse, body, head, headgear. The tool comes first or last, depending on which way he faces.
 * Draw moves the canvas for the body, and the helpers work in the coordinates they find, so a
 * change of the canvas between Save and Restore carries on to all that is drawn after it. CityFolk
 * chooses the poses.
 */
using SkiaSharp;
using static System.FormattableString;

namespace Crownmere;

/// <summary>
/// Hair, helmet and hood reach further down from behind, while hat and straw keep one shape for
/// both views.
/// </summary>
enum Headgear { Hair, Helmet, Hood, Hat, Straw }

enum Tool { None, Sword, Bow, Spear, Staff, Axe, Pick, Hoe }

/// <summary>How a person stands.</summary>
/// <param name="Stride">How far he steps, from -1 to 1.</param>
/// <param name="Arm">How far his arm is turned, in degrees.</param>
/// <param name="IsAway">He shows his back.</param>
readonly record struct Pose(float Stride = 0, float Arm = 0, bool IsAway = false);

/// <summary>One of the small people, 22 units tall, with the feet at the origin. He looks to the left.</summary>
sealed record Person(SKColor Coat, Headgear Head, Tool Hand, bool OnHorse = false)
{
    /// <summary>
    /// Plaster with a little tile colour mixed in; face and arm start from the same tone.
    /// </summary>
    static readonly SKColor s_skin = Palette.Plaster.Mix(Palette.Tile, 0.22f);

    public void Draw(SKCanvas canvas, Pose pose)
    {
        // The shadow is drawn before the canvas moves, so it stays on the ground while the body
        // rises with the stride.
        canvas.Oval(1.5f, 0, OnHorse ? 11 : 6, OnHorse ? 3.4f : 2.4f, Palette.Ink.Fade(0.3f));
        canvas.Save();
        if (OnHorse)
            Horse(canvas, pose.Stride);
        else
            foreach (var side in new[] { -1, 1 })
            {
                // A positive step takes the foot to the left, which is forward, and lifts it; a
                // negative one leaves it on the ground. With Stride 1 the left foot goes from -1.8
                // to -0.2 at height 0.8, and the right one from 1.8 to 0.2 at height 2.4.
                var step = pose.Stride * side * 1.6f;
                canvas.Line(side * 1.8f, -5, side * 1.8f - step, -Math.Max(0, step) - 0.8f, Palette.Umber.Tone(-0.4f), 2.6f);
            }
        // The body rises by up to 0.8 at either end of the stride, so it bobs twice in a full
        // cycle. A rider also sits 8 units higher. Legs and horse are already drawn and do not
        // move with it.
        canvas.Translate(0, (OnHorse ? -8 : 0) - MathF.Abs(pose.Stride) * 0.8f);
        // Seen from behind, the tool is painted before the body, which covers part of it; seen
        // from the front, it is painted over the body.
        if (pose.IsAway)
            DrawTool(canvas, pose.Arm);
        Part(canvas, "M-5 -2 L-4 -11 Q0 -14 4 -11 L5 -2 Q0 0 -5 -2 Z", Coat);
        // From behind, someone with only hair shows hair instead of skin on the whole head.
        Part(canvas, "M-3 -15.5 A3.6 3.6 0 1 1 3 -11.5 A3.6 3.6 0 1 1 -3 -15.5 Z",
            pose.IsAway && Head == Headgear.Hair ? Palette.Umber : s_skin);
        DrawHead(canvas, pose.IsAway);
        if (!pose.IsAway)
            DrawTool(canvas, pose.Arm);
        canvas.Restore();
    }

    void DrawHead(SKCanvas canvas, bool isAway)
    {
        // Y grows downwards, so from behind the edge lies 3 units lower and covers the place of
        // the face.
        var low = isAway ? -11.5f : -14.5f;
        switch (Head)
        {
            case Headgear.Hair:
                // Invariant keeps the decimal point. In a culture with a decimal comma, -14.5
                // would become "-14,5", which a path reads as two numbers.
                Part(canvas, Invariant($"M-4.4 {low} Q-5 -19.5 0 -19.5 Q5 -19.5 4.4 {low} Q0 -17 -4.4 {low} Z"), Palette.Umber);
                break;
            case Headgear.Helmet:
                Part(canvas, Invariant($"M-4.6 {low} Q-5 -20 0 -21 Q5 -20 4.6 {low} Z"), Palette.Iron.Tone(0.3f));
                break;
            case Headgear.Hood:
                Part(canvas, Invariant($"M-4.8 {low + 1} Q-5 -20 1.5 -21 Q5 -19 4.8 {low + 1} Q0 -17 -4.8 {low + 1} Z"), Coat.Tone(-0.2f));
                break;
            case Headgear.Hat:
                Part(canvas, "M-7 -15 Q0 -18 7 -15 L3.4 -17 L1.5 -25 L-3.4 -17 Z", Coat.Tone(-0.25f));
                break;
            case Headgear.Straw:
                Part(canvas, "M-7.5 -15 Q0 -18.5 7.5 -15 L3.6 -17 Q3 -20.5 0 -20.5 Q-3 -20.5 -3.6 -17 Z", Palette.Straw.Tone(0.2f));
                break;
        }
    }

    void DrawTool(SKCanvas canvas, float turn)
    {
        canvas.Save();
        canvas.Translate(-4, -8.5f);
        // Skia turns clockwise for positive degrees, so the minus tips the tool forward, to the
        // left, for a positive Arm. Swing's -70 leans it back and 40 brings it down in front. The
        // arm is drawn after the turn and moves with the tool.
        canvas.RotateDegrees(-turn);
        canvas.Line(0, 0, -2.5f, 1.5f, s_skin.Tone(-0.1f), 2.6f);
        canvas.Translate(-3, 1.5f);
        // The origin is now the hand, so handles reach from below it (positive) to above it
        // (negative). Tool.None has no case and leaves an empty hand.
        switch (Hand)
        {
            case Tool.Sword:
                Stick(canvas, 2, -11, Palette.Snow, 1.9f);
                canvas.Line(-2, -1.5f, 2, -1.5f, Palette.Brass, 1.4f);
                break;
            case Tool.Bow:
                using (var bow = Brush.Svg("M1 7 Q-6 0 1 -8"))
                {
                    canvas.Line(bow, Palette.Ink.Fade(0.8f), 3.2f);
                    canvas.Line(bow, Palette.Wood.Tone(0.2f), 1.7f);
                }
                break;
            case Tool.Spear or Tool.Staff:
                Stick(canvas, 8, -14, Palette.Wood, 1.6f);
                canvas.Dot(0, -15, 1.9f, Hand == Tool.Spear ? Palette.Snow : Palette.Sky.Tone(0.4f));
                break;
            case Tool.Axe or Tool.Pick or Tool.Hoe:
                Stick(canvas, 3, -10, Palette.Wood, 1.6f);
                // Pick and hoe share one curved blade; only the axe has its own.
                var blade = Hand == Tool.Axe ? "M0 -11 L-5 -12 L-5 -6.5 L0 -8 Z" : "M-6 -7.5 Q0 -13 5 -8.5 L0 -9.5 Z";
                Part(canvas, blade, Palette.Iron.Tone(0.35f));
                break;
        }
        canvas.Restore();
    }

    static void Horse(SKCanvas canvas, float stride)
    {
        // The outer legs move together and the inner ones against them: with stride 1 the hoofs at
        // -6 and 7 go 2 units to the left, those at -4 and 5 go 2 to the right. The body is drawn
        // later and covers the tops.
        foreach (var (x, side) in new[] { (-6f, 1), (-4f, -1), (5f, -1), (7f, 1) })
            canvas.Line(x, -5, x - stride * side * 2, -0.5f, Palette.Umber.Tone(-0.3f), 2.2f);
        canvas.Line(9, -9, 12.5f, -3, Palette.Umber.Tone(-0.45f), 2.4f);
        Part(canvas, "M-8 -9 L-13 -17 L-9.5 -18.5 L-5 -11 Q2 -12 8 -10.5 Q11 -8 8 -4.5 Q0 -3 -7 -4.5 Z", Palette.Umber);
        Part(canvas, "M-9.5 -21 L-13 -19.5 L-18.5 -14.5 L-16.5 -12 L-11 -14 Z", Palette.Umber.Tone(0.12f));
        canvas.Line(-8.5f, -18.5f, -5, -12, Palette.Umber.Tone(-0.45f), 2);
    }

    static void Stick(SKCanvas canvas, float from, float to, SKColor color, float width)
    {
        // The dark line is 1.6 wider than the coloured one on top, which leaves a rim of 0.8 on
        // either side.
        canvas.Line(0, from, 0, to, Palette.Ink.Fade(0.8f), width + 1.6f);
        canvas.Line(0, from, 0, to, color, width);
    }

    static void Part(SKCanvas canvas, string data, SKColor color)
    {
        using var path = Brush.Svg(data);
        // The outline is drawn first and the filling covers its inner half, so about 0.95 of its
        // 1.9 units remains visible.
        canvas.Line(path, Palette.Ink.Fade(0.85f), 1.9f);
        canvas.Fill(path, color.Tone(0.16f), color.Tone(-0.16f));
    }
}
