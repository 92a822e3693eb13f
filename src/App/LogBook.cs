namespace Crownmere.App;

/// <summary>Takes down what the game says while it runs. The terminal hears of errors only, unless it was asked to hear all.</summary>
sealed class LogBook : IDisposable
{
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
            Directory.CreateDirectory(Path.GetDirectoryName(file)!);
            if (File.Exists(file)) File.Move(file, Path.ChangeExtension(file, ".old.log"), overwrite: true);
            m_file = new(file) { AutoFlush = true };
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"The log can't be written: {e.Message}");
        }
    }

    public void Write(string line, bool isError)
    {
        lock (m_lock)
        {
            m_file?.WriteLine($"{DateTime.Now:HH:mm:ss.fff}{(isError ? " ! " : "   ")}{line}");
            if (isError) Console.Error.WriteLine(line);
            else if (m_isVerbose) Console.WriteLine(line);
        }
    }

    public void Dispose()
    {
        lock (m_lock)
        {
            m_file?.Dispose();
            m_file = null;
        }
    }
}
