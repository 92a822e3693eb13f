namespace Crownmere.Server;

/// <summary>The configuration tables, the same files that the client reads. Each is read when first asked for.</summary>
public sealed class GameTables(string folder, Action<string> log)
{
    readonly Dictionary<string, JsonTree> m_tables = [];

    public JsonTree this[string name] => m_tables.TryGetValue(name, out var table) ? table : m_tables[name] = Read(name);

    /// <summary>A row that a request names; refuses one that isn't there.</summary>
    public JsonTree Row(string table, string id) => this[table].GetSubJsonTree(id) ?? throw new Refusal(Refusal.BadRequest);

    JsonTree Read(string name)
    {
        if (TableFiles.Read(folder, name) is { } text)
            return TableText.Read(name, text);
        log($"There is no table {name} in {folder}");
        return new();
    }
}
