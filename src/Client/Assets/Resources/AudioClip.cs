namespace Crownmere;

/// <summary>A sound or a piece of music, by the name under which the speakers know it.</summary>
public sealed record AudioClip(string Name);
