using System.Text;

namespace Crownmere;

/// <summary>
/// Finds the text of a table: its file, and what features add to it in files of their own, in a folder of the table's name.
/// </summary>
public static class TableFiles
{
    const string Mark = "// ";

    /// <summary>All files of a table as one list, each below a comment with its name; null when there are none.</summary>
    public static string? Read(string folder, string table)
    {
        var (own, additions) = (Path.Combine(folder, table + ".json"), Path.Combine(folder, table));
        if (!Directory.Exists(additions))
            return File.Exists(own) ? File.ReadAllText(own) : null;
        var files = Directory.GetFiles(additions, "*.json").Order(StringComparer.Ordinal);
        var text = new StringBuilder();
        foreach (var file in File.Exists(own) ? files.Prepend(own) : files)
            text.Append(text.Length == 0 ? '[' : ',').Append('\n').Append(Mark).Append(Path.GetRelativePath(folder, file)).Append('\n')
                .AppendLine(File.ReadAllText(file));
        return text.Append(']').ToString();
    }

    /// <summary>Where a line of such a text stands: "item, line 7" or "item/Mail.json, line 2".</summary>
    internal static string Place(string table, string text, long line)
    {
        var lines = text.Split('\n');
        for (var i = Math.Min(line, lines.Length - 1); i >= 0; i--)
            if (lines[i].StartsWith(Mark, StringComparison.Ordinal))
                return $"{lines[i][Mark.Length..]}, line {line - i}";
        return $"{table}, line {line + 1}";
    }
}
