namespace Crownmere;

/// <summary>What came of a GET: "ok" and the reply's text, or why there is none.</summary>
public sealed record GetResult(string error, string text);

/// <summary>What came of a POST or an upload. Without any response there are no headers.</summary>
public sealed record PostResult(IReadOnlyDictionary<string, List<string>>? Headers, string error, string text);
