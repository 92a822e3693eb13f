/*
 * Binds switches and sliders to OtherManager and DesktopNotices. OnStart attaches the listeners,
 * and OnShow copies the stored values into the widgets. A change reaches the settings at once, but
 * SaveData is called only when the screen closes. Turn and SetVolume serve both channels, and only
 * the background channel also acts on the music itself.
 */
namespace Crownmere;

/// <summary>How loud music and sounds are, whether the game may save power, and whether it tells what is done while nobody looks.</summary>
public sealed class UIVoiceSet : XUI
{
    static readonly (string Row, string Channel)[] s_rows = [("music", OtherManager.Voice_Background), ("sound", OtherManager.Voice_Sound)];

    public UIVoiceSet() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static OtherManager Settings => OtherManager.getInstance();

    public static void Show() => UIMgr.instance.ShowUI("VoiceSetUI");

    public override void OnStart()
    {
        foreach (var (row, channel) in s_rows)
        {
            xWidget<Switch>(row + "/on").SetListener(on => Turn(channel, on));
            xWidget<Slider>(row + "/volume").OnChange.Add(slider => SetVolume(channel, slider.Value));
        }
        xWidget<Switch>("power/on").SetListener(static on => Settings.SetAutoFps(on));
        xWidget<Switch>("notices/on").SetListener(AllowNotices);
    }

    public override void OnShow(XEvent e)
    {
        foreach (var (row, channel) in s_rows)
        {
            xWidget<Switch>(row + "/on").IsOn = Settings.GetVoiceOnOff(channel) == OtherManager.State_On;
            xWidget<Slider>(row + "/volume").Value = Settings.GetVoiceValue(channel);
        }
        xWidget<Switch>("power/on").IsOn = Settings.IsAutoFps();
        xWidget<Switch>("notices/on").IsOn = DesktopNotices.IsNotificationIsOpen;
    }

    public override void OnClose(XEvent e) => Settings.SaveData();

    void AllowNotices(bool on)
    {
        // Schedule is null where no window has set it. Then the switch goes back to off, and the
        // wish isn't stored as on.
        if (on && DesktopNotices.Schedule is null)
        {
            xWidget<Switch>("notices/on").IsOn = false;
            UIMgr.instance.ShowMessage("notices_impossible");
            return;
        }
        DesktopNotices.IsNotificationIsOpen = on;
    }

    static void Turn(string channel, bool on)
    {
        Settings.SetVoiceOnOff(channel, on ? OtherManager.State_On : OtherManager.State_Off);
        // Other channels need only the stored state; music has to be stopped or resumed as well.
        if (channel != OtherManager.Voice_Background)
            return;
        if (on)
            GlobalManager.ResumeBackGroundMusic();
        else
            GlobalManager.StopBackGroundMusic();
    }

    static void SetVolume(string channel, float volume)
    {
        Settings.SetVoiceValue(channel, volume);
        // Passes on GlobalManager.MusicVolume, not the slider's value, and reads it after the new
        // value is stored.
        if (channel == OtherManager.Voice_Background)
            GlobalManager.SetBackGroundMusicVol(GlobalManager.MusicVolume);
    }
}
