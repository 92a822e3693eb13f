using System.ComponentModel;
using System.Diagnostics;

namespace Crownmere.App;

/// <summary>Shows notices on the player's desktop when their time has come.</summary>
static class DesktopNotifier
{
    const string Title = "Crownmere";

    // The text travels as a variable, since it must never be read as a command.
    const string WindowsBalloon = "Add-Type -AssemblyName System.Windows.Forms, System.Drawing; "
        + "$n = New-Object System.Windows.Forms.NotifyIcon; $n.Icon = [System.Drawing.SystemIcons]::Information; $n.Visible = $true; "
        + "$n.ShowBalloonTip(5000, $env:NOTICE_TITLE, $env:NOTICE_TEXT, 'None'); Start-Sleep 6; $n.Dispose()";
    const string MacNotice = "display notification (system attribute \"NOTICE_TEXT\") with title (system attribute \"NOTICE_TITLE\")";

    static CancellationTokenSource s_waiting = new();

    public static bool IsPossible => !OperatingSystem.IsLinux() || (Environment.GetEnvironmentVariable("PATH") ?? "").Split(':')
        .Any(static folder => File.Exists(Path.Combine(folder, "notify-send")));

    /// <summary>Drops what still waits and plans these.</summary>
    public static void Schedule(List<DesktopNotice> notices)
    {
        s_waiting.Cancel();
        s_waiting = new();
        foreach (var notice in notices) _ = ShowLater(notice, s_waiting.Token);
    }

    public static void Show(string text) => _ = ShowLater(new(0, text), CancellationToken.None);

    static async Task ShowLater(DesktopNotice notice, CancellationToken cancelled)
    {
        try
        {
            await Task.Delay(TimeSpan.FromSeconds(notice.Seconds), cancelled);
            Process.Start(Command(notice.Text))?.Dispose();
        }
        catch (Exception e) when (e is OperationCanceledException or Win32Exception)
        {
            // The player is back, or his desktop shows no notices after all.
        }
    }

    static ProcessStartInfo Command(string text)
    {
        var (program, arguments) =
            OperatingSystem.IsWindows() ? ("powershell", (string[])["-NoProfile", "-WindowStyle", "Hidden", "-Command", WindowsBalloon])
            : OperatingSystem.IsMacOS() ? ("osascript", ["-e", MacNotice]) : ("notify-send", ["--app-name", Title, "--", Title, text]);
        return new(program, arguments) { CreateNoWindow = true, Environment = { ["NOTICE_TITLE"] = Title, ["NOTICE_TEXT"] = text } };
    }
}
