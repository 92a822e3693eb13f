/*
 * Opens the region and login screens through the routines that wait for them, taps rows as a
 * player would, and checks what each routine leaves behind. Both choices are offered from the
 * settings in the constructor.
 */
namespace Crownmere.Tests;

/// <summary>What the player may have to choose before he can log in.</summary>
public sealed class StartChoiceTests : ScreenTest
{
    public StartChoiceTests()
    {
        GlobalManager.http = GlobalManager.root.AddComponent<HttpController>();
        ResourceManager.serverConfig = JsonTree.Parse("""
            {"regions":[{"name":"North","ping_val":1999},{"name":"South","ping_val":-1,"publisher_name":"someone"}],
             "login_platform_list":[{"name":"Guest","type":"mobile"},{"name":"Mail","type":"mail"}]}
            """)!;
    }

    [Fact]
    public void The_region_that_the_player_chose_brings_its_settings()
    {
        var steps = ResourceManager.instance.StartRoutine(ResourceManager.SelectRegion());
        Step(0.3f);
        var screen = Screens.GetUI(UIRegionSelect.Name)!;
        // A ping of -1 stands for no measurement: it is shown as dashes and graded slow.
        Assert.Equal((" 1,999 ms", "fast", "---", "slow"),
            (Text(screen, "0/ping_val"), Text(screen, "0/ping_grade"), Text(screen, "1/ping_val"), Text(screen, "1/ping_grade")));
        // No row is chosen yet, so the button must not end the routine.
        Tap(screen, "select");
        Assert.False(steps.Done);

        Tap(screen, "rows/1");
        Tap(screen, "select");
        Step(0.5f);
        Assert.Equal((true, "someone"), (steps.Done, ResourceManager.serverConfig.GetString("publisher_name")));
        Assert.False(Screens.IsUIActive(UIRegionSelect.Name));

        ResourceManager.instance.StartRoutine(ResourceManager.SelectRegion());
        // A second round begins with the region chosen before.
        Assert.Equal("South", UIRegionSelect.selected?.GetString("name"));
    }

    [Fact]
    public void Servers_may_offer_several_ways_to_log_in()
    {
        var choice = ResourceManager.instance.StartCoroutine<string>(Screens.ShowLoginPlatformAsync());
        Step(0.3f);
        // Tapping the row is enough, without a button, and the result is its type, not its name.
        Tap(Screens.GetUI(UISelectLoginPlatform.Name)!, "rows/1");
        Step(0.1f);
        Assert.Equal("mail", choice.Value);
    }
}
