namespace Crownmere.App;

/// <summary>Plays the steps of the command line in the running game, as a finger and a keyboard would.</summary>
sealed class Automation(IReadOnlyList<Step> steps, GameWindow window, IGame game)
{
    const float LongestWait = 60;

    /// <summary>What still moves after these never rests, such as somebody in the streets.</summary>
    const int OpeningFrames = 20;

    readonly IEnumerator<Step> m_steps = steps.GetEnumerator();
    IEnumerator<bool>? m_running;

    /// <summary>Goes on with the present step; called once before each frame. A step that fails ends the program.</summary>
    public void Update()
    {
        if (m_running?.MoveNext() ?? false) return;
        if (!m_steps.MoveNext())
        {
            if (m_running is not null && steps[^1].Verb is "shot" or "tour") window.Close();
            m_running = null;
            return;
        }
        m_running = Run(m_steps.Current).GetEnumerator();
        Update();
    }

    /// <summary>Each element is a frame that passes.</summary>
    IEnumerable<bool> Run(Step step) => (step.Verb, step.Numbers) switch
    {
        ("tap", [var x, var y]) => Tap(new(x, y)),
        ("tap", _) => TapWidget(step),
        ("drag", [var x1, var y1, var x2, var y2, .. var more]) => Drag(new(x1, y1), new(x2, y2), more is [var seconds] ? seconds : .4f),
        ("type", _) => Do(() => Keys.Type(step.Rest)),
        ("key", _) => Press(Enum.Parse<Key>(step.Rest, true)),
        ("wait", [var seconds]) => Wait(seconds),
        ("wait", _) => WaitFor(step, () => WidgetFinder.Find(step.Rest) is not null),
        ("wheel", [var notches]) => Do(() => Touches.Wheel(notches)),
        ("shot", _) => Shoot(step),
        ("server", _) => Do(() => Command(step)),
        ("tour", _) => new Tour(step.Rest, step.Pattern, window).Run(),
        ("lowmemory", _) => Do(ResourceManager.OnLowMemory),
        _ => Do(Quit),
    };

    /// <summary>The line tells whoever takes the time that the steps before are done.</summary>
    void Quit()
    {
        GlobalManager.Log("quit.");
        window.Close();
    }

    void Command(Step step)
    {
        if (game.Command(step.Rest) is not { } answer) window.Fail($"\"{step}\": the server doesn't know this.");
        else if (answer != "") Console.WriteLine(answer);
    }

    IEnumerable<bool> Do(Action action)
    {
        action();
        yield return true;
    }

    static IEnumerable<bool> Wait(float seconds)
    {
        for (var end = Time.RealNow + seconds; Time.RealNow < end;) yield return true;
    }

    IEnumerable<bool> WaitFor(Step step, Func<bool> ready)
    {
        var end = Time.RealNow + LongestWait;
        while (!ready())
        {
            if (Time.RealNow > end)
            {
                window.Fail($"\"{step}\": nothing came in {LongestWait} seconds.");
                yield break;
            }
            yield return true;
        }
    }

    static IEnumerable<bool> Tap(Vector2 at)
    {
        while (LastClick.Covers(at)) yield return true;
        Touches.Move(0, at.X, at.Y);
        Touches.Down(0, at.X, at.Y);
        yield return true;
        Touches.Up(0, at.X, at.Y);
        yield return true;
    }

    IEnumerable<bool> TapWidget(Step step)
    {
        Vector2? at = null;
        foreach (var frame in WaitFor(step, () => (at = WidgetFinder.TouchPoint(step.Rest)) is not null)) yield return frame;
        // A finger that comes down while its screen still grows would leave beside the element.
        for (var (before, frames) = (default(Vector2?), 0); at != before && frames < OpeningFrames; frames++)
        {
            before = at;
            yield return true;
            at = WidgetFinder.TouchPoint(step.Rest) ?? at;
        }
        if (at is not { } point) yield break;
        foreach (var frame in Tap(point)) yield return frame;
    }

    static IEnumerable<bool> Drag(Vector2 from, Vector2 to, float seconds)
    {
        Touches.Down(0, from.X, from.Y);
        for (var start = Time.RealNow; Time.RealNow < start + seconds;)
        {
            yield return true;
            var at = Vector2.Lerp(from, to, (float)Math.Min((Time.RealNow - start) / seconds, 1));
            Touches.Move(0, at.X, at.Y);
        }
        Touches.Up(0, to.X, to.Y);
        yield return true;
    }

    static IEnumerable<bool> Press(Key key)
    {
        Keys.Press(key);
        yield return true;
        Keys.Release(key);
    }

    /// <summary>Waits until no clouds lie over the view and all pictures are painted, so that the saved one is whole.</summary>
    IEnumerable<bool> Shoot(Step step)
    {
        yield return true;
        foreach (var frame in WaitFor(step, () => !window.IsPainting && UIMgr.instance.Alive()?.IsUIActive("CloudLoadingUI") != true))
            yield return frame;
        window.Shoot(step.Rest);
        // A frame that isn't shown, as other pictures have come up, leaves it to the next one.
        foreach (var frame in WaitFor(step, () => !window.IsShooting)) yield return frame;
    }
}
