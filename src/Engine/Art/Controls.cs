/*
 * Paints the game's controls from plain values: the caller passes place, state and text, and one
 * call paints the whole control. Nothing is kept between calls, so pressed, focused or chosen must
 * be passed in again each time. The usual path is a plate from Frames with a fitting Skin, then
 * pins and text on top, often laid out in the room that Plate returns. Slider builds on Progress
 * for its track.
 */
namespace Crownmere.Engine;

public enum ControlState { Normal, Hover, Pressed, Disabled }

/// <summary>Everything that a player can press, drag, tick or type into, and the bars that only show.</summary>
public static class Controls
{
    /// <summary>The colour says what the button does: teal = go on, amber = pay with diamonds, crimson = stop or destroy.</summary>
    public static void Button(SKCanvas canvas, SKRect box, string label, SKColor color,
        ControlState state = ControlState.Normal, MaterialIconKind? icon = null, string? note = null)
    {
        // The colour must be settled before Skin.Enamel works out the gradient from it. Disabled
        // drops the caller's colour, and with it what that colour says.
        if (state == ControlState.Disabled) color = Palette.Iron.Tone(-.2f);
        if (state == ControlState.Hover) color = color.Tone(.18f);
        var skin = Skin.Enamel(color);
        if (state == ControlState.Pressed) (box, skin) = (box.Move(0, 3), skin with { Lip = 0, Drop = 0, Gloss = false });
        var inside = Frames.Plate(canvas, box, skin).Inset(6);
        // Enamel has a lip of 4, so normally this takes nothing off. Pressed, the lip is 0 and the
        // room grows by 4 at the bottom, which lowers its middle by 2 on top of the move by 3.
        inside.Bottom -= skin.Lip - 4;
        var style = state == ControlState.Disabled ? TextBrush.Button.In(Palette.Sand) : TextBrush.Button;
        if (icon is { } kind)
        {
            var size = Math.Min(30, inside.Height);
            Icons.Pin(canvas, kind, Brush.Box(inside.Left + 4, inside.MidY - size / 2 - 2, size, size), Finish.Cream);
            // The label's room shrinks only after the pin is placed; the pin ends at size + 4, so
            // a gap of 2 remains.
            inside.Left += size + 6;
        }
        if (note is null) TextBrush.Draw(canvas, label, inside.Move(0, -2), style);
        else
        {
            TextBrush.Draw(canvas, label, new(inside.Left, inside.Top - 2, inside.Right, inside.MidY + 4), style);
            TextBrush.Draw(canvas, note, new(inside.Left, inside.MidY + 2, inside.Right, inside.Bottom), TextBrush.Small.In(Palette.Glow));
        }
    }

    /// <summary>
    /// Here x and y are the middle, while Toggle and CheckBox take their upper left corner.
    /// </summary>
    public static void Close(SKCanvas canvas, float x, float y)
    {
        Frames.Plate(canvas, Brush.Box(x - 18, y - 18, 36, 36), Skin.Enamel(Palette.Crimson));
        Icons.Pin(canvas, MaterialIconKind.CloseThick, Brush.Box(x - 11, y - 13, 22, 22), Finish.Cream);
    }

    /// <summary>The share from 0 to 1 as an enamelled bar with an optional label.</summary>
    public static void Progress(SKCanvas canvas, SKRect box, float share, SKColor color, string? label = null)
    {
        var inside = Frames.Plate(canvas, box, Skin.Well with { Cut = 5, Rim = Palette.Brass });
        // The clip follows the cut corners, so the filled part can be a plain rectangle, and a
        // share above 1 stays inside the frame.
        using var all = Brush.Cut(inside.Inset(1), 4);
        canvas.Inside(all, () =>
        {
            using var part = Brush.Rect(new(inside.Left, inside.Top, inside.Left + inside.Width * share, inside.Bottom));
            canvas.Fill(part, color.Tone(.34f), color.Tone(-.22f));
            var shine = inside.Top + inside.Height * .28f;
            canvas.Line(inside.Left, shine, inside.Left + inside.Width * share, shine, color.Tone(.75f).Fade(.5f), inside.Height * .16f);
            if (label is null) canvas.Line(inside.Left + inside.Width * share, inside.Top, inside.Left + inside.Width * share, inside.Bottom, Palette.Vellum, 1.6f);
        });
        // The text shrinks with a low bar: a height of 12 gives 8.64, and from about 18 on it
        // stays at 13.
        if (label is not null) TextBrush.Draw(canvas, label, box, TextBrush.Small.At(Math.Min(13, box.Height * .72f)));
    }

    public static void Slider(SKCanvas canvas, SKRect box, float share)
    {
        Progress(canvas, new(box.Left, box.MidY - 6, box.Right, box.MidY + 6), share, Palette.Teal);
        // In a box 200 wide a share of .25 puts the handle at 56, while the fill ends near 51. For
        // shares from 0 to 1 the two lie at most 10.5 apart, so the handle, 13 to each side, hides
        // the end of the fill.
        var x = box.Left + 12 + (box.Width - 24) * share;
        Frames.Plate(canvas, Brush.Box(x - 13, box.MidY - 16, 26, 32), Skin.Enamel(Palette.Amber) with { Cut = 8 });
        foreach (var dx in new[] { -4, 0, 4 }) canvas.Line(x + dx, box.MidY - 6, x + dx, box.MidY + 4, Palette.Umber, 1.6f);
    }

