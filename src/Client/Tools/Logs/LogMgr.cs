namespace Crownmere;

/// <summary>Keeps the last lines of the log.</summary>
public static class LogMgr
{
    const int MostLines = 300, LongestLine = 600;

    static readonly Lock s_lock = new();
    static readonly Queue<(string Text, bool IsError)> s_lines = [];

    /// <summary>Takes down a line that holds no secrets any more, from any thread.</summary>
    public static void Add(string line, bool isError)
    {
        var text = $"{DeviceClock.Now:HH:mm:ss} {(line.Length > LongestLine ? line[..LongestLine] + " …" : line)}";
        lock (s_lock)
        {
            s_lines.Enqueue((text, isError));
            if (s_lines.Count > MostLines)
                s_lines.Dequeue();
        }
    }

    /// <summary>The newest line first.</summary>
    public static List<string> Lines(bool onlyErrors)
    {
        lock (s_lock)
            return [.. s_lines.Where(line => line.IsError || !onlyErrors).Select(static line => line.Text).Reverse()];
    }
}
