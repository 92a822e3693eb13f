using System.Diagnostics;
using Crownmere.Engine.Figures;
using Raylib_cs;

namespace Crownmere.App;

/// <summary>The window and the loop that runs the game in it: read the player's hand, step the world, draw what changed.</summary>
sealed class GameWindow : IDisposable
{
    const double SettleSeconds = .2, RedrawSeconds = 1, HoldSeconds = 1.5, CallSeconds = .25;
    const int ManyBlanks = 6;
    const int ListenMilliseconds = 4, PausedMilliseconds = 50;
    const int LoadingRate = 500;

    readonly DrawList m_list = new();
    readonly PictureBakery m_bakery = new(Collector.IsWanted ? null : new PictureCache(Path.Combine(UserFolders.Cache, "pictures")));
    readonly PlayerInput m_input = new();
    readonly RaylibSpeaker m_speaker;
    readonly Painter m_painter;
    readonly Backdrop m_backdrop;
    readonly Canvas m_canvas;
    readonly SceneDrawer m_scenes = new();
    readonly Housekeeper m_housekeeper = new();
    readonly FrameClock m_clock = new(TimeProvider.System);
    readonly Action m_draw;
    readonly string? m_placeFile;

    WindowPlace? m_place;
    (int Width, int Height)? m_upright;
    View m_view;
    string? m_shot;
    long m_resized, m_drawn, m_opened, m_asked;
    int m_blanks;
    bool m_paused, m_wasSilent, m_settled, m_isWide, m_focused = true;
    volatile bool m_closing;

    /// <param name="size">In pixels; none to open as the player left it.</param>
    /// <param name="placeFile">Where that is kept.</param>
    public GameWindow((int Width, int Height)? size, string? placeFile)
    {
        if (size is null) m_placeFile = placeFile;
        Open(size);
        m_speaker = new RaylibSpeaker();
        m_bakery.Prepare();
        m_painter = new Painter(m_bakery);
        m_backdrop = new Backdrop(m_bakery);
        m_canvas = new Canvas(m_bakery, m_painter, m_backdrop);
        m_painter.Register<SceneView>(m_scenes);
        m_draw = Draw;
        m_input.FullScreen = ToggleFullScreen;
    }

    /// <summary>False where a window needn't be tried, see <see cref="WindowTrouble"/>.</summary>
    public static bool HasDisplay => !OperatingSystem.IsLinux() || !string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY"));

    /// <summary>What the program tells the system when it ends: 0 when all went well.</summary>
    public int Result { get; private set; }

    /// <summary>Frames a second, whatever the game asks for.</summary>
    public int? FixedRate { get; set; }

    /// <summary>Tells whether the player wants to see this window, wherever it is.</summary>
    public Func<bool>? IsCalled { get; set; }

    /// <summary>True while pictures that should show are still being painted.</summary>
    public bool IsPainting => m_bakery.IsBusy || m_scenes.IsBusy;

