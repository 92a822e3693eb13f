using System.Diagnostics;
using Crownmere.App;

namespace Crownmere.Bench;

/// <summary>
/// What the world map costs: opening it, a frame while the player drags it, near and from afar, and a way through the whole kingdom.
/// Wants a display.
/// </summary>
sealed class WorldFigures : IFigures
{
    const int Rounds = 12, FramesInRound = 20, Marches = 200, WaysThrough = 3;

    /// <summary>Twice as much land as usual, and as far away as the map is ever seen.</summary>
    const float Further = 0.6f, Widest = 0.35f;

    /// <summary>No other land has so much to draw.</summary>
    static readonly (int X, int Y) Forest = (66, 142), Clouds = (262, 400);

    public IEnumerable<Figure> Measure()
    {
        if (!GameWindow.HasDisplay)
        {
            Console.WriteLine("no display: the world's figures are left out");
            yield break;
        }
        var pictures = Directory.CreateTempSubdirectory("crownmere-pictures-").FullName;
        using var stage = new Stage(new(pictures));
        using var home = new PlayerAtHome(stage.Frame);
        // The first visit paints what the second one finds.
        Open(stage);
        UIMainCity.Show();
        stage.Until(static () => true);
        stage.ForgetPictures();
        stage.Until(static () => true);
        yield return new("from the city to the finished map", Open(stage), 500, "ms");
        UIWorldMap.ShowAndMove(Forest.X, Forest.Y);
        stage.Until(static () => true);
        yield return new("a frame while a forest is dragged, drawn without a card",
            stage.Quickest(Rounds, FramesInRound, Stage.Drag), 1000 / 30.0, "ms");
        // How much land comes into view in one frame is chance, so the median of many rounds counts.
        yield return new("what the most costly of a hundred such frames allocates",
            Enumerable.Range(0, 2 * Rounds).Select(_ => stage.BytesOfFrames(100, Stage.Drag)[^1]).Order().ElementAt(Rounds) / 1e3, 100, "kB");
        UIMgr.instance.OnEvent("WorldMapUI", "ScaleTo", Further);
        stage.Until(static () => true);
        yield return new("a frame while it is dragged from further off", stage.Quickest(Rounds, FramesInRound, Stage.Drag), 20, "ms");
        UIMgr.instance.OnEvent("WorldMapUI", "ScaleTo", 1f);
        UIWorldMap.ShowAndMove(Clouds.X, Clouds.Y);
        stage.Until(static () => true);
        yield return new("a frame while clouds over a closed island are dragged",
            stage.Quickest(Rounds, FramesInRound, Stage.Drag), 1000 / 30.0, "ms");
        yield return new("the engine's part of it", stage.Quickest(Rounds, FramesInRound, Stage.Drag, withoutDrawing: true), 2, "ms");

        UIWorldMap.ShowAndMove(Forest.X, Forest.Y);
        stage.Until(static () => true);
        var (still, dragged) = (Engine(null), Engine(Stage.Drag));
        SendOut(Marches);
        var lines = UIMgr.instance.GetUI("WorldMapUI")!.GetComponentInChildren<LineMgr>()!.Lines;
        for (var i = 0; i < Marches && lines.Count < Marches; i++)
            stage.Frame();
        stage.Until(static () => true);
        yield return new("what 200 marches in view add to the engine's part", Engine(null) - still, 2, "ms");
        yield return new("the same while the map is dragged", Engine(Stage.Drag) - dragged, 2, "ms");
        if (lines.Count < Marches) throw new InvalidOperationException($"Only {lines.Count} marches were in view.");
        Game.WorldMap.marchInfoList.Clear();

        UIMgr.instance.OnEvent("WorldMapUI", "ScaleTo", Widest);
        stage.Until(static () => true);
        yield return new("the engine's part with the widest view",
            stage.Quickest(Rounds, FramesInRound, Stage.Drag, withoutDrawing: true), 4, "ms");

        UIMgr.instance.OnEvent("WorldMapUI", "ScaleTo", 1f);
        Cross(stage);
        yield return new("memory that one more way through the kingdom takes", Enumerable.Range(0, WaysThrough).Min(_ => More()) / 1e6, 3,
            "MB");
        Directory.Delete(pictures, recursive: true);

        // A new page for pictures lasts for many ways.
        long More()
        {
            var before = stage.Memory;
            Cross(stage);
            return Math.Max(0, stage.Memory - before);
        }

        double Engine(Action<int, int>? before) => stage.Quickest(Rounds, FramesInRound, before, withoutDrawing: true);
    }

    /// <summary>Lets armies of all kinds cross the view, each on its own way.</summary>
    static void SendOut(int count)
    {
        MARCH_TP[] kinds = [MARCH_TP.MARCH_TP_COLLECT, MARCH_TP.MARCH_TP_MONSTER, MARCH_TP.MARCH_TP_ATK_PLAYER, MARCH_TP.MARCH_TP_SCOUT,
            MARCH_TP.MARCH_TP_MASS_PUBLISH];
        for (var i = 0; i < count; i++)
        {
            var (from, to) = ((X: Forest.X - 3 + i % 7, Y: Forest.Y - 8 + i % 8), (X: Forest.X + 3 - i % 5, Y: Forest.Y + 8 - i % 7));
            Game.WorldMap.marchInfoList[$"bench{i}"] = JsonTree.Create("id", $"bench{i}", "tp", (int)kinds[i % kinds.Length],
                "to", (int)MarchTo.MARCH_TO_OUT,
                "uid", $"GU_2_{i}", "name", $"Lord {i}", "gName", "OAK", "startTime", Game.Now - 60, "endTime", Game.Now + Span.Hour,
                "posPath", new List<JsonTree> { JsonTree.Create("x", from.X, "y", from.Y), JsonTree.Create("x", to.X, "y", to.Y) });
        }
        UIMgr.instance.OnEvent("WorldMapUI", nameof(UIWorldMap.OnUpdateMarchInfo));
    }

    /// <summary>Milliseconds until the map is there with all its pictures. The clouds that the player sees meanwhile don't count.</summary>
    static double Open(Stage stage)
    {
        var start = Stopwatch.GetTimestamp();
        UIWorldMap.Show();
        stage.Until(static () => UIWorldMap.isCastleShow);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    static void Cross(Stage stage)
    {
        for (var step = 1; step < 25; step++)
        {
            UIWorldMap.ShowAndMove(step * 20, step * 40, isShowArrowToPos: false);
            for (var i = 0; i < 5; i++)
                stage.Frame();
        }
        stage.Until(static () => true);
    }
}
