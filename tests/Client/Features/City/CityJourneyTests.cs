/*
 * Plays one long stretch of a lord's life by tapping through the real screens, from the first farm
 * to a return after five hours. Build and Upgrade each start work and hand over to Finish, which
 * moves the clock to its end and waits for the new level. Begin starts work and leaves it open,
 * which the last part needs. The steps build on each other: soldiers need the barracks, and
 * studies the institute, so their order can't be changed freely.
 */
namespace Crownmere.Tests;

public sealed class CityJourneyTests : RoadTest
{
    const string Castle = "1", Institute = "20", Barracks = "41", Farm = "61", Plot = "63";

    static ZemCityController City => GlobalManager.main_actor.GetZemCityController();

    [Fact]
    public void A_lord_builds_harvests_trains_and_studies_and_finds_the_rest_done_when_he_comes_back()
    {
        GoToCity();
        foreach (var good in (string[])["W", "R", "G", "S"])
            Server.Console.Run($"gift {good} 50000");

        Build(Plot, "B6");
        Build(Barracks, "B7");
        Upgrade(Castle);
        Upgrade(Farm);

        // Gives the farm time to yield something, as its sign is tapped next. The food is counted
        // before the tap, so that the harvest shows as a rise.
        Pass(300);
        var food = City.SelfRes.GetInt64("R");
        Tap("MainCityUI", $"scenePanel/{Farm}/TipBg");
        RunUntil(() => City.SelfRes.GetInt64("R") > food);

        TapBuilding(Barracks);
        Press("CityMenuUI", "Train");
        RunUntilOpen("TrainingSoldierUI");
        Tap("TrainingSoldierUI", "TrainingBtn");
        RunUntil(() => City.IsSoldierTraining(Barracks, false));
        var soldiers = City.GetSoldierCurNum("S1");
        Pass(City.GetBuildingTrainData(Barracks)!.GetInt("total_time"));
        Tap("MainCityUI", $"scenePanel/{Barracks}/TipBg");
        RunUntil(() => City.GetSoldierCurNum("S1") > soldiers);

        Upgrade(Castle);
        Build(Institute, "B19");
        TapBuilding(Institute);
        Press("CityMenuUI", "Research");
        RunUntilOpen("InstituteTechUI");
        Run(20);
        Press("InstituteTechUI", "Army");
        Run(20);
        Press("TechnologyTechUI", "Drill Yard");
        Run(20);
        Press("TechnologyTechItemUI", "Research");
        RunUntil(() => City.TechOnUpgrade("DRILL"));

        // The game closes while somebody still studies and builds.
        Begin(Farm);
        var level = City.GetBuildLvByIdu(Farm);
        StopServer();
        // The clock moves while the server is down, so the farm has to be completed from the
        // stored times when it starts again.
        Clock.UtcNow = Clock.UtcNow.AddHours(5);
        StartServer();
        GlobalManager.requestMgr.Request("ChatAction.setChatLang", JsonTree.Create("lang", "en"));
        // The client must first be seen to leave the city. Otherwise the city from before the stop
        // could satisfy IsHome at once.
        RunUntil(() => State != "City");
        RunUntil(IsHome);
        Assert.Equal(level + 1, City.GetBuildLvByIdu(Farm));
        Assert.True(City.IsStudyTech("DRILL"));
        Assert.False(City.BuildingIsInQueue(Farm));
        // Stopping the server closes the connection, so errors that say so are expected; any other
        // fails the test.
        Assert.Equal("", string.Join('\n', Errors.Where(static error => !error.Contains("WebSocket closed"))));
    }

    void Build(string plot, string kind)
    {
        TapBuilding(plot);
        RunUntilOpen("CityFunctionBuildingUI");
        Tap("CityFunctionBuildingUI", kind);
        Tap("CityFunctionBuildingUI", "buildBtn");
        RunUntilOpen("BuildBuildingInfoUI");
        Tap("BuildBuildingInfoUI", "UpgradeBtn");
        Finish(plot, 1);
    }

    void Upgrade(string place)
    {
        var level = City.GetBuildLvByIdu(place);
        Begin(place);
        Finish(place, level + 1);
    }

    /// <summary>
    /// Starts the next level of a standing building and returns as soon as it is in the queue. It
    /// knows the pages of the castle and of resource buildings, so a place with another page would
    /// wait in vain.
    /// </summary>
    void Begin(string place)
    {
        TapBuilding(place);
        Press("CityMenuUI", "Upgrade");
        var screen = place == Castle ? "CastleBuildingInfoUI" : "ResourcesBuildingInfoUI";
        RunUntilOpen(screen);
        Tap(screen, "UpgradeBtn");
        AwaitWork(place);
    }

    /// <summary>Time stands still meanwhile: a small house could stand before the answer has come.</summary>
    static void AwaitWork(string place) =>
        Patience.Until(() => City.BuildingIsInQueue(place), static () => World.Step(Frame), "the builders begin", static () => "");

    void Finish(string place, int level)
    {
        // Build comes here without having waited, and the end of the work can't be read before the
        // queue has it. After Begin this is met at once.
        AwaitWork(place);
        Pass(City.GetBuildQueueData(place)!.GetInt("time") - TimeMgr.instance.GetTimeStamp());
        RunUntil(() => !City.BuildingIsInQueue(place) && City.GetBuildLvByIdu(place) == level);
        Run(30);
    }

    /// <summary>
    /// The clock leaps in one go, and the run afterwards lets client and server catch up with it.
    /// </summary>
    void Pass(int seconds)
    {
        Clock.UtcNow = Clock.UtcNow.AddSeconds(seconds);
        Run(60);
    }

    void TapBuilding(string place)
    {
        Tap("MainCityUI", $"scenePanel/{place}/buildIcon");
        // The map goes there first.
        Run(30);
    }

    /// <summary>Taps an element of an open screen by its name or its path. It may take the server's answer until it shows.</summary>
    void Tap(string screen, string path)
    {
        // Splits off the first step alone: "scenePanel/61/TipBg" becomes "scenePanel", which is
        // searched for at any depth, and "61/TipBg", which is the path below it.
        var steps = path.Split('/', 2);
        GameObject? element = null;
        RunUntil(() =>
        {
            // Looked up anew at each try, since the element may appear or become active later. The
            // screen itself must be open already.
            element = UIMgr.instance.FindUI(screen)!.FindDeep(steps[0]);
            if (steps.Length > 1)
                element = element!.Find(steps[1]);
            return element is { Active: true };
        });
        Listener.Get(element!).Click!(element!);
        Run(5);
    }
}
