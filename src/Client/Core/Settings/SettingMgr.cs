namespace Crownmere;

/// <summary>The switches that silence everything or the music at once, and what battles show.</summary>
public static class SettingMgr
{
    const string SoundOff = "sound_off";
    const string MusicOff = "bgm_sound_off";

    public static bool sound_on
    {
        get => PlayerPrefs.GetInt(SoundOff) == 0;
        set
        {
            PlayerPrefs.SetInt(SoundOff, value ? 0 : 1);
            Start();
        }
    }

    public static bool bgm_sound_on
    {
        get => PlayerPrefs.GetInt(MusicOff) == 0;
        set
        {
            PlayerPrefs.SetInt(MusicOff, value ? 0 : 1);
            Start();
        }
    }

    public static bool showBattleBloodBar => ShowsInBattle(OtherManager.Battle_Set_Hero_Hp);

    public static bool showBattleFlowText => ShowsInBattle(OtherManager.Battle_Set_Hero_Hurt);

    /// <summary>Tells the speaker what the switches say.</summary>
    public static void Start()
    {
        // Half leaves room for many sounds at once.
        Speaker.Current.Volume = sound_on ? 0.5f : 0;
        GlobalManager.SetBackGroundMusicVol(GlobalManager.MusicVolume);
    }

    public static void SwitchSounds() => sound_on = !sound_on;

    public static void SwitchBgmSounds() => bgm_sound_on = !bgm_sound_on;

    static bool ShowsInBattle(string what) =>
        GlobalManager.main_actor is null || OtherManager.getInstance().GetBattleOnOff(what) == OtherManager.State_On;
}
