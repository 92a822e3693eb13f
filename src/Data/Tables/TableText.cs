using System.Text.Json;

namespace Crownmere;

/// <summary>
/// Reads a configuration table. It is JSON in which one key can stand for many rows and a text can be a formula, so that
/// thirty levels fit on a few lines; the notation is told in the folder of the tables.
/// </summary>
public static class TableText
{
    static readonly JsonDocumentOptions s_options = new() { CommentHandling = JsonCommentHandling.Skip };

    /// <exception cref="TableException">The text is damaged.</exception>
    public static JsonTree Read(string table, string text)
    {
        List<string> path = [];
        try
        {
            using var json = JsonDocument.Parse(text, s_options);
            List<TableSource> files = TableSource.Read(json.RootElement, path) switch
            {
                TableSource file => [file],
                List<object?> list => [.. list.OfType<TableSource>()],
                _ => [],
            };
            return files.Count > 0
                ? new RowScope(TableRecord.Merge(files, path), null, "", null).ToTree()
                : throw new FormatException("there are no rows");
        }
        catch (JsonException e)
        {
            throw new TableException($"Table {TableFiles.Place(table, text, e.LineNumber ?? 0)}: {e.Message}", e);
        }
        catch (FormatException e)
        {
            throw new TableException($"Table {table}, {TableException.Place(path)}: {e.Message}", e);
        }
        catch (TableException e)
        {
            throw new TableException($"Table {table}, {e.Message}", e);
        }
        finally
        {
            JsonMemory.OfThread.Release();
        }
    }
}
