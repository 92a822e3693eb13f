using System.Diagnostics;
using System.IO.MemoryMappedFiles;

namespace Crownmere.App;

/// <summary>Gives the WAV file of a sound. What takes long to make, the music, is kept on disk for the next start.</summary>
sealed class SoundCache(string folder)
{
    /// <summary>What takes longer to make than this is kept.</summary>
    public TimeSpan Patience { get; init; } = TimeSpan.FromMilliseconds(150);

    /// <summary>Null for a name that has no sound.</summary>
    public byte[]? Fetch(string name)
    {
        if (Speaker.Recorded.TryGetValue(name, out var recorded)) return recorded;
        if (Read(FileOf(name), File.ReadAllBytes) is { } stored) return stored;
        var start = Stopwatch.GetTimestamp();
        var wave = Synth.Make(name)?.ToWave();
        if (wave is not null && Stopwatch.GetElapsedTime(start) > Patience) Save(name, wave);
        return wave;
    }

    /// <summary>Music, whose file is large: it is read where it lies on the disk, and its room is free as soon as it is closed.</summary>
    public MemoryMappedViewAccessor? Open(string name)
    {
        if (!Speaker.Recorded.ContainsKey(name) && Read(FileOf(name), Map) is { } stored) return stored;
        if (Fetch(name) is not { } wave) return null;
        using var room = MemoryMappedFile.CreateNew(null, wave.Length);
        var view = room.CreateViewAccessor(0, wave.Length);
        view.WriteArray(0, wave, 0, wave.Length);
        return view;
    }

    static MemoryMappedViewAccessor Map(string file)
    {
        using var mapped = MemoryMappedFile.CreateFromFile(file, FileMode.Open, null, 0, MemoryMappedFileAccess.Read);
        return mapped.CreateViewAccessor(0, new FileInfo(file).Length, MemoryMappedFileAccess.Read);
    }

    static T? Read<T>(string file, Func<string, T> read) where T : class
    {
        try
        {
            // The computer may have gone off before what was written reached the disk.
            return new FileInfo(file) is { Exists: true, Length: > 0 } ? read(file) : null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    static string PlainName(string name) => string.Concat(name.Select(letter => char.IsAsciiLetterOrDigit(letter) ? letter : '_'));

    string FileOf(string name) => Path.Combine(folder, $"{PlainName(name)}-{typeof(Synth).Module.ModuleVersionId:N}.wav");

    void Save(string name, byte[] wave)
    {
        try
        {
            var file = FileOf(name);
            Directory.CreateDirectory(folder);
            foreach (var old in Directory.EnumerateFiles(folder, PlainName(name) + "-*")) File.Delete(old);
            // A file that is only half written must never have the right name.
            var draft = $"{file}.{Environment.ProcessId}";
            File.WriteAllBytes(draft, wave);
            File.Move(draft, file, true);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // Then the next start makes it again.
        }
    }
}
