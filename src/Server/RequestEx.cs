namespace Crownmere.Server;

/// <summary>Reads what a form carries as text only.</summary>
public static class RequestEx
{
    /// <summary>A nested tree, which a form holds as JSON text; empty when there is none.</summary>
    public static JsonTree ReadTree(this JsonTree request, string name) =>
        request.GetSubJsonTree(name) ?? JsonTree.Parse(request.GetString(name)) ?? new();
}
