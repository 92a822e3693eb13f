using System.Runtime.InteropServices;
using Raylib_cs;

namespace Crownmere.App;

/// <summary>
/// Plays the synthesiser's sounds on the system's device; without one it stays silent. Sounds are made on worker threads
/// and start when they are ready, usually with the next frame.
/// </summary>
sealed partial class RaylibSpeaker : Speaker, IDisposable
{
    /// <summary>Samples that music keeps ahead: two seconds, so that a busy machine makes no gap.</summary>
    const int Ahead = 65536;

    readonly SoundCache m_cache = new(Path.Combine(UserFolders.Cache, "sounds"));
    readonly Dictionary<string, LoadedSound> m_sounds = [];
    readonly Dictionary<int, Playing> m_voices = [];
    readonly List<int> m_ended = [];
    readonly List<PlayingMusic> m_fading = [];
    readonly Task m_opening;

    /// <summary>Where each piece of music was left. There it goes on, or who comes and goes would only ever hear its beginning.</summary>
    readonly Dictionary<string, float> m_places = [];

    float m_volume = 1;
    int m_last;
    bool m_paused;

    public RaylibSpeaker()
    {
        // Raylib hands over sound at the last moment, and on a busy machine that leaves holes. Who set this himself keeps it.
        if (OperatingSystem.IsLinux()) _ = SetForLibraries("PULSE_LATENCY_MSEC", "100", 0);
        m_opening = !HasDevice ? Task.CompletedTask : Task.Run(() =>
        {
            Raylib.SetAudioStreamBufferSizeDefault(Ahead);
            Raylib.InitAudioDevice();
            Raylib.SetMasterVolume(m_volume);
        });
    }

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
            foreach (var voice in m_voices.Values.Concat(m_fading)) voice.Hold(value);
        }
    }

    /// <summary>On Linux, looking for a device where there is none fills the console with complaints.</summary>
    static bool HasDevice =>
        !OperatingSystem.IsLinux() || Directory.Exists("/dev/snd") || Environment.GetEnvironmentVariable("PULSE_SERVER") is not null
            || File.Exists(Path.Combine(Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") ?? "", "pulse/native"));

    bool IsOpen => m_opening.IsCompletedSuccessfully && Raylib.IsAudioDeviceReady();

    public override void Stop(int id)
    {
        if (!m_voices.Remove(id, out var voice)) return;
        if (voice is PlayingMusic { IsPlaying: true } music)
        {
            m_places[music.Name] = music.Place;
            m_fading.Add(music);
        }
        else
        {
            voice.Dispose();
        }
    }

    public override void SetVolume(int id, float volume)
    {
        if (m_voices.TryGetValue(id, out var voice)) voice.Volume = volume;
    }

    public override bool IsPlaying(int id) => m_voices.ContainsKey(id);

    /// <summary>Starts what has become ready and forgets what has ended. Called once for each frame.</summary>
    public void Update()
    {
        if (m_paused || m_voices.Count + m_fading.Count == 0 || !m_opening.IsCompleted) return;
        foreach (var (id, voice) in m_voices)
            if (!IsOpen || !voice.Update()) m_ended.Add(id);
        foreach (var id in m_ended) Stop(id);
        m_ended.Clear();
        if (m_fading.Count == 0) return;
        // Music goes on until the next piece is ready.
        var isNextReady = !m_voices.Values.Any(static voice => voice is PlayingMusic { IsPlaying: false });
        foreach (var music in m_fading) music.IsLeaving = isNextReady;
        m_fading.RemoveAll(static music => !music.Update());
    }

    public void Dispose()
    {
        m_opening.Wait();
        foreach (var voice in m_voices.Values.Concat(m_fading)) voice.Dispose();
        if (IsOpen) Raylib.CloseAudioDevice();
    }

    protected override int Start(string sound, float volume, bool loop)
    {
        if (m_opening.IsCompleted && !IsOpen) return 0;
        m_voices.Add(++m_last, loop
            ? new PlayingMusic(sound, Task.Run(() => m_cache.Open(sound)), m_places.GetValueOrDefault(sound)) { Volume = volume }
            : new PlayingSound(Load()) { Volume = volume });
        return m_last;

        LoadedSound Load() =>
            m_sounds.TryGetValue(sound, out var loaded) ? loaded : m_sounds[sound] = new(Task.Run(() => m_cache.Fetch(sound)));
    }

    /// <summary>Sets an environment variable for libraries that aren't .NET's own: they don't see what .NET sets.</summary>
    [LibraryImport("libc", EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetForLibraries(string name, string value, int overwrite);
}
