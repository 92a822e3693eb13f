using System.Diagnostics;
using Crownmere.Engine.Figures;
using Raylib_cs;

namespace Crownmere.App;

/// <summary>The window and the loop that runs the game in it: read the player's hand, step the world, draw what changed.</summary>
sealed class GameWindow : IDisposable
{
    const double SettleSeconds = .2, RedrawSeconds = 1, HoldSeconds = 1.5;
    const int ManyBlanks = 6;
    const int ListenMilliseconds = 4, PausedMilliseconds = 50;
    const int LoadingRate = 250;

    readonly DrawList m_list = new();
    readonly PictureBakery m_bakery = new(new PictureCache(Path.Combine(UserFolders.Cache, "pictures")));
    readonly PlayerInput m_input = new();
    readonly RaylibSpeaker m_speaker;
    readonly Painter m_painter;
    readonly SceneDrawer m_scenes = new();
    readonly Action m_draw;

    View m_view;
    string? m_shot;
    long m_stepped, m_resized, m_drawn, m_opened;
    int m_shownVersion = -1, m_blanks;
    bool m_closing, m_paused, m_wasSilent, m_focused = true;

    public GameWindow((int Width, int Height)? size)
    {
        Open(size);
        m_speaker = new RaylibSpeaker();
        m_bakery.Prepare();
        m_painter = new Painter(m_bakery);
        m_painter.Register<SceneView>(m_scenes);
        m_draw = Draw;
    }

    /// <summary>Raylib crashes where there is none.</summary>
    public static bool HasDisplay => !OperatingSystem.IsLinux() || !string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY"));

    /// <summary>What the program tells the system when it ends: 0 when all went well.</summary>
    public int Result { get; private set; }

    /// <summary>Frames a second, whatever the game asks for.</summary>
    public int? FixedRate { get; set; }

    /// <summary>True while pictures that should show are still being painted.</summary>
    public bool IsPainting => m_bakery.IsBusy || m_scenes.IsBusy;

    public void Run(IGame game, IReadOnlyList<Step> steps)
    {
        var automation = new Automation(steps, this);
        Bakery.Current = m_bakery;
        Speaker.Current = m_speaker;
        Photos.Take = (list, area) => Screenshot.Take(m_painter, list, m_view, area);
        Fit();
        var due = m_stepped = Stopwatch.GetTimestamp();
        while (!m_closing && !Raylib.WindowShouldClose())
        {
            if (!Listen(game))
            {
                Thread.Sleep(PausedMilliseconds);
                continue;
            }
            Fit();
            automation.Update();
            m_bakery.Update();
            m_speaker.Update();
            World.Step((float)TakeElapsed(), m_draw);
            var frame = Stopwatch.Frequency / Math.Max(FixedRate ?? (game.IsLoading ? LoadingRate : Time.TargetRate), 1);
            due = Math.Max(due + frame, m_stepped);
            // Raylib loses a click that begins and ends between two looks, so the time left is spent looking.
            while (Stopwatch.GetElapsedTime(Stopwatch.GetTimestamp(), due).TotalMilliseconds is >= 1 and var rest)
            {
                Thread.Sleep(Math.Min((int)rest, ListenMilliseconds));
                if (!Listen(game)) break;
            }
        }
    }

    /// <summary>Saves the next picture.</summary>
    public void Shoot(string file) => m_shot = file;

    public void Close() => m_closing = true;

    public void Fail(string why)
    {
        Console.Error.WriteLine(why);
        Result = 1;
        Close();
    }

    public void Dispose()
    {
        Bakery.Current = null;
        Speaker.Current = null;
        Photos.Take = null;
        m_speaker.Dispose();
        m_painter.Dispose();
        m_bakery.Dispose();
        Raylib.CloseWindow();
    }

