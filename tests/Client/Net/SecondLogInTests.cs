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
            var first = Actor;
            Enter();
            StepUntil(() => Actor != first && GlobalManager.currentState is CityState { isStartOK: true } && Screens.IsUIActive("MainCityUI")
                && !Screens.IsUIActive("CloudLoadingUI"), "The city doesn't show.");
            Settle();
            AssertInStep();
        }

        static void Enter()
        {
            Screens.ResetAllUI();
            CityMgr.instance.StartRoutine(CityMgr.instance.MainActorLogin("1001"));
        }
    }
}
