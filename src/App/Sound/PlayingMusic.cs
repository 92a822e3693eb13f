using System.Runtime.InteropServices;
using Raylib_cs;

namespace Crownmere.App;

/// <summary>
/// Music, or another sound that goes round. It is streamed, since only streams go round without a gap, and is in memory only
/// while it plays.
/// </summary>
/// <param name="wave">The WAV file; null when the sound doesn't exist.</param>
/// <param name="from">The second at which it begins. In the middle it comes in softly.</param>
sealed unsafe class PlayingMusic(string name, Task<byte[]?> wave, float from) : Playing
{
    const float FadeSeconds = .7f;

    GCHandle m_file;
    Music m_music;
    float m_level = from > 0 ? 0 : 1;

    public string Name => name;

    /// <summary>The second at which it is.</summary>
    public float Place => Raylib.GetMusicTimePlayed(m_music);

    /// <summary>It fades and ends.</summary>
    public bool IsLeaving { get; set; }

    public override bool Update()
    {
        if (!IsPlaying) return !wave.IsCompleted || wave.IsCompletedSuccessfully && wave.Result is { } file && Start(file);
        var level = Math.Clamp(m_level + Time.UnscaledDelta / FadeSeconds * (IsLeaving ? -1 : 1), 0, 1);
        if (level != m_level)
        {
            m_level = level;
            SetVolume(Volume);
        }
        if (IsLeaving && level == 0) Dispose();
        else Raylib.UpdateMusicStream(m_music);
        return IsPlaying;
    }

    public override void Hold(bool hold)
    {
        if (!IsPlaying) return;
        if (hold) Raylib.PauseMusicStream(m_music);
        else Raylib.ResumeMusicStream(m_music);
    }

    public override void Dispose()
    {
        if (!IsPlaying) return;
        IsPlaying = false;
        Raylib.UnloadMusicStream(m_music);
        m_file.Free();
    }

    protected override void SetVolume(float volume) => Raylib.SetMusicVolume(m_music, volume * m_level);

    bool Start(byte[] file)
    {
        // Raylib goes on reading from the file, so it must not move in memory.
        m_file = GCHandle.Alloc(file, GCHandleType.Pinned);
        using (var kind = new AnsiBuffer(".wav"))
            m_music = Raylib.LoadMusicStreamFromMemory(kind.AsPointer(), (byte*)m_file.AddrOfPinnedObject(), file.Length);
        m_music.Looping = true;
        SetVolume(Volume);
        Raylib.SeekMusicStream(m_music, from);
        Raylib.PlayMusicStream(m_music);
        return IsPlaying = true;
    }
}
