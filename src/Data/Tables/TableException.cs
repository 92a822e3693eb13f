namespace Crownmere;

/// <summary>A configuration table is damaged; the message names the table, the row and the column.</summary>
public sealed class TableException(string message, Exception? cause = null) : Exception(message, cause)
{
    internal static string Place(List<string> path) => path.Count switch
    {
        0 => "at its start",
        1 => $"row {path[0]}",
        _ => $"row {path[0]}, column {string.Join('.', path.Skip(1))}",
    };
}
