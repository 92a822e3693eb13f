namespace Crownmere.Engine;

/// <summary>The keys that the game knows by name; letters arrive as text.</summary>
public enum Key
{
    None, Escape, Enter, Tab, Backspace, Delete, Left, Right, Up, Down, Home, End, PageUp, PageDown, Space, Shift,
    SelectAll, Copy, Cut, Paste, WordLeft, WordRight, WordBackspace, WordDelete, X,
}

/// <summary>Which keys are down. The window reports them; handlers hear them through the selected object.</summary>
public static class Keys
{
    static readonly HashSet<Key> s_down = [], s_pressed = [];
    static string s_clipboard = "";

    /// <summary>Reads and writes the system's clipboard; the window sets both.</summary>
    public static Func<string> ReadClipboard { get; set; } = () => s_clipboard;

    public static Action<string> WriteClipboard { get; set; } = text => s_clipboard = text;

    public static bool IsDown(Key key) => s_down.Contains(key);

    /// <summary>True in the frame in which the key went down.</summary>
    public static bool WentDown(Key key) => s_pressed.Contains(key);

    /// <summary>A key went down, or repeats.</summary>
    public static void Press(Key key, bool repeat = false) => Touches.Queue(() =>
    {
        s_down.Add(key);
        if (!repeat) s_pressed.Add(key);
        Touches.SendKey(key);
    });

    public static void Release(Key key) => Touches.Queue(() => s_down.Remove(key));

    public static void Type(string text) => Touches.Queue(() => Touches.SendText(text));

    internal static void EndFrame() => s_pressed.Clear();

    internal static void Reset()
    {
        s_down.Clear();
        s_pressed.Clear();
    }
}
