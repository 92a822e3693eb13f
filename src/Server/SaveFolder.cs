namespace Crownmere.Server;

/// <summary>Keeps trees as files. A file is written beside the old one and then takes its place; the one before stays as a spare.</summary>
public sealed class SaveFolder(string path, Action<string> log)
{
    const string Spare = ".spare";

    public IEnumerable<string> Names => Directory.Exists(path)
        ? Directory.EnumerateFiles(path, "*.json*").Select(file => Path.GetFileName(file).Split('.')[0]).Distinct()
        : [];

    public void Write(string name, string text)
    {
        Directory.CreateDirectory(path);
        var file = FileOf(name);
        var fresh = file + ".new";
        using (var stream = File.Create(fresh))
        {
            stream.Write(System.Text.Encoding.UTF8.GetBytes(text));
            stream.Flush(flushToDisk: true);
        }
        if (File.Exists(file))
            File.Replace(fresh, file, file + Spare);
        else
            File.Move(fresh, file);
    }

    /// <summary>Reads a file. A damaged one is put aside, never deleted, and its spare is read instead; nothing when both are lost.</summary>
    public JsonTree? Read(string name)
    {
        var file = FileOf(name);
        foreach (var candidate in new[] { file, file + Spare })
        {
            if (!File.Exists(candidate))
                continue;
            if (JsonTree.Parse(File.ReadAllText(candidate)) is { } tree)
            {
                if (candidate != file)
                    log($"{name}: going on with the copy saved before, {candidate}");
                return tree;
            }
            var aside = $"{candidate}.damaged-{DateTime.UtcNow:yyyyMMdd-HHmmss}";
            File.Move(candidate, aside, overwrite: true);
            log($"{name}: the save file is damaged and was kept as {aside}");
        }
        return null;
    }

    string FileOf(string name) => Path.Combine(path, name + ".json");
}