    public static void Toggle(SKCanvas canvas, float x, float y, bool on)
    {
        Frames.Plate(canvas, Brush.Box(x, y, 58, 28), (on ? Skin.Enamel(Palette.Teal) : Skin.Well) with { Cut = 9, Lip = 0, Drop = 0, Rim = Palette.Brass });
        // The word takes the side that the knob leaves free: it ends at x + 33 where the knob
        // begins, or starts at x + 25 where the knob ends.
        TextBrush.Draw(canvas, on ? "ON" : "OFF", Brush.Box(on ? x + 5 : x + 25, y, 28, 28), TextBrush.Small.At(11));
        Frames.Plate(canvas, Brush.Box(on ? x + 33 : x + 1, y + 1, 24, 26), Skin.Enamel(on ? Palette.Amber : Palette.Iron) with { Cut = 7, Lip = 2, Drop = 1 });
    }

    public static void CheckBox(SKCanvas canvas, float x, float y, bool on, string label)
    {
        Frames.Plate(canvas, Brush.Box(x, y, 26, 26), Skin.Dent);
        if (on) Icons.Pin(canvas, MaterialIconKind.CheckBold, Brush.Box(x + 1, y - 3, 28, 28), Finish.Leaf);
        TextBrush.Draw(canvas, label, Brush.Box(x + 34, y, 200, 26), TextBrush.Body, 0);
    }

    public static void Input(SKCanvas canvas, SKRect box, string text, bool focus)
    {
        var inside = Frames.Plate(canvas, box, Skin.Dent with { Rim = focus ? Palette.Teal : Skin.Dent.Rim, RimWidth = focus ? 2.5f : 1.5f }).Inset(8);
        TextBrush.Draw(canvas, text, inside, TextBrush.Body, 0);
        // The caret stands behind the last letter, so the width must be measured with the same
        // brush that drew the text.
        var caret = inside.Left + TextBrush.Width(text, TextBrush.Body) + 3;
        if (focus) canvas.Line(caret, inside.MidY - 9, caret, inside.MidY + 9, Palette.Teal, 2);
    }

    /// <summary>Tabs that stand on the upper edge of a page; the chosen one is part of the page.</summary>
    public static void Tabs(SKCanvas canvas, SKRect box, int chosen, params string[] labels)
    {
        var width = box.Width / labels.Length;
        for (var i = 0; i < labels.Length; i++)
        {
            var on = i == chosen;
            // Four tabs in 400 give steps of 100, and the second spans 102 to 198. The 8 below the
            // box reach into the page and are taken off again before the label is placed.
            var tab = new SKRect(box.Left + i * width + 2, box.Top + (on ? 0 : 5), box.Left + (i + 1) * width - 2, box.Bottom + 8);
            Frames.Plate(canvas, tab, on ? Skin.Page with { Rim = Palette.Brass, RimWidth = 2.5f } : Skin.Panel with { Cut = 12 });
            tab.Bottom -= 8;
            TextBrush.Draw(canvas, labels[i], tab.Inset(4), on ? TextBrush.Heading.At(17) : TextBrush.Button.At(15.5f).In(Palette.Sand));
        }
    }

    /// <summary>Which part of a list is on screen, from 0 to 1.</summary>
    public static void Scrollbar(SKCanvas canvas, SKRect box, float from, float to)
    {
        Frames.Plate(canvas, box, Skin.Dent with { Cut = 4 });
        // With a height of 200, .25 to .5 gives a thumb from 50 to 100. It has no least length, so
        // a very long list makes it thin.
        var thumb = new SKRect(box.Left - 1, box.Top + box.Height * from, box.Right + 1, box.Top + box.Height * to);
        Frames.Plate(canvas, thumb, Skin.Enamel(Palette.Brass) with { Cut = 4, RimWidth = 1, Lip = 0, Drop = 1, Gloss = false });
    }

    /// <summary>The red dot: something waits here. With a number if there are several.</summary>
    public static void Dot(SKCanvas canvas, float x, float y, int count = 0)
    {
        var r = count > 0 ? 10.5f : 7;
        canvas.Dot(x, y + 1, r + 1.8f, Palette.Ink);
        canvas.Dot(x, y, r, Palette.Crimson.Tone(.08f));
        canvas.Oval(x - r * .2f, y - r * .4f, r * .55f, r * .3f, Palette.Vellum.Fade(.45f));
        // Zero or less leaves the small plain dot; larger counts are written out in full.
        if (count > 0) TextBrush.Draw(canvas, count.ToString(), Brush.Box(x - 9, y - 9, 18, 18), TextBrush.Small.At(12.5f).Inked(0));
    }
}
