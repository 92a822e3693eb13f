using SkiaSharp;

namespace Crownmere;

/// <summary>A picture of which only that part shows where another one, stretched over it, is painted.</summary>
sealed record MaskedPicture(Picture Inner, Picture Mask) : Picture
{
    public override SKSize Size => Inner.Size;

    public override void Paint(SKCanvas canvas)
    {
        var box = new SKRect(0, 0, Size.Width, Size.Height);
        using var cut = new SKPaint { BlendMode = SKBlendMode.DstIn };
        canvas.SaveLayer(box, null);
        Inner.Paint(canvas);
        canvas.SaveLayer(box, cut);
        canvas.Scale(box.Width / Mask.Size.Width, box.Height / Mask.Size.Height);
        Mask.Paint(canvas);
        canvas.Restore();
        canvas.Restore();
    }
}
