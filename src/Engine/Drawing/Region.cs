namespace Crownmere.Engine;

/// <summary>Where a baked picture lies: a page of the atlas and texture coordinates from 0 to 1, margin included.</summary>
public sealed record Region(int Page, float Left, float Top, float Right, float Bottom, float Margin);
