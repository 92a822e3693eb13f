namespace Crownmere.Engine;

/// <summary>Where a baked picture lies: a page of the atlas and texture coordinates from 0 to 1, margin included.</summary>
/// <param name="Solid">The part that lets nothing shine through, from 0 to 1 of the picture; often empty.</param>
public sealed record Region(int Page, float Left, float Top, float Right, float Bottom, float Margin, SKRect Solid = default)
{
    /// <summary>The part that isn't clear, from 0 to 1 of the picture.</summary>
    public SKRect Ink { get; init; } = new(0, 0, 1, 1);
}
