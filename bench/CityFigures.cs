using Crownmere.App;

namespace Crownmere.Bench;

/// <summary>
/// What the city of a lord who has everything costs: a frame, also while the player drags it, and showing it anew when a reply
/// of the server has changed it. Wants a display.
/// </summary>
sealed class CityFigures : IFigures
{
    const int Rounds = 12, FramesInRound = 20;

    public IEnumerable<Figure> Measure()
    {
        if (!GameWindow.HasDisplay)
        {
            Console.WriteLine("no display: the city's figures are left out");
            yield break;
        }
        using var stage = new Stage();
        using var home = new PlayerAtHome(stage.Frame, veteran: true);
        stage.Until(static () => true);

        yield return new("the engine's part of an idle frame in a veteran's city",
            stage.Quickest(Rounds, FramesInRound, withoutDrawing: true), 0.5, "ms");
        yield return new("what it allocates", stage.BytesOfFrames(Rounds * FramesInRound)[Rounds * FramesInRound / 2], 0, "bytes");
        yield return new("dragons painted while they rest beside the window", stage.SceneCount, 0, "");
        yield return new("a frame of the city at rest, drawn without a graphics card", stage.Quickest(Rounds, FramesInRound), 8, "ms");
        yield return new("a frame while the city is dragged", stage.Quickest(Rounds, FramesInRound, Stage.Drag), 8, "ms");
        var map = XMainCityMap.Shown!;
        var city = GlobalManager.main_actor.GetZemCityController();
        yield return new("showing the city anew after a reply", Meter.Milliseconds(() => map.LoadSceneItem(city.BuildingList))[0], 3, "ms");
    }
}
