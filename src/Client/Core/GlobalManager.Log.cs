namespace Crownmere;

/// <remarks>Where every part of the game reports what happened and what went wrong.</remarks>
public sealed partial class GlobalManager
{
    static GlobalManager()
    {
        World.Report = static ex => LogException(ex);
        JsonTree.Report = static ex => LogException(ex);
    }

    /// <summary>Receives every line of the log; errors are marked.</summary>
    public static Action<string, bool> LogWriter { get; set; } = static (line, isError) =>
        (isError ? Console.Error : Console.Out).WriteLine(line);

    public static void Log(string line) => Write(Secrets.Mask(line), false);

    public static void LogError(string error) => Write(Secrets.Mask(error), true);

    /// <summary>Reports a failure that the game survives. Say when another thread reports, since not all may be read from there.</summary>
    public static void LogException(Exception ex, JsonTree? ctx = null, bool isMainThread = true, bool activelyReport = false)
    {
        if (isMainThread)
            CrashFile.Note(ctx);
        LogError(ctx is null ? ex.ToString() : $"{ex} {ctx}");
        ErrorReport.SendExceptionToServer(ex, ctx, activelyReport);
        if (ResourceManager.serverConfig.GetBool("debug"))
            ThreadManager.RunOnMainThread(_ => UIShowException.Show(Secrets.Mask($"{ex}{ctx}")));
    }

    /// <summary>Does something whose failure is reported, and must not stop the rest.</summary>
    public static void Guard(Action act, JsonTree? ctx = null)
    {
        try
        {
            act();
        }
        catch (Exception ex)
        {
            LogException(ex, ctx);
        }
    }

    static void Write(string line, bool isError)
    {
        LogMgr.Add(line, isError);
        LogWriter(line, isError);
    }
}
