/*
 * Starts a second login or change of kingdom while the first still loads, and checks that the
 * player arrives properly. Each loop lets one more frame pass between the two, so the second start
 * meets the loading at a different stage every time. Arrive then waits for the finished city.
 */
namespace Crownmere.Tests;

public sealed class SecondLogInTests : GameTest
{
    [Fact]
    public void Whoever_logs_in_while_the_city_still_loads_is_home_like_anyone_else()
    {
        GoHome();
        for (var wait = 0; wait < 16; wait++)
        {
            Enter();
            for (var i = 0; i < wait; i++)
                Step();
            // Taken just before the second login, so only an actor made after it counts as
            // arrived.
            var first = Actor;
            Enter();
            Arrive(() => Actor != first);
        }

        static void Enter()
        {
            Screens.ResetAllUI();
            CityMgr.instance.StartRoutine(CityMgr.instance.MainActorLogin("1001"));
        }
    }

    [Fact]
    public void Whoever_goes_on_to_another_kingdom_before_the_first_ones_city_loads_is_home_there()
    {
        GoHome();
        for (var wait = 0; wait < 12; wait++)
        {
            UISelectServer.SwitchServer("3");
            for (var i = 0; i < wait; i++)
                Step();
            UISelectServer.SwitchServer("2");
            Arrive(static () => GlobalManager.main_actor.Alive()?.GetMainActorController().id == "1001");
        }
        // The city must also take a tap, not just be shown.
        Tap("PACK");
        Assert.True(Screens.IsUIActive("PacketUI"));
    }

    void Arrive(Func<bool> isThere)
    {
        StepUntil(() => isThere() && GlobalManager.currentState is CityState { isStartOK: true } && Screens.IsUIActive("MainCityUI")
            && !Screens.IsUIActive("CloudLoadingUI"), "The city doesn't show.");
        Settle();
        AssertInStep();
    }
}
