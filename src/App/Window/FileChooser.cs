using System.ComponentModel;
using System.Diagnostics;
using System.Text;

namespace Crownmere.App;

/// <summary>Lets the player choose a picture in the window that his system has for it.</summary>
static class FileChooser
{
    const int LargestFile = 30_000_000;

    // Its own letters are those of an old code page, which has none for most names.
    const string WindowsDialog = "[Console]::OutputEncoding = New-Object System.Text.UTF8Encoding $false; "
        + "Add-Type -AssemblyName System.Windows.Forms; $d = New-Object System.Windows.Forms.OpenFileDialog; "
        + "$d.Filter = 'Pictures|*.jpg;*.jpeg;*.png;*.webp'; if ($d.ShowDialog() -eq 'OK') { $d.FileName }";

    static (string Program, string[] Arguments)[] Dialogs =>
        OperatingSystem.IsWindows() ? [("powershell", ["-NoProfile", "-STA", "-Command", WindowsDialog])]
        : OperatingSystem.IsMacOS() ? [("osascript", ["-e", "POSIX path of (choose file of type {\"public.image\"})"])]
        : [("zenity", ["--file-selection", "--file-filter=*.jpg *.jpeg *.png *.webp"]),
            ("kdialog", ["--getopenfilename", ".", "*.jpg *.jpeg *.png *.webp"])];

    /// <summary>The file's bytes; null when nothing was chosen. Throws where no such window can be opened.</summary>
    public static async Task<byte[]?> Choose()
    {
        foreach (var (program, arguments) in Dialogs)
        {
            Process? dialog;
            try
            {
                dialog = Process.Start(new ProcessStartInfo(program, arguments)
                {
                    CreateNoWindow = true, RedirectStandardOutput = true, StandardOutputEncoding = Encoding.UTF8,
                });
            }
            catch (Win32Exception)
            {
                continue;
            }
            using (dialog)
            {
                var path = (await dialog!.StandardOutput.ReadToEndAsync()).Trim();
                return File.Exists(path) && new FileInfo(path).Length <= LargestFile ? await File.ReadAllBytesAsync(path) : null;
            }
        }
        throw new PlatformNotSupportedException("There is no window to choose files in.");
    }
}
