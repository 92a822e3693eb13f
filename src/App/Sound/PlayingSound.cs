using Raylib_cs;

namespace Crownmere.App;

/// <summary>A sound that plays once. It stays in memory for the next time.</summary>
sealed class PlayingSound(LoadedSound loaded) : Playing
{
    Sound m_sound;

    public override bool Update()
    {
        // Once it has ended, its copy may sound for another.
        if (IsPlaying) return IsPlaying = Raylib.IsSoundPlaying(m_sound);
        if (!loaded.IsReady) return true;
        if (loaded.Wave is null) return false;
        m_sound = loaded.Free();
        SetVolume(Volume);
        Raylib.PlaySound(m_sound);
        return IsPlaying = true;
    }

    public override void Hold(bool hold)
    {
        if (!IsPlaying) return;
        if (hold) Raylib.PauseSound(m_sound);
        else Raylib.ResumeSound(m_sound);
    }

    public override void Dispose()
    {
        if (IsPlaying) Raylib.StopSound(m_sound);
        IsPlaying = false;
    }

    protected override void SetVolume(float volume) => Raylib.SetSoundVolume(m_sound, volume);
}

/// <summary>A sound in memory, with as many copies as sound at the same time.</summary>
sealed class LoadedSound(Task<byte[]?> wave)
{
    const int MostCopies = 6;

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
