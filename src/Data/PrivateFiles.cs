namespace Crownmere;

/// <summary>
/// Files that hold a city or the key to one: nobody else who uses this machine may read them. On Windows the user's folders see to that.
/// </summary>
public static class PrivateFiles
{
    const UnixFileMode ForOwner = UnixFileMode.UserRead | UnixFileMode.UserWrite;

    /// <summary>Makes a folder, and those around it, unless they are there. What others have made stays as open as it is.</summary>
    public static void MakeFolder(string folder)
    {
        if (OperatingSystem.IsWindows())
            Directory.CreateDirectory(folder);
        else
            Directory.CreateDirectory(folder, ForOwner | UnixFileMode.UserExecute);
    }

    /// <summary>Shuts a file to all others before something is written there. One that doesn't exist begins empty.</summary>
    public static void Shut(string file)
    {
        if (OperatingSystem.IsWindows())
            return;
        if (!File.Exists(file))
            using (new FileStream(file, new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write, UnixCreateMode = ForOwner }))
                return;
        try
        {
            File.SetUnixFileMode(file, ForOwner);
        }
        catch (UnauthorizedAccessException)
        {
            // It belongs to somebody else, who lets this user work with it.
        }
    }
}
