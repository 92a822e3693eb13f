using SkiaSharp;

namespace Crownmere;

/// <summary>A way to colour the surface of a figure, by the name that the game's data uses. Cover lies over all its own colours.</summary>
public sealed record Material(string Name, SKColor Cover = default);
