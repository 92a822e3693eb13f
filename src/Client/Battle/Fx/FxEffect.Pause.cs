namespace Crownmere;

/// <remarks>Sound, and standing still with it while an active skill freezes the battle.</remarks>
public abstract partial class FxEffect
{
    int m_sound;

    /// <summary>The pause has cut its sound short.</summary>
    bool m_wasCut;

    /// <summary>Plays or holds everything that moves below an object.</summary>
    public static void AwakeAllParticleSystems(GameObject go, bool b)
    {
        if (!HasGraphics)
            return;
        go.SetActive(true);
        foreach (var picture in go.GetComponentsInChildren<FxPicture>(inactiveToo: true))
            picture.Playing = b;
    }

    public override void Pause()
    {
        if (IsPaused())
            return;
        base.Pause();
        AwakeAllParticleSystems(gameObject, false);
        m_wasCut = m_sound != 0 && Speaker.Current.IsPlaying(m_sound);
        StopSound();
    }

    public override void Resume()
    {
        if (!IsPaused())
            return;
        base.Resume();
        AwakeAllParticleSystems(gameObject, true);
        // Speakers can't hold a sound; it begins anew.
        if (m_wasCut)
            PlaySound();
    }

    void CheckFreeze(XEvent e) => SetPaused(CombatFreezeManager.IsShouldBeFreeze(m_sender, m_belongSkillID));

    void PlaySound()
    {
        if (HasGraphics && Prop.GetString("sound") is { Length: > 0 } name)
            m_sound = UIMgr.instance.PlaySound(name.Contains('/') ? name : "sound/" + name);
    }

    void StopSound()
    {
        if (m_sound != 0)
            Speaker.Current.Stop(m_sound);
        m_sound = 0;
    }
}