    static bool IsFull => Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode);

    static WindowPlace Place => new((int)Raylib.GetWindowPosition().X, (int)Raylib.GetWindowPosition().Y,
        Raylib.GetScreenWidth(), Raylib.GetScreenHeight());

    /// <summary>The window's place, but as large as it was before the player turned it.</summary>
    WindowPlace Upright => m_upright is var (width, height) ? Place with { Width = width, Height = height } : Place;

    public void Run(IGame game, IReadOnlyList<Step> steps)
    {
        var automation = new Automation(steps, this, game);
        // The real mouse lies about somewhere, and its tip would get into the pictures.
        if (steps.Any(static step => step.Verb != "wait")) Touches.RestSeconds = float.PositiveInfinity;
        Bakery.Current = m_bakery;
        Speaker.Current = m_speaker;
        World.Meanwhile = Look;
        Photos.Take = (list, area) => Screenshot.Take(m_painter, list, m_view, area);
        WindowIcon.Show();
        Fit();
        m_clock.Take();
        var due = m_clock.Asked;
        while (!m_closing)
        {
            if (!Listen(game))
            {
                Thread.Sleep(PausedMilliseconds);
                continue;
            }
            Fit();
            automation.Update();
            m_bakery.Update();
            m_scenes.Update(m_list, m_view.Area);
            m_housekeeper.Update();
            m_speaker.Update();
            World.Step((float)m_clock.Take(), m_draw);
            var frame = Stopwatch.Frequency / Math.Max(FixedRate ?? (game.IsLoading ? LoadingRate : Time.TargetRate), 1);
            due = Math.Max(due + frame, m_clock.Asked);
            // On a Mac a click that begins and ends between two looks is lost, so the time left is spent looking.
            while (!m_closing && Stopwatch.GetElapsedTime(Stopwatch.GetTimestamp(), due).TotalMilliseconds is >= 1 and var rest)
            {
                if (game.IsLoading) m_bakery.Prepare();
                Thread.Sleep(Math.Min((int)rest, ListenMilliseconds));
                if (!Listen(game)) break;
            }
        }
    }

    /// <summary>Saves the next picture.</summary>
    public void Shoot(string file) => m_shot = file;

    /// <summary>True until that picture is saved.</summary>
    public bool IsShooting => m_shot is not null;

    /// <summary>Ends the game after the present frame. Any thread may ask for it.</summary>
    public void Close() => m_closing = true;

    public void Fail(string why)
    {
        Complain(why);
        Close();
    }

    public void Dispose()
    {
        if (m_placeFile is not null) (IsFull && m_place is not null ? m_place with { IsFull = true } : Upright).Write(m_placeFile);
        Bakery.Current = null;
        Speaker.Current = null;
        World.Meanwhile = null;
        Photos.Take = null;
        m_speaker.Dispose();
        m_canvas.Dispose();
        m_painter.Dispose();
        m_bakery.Dispose();
        Raylib.CloseWindow();
    }

    /// <summary>Something is wrong, but all goes on.</summary>
    void Complain(string why)
    {
        Console.Error.WriteLine(why);
        Result = 1;
    }

    void Open((int Width, int Height)? size)
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        // Without the second one Raylib holds a minimised program, which then never learns that it was.
        var wishes = ConfigFlags.ResizableWindow | ConfigFlags.AlwaysRunWindow;
        // Elsewhere a window counts in real pixels anyway.
        if (OperatingSystem.IsMacOS()) wishes |= ConfigFlags.HighDpiWindow;
        if (size is null) wishes |= ConfigFlags.HiddenWindow;
        Raylib.SetConfigFlags(wishes);
        var (width, height) = size ?? (720, 1280);
        Raylib.InitWindow(width, height, "Crownmere");
        WorkMarks.Begin();
        MouseSteps.Begin();
        Raylib.SetExitKey(KeyboardKey.Null);
        // A machine without a sound device is no news.
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
        Raylib.SetWindowMinSize(240, 384);
        if (size is not null) return;
        var present = Raylib.GetCurrentMonitor();
        m_place = WindowPlace.Find(m_placeFile, [.. Enumerable.Range(0, Raylib.GetMonitorCount()).OrderByDescending(number => number == present)
            .Select(static number => (Corner: Raylib.GetMonitorPosition(number), number))
            .Select(static m =>
                SKRectI.Create((int)m.Corner.X, (int)m.Corner.Y, Raylib.GetMonitorWidth(m.number), Raylib.GetMonitorHeight(m.number)))]);
        Raylib.SetWindowSize(m_place.Width, m_place.Height);
        Raylib.SetWindowPosition(m_place.X, m_place.Y);
        Raylib.ClearWindowState(ConfigFlags.HiddenWindow);
        if (m_place.IsFull) Raylib.ToggleBorderlessWindowed();
    }

    void ToggleFullScreen()
    {
        // For the way back, and for the next start.
        if (!IsFull) m_place = Place;
        Raylib.ToggleBorderlessWindowed();
    }

    /// <summary>Turns an upright window with the game that it shows, and back again.</summary>
    void Turn()
    {
        m_isWide = !m_isWide;
        var (width, height) = (Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
        var isTurned = m_upright is not null;
        var (newWidth, newHeight) = m_upright ?? (Math.Min(height, Raylib.GetMonitorWidth(Raylib.GetCurrentMonitor())), width);
        m_upright = m_isWide && width < height ? (width, height) : null;
        if (IsFull || m_upright is null && !isTurned) return;
        // Around the same middle, with its upper edge in sight.
        var corner = Raylib.GetWindowPosition() + new Vector2(width - newWidth, height - newHeight) / 2;
        Raylib.SetWindowSize(newWidth, newHeight);
        Raylib.SetWindowPosition(Math.Max((int)corner.X, 0), Math.Max((int)corner.Y, 0));
    }

    /// <summary>
    /// Passes on what the player did and what happened to the window; false while it is minimised and nothing should run.
    /// </summary>
    bool Listen(IGame game)
    {
        Look();
        if (Stopwatch.GetElapsedTime(m_asked).TotalSeconds >= CallSeconds)
        {
            m_asked = Stopwatch.GetTimestamp();
            if (IsCalled?.Invoke() == true) ComeForward();
        }
        if (Raylib.IsWindowMinimized() != m_paused)
        {
            m_paused = !m_paused;
            if (m_paused) m_wasSilent = m_speaker.Paused;
            else Time.Rest(m_clock.Take());
            m_speaker.Paused = m_paused || m_wasSilent;
            game.Pause(m_paused);
        }
        if (Raylib.IsWindowFocused() != m_focused) game.Focus(m_focused = !m_focused);
        return !m_paused;
    }

    static void ComeForward()
    {
        if (Raylib.IsWindowMinimized()) Raylib.RestoreWindow();
        Raylib.SetWindowFocused();
    }

    /// <summary>Takes in what came since the last look. Raylib forgets all of it at the next one, the wish to close too.</summary>
    void Look()
    {
        MouseSteps.Look();
        if (Raylib.WindowShouldClose()) Close();
        if (!Raylib.IsWindowMinimized()) m_input.Read(m_view);
    }

    /// <summary>Follows the window's size. Pictures are painted anew only when the size has come to rest.</summary>
    void Fit()
    {
        if (m_isWide != Desktop.IsWide) Turn();
        var view = View.For(Raylib.GetRenderWidth(), Raylib.GetRenderHeight(), m_isWide);
        var first = m_view == default;
        if (view != m_view)
        {
            m_settled = false;
            m_view = view;
            m_resized = Stopwatch.GetTimestamp();
            Desktop.Resize(view.Width, view.Height);
        }
        if (m_settled || !first && Stopwatch.GetElapsedTime(m_resized).TotalSeconds < SettleSeconds) return;
        m_settled = true;
        m_bakery.Scale = view.Scale;
        m_backdrop.Fit(view);
    }

    void Draw()
    {
        Panel.DrawAll(m_list);
        if (IsFullOfHoles()) return;
        // Another window may have wiped over this one, so a still picture is shown again from time to time.
        if (!m_canvas.Update(m_list, m_view, m_scenes.IsBusy) && m_shot is null
            && Stopwatch.GetElapsedTime(m_drawn).TotalSeconds < RedrawSeconds) return;
        Look();
        m_drawn = Stopwatch.GetTimestamp();
        m_canvas.Show();
        if (m_shot is { } file)
        {
            try
            {
                Screenshot.Save(file, m_view.WindowWidth, m_view.Height);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                Fail($"The picture can't be saved: {error.Message}");
            }
            if (m_canvas.CountFaults(m_list) is > 0 and var faults)
                Complain($"{file}: {faults} pixels are not what they would be if the whole picture were drawn at once.");
        }
        m_shot = null;
        WorkMarks.Add();
        Raylib.SwapScreenBuffer();
        Look();
    }

    /// <summary>
    /// Much that is new at once, such as a screen or a battlefield, waits a moment until all of it is painted, and doesn't appear bit by
    /// bit.
    /// </summary>
    bool IsFullOfHoles()
    {
        var before = m_blanks;
        var (inSight, behind) = m_scenes.AwaitsField(m_list, m_view.Area);
        m_blanks = m_bakery.BlankCount + (inSight ? ManyBlanks : 0);
        m_bakery.HasHoles = m_blanks > 0 || behind || m_scenes.IsBusy;
        if (m_blanks >= before + ManyBlanks || m_bakery.IsLate && m_opened == 0) m_opened = Stopwatch.GetTimestamp();
        else if (m_blanks == 0) m_opened = 0;
        return m_opened != 0 && Stopwatch.GetElapsedTime(m_opened).TotalSeconds < HoldSeconds;
    }
}
