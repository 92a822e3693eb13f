using System.IO.Enumeration;

namespace Crownmere.App;

/// <summary>
/// Visits screens one after the other, each with its samples, and saves a picture of every one. Samples write into the player's data,
/// so he logs in anew for each.
/// </summary>
/// <param name="pattern">Part of a screen's name, with * for anything; several stand with | between them. Empty for all screens.</param>
sealed class Tour(string folder, string pattern, GameWindow window)
{
    /// <summary>Long enough for what moves when a window opens.</summary>
    const float OpeningSeconds = 0.5f;

    const int OpeningFrames = 30;

    const float LongestWait = 20;

    readonly List<string> m_missing = [];
    readonly List<string> m_pictures = [];

    /// <summary>Each element is a frame that passes.</summary>
    public IEnumerable<bool> Run()
    {
        Directory.CreateDirectory(folder);
        var names = Samples.Names.Where(name => pattern.Split('|').Any(part => FileSystemName.MatchesSimpleExpression($"*{part}*", name)))
            .Order().ToList();
        foreach (var name in names)
        {
            var screen = Samples.ScreenOf(name);
            foreach (var frame in LogIn()) yield return frame;
            Open(name);
            foreach (var frame in Until(() => UIMgr.instance.IsUIActive(screen))) yield return frame;
            if (UIMgr.instance.IsUIActive(screen))
            {
                foreach (var frame in Until(() => Samples.AreReady)) yield return frame;
                // Of the seconds one frame may take most, when it loads what the screen needs.
                for (var (end, frames) = (Time.RealNow + OpeningSeconds, 0); Time.RealNow < end || frames < OpeningFrames; frames++)
                    yield return true;
                foreach (var frame in Until(() => !window.IsPainting)) yield return frame;
                m_pictures.Add(Path.Combine(folder, name.Replace(' ', '-') + ".png"));
                window.Shoot(m_pictures[^1]);
                foreach (var frame in Until(() => !window.IsShooting)) yield return frame;
            }
            else m_missing.Add(name);
        }
        ContactSheet.Save(folder, m_pictures);
        if (names.Count == 0) window.Fail($"No screen is called \"{pattern}\".");
        else if (m_missing.Count > 0) window.Fail($"These didn't open: {string.Join(", ", m_missing)}");
    }

    /// <summary>Brings the player home with the data that the server has of him, and nothing of the screen before.</summary>
    static IEnumerable<bool> LogIn()
    {
        var before = GlobalManager.main_actor;
        UIMgr.instance.ResetAllUI();
        CityMgr.instance.StartRoutine(CityMgr.instance.MainActorLogin(PuxUserPlatformLoginState.Lord));
        return Until(() => GlobalManager.main_actor != before && GlobalManager.currentState is CityState { isStartOK: true }
            && UIMgr.instance.IsUIActive("UIMainUI") && !UIMgr.instance.IsUIActive("CloudLoadingUI")
            // What the server still answers would take the place of the sample's data.
            && GlobalManager.requestMgr.IsIdle);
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
        for (var end = Time.RealNow + LongestWait; !ready() && Time.RealNow < end;) yield return true;
    }
}
