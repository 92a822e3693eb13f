namespace Crownmere.Server;

/// <summary>
/// Makes texts fit for the log that strangers may have written: they begin no line of their own there and don't steer a terminal.
/// </summary>
static class LogLine
{
    /// <summary>Shows signs for what can't be seen. Further lines are indented.</summary>
    public static string From(string text) => string.Concat(text.ReplaceLineEndings("\n    ").Select(static sign => sign switch
    {
        '\n' => sign,
        < ' ' => (char)('\u2400' + sign),
        _ when char.IsControl(sign) => '\uFFFD',
        _ => sign,
    }));

    /// <summary>The beginning of a name that may have any length.</summary>
    public static string Short(string name) => name.Length <= Limits.Name ? name : name[..Limits.Name] + "…";
}