    static void Open((int Width, int Height)? size)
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
        Raylib.SetExitKey(KeyboardKey.Null);
        // A machine without a sound device is no news.
        Raylib.SetTraceLogLevel(TraceLogLevel.Error);
        Raylib.SetWindowMinSize(240, 384);
        if (size is not null) return;
        var monitor = Raylib.GetCurrentMonitor();
        height = Raylib.GetMonitorHeight(monitor) * 9 / 10;
        width = height * 9 / 16;
        Raylib.SetWindowSize(width, height);
        Raylib.SetWindowPosition((Raylib.GetMonitorWidth(monitor) - width) / 2, (Raylib.GetMonitorHeight(monitor) - height) / 2);
        Raylib.ClearWindowState(ConfigFlags.HiddenWindow);
    }

    /// <summary>Passes on what the player did and what happened to the window; false while it is minimised and nothing should run.</summary>
    bool Listen(IGame game)
    {
        Raylib.PollInputEvents();
        if (Raylib.IsWindowMinimized() != m_paused)
        {
            m_paused = !m_paused;
            if (m_paused) m_wasSilent = m_speaker.Paused;
            else Time.Rest(TakeElapsed());
            m_speaker.Paused = m_paused || m_wasSilent;
            game.Pause(m_paused);
        }
        if (Raylib.IsWindowFocused() != m_focused) game.Focus(m_focused = !m_focused);
        if (Raylib.IsKeyPressed(KeyboardKey.F11)) Raylib.ToggleBorderlessWindowed();
        if (m_paused) return false;
        m_input.Read(m_view);
        return true;
    }

    /// <summary>Seconds since this was asked last.</summary>
    double TakeElapsed()
    {
        var before = m_stepped;
        m_stepped = Stopwatch.GetTimestamp();
        return Stopwatch.GetElapsedTime(before, m_stepped).TotalSeconds;
    }

    /// <summary>Follows the window's size. Pictures are painted anew only when the size has come to rest.</summary>
    void Fit()
    {
        var view = View.For(Raylib.GetRenderWidth(), Raylib.GetRenderHeight());
        var first = m_view == default;
        if (view != m_view)
        {
            m_view = view;
            m_resized = Stopwatch.GetTimestamp();
            m_shownVersion = -1;
            Desktop.Resize(view.Width, view.Height);
        }
        if (m_bakery.Scale != view.Scale && (first || Stopwatch.GetElapsedTime(m_resized).TotalSeconds > SettleSeconds)) m_bakery.Scale = view.Scale;
    }

    void Draw()
    {
        Panel.DrawAll(m_list);
        // Another window may have wiped over this one, so a still picture is shown again from time to time.
        var still = m_list.Version == m_shownVersion && m_shot is null && Stopwatch.GetElapsedTime(m_drawn).TotalSeconds < RedrawSeconds;
        if (still && !m_list.Batches.Exists(batch => batch.Special is not null)) return;
        if (IsFullOfHoles()) return;
        m_shownVersion = m_list.Version;
        m_drawn = Stopwatch.GetTimestamp();
        Raylib.BeginDrawing();
        Rlgl.Viewport(0, 0, m_view.WindowWidth, m_view.Height);
        Raylib.ClearBackground(new Raylib_cs.Color(Palette.Ink.Red, Palette.Ink.Green, Palette.Ink.Blue));
        m_painter.Draw(m_list, m_view);
        m_bakery.FrameDrawn();
        if (m_shot is { } file) Screenshot.Save(file, m_view.WindowWidth, m_view.Height);
        m_shot = null;
        Raylib.SwapScreenBuffer();
    }

    /// <summary>Much that is new at once, such as a screen, waits a moment until all of it is painted, and doesn't appear bit by bit.</summary>
    bool IsFullOfHoles()
    {
        var before = m_blanks;
        m_blanks = m_bakery.BlankCount;
        if (m_blanks >= before + ManyBlanks) m_opened = Stopwatch.GetTimestamp();
        else if (m_blanks == 0) m_opened = 0;
        return m_opened != 0 && Stopwatch.GetElapsedTime(m_opened).TotalSeconds < HoldSeconds;
    }
}
