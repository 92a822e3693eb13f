namespace Crownmere.Engine;

/// <summary>A shaped text as a picture that can be baked.</summary>
public sealed record TextPicture(TextSettings Settings) : Picture
{
    TextBlock Block => TextBlock.Shape(Settings);

    public override SKSize Size => new(Block.Width, Block.Height);

    public override float Margin => Block.Margin;

    public override void Paint(SKCanvas canvas) => Block.Paint(canvas);
}
