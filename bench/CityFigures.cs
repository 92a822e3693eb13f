using Crownmere.App;

namespace Crownmere.Bench;

/// <summary>
/// What the city costs: a frame while the player drags it, and showing it anew when a reply of the server has changed it. Wants
/// a display.
/// </summary>
sealed class CityFigures : IFigures
{
    const int Rounds = 12, FramesInRound = 20;
    const int Step = 9;

    public IEnumerable<Figure> Measure()
    {
        if (!GameWindow.HasDisplay)
        {
            Console.WriteLine("no display: the city's figures are left out");
            yield break;
        }
        using var stage = new Stage();
        using var home = new PlayerAtHome(stage.Frame);
        stage.Until(static () => true);

        yield return new("a frame of the city at rest, drawn without a graphics card", stage.Quickest(Rounds, FramesInRound), 1000 / 60.0, "ms");
        yield return new("a frame while the city is dragged", stage.Quickest(Rounds, FramesInRound, Drag), 1000 / 30.0, "ms");
        var map = XMainCityMap.Shown!;
        var city = GlobalManager.main_actor.GetZemCityController();
        yield return new("showing the city anew after a reply", Meter.Milliseconds(() => map.LoadSceneItem(city.BuildingList))[0], 3, "ms");

        static void Drag(int round, int frame)
        {
            var (start, way) = (new Vector2(320, 600), new Vector2(Step, Step / 2f) * (round % 2 == 0 ? 1 : -1));
            var at = start + way * frame;
            if (frame == 0) Touches.Down(0, at.X, at.Y);
            Touches.Move(0, at.X, at.Y);
            if (frame == FramesInRound - 1) Touches.Up(0, at.X, at.Y);
        }
    }
}
