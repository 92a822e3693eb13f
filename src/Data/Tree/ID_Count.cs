namespace Crownmere;

/// <summary>An item and how many of it: one line of a reward or a price.</summary>
public readonly record struct ID_Count(string id, int count);
