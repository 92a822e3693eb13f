using System.Text.Json;

namespace Crownmere;

/// <summary>
/// Reads a configuration table. It is JSON in which one key can stand for many rows and a text can be a formula, so that
/// thirty levels fit on a few lines; the notation is told in the folder of the tables.
/// </summary>
public static class TableText
{
    /// <exception cref="TableException">The text is damaged.</exception>
    public static JsonTree Read(string table, string text)
    {
        List<string> path = [];
        try
        {
            using var json = JsonDocument.Parse(text);
            return TableSource.Read(json.RootElement, path) is TableSource root
                ? new RowScope(TableRecord.Merge([root], path), null, "", 0).ToTree()
                : throw new FormatException("there are no rows");
        }
        catch (JsonException e)
        {
            throw new TableException($"Table {table}, line {e.LineNumber + 1}: {e.Message}", e);
        }
        catch (FormatException e)
        {
            throw new TableException($"Table {table}, {TableException.Place(path)}: {e.Message}", e);
        }
        catch (TableException e)
        {
            throw new TableException($"Table {table}, {e.Message}", e);
        }
    }
}
