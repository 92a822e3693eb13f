namespace Crownmere;

/// <summary>
/// Files that hold a city or the key to one: nobody but their owner may read them. Windows closes the user's own folders by itself.
/// </summary>
public static class PrivateFiles
{
    const UnixFileMode OwnersFile = UnixFileMode.UserRead | UnixFileMode.UserWrite, OwnersFolder = OwnersFile | UnixFileMode.UserExecute;

    /// <summary>Makes a folder and those around it. What is there already stays as it is.</summary>
    public static void CreateFolder(string folder)
    {
        if (OperatingSystem.IsWindows())
        {
            Directory.CreateDirectory(folder);
            return;
        }
        // The system would leave those around it open.
        if (Path.GetDirectoryName(Path.GetFullPath(folder)) is { } around && !Directory.Exists(around))
            CreateFolder(around);
        Directory.CreateDirectory(folder, OwnersFolder);
    }

    /// <summary>Opens a new file for writing, in the place of any that is there.</summary>
    public static FileStream Create(string file)
    {
        // An old file would keep what it allows.
        File.Delete(file);
        var options = new FileStreamOptions { Mode = FileMode.CreateNew, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = OwnersFile;
        return new(file, options);
    }

    /// <summary>Writes a file anew. It takes the old one's place at once, so a crash leaves one of the two whole.</summary>
    public static void Write(string file, string text)
    {
        CreateFolder(Path.GetDirectoryName(file)!);
        using (var writer = new StreamWriter(Create(file + ".new")))
            writer.Write(text);
        File.Move(file + ".new", file, overwrite: true);
    }

    /// <summary>Closes a file to others that was made by somebody else. Some disks know no owners.</summary>
    public static void Close(string file)
    {
        if (OperatingSystem.IsWindows())
            return;
        try
        {
            File.SetUnixFileMode(file, OwnersFile);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Such a disk can't do better.
        }
    }
}
