namespace Crownmere.Engine;

/// <summary>Writes on pictures.</summary>
public static class TextBrush
{
    /// <summary>One line that shrinks to fit the box, centred on its height; align 0 = left, 0.5 = centre, 1 = right.</summary>
    public static void Write(this SKCanvas canvas, TextSettings text, SKRect box, float align = .5f)
    {
        var block = TextBlock.Shape(text with { Width = box.Width, MaxLines = 1, Markup = false });
        canvas.Save();
        canvas.Translate(box.Left + (box.Width - block.Width) * align, box.MidY - block.Height / 2);
        block.Paint(canvas);
        canvas.Restore();
    }
}
