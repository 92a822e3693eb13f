using Crownmere.App;

namespace Crownmere.Bench;

/// <summary>What the world map costs: a frame while the player drags it, near and from afar, and a way through the whole kingdom. Wants a display.</summary>
sealed class WorldFigures : IFigures
{
    const int Rounds = 12, FramesInRound = 20, Step = 9;

    /// <summary>As far away as the map is ever seen.</summary>
    const float Widest = 0.35f;

    public IEnumerable<Figure> Measure()
    {
        if (!GameWindow.HasDisplay)
        {
            Console.WriteLine("no display: the world's figures are left out");
            yield break;
        }
        using var stage = new Stage();
        using var home = new PlayerAtHome(stage.Frame);
        stage.Until(static () => true);

        UIWorldMap.ShowAndMove(120, 250);
        stage.Until(static () => UIMgr.instance.IsUIActive("WorldMapUI") && !UIMgr.instance.IsUIActive("CloudLoadingUI"));
        yield return new("a frame while the world is dragged, drawn without a card", stage.Quickest(Rounds, FramesInRound, Drag), 1000 / 30.0, "ms");
        yield return new("the engine's part of it", stage.Quickest(Rounds, FramesInRound, Drag, withoutDrawing: true), 2, "ms");

        UIMgr.instance.OnEvent("WorldMapUI", "ScaleTo", Widest);
        stage.Until(static () => true);
        yield return new("the engine's part with the widest view", stage.Quickest(Rounds, FramesInRound, Drag, withoutDrawing: true), 4, "ms");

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
