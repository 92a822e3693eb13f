using System.IO.MemoryMappedFiles;
using Raylib_cs;

namespace Crownmere.App;

/// <summary>
/// Music, or another sound that goes round. It is streamed, since only streams go round without a gap, and is in memory only
/// while it plays. A thread of its own feeds it and lets it fade, so that no long frame makes a hole. The game's thread starts
/// and ends it.
/// </summary>
/// <param name="wave">The WAV file; null when the sound doesn't exist.</param>
/// <param name="from">The second at which it begins. In the middle it comes in softly.</param>
sealed unsafe class PlayingMusic(string name, Task<MemoryMappedViewAccessor?> wave, float from) : Playing
{
    const int StepMilliseconds = 15;
    const float FadeSeconds = .7f;

    readonly Lock m_feeding = new();
    MemoryMappedViewAccessor? m_file;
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
        if (IsLeaving && m_level == 0) Dispose();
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
        if (!IsPlaying)
        {
            // Stopped before it began: nobody else knows its file.
            if (m_file is null)
                wave.ContinueWith(static done => done.Result?.Dispose(), CancellationToken.None,
                    TaskContinuationOptions.OnlyOnRanToCompletion, TaskScheduler.Default);
            return;
        }
        lock (m_feeding)
        {
            IsPlaying = false;
            Raylib.UnloadMusicStream(m_music);
        }
        m_file!.SafeMemoryMappedViewHandle.ReleasePointer();
        m_file.Dispose();
    }

    protected override void SetVolume(float volume)
    {
        lock (m_feeding) Raylib.SetMusicVolume(m_music, volume * m_level);
    }

    bool Start(MemoryMappedViewAccessor file)
    {
        // Raylib goes on reading from the file, so it stays open while the music plays.
        m_file = file;
        byte* start = null;
        file.SafeMemoryMappedViewHandle.AcquirePointer(ref start);
        using (var kind = new AnsiBuffer(".wav"))
            m_music = Raylib.LoadMusicStreamFromMemory(kind.AsPointer(), start, (int)file.Capacity);
        m_music.Looping = true;
        SetVolume(Volume);
        Raylib.SeekMusicStream(m_music, from);
        Raylib.PlayMusicStream(m_music);
        IsPlaying = true;
        new Thread(Feed) { IsBackground = true, Name = "Music" }.Start();
        return true;
    }

    void Feed()
    {
        while (true)
        {
            lock (m_feeding)
            {
                if (!IsPlaying) return;
                if (Raylib.IsMusicStreamPlaying(m_music)) Fade();
                Raylib.UpdateMusicStream(m_music);
            }
            Thread.Sleep(StepMilliseconds);
        }
    }

    /// <summary>Goes one step, however long ago the last one was: a leap would be heard.</summary>
    void Fade()
    {
        var level = Math.Clamp(m_level + StepMilliseconds / 1000f / FadeSeconds * (IsLeaving ? -1 : 1), 0, 1);
        if (level == m_level) return;
        m_level = level;
        SetVolume(Volume);
    }
}
