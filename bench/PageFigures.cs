using Crownmere.App;

namespace Crownmere.Bench;

/// <summary>
/// What the game's pages ask of whatever draws them. Most of it is counted and not timed, so it is the same on every machine. Wants a
/// display.
/// </summary>
sealed class PageFigures : IFigures
{
    /// <summary>Long enough for a page to open.</summary>
    const int Opening = 20;

    const int MostFrames = 200, Doubted = 5;

    public IEnumerable<Figure> Measure()
    {
        if (!GameWindow.HasDisplay)
        {
            Console.WriteLine("no display: the pages' figures are left out");
            yield break;
        }
        using var stage = new Stage();
        using var home = new PlayerAtHome(stage.Frame, veteran: true);
        stage.Until(static () => true);

        Open(stage, "AllHeroListUI");
        yield return new("a frame while the list of heroes is dragged", stage.Quickest(12, 20, Stage.Drag), 16, "ms");
        Leave(stage);

        var pages = new List<(string Name, (int Calls, int Textures, double Layers) Work, double Time)>();
        var unseen = 0;
        foreach (var name in Samples.Names.Where(IsForPlayers).ToList())
        {
            // The dragon stays where it rests: in flight it would be behind other pages each time.
            if (GlobalManager.uiRoot.GetComponentInChildren<DragonFlyController>() is { } dragon) dragon.Enabled = false;
            Open(stage, name);
            if (stage.CountUnseen() is > 0 and var count)
            {
                Console.WriteLine($"{name}: {count} painted where nobody sees them");
                unseen += count;
            }
            // A battle has a line of its own.
            var hasFigures = stage.SceneCount > 0 && GlobalManager.currentState is CityState;
            pages.Add((name, stage.Weigh(), hasFigures ? stage.Quickest(3, 5) : 0));
            Leave(stage);
        }
        yield return new("figures and battles painted where nobody sees them", unseen, 0, "");
        var (calls, textures) = (pages.MaxBy(static page => page.Work.Calls), pages.MaxBy(static page => page.Work.Textures));
        yield return new($"draw calls of {calls.Name}, the most of all", calls.Work.Calls, 300, "");
        yield return new($"changes of texture of {textures.Name}, the most of all", textures.Work.Textures, 300, "");
        var layers = pages.MaxBy(static page => page.Work.Layers);
        yield return new($"how often pixels of {layers.Name} are painted", layers.Work.Layers, 9, "times");
        // Other programs may have slowed any page, so those that seem slowest are looked at again, for longer.
        var slowest = pages.OrderByDescending(static page => page.Time).Take(Doubted).Select(page =>
        {
            Open(stage, page.Name);
            var time = stage.Quickest(12, 10);
            Leave(stage);
            return (page.Name, Time: time);
        }).MaxBy(static page => page.Time);
        yield return new($"a frame of {slowest.Name}, the slowest page with figures", slowest.Time, 16, "ms");
    }

    static bool IsForPlayers(string sample) =>
        !Samples.IsOnlyHere(sample) && !Samples.ScreenOf(sample).StartsWith("Gallery", StringComparison.Ordinal);

    static void Open(Stage stage, string name)
    {
        Samples.Open(name);
        for (var i = 0; i < MostFrames && !UIMgr.instance.IsUIActive(Samples.ScreenOf(name)); i++) stage.Pass();
        for (var i = 0; i < Opening; i++) stage.Pass();
        stage.Settle();
    }

    static void Leave(Stage stage)
    {
        UIMgr.instance.ResetAllUI("MainCityUI");
        if (GlobalManager.currentState is { name: not GlobalManager.SN_CITY } elsewhere) elsewhere.ReturnToLastUI();
        for (var i = 0; i < MostFrames && GlobalManager.currentState is not CityState { isStartOK: true }; i++) stage.Pass();
        if (!UIMgr.instance.IsUIActive("MainCityUI")) UIMgr.instance.ShowUI("MainCityUI");
        // Pictures are forgotten some frames after they showed last.
        stage.Frame();
    }
}
