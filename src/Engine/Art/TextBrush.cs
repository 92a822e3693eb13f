namespace Crownmere.Engine;

/// <summary>One entry of the type scale: which voice, how big, which colour, with or without an ink outline.</summary>
public readonly record struct TextStyle(Voice Voice, float Size, SKColor Color, float Outline = 0)
{
    public static readonly TextStyle
        Title = new(Voice.Serif, 25, Palette.BrassLight, 3.5f),
        Heading = new(Voice.Serif, 19, Palette.Ink),
        Button = new(Voice.Serif, 19, Palette.Vellum, 3),
        Body = new(Voice.Sans, 14.5f, Palette.Ink),
        Number = new(Voice.Sans, 15, Palette.Vellum, 3),
        Small = new(Voice.Sans, 12.5f, Palette.Vellum, 2.5f);

    public TextStyle In(SKColor color) => this with { Color = color };

    public TextStyle At(float size) => this with { Size = size };

    /// <summary>The settings of a text in this style, to be completed with the room that it has.</summary>
    public TextSettings Write(string text) => new(text, Voice, Size, Color) { Outline = Outline };
}

/// <summary>Writes on pictures. A text is always placed in a box: it shrinks to fit and never overflows.</summary>
public static class TextBrush
{
    /// <summary>One line, centred vertically on its capitals; align 0 = left, 0.5 = centre, 1 = right.</summary>
    public static void Write(this SKCanvas canvas, string text, SKRect box, TextStyle style, float align = .5f)
    {
        var block = TextBlock.Shape(style.Write(text) with { Width = box.Width, MaxLines = 1, Markup = false });
        canvas.Save();
        canvas.Translate(box.Left + (box.Width - block.Width) * align, box.MidY - block.Height / 2);
        block.Paint(canvas);
        canvas.Restore();
    }
}
