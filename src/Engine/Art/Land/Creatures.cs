namespace Crownmere.Engine;

/// <summary>Small standing figures, drawn around the point between their feet. Each is a list of coloured outlines.</summary>
public static class Creatures
{
    /// <summary>A young dragon that looks to the left, about 60 units tall.</summary>
    public static void Dragon(SKCanvas canvas, SKColor color)
    {
        Part(canvas, "M8 -22 Q20 -54 44 -52 Q38 -46 42 -36 Q34 -38 33 -28 Q26 -31 22 -20 Z", color.Tone(-.42f));
        Part(canvas, "M14 -4 Q34 4 40 -12 L46 -10 L42 -20 L33 -15 L37 -12 Q30 -4 18 -12 Z", color.Tone(-.3f));
        Part(canvas, "M-12 0 Q-18 -16 -6 -24 Q-14 -30 -12 -42 L-2 -42 Q-4 -32 6 -28 Q22 -20 16 0 Z", color.Tone(-.02f));
        Part(canvas, "M-12 0 Q-16 -14 -6 -22 Q-12 -30 -11 -38 L-7 -38 Q-8 -30 -1 -24 Q-8 -12 -4 0 Z", Palette.Amber.Tone(.25f));
        Part(canvas, "M-2 -38 Q2 -50 -8 -53 L2 -62 L-10 -56 L-8 -64 L-16 -54 Q-28 -50 -32 -42 L-28 -38 L-14 -37 Z", color.Tone(.12f));
        Part(canvas, "M18 -22 Q16 -52 -8 -60 Q-2 -50 -8 -42 Q2 -42 1 -32 Q8 -34 10 -22 Z", color.Tone(.2f));
        Part(canvas, "M-17 2 Q-17 -7 -9 -7 Q-2 -6 -3 2 Z M3 2 Q2 -7 10 -7 Q18 -6 17 2 Z", color.Tone(.06f));
        Eye(canvas, -16, -48);
    }

    /// <summary>One soldier of a march, 20 units tall, in the colour of the player.</summary>
    public static void Soldier(SKCanvas canvas, SKColor color)
    {
        canvas.Line(6.5f, 0, 6.5f, -24, Palette.Wood.Tone(-.2f), 1.5f);
        canvas.Line(6.5f, -24, 6.5f, -28, Palette.Snow, 2.2f);
        Part(canvas, "M-5 0 L-5 -10 Q0 -14 5 -10 L5 0 Z", color.Tone(.05f));
        Part(canvas, "M-4 -12 Q-5 -20 0 -20 Q5 -20 4 -12 Z", Palette.Iron.Tone(.3f));
        Part(canvas, "M-9 -9 L-2 -9 L-2 -4 L-5.5 0 L-9 -4 Z", color.Tone(.35f));
    }

    static void Part(SKCanvas canvas, string data, SKColor color)
    {
        using var path = Brush.Svg(data);
        canvas.Line(path, Palette.Ink.Fade(.8f), 2);
        canvas.Fill(path, color.Tone(.14f), color.Tone(-.16f));
    }

    static void Eye(SKCanvas canvas, float x, float y)
    {
        canvas.Oval(x, y, 2.6f, 2, Palette.Glow);
        canvas.Dot(x - .5f, y, 1, Palette.Ink);
    }
}
