/*
 * Tests the root of the game through GlobalManager: absence, quitting, a new log-in, the notice of
 * a newer program, memory limits and the main camera. The base class has a server running before a
 * test starts, but the game begins only with Begin, GoToCity or StartScene.Build. From then on a
 * test triggers something, runs frames until it has taken effect and compares state, events or
 * screens.
 */
namespace Crownmere.Tests;

/// <summary>The root of the game: what it does when the player goes away, comes back and leaves.</summary>
public sealed class RootTests : RoadTest
{
    /// <summary>
    /// The rows lie on both sides of an hour: after 3599 s the city stays and keepTime tells 3599,
    /// after 3601 s the state is Update and the number told is still 0.
    /// </summary>
    [Theory]
    [InlineData(3599, "City", 3599)]
    [InlineData(3601, "Update", 0)]
    public void A_long_absence_leads_back_to_the_log_in(int seconds, string state, float told)
    {
        GoToCity();
        var heard = 0f;
        GlobalManager.main_actor.GetEventController().SetEventListener(CommonEventName.OnAppEnterForeground, null,
            e => heard = e.ps.GetFloat("keepTime"));
        GlobalManager.instance.OnApplicationFocus(false);
        World.Step(seconds);
        GlobalManager.instance.OnApplicationFocus(true);
        Assert.Equal((state, told), (State, heard));
        RunUntil(IsHome);
    }

    [Fact]
    public void After_the_last_question_the_program_closes_and_no_state_begins()
    {
        GoToCity();
        var closed = false;
        GlobalManager.CloseProgram = () => closed = true;
        RunUntil(() => LoadingMgr.instance.GetLoadProgress() == 1);
        GlobalManager.instance.AskQuit();
        Run(10);
        Press("MessageBox", "OK");
        // The player has confirmed by now, so GotoState has to refuse with false, even before the
        // program closes.
        Assert.False(GlobalManager.GotoState("Update"));
        RunSeconds(0.3f);
        Assert.True(closed);
    }

    [Fact]
    public void A_new_log_in_replaces_the_players_object()
    {
        GoToCity();
        var before = GlobalManager.main_actor;
        var (started, late) = (0, 0);
        GlobalManager.eventService.SetEventListener("main_player_create", null, _ =>
        {
            // Counts the controllers that are not yet started, whatever the variable's name says.
            // It has to happen inside the event: a count taken later could miss one that started
            // too late.
            started = GlobalManager.main_actor.GetComponents<XSmartBehaviour>().Count(controller => !controller.isStarted);
            late++;
        });
        GlobalManager.GotoState("UserPlatformLogin", new());
        RunUntil(() => late > 0);
        RunUntil(IsHome);
        Assert.Equal((0, 1, true), (started, late, before.Destroyed));
        Assert.Single(GlobalManager.root.Children, child => child.GetPropController() is not null);
    }

    [Theory]
    [InlineData("""{"channel":"crownmere","version":"3.9.6"}""", "OK")]
    [InlineData("""{"channel":"crownmere","version":"3.9.6","force_update":false}""", "Play")]
    public void An_old_program_is_told_of_the_new_one(string status, string button)
    {
        var opened = "";
        WebPages.Launch = address => opened = address;
        // The status is a flat object with one closing brace, so the replacement adds url as its
        // last member.
        Server.Notice = status.Replace("}", ",\"url\":\"http://new/\"}");
        Begin();
        RunUntilOpen("MessageBox");
        Run(10);
        Press("MessageBox", button);
        Run(5);
        if (button == "Play")
            RunUntil(IsHome);
        Assert.Equal(button == "Play" ? "" : "http://new/", opened);
    }

    /// <summary>
    /// 1023 and 1024, like 2559 and 2560, show that a limit belongs to the longer interval.
    /// </summary>
    [Theory]
    [InlineData(1023, 30)]
    [InlineData(1024, 40)]
    [InlineData(1536, 70)]
    [InlineData(2559, 120)]
    [InlineData(2560, 180)]
    public void Devices_with_more_memory_keep_things_longer(int megabytes, int seconds) =>
        Assert.Equal(seconds, GlobalManager.CacheClearInterval(megabytes));

    [Fact]
    public void A_camera_that_lost_its_tag_is_found_again()
    {
        StartScene.Build();
        var camera = World.Find("/MainCameraContainer/MainCamera")!;
        camera.Tag = "";
        camera.SetActive(false);
        // Reading mainCamera does the repair, so this has to come before the check that the camera
        // is active.
        Assert.Same(camera, GlobalManager.mainCamera.gameObject);
        Assert.True(camera.Active);
        Assert.Single(Errors);
    }
}
