namespace Crownmere;

/// <summary>The voice of a unit or an effect: one sound at a time, a new one takes the place of the old.</summary>
public sealed class AudioSource : Component
{
    int m_playing;
    float m_volume;

    public void Play(AudioClip clip, float volume = 1, bool loop = false)
    {
        Stop();
        m_volume = volume;
        m_playing = Speaker.Current.Play(clip.Name, volume, loop);
    }

    /// <summary>Silences the sound until <see cref="Resume"/>; speakers can't hold a single one.</summary>
    public void Pause() => SetVolume(0);

    public void Resume() => SetVolume(m_volume);

    public void Stop()
    {
        if (m_playing != 0)
            Speaker.Current.Stop(m_playing);
        m_playing = 0;
    }

    protected override void OnDisable() => Stop();

    void SetVolume(float volume)
    {
        if (m_playing != 0)
            Speaker.Current.SetVolume(m_playing, volume);
    }
}
