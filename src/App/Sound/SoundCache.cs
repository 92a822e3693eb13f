using System.Diagnostics;

namespace Crownmere.App;

/// <summary>Gives the WAV file of a sound. What takes long to make, the music, is kept on disk for the next start.</summary>
sealed class SoundCache(string folder)
{
    static readonly TimeSpan s_worthKeeping = TimeSpan.FromMilliseconds(150);

    /// <summary>Null for a name that has no sound.</summary>
    public byte[]? Fetch(string name)
    {
        if (Speaker.Recorded.TryGetValue(name, out var recorded)) return recorded;
        var plain = string.Concat(name.Select(letter => char.IsAsciiLetterOrDigit(letter) ? letter : '_'));
        var file = Path.Combine(folder, $"{plain}-{typeof(Synth).Module.ModuleVersionId:N}.wav");
        if (Read(file) is { } stored) return stored;
        var start = Stopwatch.GetTimestamp();
        var wave = Synth.Make(name)?.ToWave();
        if (wave is not null && Stopwatch.GetElapsedTime(start) > s_worthKeeping) Save(file, plain, wave);
        return wave;
    }

    static byte[]? Read(string file)
    {
        try
        {
            return File.Exists(file) ? File.ReadAllBytes(file) : null;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    void Save(string file, string plain, byte[] wave)
    {
        try
        {
            Directory.CreateDirectory(folder);
            foreach (var old in Directory.EnumerateFiles(folder, plain + "-*")) File.Delete(old);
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
