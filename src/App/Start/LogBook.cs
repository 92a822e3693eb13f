namespace Crownmere.App;

/// <summary>Takes down what the game says while it runs. The terminal hears of errors only, unless it was asked to hear all.</summary>
sealed class LogBook : IDisposable
{
    /// <summary>A report may bring a whole answer of the server along.</summary>
    const int LongestLine = 1000;

    readonly Lock m_lock = new();
    readonly bool m_isVerbose;
    StreamWriter? m_file;

    /// <param name="file">None to write nothing down. The last run's file is kept beside it, since that run may have crashed.</param>
    public LogBook(string? file, bool isVerbose)
    {
        m_isVerbose = isVerbose;
        if (file is null) return;
        try
        {
            PrivateFiles.CreateFolder(Path.GetDirectoryName(file)!);
            if (File.Exists(file))
            {
                PrivateFiles.Close(file);
                File.Move(file, Path.ChangeExtension(file, ".old.log"), overwrite: true);
            }
            m_file = new(PrivateFiles.Create(file)) { AutoFlush = true };
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"The log can't be written: {e.Message}");
        }
    }

    public void Write(string line, bool isError)
    {
        if (line.Length > LongestLine)
            line = string.Join('\n', line.Split('\n').Select(static part => part.Length > LongestLine ? part[..LongestLine] + " …" : part));
        lock (m_lock)
        {
            WhilePossible(() => m_file?.WriteLine($"{DeviceClock.Now:HH:mm:ss.fff}{(isError ? " ! " : "   ")}{line}"));
            if (isError) Console.Error.WriteLine(line);
            else if (m_isVerbose) Console.WriteLine(line);
        }
    }

    public void Dispose()
    {
        lock (m_lock)
        {
            WhilePossible(() => m_file?.Dispose());
            m_file = null;
        }
    }

    /// <summary>Leaves out what a full disk can't take: the game goes on, and its server tells the player.</summary>
    static void WhilePossible(Action write)
    {
        try
        {
            write();
        }
        catch (IOException)
        {
            // There is nowhere else to note it.
        }
    }
}
