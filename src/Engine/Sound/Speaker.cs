using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;

namespace Crownmere.Engine;

/// <summary>
/// Plays sounds and music by name. The window puts a working one in <see cref="Current"/>; without it the game is silent.
/// </summary>
public abstract class Speaker
{
    /// <summary>What several start together, such as the same blow, sounds once, or it would add up and crack.</summary>
    const double Together = .05;

    /// <summary>Lines that somebody says; nothing here can say them.</summary>
    const string Spoken = "sound/en/";

    readonly Dictionary<string, double> m_begun = [];

    [AllowNull]
    public static Speaker Current { get; set => field = value ?? new Silence(); } = new Silence();

    /// <summary>WAV files that were loaded later and sound in place of what the program would play under their names.</summary>
    public static ConcurrentDictionary<string, byte[]> Recorded { get; } = [];

    /// <summary>The loudness of everything, from 0 to 1.</summary>
    public abstract float Volume { get; set; }

    public abstract bool Paused { get; set; }

    /// <summary>Starts a sound and returns the number by which it can be changed and stopped; 0 when there is nothing to hear.</summary>
    /// <param name="loop">For music and whatever else goes round.</param>
    public int Play(string sound, float volume = 1, bool loop = false)
    {
        if (m_begun.TryGetValue(sound, out var begun))
        {
            if (!loop && Math.Abs(Time.RealNow - begun) < Together) return 0;
        }
        else if (!Synth.Knows(sound) && !Recorded.ContainsKey(sound))
        {
            if (!sound.StartsWith(Spoken, StringComparison.Ordinal)) Misses.Note("sound", sound);
            return 0;
        }
        m_begun[sound] = Time.RealNow;
        return Start(sound, volume, loop);
    }

    /// <summary>Music fades away.</summary>
    public abstract void Stop(int id);

    public abstract void SetVolume(int id, float volume);

    public abstract bool IsPlaying(int id);

    protected abstract int Start(string sound, float volume, bool loop);

    sealed class Silence : Speaker
    {
        public override float Volume { get; set; }

        public override bool Paused { get; set; }

        public override void Stop(int id) { }

        public override void SetVolume(int id, float volume) { }

        public override bool IsPlaying(int id) => false;

        protected override int Start(string sound, float volume, bool loop) => 0;
    }
}
