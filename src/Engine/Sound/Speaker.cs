using System.Collections.Concurrent;

namespace Crownmere.Engine;

/// <summary>
/// Plays sounds and music by name. The window puts a working one in <see cref="Current"/>; without it the game is silent.
/// </summary>
public abstract class Speaker
{
    public static Speaker? Current { get; set; }

    /// <summary>WAV files that were loaded later and sound in place of what the program would play under their names.</summary>
    public static ConcurrentDictionary<string, byte[]> Recorded { get; } = [];

    /// <summary>The loudness of everything, from 0 to 1.</summary>
    public abstract float Volume { get; set; }

    public abstract bool Paused { get; set; }

    /// <summary>Starts a sound and returns the number by which it can be changed and stopped.</summary>
    public abstract int Play(string sound, float volume = 1, bool loop = false);

    public abstract void Stop(int id);

    public abstract void SetVolume(int id, float volume);

    public abstract bool IsPlaying(int id);
}
