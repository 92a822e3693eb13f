namespace Crownmere;

/// <summary>A way to colour the surface of a figure, by the name that the game's data uses.</summary>
public sealed record Material(string Name);
