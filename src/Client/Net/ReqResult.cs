namespace Crownmere;

/// <summary>What came of an action: "ok" and the reply's "info", or an error and what the server said.</summary>
public sealed record ReqResult(string error, JsonTree res);

/// <summary>Hears what came of an action. <paramref name="data"/> is the reply's "info", empty when there is none.</summary>
public delegate void RequestHandler(string url, JsonTree req, string error, JsonTree data);
