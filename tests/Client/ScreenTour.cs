namespace Crownmere.Tests.Client;

/// <summary>
/// Opens every screen of the game with its sample, for a player who is logged in to the built-in server. A screen fails on an
/// exception and on everything that it asks for in vain.
/// </summary>
[Collection("World")]
public sealed class ScreenTour(ScreenTour.Game game) : IClassFixture<ScreenTour.Game>
{
    public static TheoryData<string> Screens
    {
        get
        {
            Layouts.AddAssembly(typeof(Samples).Assembly);
            return [.. Samples.Names.Order()];
        }
    }

    [Theory]
    [MemberData(nameof(Screens))]
    public void Every_screen_opens(string name)
    {
        var found = game.Visit(name);
        Assert.True(found == "", found);
    }

    /// <summary>One log-in for all.</summary>
    public sealed class Game : RoadTest
    {
        /// <summary>Long enough for what moves at the opening.</summary>
        const float VisitSeconds = 0.5f;

        /// <summary>So many frames may pass until a screen opens.</summary>
        const int Patience = 500;

        public Game()
        {
            GoToCity();
            Misses.Log = Errors.Add;
        }

        public string Visit(string name)
        {
            Misses.Clear();
            Errors.Clear();
            var screen = Samples.ScreenOf(name);
            Samples.Open(name);
            // Some ask the server first, which answers in its own time.
            for (var i = 0; i < Patience && !UIMgr.instance.IsUIActive(screen); i++)
            {
                Run(1);
                Thread.Sleep(1);
            }
            if (!UIMgr.instance.IsUIActive(screen))
                Errors.Add("It doesn't open.");
            RunSeconds(VisitSeconds);
            UIMgr.instance.CloseUI(screen);
            RunSeconds(VisitSeconds);
            var found = string.Join('\n', Errors.Distinct());
            if (State != GlobalManager.SN_CITY)
            {
                GlobalManager.currentState!.ReturnToLastUI();
                RunUntil(IsHome);
            }
            if (!UIMgr.instance.IsUIActive("MainCityUI"))
                UIMgr.instance.ShowUI("MainCityUI");
            return found;
        }

        public override void Dispose()
        {
            Misses.Log = null;
            base.Dispose();
        }
    }
}
