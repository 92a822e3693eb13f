/*
 * Changes language and sound in the settings windows and then loads the settings again, as the
 * next start of the game would. The restart is played within one process by LocalizationMgr.Start
 * and OtherManager.Reload, because the managers hold their values in static members. Both classes
 * therefore tidy up in Dispose before the base class does its part.
 */
namespace Crownmere.Tests;

/// <summary>The player changes how the game sounds and which language it speaks, and finds it so after the next start.</summary>
public sealed class SettingsScreenTests : RoadTest
{
    public override void Dispose()
    {
        // The language is static, so later tests would look for English buttons among German texts
        // if it stayed.
        LocalizationMgr.language = LocalizationMgr.DEFAULT_LANGUAGE;
        LocalizationMgr.LoadDictionary(LocalizationMgr.language);
        OtherManager.Reload();
        base.Dispose();
    }

    [Fact]
    public void Another_language_leads_back_to_the_city_with_new_texts()
    {
        GoToCity();
        UIFunctionButton.OpenWindow("MORE", null);
        Run(5);
        Press("OtherUI", "Language");
        Run(5);
        var german = Elements.Find(UIMgr.instance.FindUI("SelectLanguageUI")!, "German")!;
        Listener.Get(german).Click!(german);
        Arrive(() => Press("SelectLanguageUI", "OK"));
        UIFunctionButton.OpenWindow("MORE", null);
        Run(5);
        // Finding the button by its German label shows that the texts have changed, and not just
        // the setting.
        Press("OtherUI", "Sprache");

        LocalizationMgr.Start();
        Assert.Equal("German", LocalizationMgr.language);
        Assert.True(Errors.Count == 0, string.Join("\n", Errors));
    }
}

public sealed class SoundSettingsTests : GameTest
{
    public override void Dispose()
    {
        OtherManager.Reload();
        base.Dispose();
    }

    [Fact]
    public void A_tap_turns_a_switch_over_and_the_game_remembers_it()
    {
        UIVoiceSet.Show();
        Step(1);
        // The array is filled at once, one tap for each entry. Off comes first, so the sound was
        // on at the start.
        string[] found = [.. Enumerable.Range(0, 3).Select(_ =>
        {
            Tap("sound/on");
            return OtherManager.getInstance().GetVoiceOnOff(OtherManager.Voice_Sound);
        })];
        Assert.Equal([OtherManager.State_Off, OtherManager.State_On, OtherManager.State_Off], found);
        Screens.GetUI("VoiceSetUI")!.GetWidget<Slider>("music/volume").Value = 0.25f;
        // He closes the game's window in place of the page.
        GlobalManager.AppQuit();
        GlobalManager.m_isQuiting = false;

        // Reload comes before getInstance, so that the values compared are the loaded ones and not
        // those still in memory.
        OtherManager.Reload();
        var settings = OtherManager.getInstance();
        Assert.Equal((OtherManager.State_Off, 0.25f),
            (settings.GetVoiceOnOff(OtherManager.Voice_Sound), settings.GetVoiceValue(OtherManager.Voice_Background)));
    }
}
