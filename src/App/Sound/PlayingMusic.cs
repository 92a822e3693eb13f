using System.Runtime.InteropServices;
using Raylib_cs;

namespace Crownmere.App;

/// <summary>
/// Music, or another sound that goes round. It is streamed, since only streams go round without a gap, and is in memory only
/// while it plays.
/// </summary>
sealed unsafe class PlayingMusic(Task<byte[]?> wave) : Playing
{
    const float FadeSeconds = .7f;

    GCHandle m_file;
    Music m_music;
    float m_left = 1;

    public override bool Update()
    {
        if (!IsPlaying) return !wave.IsCompleted || wave.IsCompletedSuccessfully && wave.Result is { } file && Start(file);
        Raylib.UpdateMusicStream(m_music);
        return true;
    }

    /// <summary>In place of an update: takes so much time off its end; false when nothing is left to hear.</summary>
    public bool Fade(float seconds)
    {
        m_left -= seconds / FadeSeconds;
        if (m_left <= 0)
        {
            Dispose();
            return false;
        }
        SetVolume(Volume);
        return Update();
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

    protected override void SetVolume(float volume) => Raylib.SetMusicVolume(m_music, volume * m_left);

    bool Start(byte[] file)
    {
        // Raylib goes on reading from the file, so it must not move in memory.
        m_file = GCHandle.Alloc(file, GCHandleType.Pinned);
        using (var kind = new AnsiBuffer(".wav"))
            m_music = Raylib.LoadMusicStreamFromMemory(kind.AsPointer(), (byte*)m_file.AddrOfPinnedObject(), file.Length);
        m_music.Looping = true;
        SetVolume(Volume);
        Raylib.PlayMusicStream(m_music);
        return IsPlaying = true;
    }
}
