using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Crownmere.App;

/// <summary>
/// Lets one game at a time into a folder of saves, since two would mix up their settings and logs. Whoever comes later knocks, and the first
/// one's window comes forward. The server guards the saves itself.
/// </summary>
sealed partial class Doorkeeper : IDisposable
{
    const int PauseMilliseconds = 50, Anybody = -1;

    static readonly TimeSpan s_patience = TimeSpan.FromSeconds(4);

    readonly string m_knock;
    readonly FileStream? m_inside;

    public Doorkeeper(string folder)
    {
        m_knock = Path.Combine(folder, "knock");
        var file = Path.Combine(folder, "in-use");
        try
        {
            PrivateFiles.CreateFolder(folder);
            m_inside = new(file, FileMode.OpenOrCreate, FileAccess.Write, FileShare.None, 1, FileOptions.DeleteOnClose);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // The server tells the player when nothing can be written here.
            IsTaken = error is IOException && File.Exists(file);
        }
    }

    /// <summary>Another game plays here.</summary>
    public bool IsTaken { get; }

    /// <summary>Asks that game to show itself; false when it doesn't answer.</summary>
    public bool Knock()
    {
        // Windows lets a program come forward only when the one that the player has just started agrees.
        if (OperatingSystem.IsWindows()) _ = LetForward(Anybody);
        try
        {
            File.WriteAllText(m_knock, "");
            for (var start = Stopwatch.GetTimestamp(); Stopwatch.GetElapsedTime(start) < s_patience; Thread.Sleep(PauseMilliseconds))
                if (!File.Exists(m_knock)) return true;
            File.Delete(m_knock);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Nobody hears it.
        }
        return false;
    }

    /// <summary>Somebody has knocked since this was asked last.</summary>
    public bool Hear()
    {
        if (!File.Exists(m_knock)) return false;
        try
        {
            File.Delete(m_knock);
            return true;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    public void Dispose() => m_inside?.Dispose();

    [LibraryImport("user32", EntryPoint = "AllowSetForegroundWindow")]
    private static partial int LetForward(int process);
}
