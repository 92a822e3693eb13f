using System.Runtime.InteropServices;

namespace Crownmere.App;

/// <summary>
/// Tells the player something when no window of the game can: in the terminal in which he began, or else in a small window of his system's.
/// </summary>
static partial class PlainWords
{
    const int OfParent = -1, ErrorOutput = -12;

    static bool IsHeard => OperatingSystem.IsWindows() ? GetOutput(ErrorOutput) is not (0 or -1)
        : !Console.IsErrorRedirected || !Console.IsOutputRedirected || !Console.IsInputRedirected;

    /// <summary>Call it before anything is printed. Windows gives a program with a window no terminal, not even that in which it began.</summary>
    public static void Begin()
    {
        if (OperatingSystem.IsWindows()) _ = ShareTerminal(OfParent);
    }

    public static void Say(string text, bool isError = true)
    {
        (isError ? Console.Error : Console.Out).WriteLine(text);
        Show(text);
    }

    /// <summary>Opens that small window where nobody reads a terminal.</summary>
    public static void Show(string text)
    {
        if (IsHeard) return;
        if (OperatingSystem.IsWindows()) _ = ShowMessage(0, text, "Crownmere", 0);
        else if (DesktopNotifier.IsPossible) DesktopNotifier.Show(text);
    }

    [LibraryImport("kernel32", EntryPoint = "AttachConsole")]
    private static partial int ShareTerminal(int process);

    [LibraryImport("kernel32", EntryPoint = "GetStdHandle")]
    private static partial nint GetOutput(int which);

    [LibraryImport("user32", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int ShowMessage(nint owner, string text, string title, int form);
}
