namespace Crownmere.Server;

/// <summary>The configuration tables, the same files that the client reads. Each is read when first asked for.</summary>
public sealed class GameTables(string folder, Action<string> log) : ITables
{
    readonly Dictionary<string, JsonTree> m_tables = [];

    public JsonTree this[string name] => m_tables.TryGetValue(name, out var table) ? table : m_tables[name] = Read(name);

    /// <summary>A row that a request names; refuses one that isn't there.</summary>
    public JsonTree Row(string table, string id) => this[table].GetSubJsonTree(id) ?? throw new Refusal(Refusal.BadRequest);

    /// <summary>
    /// A row, or a table of values, in a language: "lines_de" in place of "lines", which stays where the first is missing.
    /// </summary>
    public static JsonTree In(string language, JsonTree row)
    {
        var read = new JsonTree();
        foreach (var (column, value) in row)
            // Two letters at the end of another column's name are a language.
            if (column.Length < 4 || column[^3] != '_' || !row.ContainsKey(column[..^3]))
                read[column] = row[$"{column}_{language}"] ?? value;
        return read;
    }

    JsonTree Read(string name)
    {
        if (TableFiles.Read(folder, name) is { } text)
            return TableText.Read(name, text);
        log($"There is no table {name} in {folder}");
        return new();
    }
}
