namespace Crownmere.Engine;

/// <summary>A picture painted finer than usual, to be seen from near.</summary>
sealed record Magnified(Picture Picture, float Times) : Picture
{
    public override SKSize Size => new(Picture.Size.Width * Times, Picture.Size.Height * Times);

    public override float Margin => Picture.Margin * Times;

    public override void Paint(SKCanvas canvas)
    {
        canvas.Scale(Times);
        Picture.Paint(canvas);
    }
}
