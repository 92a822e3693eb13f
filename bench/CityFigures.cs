using System.Diagnostics;
using Crownmere.App;
using Raylib_cs;

namespace Crownmere.Bench;

/// <summary>
/// What the city costs: a frame while the player drags it, and showing it anew when a reply of the server has changed it. Wants
/// a display.
/// </summary>
sealed class CityFigures : IFigures
{
    const int Rounds = 12, FramesInRound = 20;
    const int Step = 9;

    readonly DrawList m_list = new();

    public IEnumerable<Figure> Measure()
    {
        if (!GameWindow.HasDisplay)
        {
            Console.WriteLine("no display: the city's figures are left out");
            yield break;
        }
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
        Raylib.InitWindow(720, 1280, "Bench");
        using var bakery = new PictureBakery(null);
        using var painter = new Painter(bakery);
        var view = View.For(720, 1280);
        bakery.Scale = view.Scale;
        Bakery.Current = bakery;
        using var home = new PlayerAtHome(Frame);
        while (bakery.IsBusy) Frame();

        yield return new("a frame while the city is dragged, drawn without a graphics card", Drag(), 1000 / 25.0, "ms");
        var map = XMainCityMap.Shown!;
        var city = GlobalManager.main_actor.GetZemCityController();
        yield return new("showing the city anew after a reply", Meter.Milliseconds(() => map.LoadSceneItem(city.BuildingList))[0], 3, "ms");

        Bakery.Current = null;

        void Frame()
        {
            bakery.Update();
            World.Step(1 / 60f, () => Panel.DrawAll(m_list));
            Raylib.BeginDrawing();
            painter.Draw(m_list, view);
            Raylib.SwapScreenBuffer();
        }

        // The quickest round: other programs only ever make it slower.
        double Drag()
        {
            var best = double.MaxValue;
            for (var round = 0; round < Rounds; round++)
            {
                var (x, y, way) = (320f, 700f, round % 2 == 0 ? Step : -Step);
                Touches.Down(0, x, y);
                var start = Stopwatch.GetTimestamp();
                for (var i = 0; i < FramesInRound; i++)
                {
                    Touches.Move(0, x += way, y += way / 2f);
                    Frame();
                }
                best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalMilliseconds / FramesInRound);
                Touches.Up(0, x, y);
            }
            return best;
        }
    }
}
