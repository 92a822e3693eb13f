namespace Crownmere.Tests.Client;

/// <summary>The player changes how the game sounds and which language it speaks, and finds it so after the next start.</summary>
public sealed class SettingsScreenTests : RoadTest
{
    public override void Dispose()
    {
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
        Press("OtherUI", "Sprache");

        LocalizationMgr.Start();
        Assert.Equal("German", LocalizationMgr.language);
        Assert.True(Errors.Count == 0, string.Join("\n", Errors));
    }

    [Fact]
    public void Sound_switches_are_remembered()
    {
        GoToCity();
        UIVoiceSet.Show();
        Run(10);
        var screen = UIMgr.instance.FindUI("VoiceSetUI")!;
        screen.GetWidget<Switch>("sound/on").OnClick();
        screen.GetWidget<Slider>("music/volume").Value = 0.25f;
        UIMgr.instance.CloseUI("VoiceSetUI");

        OtherManager.Reload();
        var settings = OtherManager.getInstance();
        Assert.Equal((OtherManager.State_Off, 0.25f),
            (settings.GetVoiceOnOff(OtherManager.Voice_Sound), settings.GetVoiceValue(OtherManager.Voice_Background)));
    }
}
