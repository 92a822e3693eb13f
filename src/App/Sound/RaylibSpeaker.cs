using Raylib_cs;

namespace Crownmere.App;

/// <summary>
/// Plays the synthesiser's sounds on the system's device; without one it stays silent. Sounds are made on worker threads
/// and start when they are ready, usually with the next frame.
/// </summary>
sealed class RaylibSpeaker : Speaker, IDisposable
{
    const int MostCopies = 6;

    /// <summary>Samples that music keeps ahead, so that a slow frame makes no gap.</summary>
    const int Ahead = 16384;

    readonly SoundCache m_cache = new(Path.Combine(UserFolders.Cache, "sounds"));
    readonly Dictionary<string, Loaded> m_sounds = [];
    readonly Dictionary<int, Voice> m_voices = [];
    readonly List<int> m_ended = [];
    readonly Task m_opening;

    float m_volume = 1;
    int m_last;
    bool m_paused;

    public RaylibSpeaker() => m_opening = !HasDevice ? Task.CompletedTask : Task.Run(() =>
    {
        Raylib.SetAudioStreamBufferSizeDefault(Ahead);
        Raylib.InitAudioDevice();
        Raylib.SetMasterVolume(m_volume);
    });

    public override float Volume
    {
        get => m_volume;
        set
        {
            m_volume = Math.Clamp(value, 0, 1);
            if (IsOpen) Raylib.SetMasterVolume(m_volume);
        }
    }

    public override bool Paused
    {
        get => m_paused;
        set
        {
            if (m_paused == value) return;
            m_paused = value;
            foreach (var voice in m_voices.Values) voice.Hold(value);
        }
    }

    /// <summary>On Linux, looking for a device where there is none fills the console with complaints.</summary>
    static bool HasDevice =>
        !OperatingSystem.IsLinux() || Directory.Exists("/dev/snd") || Environment.GetEnvironmentVariable("PULSE_SERVER") is not null
            || File.Exists(Path.Combine(Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") ?? "", "pulse/native"));

    bool IsOpen => m_opening.IsCompletedSuccessfully && Raylib.IsAudioDeviceReady();

    public override int Play(string sound, float volume = 1, bool loop = false)
    {
        if (m_opening.IsCompleted && !IsOpen) return 0;
        if (!m_sounds.TryGetValue(sound, out var loaded))
        {
            m_sounds.Add(sound, loaded = new Loaded(Task.Run(() => m_cache.Fetch(sound))));
            if (!Synth.Knows(sound) && !Recorded.ContainsKey(sound)) Misses.Note("sound", sound);
        }
        m_voices.Add(++m_last, new Voice(loaded, loop) { Volume = volume });
        return m_last;
    }

    public override void Stop(int id)
    {
        if (m_voices.Remove(id, out var voice)) voice.Dispose();
    }

    public override void SetVolume(int id, float volume)
    {
        if (m_voices.TryGetValue(id, out var voice)) voice.Volume = volume;
    }

    public override bool IsPlaying(int id) => m_voices.ContainsKey(id);

    /// <summary>Starts what has become ready, feeds the music and forgets what has ended. Called once for each frame.</summary>
    public void Update()
    {
        if (m_paused || m_voices.Count == 0 || !m_opening.IsCompleted) return;
        foreach (var (id, voice) in m_voices)
            if (!IsOpen || !voice.Update()) m_ended.Add(id);
        foreach (var id in m_ended) Stop(id);
        m_ended.Clear();
    }

    public void Dispose()
    {
        m_opening.Wait();
        foreach (var voice in m_voices.Values) voice.Dispose();
        if (IsOpen) Raylib.CloseAudioDevice();
    }

    /// <summary>A sound in memory, with as many copies as sound at the same time.</summary>
    sealed class Loaded(Task<byte[]?> wave)
    {
        readonly List<Sound> m_copies = [];

        public bool IsReady => wave.IsCompleted;

        /// <summary>The WAV file; null when the sound doesn't exist or couldn't be made.</summary>
        public byte[]? Wave => wave.IsCompletedSuccessfully ? wave.Result : null;

        public Sound Free()
        {
            foreach (var copy in m_copies)
                if (!Raylib.IsSoundPlaying(copy)) return copy;
            if (m_copies.Count == MostCopies) return m_copies[0];
            if (m_copies.Count == 0)
            {
                var samples = Raylib.LoadWaveFromMemory(".wav", Wave!);
                m_copies.Add(Raylib.LoadSoundFromWave(samples));
                Raylib.UnloadWave(samples);
            }
            else
            {
                m_copies.Add(Raylib.LoadSoundAlias(m_copies[0]));
            }
            return m_copies[^1];
        }
    }

    /// <summary>One playing of a sound. Loops are streamed, since only streams go round without a gap.</summary>
    sealed unsafe class Voice(Loaded loaded, bool loop) : IDisposable
    {
        byte[]? m_file;
        Music m_music;
        Sound m_sound;
        bool m_started;

        public float Volume
        {
            get;
            set
            {
                field = Math.Clamp(value, 0, 1);
                if (m_started && loop) Raylib.SetMusicVolume(m_music, field);
                else if (m_started) Raylib.SetSoundVolume(m_sound, field);
            }
        }

        /// <summary>False when the sound has ended.</summary>
        public bool Update()
        {
            if (!m_started) return !loaded.IsReady || Start();
            if (loop) Raylib.UpdateMusicStream(m_music);
            // Once it has ended, its copy may sound for another.
            else m_started = Raylib.IsSoundPlaying(m_sound);
            return m_started;
        }

        public void Hold(bool hold)
        {
            if (!m_started) return;
            if (loop && hold) Raylib.PauseMusicStream(m_music);
            else if (loop) Raylib.ResumeMusicStream(m_music);
            else if (hold) Raylib.PauseSound(m_sound);
            else Raylib.ResumeSound(m_sound);
        }

        public void Dispose()
        {
            if (m_started && loop) Raylib.UnloadMusicStream(m_music);
            else if (m_started) Raylib.StopSound(m_sound);
            m_started = false;
        }

        bool Start()
        {
            if (loaded.Wave is not { } wave) return false;
            if (loop)
            {
                // Raylib goes on reading from the file, so it must not move in memory.
                m_file = GC.AllocateUninitializedArray<byte>(wave.Length, pinned: true);
                wave.CopyTo(m_file, 0);
                fixed (byte* data = m_file)
                {
                    using var kind = new AnsiBuffer(".wav");
                    m_music = Raylib.LoadMusicStreamFromMemory(kind.AsPointer(), data, m_file.Length);
                }
                m_music.Looping = true;
                Raylib.PlayMusicStream(m_music);
            }
            else
            {
                m_sound = loaded.Free();
                Raylib.PlaySound(m_sound);
            }
            m_started = true;
            Volume = Volume;
            return true;
        }
    }
}
