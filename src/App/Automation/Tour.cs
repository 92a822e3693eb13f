using System.IO.Enumeration;

namespace Crownmere.App;

/// <summary>Visits screens one after the other, each with its samples, and saves a picture of every one.</summary>
/// <param name="pattern">Part of a screen's name, with * for anything; several stand with | between them. Empty for all screens.</param>
sealed class Tour(string folder, string pattern, GameWindow window)
{
    /// <summary>Long enough for what moves when a window opens.</summary>
    const float OpeningSeconds = 0.5f;

    const int OpeningFrames = 30;

    const float Patience = 20;

    /// <summary>They lie one over the other and stay.</summary>
    static readonly string[] s_home = ["UIMainUI", "MainCityUI"];

    readonly List<string> m_missing = [];

    /// <summary>Each element is a frame that passes.</summary>
    public IEnumerable<bool> Run()
    {
        Directory.CreateDirectory(folder);
        var names = Samples.Names.Where(name => pattern.Split('|').Any(part => FileSystemName.MatchesSimpleExpression($"*{part}*", name)))
            .Order().ToList();
        foreach (var name in names)
        {
            var screen = Samples.ScreenOf(name);
            Open(name);
            foreach (var frame in Until(() => UIMgr.instance.IsUIActive(screen))) yield return frame;
            if (UIMgr.instance.IsUIActive(screen))
            {
                // Of the seconds one frame may take most, when it loads what the screen needs.
                for (var (end, frames) = (Time.RealNow + OpeningSeconds, 0); Time.RealNow < end || frames < OpeningFrames; frames++)
                    yield return true;
                foreach (var frame in Until(() => !window.IsPainting)) yield return frame;
                window.Shoot(Path.Combine(folder, name.Replace(' ', '-') + ".png"));
                foreach (var frame in Until(() => !window.IsShooting)) yield return frame;
            }
            else m_missing.Add(name);
            CloseAll();
            if (GlobalManager.currentState is { name: not GlobalManager.SN_CITY } elsewhere) elsewhere.ReturnToLastUI();
            foreach (var frame in Until(static () => GlobalManager.currentState is CityState { isStartOK: true })) yield return frame;
            if (!UIMgr.instance.IsUIActive("MainCityUI")) UIMgr.instance.ShowUI("MainCityUI");
            yield return true;
        }
        if (names.Count == 0) window.Fail($"No screen is called \"{pattern}\".");
        else if (m_missing.Count > 0) window.Fail($"These didn't open: {string.Join(", ", m_missing)}");
    }

    /// <summary>Closes the screen with all that it opened, so that nothing stands behind the next one.</summary>
    static void CloseAll()
    {
        foreach (var open in GlobalManager.uiRoot.Children.Where(static one => one.ActiveSelf && one.GetComponent<XUI>() is not null)
            .ToList())
            if (!s_home.Contains(open.Name)) UIMgr.instance.CloseUI(open.Name);
    }

    /// <summary>What fails is said, and the tour goes on.</summary>
    static void Open(string name)
    {
        try
        {
            Samples.Open(name);
        }
        catch (Exception failure)
        {
            Console.Error.WriteLine($"{name}: {failure}");
        }
    }

    static IEnumerable<bool> Until(Func<bool> ready)
    {
        for (var end = Time.RealNow + Patience; !ready() && Time.RealNow < end;) yield return true;
    }
}
