/*
 * Checks the two screens for choosing a language: SelectLanguageUI, which hands the choice to a
 * callback, and SelectLangUI, which changes the game's own language. The constructor offers three
 * languages through the server settings, and LocalizationMgr.Start has to follow, since it reads
 * them.
 */
namespace Crownmere.Tests;

public sealed class LanguageScreenTests : ScreenTest
{
    public LanguageScreenTests()
    {
        ResourceManager.serverConfig = JsonTree.Create("support_langs", new List<string> { "English", "German", "French" });
        LocalizationMgr.Start();
    }

    public override void Dispose()
    {
        // Starting again with empty settings takes back the short list of languages.
        ResourceManager.serverConfig = new();
        LocalizationMgr.Start();
        base.Dispose();
    }

    [Fact]
    public void The_chosen_language_goes_to_whoever_asked()
    {
        var chosen = "";
        UISelectLanguage.ShowGameLanguage(ps => chosen = ps.GetString("lang"));
        Step(0.3f);
        var screen = Screens.GetUI("SelectLanguageUI")!;
        Assert.Equal(("Deutsch (German)", false), (Text(screen, "German/Label"), Elements.Find(screen, "Container2")!.Active));
        Tap(screen, "German");
        Assert.Equal((true, false), (Elements.Find(screen, "German/check")!.Active, Elements.Find(screen, "English/check")!.Active));
        Tap(screen, "btn");
        Assert.Equal("German", chosen);
    }

    [Fact]
    public void An_alliance_can_speak_every_language()
    {
        Player.SetString("group.lang", "fr", false);
        var chosen = "";
        UISelectLanguage.ShowSelectUnionLanguage(ps => chosen = ps.GetString("lang"));
        Step(0.3f);
        // Nothing is picked before the button is tapped, so the answer comes from the stored
        // group.lang: fr is returned as Français.
        Tap(Screens.GetUI("SelectLanguageUI")!, "btn");
        Assert.Equal("Français", chosen);
    }

    [Fact]
    public void Changing_the_game_language_asks_first()
    {
        var screen = Open("SelectLangUI");
        Tap(screen, "lang_list/1");
        Tap(screen, "Ok");
        Assert.True(Screens.IsUIActive("MessageBox"));
        // The language must not change while the question is still open.
        Assert.Equal("English", LocalizationMgr.language);
    }
}
