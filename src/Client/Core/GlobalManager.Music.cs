using System.Collections;

namespace Crownmere;

/// <remarks>The background music: one piece at a time, over and over.</remarks>
public sealed partial class GlobalManager
{
    static AudioClip? s_clip;
    static string m_bgmName = "";
    static int m_bgm;
    static bool s_isMusicPaused, s_isMusicStopped;

    /// <summary>How loud the player wants music; nothing while it is silenced for a moment.</summary>
    internal static float MusicVolume => SettingMgr.bgm_sound_on && !s_isMusicPaused
        ? OtherManager.getInstance().GetVoiceValue(OtherManager.Voice_Background) : 0;

    /// <summary>Plays a piece of music; without a name the last one.</summary>
    public static void PlayBackGroundMusic(string name)
    {
        if (name == "")
            name = m_bgmName;
        if (name != "")
            instance.StartRoutine(Play(name));
    }

    /// <summary>Ends the music, also a piece that is still on its way.</summary>
    public static void StopBackGroundMusic()
    {
        s_isMusicStopped = true;
        Speaker.Current.Stop(m_bgm);
    }

    public static void ResumeBackGroundMusic()
    {
        s_isMusicStopped = false;
        var isOn = OtherManager.getInstance().GetVoiceOnOff(OtherManager.Voice_Background) == OtherManager.State_On;
        if (isOn && s_clip is not null && !IsPlayingBackground())
            m_bgm = Speaker.Current.Play(s_clip.Name, MusicVolume, loop: true);
    }

    /// <summary>Silences the music for a moment. No setting remembers it, so that a game closed meanwhile begins with music.</summary>
    public static void PauseBackGroundMusic(bool isPaused)
    {
        s_isMusicPaused = isPaused;
        SetBackGroundMusicVol(MusicVolume);
    }

    public static void SetBackGroundMusicVol(float vol) => Speaker.Current.SetVolume(m_bgm, vol);

    public static bool IsPlayingBackground() => Speaker.Current.IsPlaying(m_bgm);

    public static AudioClip? LoadAudioClip(string path) => ResourceManager.LoadAudioClip(path);

    static IEnumerator Play(string name)
    {
        (m_bgmName, s_isMusicStopped) = (name, false);
        if (s_clip?.Name != name)
        {
            var load = instance.StartCoroutine<AudioClip>(ResourceManager.LoadAssetAsync<AudioClip>(name));
            yield return load.coroutine;
            // Meanwhile the player may have gone on to a place with its own music, or two asked for the same.
            if (m_bgmName != name || s_clip?.Name == name)
                yield break;
            Speaker.Current.Stop(m_bgm);
            s_clip = load.Value;
            if (s_clip is null)
                Misses.Note("sound", name);
        }
        if (!s_isMusicStopped)
            ResumeBackGroundMusic();
    }
}
