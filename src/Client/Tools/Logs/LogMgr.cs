namespace Crownmere;

/// <summary>Keeps the last lines of the log. Ten quick clicks into the top left corner show them.</summary>
public static class LogMgr
{
    const int MostLines = 300, LongestLine = 600, Clicks = 10;
    const float Corner = 100, LongestPause = 1;

    static readonly Lock s_lock = new();
    static readonly Queue<(string Text, bool IsError)> s_lines = [];
    static int s_clicks;
    static float s_lastClick;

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

    /// <param name="clickPos">On the surface, from its middle.</param>
    public static void ClickScreen(Vector3 clickPos)
    {
        var size = UIMgr.desktopFullSize;
        if (clickPos.X > Corner - size.X / 2 || clickPos.Y < size.Y / 2 - Corner)
            return;
        s_clicks = Time.RealNow - s_lastClick > LongestPause ? 1 : s_clicks + 1;
        s_lastClick = Time.RealNow;
        if (s_clicks < Clicks)
            return;
        s_clicks = 0;
        UILogViewer.Show();
    }
}
